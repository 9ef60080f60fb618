// Builds the app for phones and makes the Android project from it: `npm run phone`.
import { spawnSync } from 'node:child_process';
import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));

const MANIFEST = 'android/app/src/main/AndroidManifest.xml';
const GRADLE = 'android/app/build.gradle';
const DEPLOYMENT = 'dist/phone/browser/deployment.json';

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

run(process.execPath, 'node_modules/@angular/cli/bin/ng.js', 'build', '--configuration', 'phone');
warnOfMissingServer();
// Either one copies the app and lists the plugins that go with it.
capacitor(existsSync('android') ? 'sync' : 'add', 'android');
completeManifest();
// The app's own native parts, and the activity that registers them.
cpSync('native/android', 'android/app/src/main/java', { recursive: true });
setVersion();
console.log('\nThe Android project is in the folder "android".');

function run(command, ...args) {
  const { status, error } = spawnSync(command, args, { stdio: 'inherit' });
  if (error) throw error;
  if (status !== 0) process.exit(status ?? 1);
}

/** The Capacitor command line needs Node 22. */
function capacitor(...args) {
  const commandLine = ['node_modules/@capacitor/cli/bin/capacitor', ...args];
  if (Number(process.versions.node.split('.')[0]) >= 22) run(process.execPath, ...commandLine);
  else run('npx', '-y', '-p', 'node@22', 'node', ...commandLine);
}

function completeManifest() {
  let manifest = readFileSync(MANIFEST, 'utf8');
  manifest = insertBefore('</activity>', 'incoming links', INCOMING_LINKS, manifest);
  manifest = insertBefore('</manifest>', 'network and other apps', NETWORK_AND_APPS, manifest);
  writeFileSync(MANIFEST, manifest);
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
  const { environments } = JSON.parse(readFileSync(DEPLOYMENT, 'utf8'));
  if (environments.production.server.startsWith('/')) {
    console.warn('public/deployment.json names no server address: the app will reach no service.');
  }
}
