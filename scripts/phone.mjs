// Builds the app for phones and makes the Android project from it: `npm run phone`.
import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { setContentPolicy } from './content-policy.mjs';
import { installPackages } from './packages.mjs';
import { root, run, runNode } from './programs.mjs';

process.chdir(root);

const MANIFEST = 'android/app/src/main/AndroidManifest.xml';
const GRADLE = 'android/app/build.gradle';
const NO_BACKUP = 'android/app/src/main/res/xml/no_backup.xml';
const PAGES = 'dist/phone/browser';

/** Opens this app when another one asks for the scheme. */
const INCOMING_LINKS = `
            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="duduzozivoderevode" />
            </intent-filter>`;

/** Android hides other apps from one that doesn't name what it looks for. */
const NETWORK_AND_APPS = `
    <uses-permission android:name="android.permission.ACCESS_NETWORK_STATE" />
    <queries>
${['vidodoredezi', 'duduzozivoderevode'].map(queryFor).join('\n')}
    </queries>`;

await installPackages();
await done(runNode('ng', ['build', '--configuration', 'phone'], { shown: true }));
setContentPolicy(PAGES);
warnOfMissingServer();
// Either one copies the app and lists the plugins that go with it.
await done(capacitor(existsSync('android') ? 'sync' : 'add', 'android'));
completeManifest();
// The app's own native parts, and the activity that registers them.
cpSync('native/android', 'android/app/src/main/java', { recursive: true });
setVersion();
console.log('\nThe Android project is in the folder "android".');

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

function completeManifest() {
  let manifest = readFileSync(MANIFEST, 'utf8');
  manifest = insertBefore('</activity>', 'incoming links', INCOMING_LINKS, manifest);
  manifest = insertBefore('</manifest>', 'network and other apps', NETWORK_AND_APPS, manifest);
  manifest = withoutBackups(manifest);
  writeFileSync(MANIFEST, manifest);
}

/**
 * Database, logs and photos stay on the device. From version 12 on, Android copies them to a new
 * device all the same unless the rules exclude them.
 * @param {string} manifest
 */
function withoutBackups(manifest) {
  const domains = ['root', 'file', 'database', 'sharedpref', 'external'];
  const excluded = domains.map((domain) => `<exclude domain="${domain}" path="." />`).join('');
  writeFileSync(
    NO_BACKUP,
    `<data-extraction-rules>
    <cloud-backup>${excluded}</cloud-backup>
    <device-transfer>${excluded}</device-transfer>
</data-extraction-rules>
`,
  );
  const rules = 'android:allowBackup="false" android:dataExtractionRules="@xml/no_backup"';
  if (manifest.includes(rules)) return manifest;
  if (!manifest.includes('android:allowBackup="true"')) {
    throw new Error(`${MANIFEST} does not tell about backups`);
  }
  return manifest.replace('android:allowBackup="true"', rules);
}

/** Puts a named part above the line of the tag, in place of the one that an earlier run put there. */
function insertBefore(tag, name, part, text) {
  const [start, end] = [`<!-- ${name} -->`, `<!-- end of ${name} -->`];
  const before = text.replace(new RegExp(`${start}[^]*${end}\\n`), '');
  const line = new RegExp(`^ *${tag}`, 'm');
  if (!line.test(before)) throw new Error(`${MANIFEST} has no ${tag}`);
  return before.replace(line, `${start}${part}\n${end}\n$&`);
}

function queryFor(scheme) {
  return `        <intent>
            <action android:name="android.intent.action.VIEW" />
            <data android:scheme="${scheme}" />
        </intent>`;
}

/** The app compares the installed version with its own at every start. */
function setVersion() {
  const { version } = JSON.parse(readFileSync('package.json', 'utf8'));
  const [major, minor, patch] = version.split('.').map(Number);
  const code = major * 10_000 + minor * 100 + patch;
  const gradle = readFileSync(GRADLE, 'utf8')
    .replace(/versionCode \d+/, `versionCode ${code}`)
    .replace(/versionName ".*"/, `versionName "${version}"`);
  writeFileSync(GRADLE, gradle);
}

/** On a phone the page's own address leads to no server. */
function warnOfMissingServer() {
  const { environments } = JSON.parse(readFileSync(`${PAGES}/deployment.json`, 'utf8'));
  if (environments.production.server.startsWith('/')) {
    console.warn('public/deployment.json names no server address: the app will reach no service.');
  }
}
