/*
 * Builds the providers that let the app run in a plain browser page. One page database, still
 * opening, is shared by the secrets and the files, while abilities that a page lacks get fixed
 * objects with harmless answers. Outside addresses go through `browserTabs`, which shares a flag
 * with the `beforeunload` listener, so that handing over a mail or phone address does not count as
 * leaving the page.
 */
import type { Provider } from '@angular/core';
import { localeName } from '../locale-name';
import { outsideAddress } from '../outside-address';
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
import { claimSqlite } from '../sqlite/browser-sqlite';
import { CopiesInMemory } from '../sqlite/copies-in-memory';
import { wasmAddress } from '../sqlite/wasm-address';
import { BrowserFiles } from './browser-files';
import { openEncryptedStore } from './encrypted-store';
import { LocalStorageSettings } from './local-storage-settings';
import { noBluetooth, noTcpSockets, noWifi } from './no-radios';
import { noAnalytics, noPushMessages } from './no-app-services';
import { noCamera, noDeviceHttp } from './no-device-parts';
import { openPageDatabase } from './page-database';
import { pageLifecycle } from './page-lifecycle';
import { pageNetwork } from './page-network';

export async function browserPlatform(): Promise<Provider[]> {
  // Listeners are heard in their order: none of a form comes before this one.
  window.addEventListener('beforeunload', (event) => {
    // Keeps the later listeners on the window from running, so none of them can ask whether to
    // leave.
    if (isHandingOver) event.stopImmediatePropagation();
  });
  const settings = new LocalStorageSettings();
  // Not awaited: a database that fails to open does not stop the start by itself. Secrets then
  // stay in memory, and each call for a file rejects.
  const database = openPageDatabase();
  const [sqlite, secrets] = await Promise.all([
    claimSqlite(),
    openEncryptedStore(database, settings.keys().length === 0),
  ]);
  return [
    { provide: SettingsStore, useValue: settings },
    { provide: ProtectedStore, useValue: secrets },
    { provide: SqliteDevice, useValue: sqlite },
    { provide: DeviceFiles, useValue: new BrowserFiles(database) },
    { provide: Camera, useValue: noCamera },
    { provide: DeviceHttp, useValue: noDeviceHttp },
    { provide: NetworkState, useValue: pageNetwork },
    { provide: DeviceFacts, useValue: noDevice },
    { provide: AppLifecycle, useValue: pageLifecycle },
    { provide: DeviceScreen, useValue: noDeviceScreen },
    { provide: AppLauncher, useValue: noOtherApps },
    { provide: SystemBrowser, useValue: browserTabs },
    { provide: BluetoothLe, useValue: noBluetooth },
    { provide: TcpSockets, useValue: noTcpSockets },
    { provide: WifiInfo, useValue: noWifi },
    { provide: DatabaseCopies, useValue: new CopiesInMemory(wasmAddress()) },
    { provide: PushMessages, useValue: noPushMessages },
    { provide: UsageAnalytics, useValue: noAnalytics },
  ];
}

/**
 * The language is read once, when the module loads; a later change in the browser shows only after
 * a reload.
 */
const noDevice: DeviceFacts = {
  hasDevice: false,
  platform: 'browser',
  uuid: null,
  model: null,
  localeName: localeName(navigator.language),
  preferredLanguage: navigator.language,
  installedVersion: async () => null,
  description: async () => ({ platform: 'browser', userAgent: navigator.userAgent }),
};

/** The browser's own bars and keyboard are not the page's to change. */
const noDeviceScreen: DeviceScreen = {
  lightStatusBar: () => undefined,
  hideStatusBar: () => undefined,
  showStatusBar: () => undefined,
  showKeyboardAccessoryBar: () => undefined,
  hideKeyboard: () => undefined,
  // Callers still get a function to stop listening, though there is nothing to stop.
  onKeyboard: () => () => undefined,
};

const noOtherApps: AppLauncher = {
  canLaunch: async () => false,
  launch: async () => false,
};

/** The browser takes this for the end of the page. */
let isHandingOver = false;

const browserTabs: SystemBrowser = {
  open(address) {
    const url = outsideAddress(address);
    if (!url) return;
    // The prefix covers "http:" and "https:" alike. With `noopener` the new tab gets no handle on
    // this page.
    if (url.protocol.startsWith('http')) return void window.open(url, '_blank', 'noopener');
    // The mail program or the dialler takes over and the page stays; a new tab would stay empty.
    isHandingOver = true;
    // The flag is up only during this call, so a `beforeunload` at the real end of the page still
    // reaches the other listeners.
    location.assign(url);
    isHandingOver = false;
  },
};
