import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'com.quorvane.backoffice',
  appName: 'Quorvane',
  webDir: 'dist/phone/browser',
  plugins: {
    CapacitorSQLite: {
      iosDatabaseLocation: 'Library/LocalDatabase',
      // The database is sent to support as it lies on the device.
      androidIsEncryption: false,
      iosIsEncryption: false,
    },
  },
};

export default config;
