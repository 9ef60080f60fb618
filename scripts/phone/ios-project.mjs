import { copyFileSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import plist from 'plist';
import xcode from 'xcode';
import { appVersion, insertAbove, OWN_SCHEME, SOUGHT_SCHEMES } from './app-facts.mjs';

const MESSAGING = 'GoogleService-Info.plist';
const PRIVACY = 'PrivacyInfo.xcprivacy';
const ENTITLEMENTS = 'App.entitlements';

/** An iPhone shows these words when it asks for the permission, and ends an app that has none at the first use. */
const PERMISSIONS = {
  NSCameraUsageDescription: 'You can take photos of deliveries, checks and documents.',
  NSPhotoLibraryUsageDescription: 'You can add photos from your library to your records.',
  NSPhotoLibraryAddUsageDescription: 'Photos that you take can be kept in your library.',
  NSBluetoothAlwaysUsageDescription: 'Thermometers and label printers are connected by Bluetooth.',
  NSLocationWhenInUseUsageDescription:
    'Label printers join the Wi-Fi that you are in. An iPhone tells its name only with this permission.',
};

/** Why the files and preferences plugins use what Apple wants a reason for: for the app itself alone. */
const PRIVACY_REASONS = {
  NSPrivacyAccessedAPICategoryFileTimestamp: 'C617.1',
  NSPrivacyAccessedAPICategoryUserDefaults: 'CA92.1',
};

/** The messaging plugin hears of its messages from here. */
const PUSH_MESSAGES = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }

    func application(_ application: UIApplication, didReceiveRemoteNotification userInfo: [AnyHashable: Any], fetchCompletionHandler completionHandler: @escaping (UIBackgroundFetchResult) -> Void) {
        NotificationCenter.default.post(name: Notification.Name("didReceiveRemoteNotification"), object: completionHandler, userInfo: userInfo)
    }
`;

/** @param {string} [folder] of the Xcode project */
export function completeIosProject(folder = 'ios/App') {
  completeInfo(`${folder}/App/Info.plist`);
  writePlist(`${folder}/App/${ENTITLEMENTS}`, {
    'aps-environment': 'development', // the store's own certificate replaces it
    'com.apple.developer.networking.wifi-info': true,
  });
  writePlist(`${folder}/App/${PRIVACY}`, {
    NSPrivacyTracking: false,
    NSPrivacyAccessedAPITypes: Object.entries(PRIVACY_REASONS).map(([type, reason]) => ({
      NSPrivacyAccessedAPIType: type,
      NSPrivacyAccessedAPITypeReasons: [reason],
    })),
  });
  hearPushMessages(`${folder}/App/AppDelegate.swift`);
  const files = [PRIVACY];
  if (existsSync(`native/${MESSAGING}`)) {
    copyFileSync(`native/${MESSAGING}`, `${folder}/App/${MESSAGING}`);
    files.push(MESSAGING);
  } else {
    console.warn(`native/${MESSAGING} is missing: on iPhones the app will end at its start.`);
  }
  completeProject(`${folder}/App.xcodeproj/project.pbxproj`, files);
}

/** @param {string} file */
function completeInfo(file) {
  const info = /** @type {plist.PlistObject} */ (plist.parse(readFileSync(file, 'utf8')));
  writePlist(file, {
    ...info,
    ...PERMISSIONS,
    CFBundleURLTypes: [{ CFBundleURLName: OWN_SCHEME, CFBundleURLSchemes: [OWN_SCHEME] }],
    LSApplicationQueriesSchemes: SOUGHT_SCHEMES,
  });
}

/** @type {(file: string, content: plist.PlistObject) => void} */
function writePlist(file, content) {
  writeFileSync(file, `${plist.build(content)}\n`);
}

/** @param {string} file */
function hearPushMessages(file) {
  const swift = insertAbove(file, readFileSync(file, 'utf8'), {
    name: 'push messages',
    part: PUSH_MESSAGES,
    above: /^}\s*$(?![^]*^})/m,
    remark: (text) => `    // ${text}`,
  });
  writeFileSync(file, swift);
}

/**
 * Xcode builds only what its project names.
 * @param {string} file
 * @param {string[]} resources
 */
function completeProject(file, resources) {
  const project = xcode.project(file).parseSync();
  const target = project.findTargetKey('App');
  const group = project.findPBXGroupKey({ path: 'App' });
  if (!target || !group) throw new Error(`${file} has no target and group "App"`);
  /** @param {string} name */
  const add = (name) => {
    const added = project.addFile(name, group, { lastKnownFileType: 'text.xml' });
    if (!added) return null; // by an earlier run
    const isa = 'PBXFileReference';
    const file = { isa, lastKnownFileType: 'text.xml', path: name, sourceTree: '"<group>"' };
    project.pbxFileReferenceSection()[added.fileRef] = file;
    return added;
  };
  for (const name of resources) {
    const added = add(name);
    if (!added) continue;
    Object.assign(added, { uuid: project.generateUuid(), target });
    project.addToPbxBuildFileSection(added);
    project.addToPbxResourcesBuildPhase(added);
  }
  add(ENTITLEMENTS);
  const { version, build } = appVersion();
  const settings = {
    CODE_SIGN_ENTITLEMENTS: `App/${ENTITLEMENTS}`,
    CURRENT_PROJECT_VERSION: build,
    MARKETING_VERSION: version,
  };
  for (const [name, value] of Object.entries(settings)) {
    project.updateBuildProperty(name, value, null, 'App');
  }
  writeFileSync(file, project.writeSync());
}
