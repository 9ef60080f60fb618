// Builds the app for phones and makes the projects from it: `npm run phone`, or `npm run phone ios` for one of them.
import { existsSync, readFileSync } from 'node:fs';
import { setContentPolicy } from './content-policy.mjs';
import { installPackages } from './packages.mjs';
import { root, run, runNode } from './programs.mjs';

process.chdir(root);

const PAGES = 'dist/phone/browser';
const PLATFORMS = ['android', 'ios'];

const wanted = process.argv.slice(2);
const unknown = wanted.find((platform) => !PLATFORMS.includes(platform));
if (unknown) {
  console.error(
    `There is no project for "${unknown}": name ${PLATFORMS.join(' or ')}, or none for both.`,
  );
  process.exit(2);
}

await installPackages();
const complete = {
  android: (await import('./phone/android-project.mjs')).completeAndroidProject,
  ios: (await import('./phone/ios-project.mjs')).completeIosProject,
};
await done(runNode('ng', ['build', '--configuration', 'phone'], { shown: true }));
setContentPolicy(PAGES);
warnOfMissingServer();
for (const platform of wanted.length ? wanted : PLATFORMS) {
  // Either one copies the app and lists the plugins that go with it.
  await done(capacitor(existsSync(platform) ? 'sync' : 'add', platform));
  complete[platform]();
  console.log(`\nThe project for ${platform} is in the folder "${platform}".`);
}

/**
 * What failed has said why.
 * @param {Promise<{ ok: boolean }>} step
 */
async function done(step) {
  if (!(await step).ok) process.exit(1);
}

/**
 * The Capacitor command line needs Node 22.
 * @param {string[]} args
 */
function capacitor(...args) {
  const script = 'node_modules/@capacitor/cli/bin/capacitor';
  if (Number(process.versions.node.split('.')[0]) >= 22) {
    return runNode(script, args, { shown: true });
  }
  // On Windows npx is a script, which only a shell can start.
  const shell = process.platform === 'win32';
  return run('npx', ['-y', '-p', 'node@22', 'node', script, ...args], { shown: true, shell });
}

/** On a phone the page's own address leads to no server. */
function warnOfMissingServer() {
  const { environments } = JSON.parse(readFileSync(`${PAGES}/deployment.json`, 'utf8'));
  if (environments.production.server.startsWith('/')) {
    console.warn('public/deployment.json names no server address: the app will reach no service.');
  }
}
