import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'com.quorvane.backoffice',
  appName: 'Quorvane',
  webDir: 'dist/phone/browser',
  // Capacitor would log every call of a plugin, with the secrets that go through it.
  loggingBehavior: 'none',
  experimental: {
    ios: {
      spm: {
        // On an iPhone the analytics could tie the staff to its advertising id.
        swiftToolsVersion: '6.1',
        packageTraits: { '@capacitor-firebase/analytics': ['AnalyticsWithoutAdIdSupport'] },
        // Xcode mixes up packages of one name.
        packageOptions: {
          '@capacitor-firebase/analytics': { symlink: true },
          '@capacitor-firebase/messaging': { symlink: true },
        },
      },
    },
  },
  plugins: {
    CapacitorSQLite: {
      iosDatabaseLocation: 'Library/LocalDatabase',
      // The database is sent to support as it lies on the device.
      androidIsEncryption: false,
      iosIsEncryption: false,
    },
    // The app itself asks whether to open a message that arrives while it is in use.
    FirebaseMessaging: { presentationOptions: [] },
  },
};

export default config;
