import type { Provider } from '@angular/core';
import { Preferences } from '@capacitor/preferences';
import { SecureStorage } from '@aparajita/capacitor-secure-storage';
import {
  AppLauncher,
  AppLifecycle,
  BluetoothLe,
  Camera,
  DatabaseCopies,
  DeviceFacts,
  DeviceFiles,
  DeviceHttp,
  DeviceScreen,
  NetworkState,
  ProtectedStore,
  PushMessages,
  SettingsStore,
  SqliteDevice,
  SystemBrowser,
  TcpSockets,
  UsageAnalytics,
  WifiInfo,
} from '../ports';
import { CopiesInMemory } from '../sqlite/copies-in-memory';
import { PhoneSqlite } from '../sqlite/phone-sqlite';
import { wasmAddress } from '../sqlite/wasm-address';
import { phoneAnalytics } from './phone-analytics';
import { phoneAppLauncher, phoneBrowser } from './phone-apps';
import { PhoneBluetooth } from './phone-bluetooth';
import { PhoneCamera } from './phone-camera';
import { readPhoneFacts } from './phone-facts';
import { PhoneFiles } from './phone-files';
import { PhoneHttp } from './phone-http';
import { PhoneLifecycle } from './phone-lifecycle';
import { readPhoneNetwork } from './phone-network';
import { PhonePushMessages } from './phone-push-messages';
import { phoneScreen } from './phone-screen';
import { readPhoneSecrets, readPhoneSettings } from './phone-stores';
import { PhoneTcpSockets } from './phone-tcp-sockets';
import { PhoneWifi } from './phone-wifi';

export async function phonePlatform(): Promise<Provider[]> {
  const [stores, facts, network] = await Promise.all([
    readStores(),
    readPhoneFacts(),
    readPhoneNetwork(),
  ]);
  const { settings, secrets } = stores;
  const written = () => Promise.all([settings.written(), secrets.written()]);
  return [
    { provide: SettingsStore, useValue: settings },
    { provide: ProtectedStore, useValue: secrets },
    { provide: SqliteDevice, useValue: new PhoneSqlite() },
    { provide: DeviceFiles, useValue: new PhoneFiles() },
    { provide: Camera, useValue: new PhoneCamera() },
    { provide: DeviceHttp, useValue: new PhoneHttp() },
    { provide: NetworkState, useValue: network },
    { provide: DeviceFacts, useValue: facts },
    { provide: AppLifecycle, useValue: new PhoneLifecycle(written) },
    { provide: DeviceScreen, useValue: phoneScreen },
    { provide: AppLauncher, useValue: phoneAppLauncher },
    { provide: SystemBrowser, useValue: phoneBrowser },
    { provide: BluetoothLe, useValue: new PhoneBluetooth() },
    { provide: TcpSockets, useValue: new PhoneTcpSockets() },
    { provide: WifiInfo, useValue: new PhoneWifi() },
    { provide: DatabaseCopies, useValue: new CopiesInMemory(wasmAddress()) },
    { provide: PushMessages, useValue: new PhonePushMessages() },
    { provide: UsageAnalytics, useValue: phoneAnalytics },
  ];
}

async function readStores() {
  const settings = await readPhoneSettings(Preferences);
  const secrets = await readPhoneSecrets(SecureStorage, settings.keys().length === 0);
  return { settings, secrets };
}
