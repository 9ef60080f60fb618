import { copyFileSync, cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { appVersion, insertAbove, OWN_SCHEME, SOUGHT_SCHEMES } from './app-facts.mjs';

const MANIFEST = 'android/app/src/main/AndroidManifest.xml';
const GRADLE = 'android/app/build.gradle';
const NO_BACKUP = 'android/app/src/main/res/xml/no_backup.xml';

const MESSAGING = 'native/google-services.json';

const INCOMING_LINKS = `
            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="${OWN_SCHEME}" />
            </intent-filter>`;

const NETWORK_AND_APPS = `
    <uses-permission android:name="android.permission.ACCESS_NETWORK_STATE" />
    <queries>
${SOUGHT_SCHEMES.map(queryFor).join('\n')}
    </queries>`;

/** The analytics could tie the staff to the advertising id of the phone. */
const NO_ADVERTISING_ID = `
        <meta-data android:name="google_analytics_adid_collection_enabled" android:value="false" />`;
const NO_ADVERTISING_PERMISSION = `
    <uses-permission
        xmlns:tools="http://schemas.android.com/tools"
        android:name="com.google.android.gms.permission.AD_ID"
        tools:node="remove" />`;

export function completeAndroidProject() {
  completeManifest();
  // The app's own native parts, and the activity that registers them.
  cpSync('native/android', 'android/app/src/main/java', { recursive: true });
  setVersion();
  if (existsSync(MESSAGING)) copyFileSync(MESSAGING, 'android/app/google-services.json');
  else console.warn(`${MESSAGING} is missing: Android phones will get no push messages.`);
}

function completeManifest() {
  let manifest = readFileSync(MANIFEST, 'utf8');
  manifest = withPart(manifest, 'incoming links', INCOMING_LINKS, '</activity>');
  manifest = withPart(manifest, 'network and other apps', NETWORK_AND_APPS, '</manifest>');
  manifest = withPart(manifest, 'no advertising id', NO_ADVERTISING_ID, '</application>');
  manifest = withPart(
    manifest,
    'no advertising permission',
    NO_ADVERTISING_PERMISSION,
    '</manifest>',
  );
  manifest = withoutBackups(manifest);
  writeFileSync(MANIFEST, manifest);
}

/** @type {(manifest: string, name: string, part: string, above: string) => string} */
function withPart(manifest, name, part, above) {
  return insertAbove(MANIFEST, manifest, {
    name,
    part,
    above,
    remark: (text) => `<!-- ${text} -->`,
  });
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

/** @param {string} scheme */
function queryFor(scheme) {
  return `        <intent>
            <action android:name="android.intent.action.VIEW" />
            <data android:scheme="${scheme}" />
        </intent>`;
}

function setVersion() {
  const { version, build } = appVersion();
  const gradle = readFileSync(GRADLE, 'utf8')
    .replace(/versionCode \d+/, `versionCode ${build}`)
    .replace(/versionName ".*"/, `versionName "${version}"`);
  writeFileSync(GRADLE, gradle);
}
