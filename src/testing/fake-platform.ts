/*
 * Supplies the platform ports for unit tests that run without a phone. `fakePlatform` returns the
 * providers for the TestBed: stores and files in memory, simulators that a test can steer, and
 * parts for hardware that is absent. Each call makes new stores, files and simulators, so what one
 * test writes there does not reach the next. Angular takes the last provider of a token, so a test
 * replaces a port by listing its own provider after these.
 */
import type { Provider } from '@angular/core';
import { DEPLOYMENT, type DeploymentSettings } from '../app/core/server/deployment-settings';
import { noDeviceHttp } from '../platform/browser/no-device-parts';
import { noBluetooth, noTcpSockets, noWifi } from '../platform/browser/no-radios';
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
  SystemBrowser,
  TcpSockets,
  UsageAnalytics,
  WifiInfo,
} from '../platform/ports';
import { SiblingApps } from '../platform/simulated/sibling-apps';
import { SimulatedAnalytics } from '../platform/simulated/simulated-analytics';
import { SimulatedApp } from '../platform/simulated/simulated-app';
import { SimulatedCamera } from '../platform/simulated/simulated-camera';
import { SimulatedNetwork } from '../platform/simulated/simulated-network';
import { SimulatedPush } from '../platform/simulated/simulated-push';
import { CopiesInMemory } from '../platform/sqlite/copies-in-memory';

/** A settings store in memory; also serves as the protected store. */
export class MemoryStore {
  readonly values = new Map<string, string>();

  constructor(start: Record<string, string> = {}) {
    // The entries are copied, so later writes do not change the object that was passed in.
    for (const [key, value] of Object.entries(start)) this.values.set(key, value);
  }
  get(key: string): string | null {
    // Only a missing key gives null; a stored empty text comes back as it is.
    return this.values.get(key) ?? null;
  }
  set(key: string, value: string): Promise<void> {
    // The map has changed before the promise is returned, so a `get` right after an unawaited
    // `set` already sees the new value.
    this.values.set(key, value);
    return Promise.resolve();
  }
  remove(key: string): Promise<void> {
    this.values.delete(key);
    return Promise.resolve();
  }
  keys(): string[] {
    // A copy, so a caller can remove keys while going through the list.
    return [...this.values.keys()];
  }
}

/** Files in memory. */
export class MemoryFiles implements DeviceFiles {
  /**
   * Names are whole paths in one flat map; a folder exists only as the beginning of a name.
   */
  readonly files = new Map<string, Blob>();

  async exists(name: string): Promise<boolean> {
    return this.files.has(name);
  }
  async size(name: string): Promise<number> {
    // Goes through `read`, as `readText` does, so a missing file rejects instead of counting as
    // empty.
    return (await this.read(name)).size;
  }
  async readText(name: string): Promise<string> {
    return (await this.read(name)).text();
  }
  async appendText(name: string, text: string): Promise<void> {
    // Creates the file if there is none. A Blob cannot be changed, so the old content and the text
    // make a new one.
    this.files.set(name, new Blob([this.files.get(name) ?? '', text]));
  }
  async read(name: string): Promise<Blob> {
    const file = this.files.get(name);
    if (!file) throw new Error(`There is no file "${name}"`);
    return file;
  }
  async write(name: string, content: Blob): Promise<void> {
    this.files.set(name, content);
  }
  async rename(from: string, to: string): Promise<void> {
    // Read first, so that a missing source rejects before anything has changed. Deleting comes
    // before setting, so a file renamed to its own name survives; a file already at `to` is
    // replaced.
    const file = await this.read(from);
    this.files.delete(from);
    this.files.set(to, file);
  }
  async remove(name: string): Promise<void> {
    this.files.delete(name);
  }
  async removeFolder(name: string): Promise<void> {
    for (const file of [...this.files.keys()]) {
      // The slash keeps neighbours apart: removing `photos` deletes `photos/1.jpg` and
      // `photos/old/2.jpg`, but not `photos-old/1.jpg`.
      if (file.startsWith(`${name}/`)) this.files.delete(file);
    }
  }
  async viewAddress(name: string): Promise<string> {
    // Just a text that a test can recognise: no object URL is made, and the file need not exist.
    return `blob:${name}`;
  }
}

/** Its controls are the methods of `SimulatedApp`: `resume()`, `pressBack()`, `openLink(url)`, … */
export class FakeLifecycle extends SimulatedApp {
  exited = false;

  /**
   * Replaces the inherited exit and only notes it, so a test can check `exited` afterwards.
   */
  override exit(): void {
    this.exited = true;
  }
}

/** What a test does to the phone's push service, and reads of its analytics and its other apps. */
export type FakePush = SimulatedPush;
export type FakeAnalytics = SimulatedAnalytics;
export type FakeSiblingApps = SiblingApps;

/** A test says what the person does: `camera.next = 'go back'`. */
export class FakeCamera extends SimulatedCamera {
  /**
   * The bytes are the word "photo", not a picture: enough for code that stores or sends the file,
   * but not for code that decodes it.
   */
  protected override async picture(): Promise<Blob> {
    return new Blob(['photo'], { type: 'image/jpeg' });
  }
}

/**
 * Beta has different addresses for `server` and `devServer`, so a test can tell which was chosen;
 * for production they are equal. The production server is also the base address of `FakeServer`.
 */
export const testDeployment: DeploymentSettings = {
  environments: {
    production: {
      server: 'http://server.test/rest/',
      devServer: 'http://server.test/rest/',
    },
    beta: { server: 'http://beta.test/rest/', devServer: 'http://beta-dev.test/rest/' },
  },
  sandBoxServerUrl: 'http://sandbox.test/rest/',
  demoServerUrl: 'http://demo.test',
  demoEndpoints: {
    sandbox: 'http://sandbox.test',
    releaseCandidate: 'http://rc.test',
    production: 'http://server.test',
    beta: 'http://beta.test',
  },
};

/**
 * Ports for unit tests: stores in memory, no device unless `facts` say otherwise. A test drives the rest
 * through the fakes that it injects: `(TestBed.inject(NetworkState) as SimulatedNetwork).goOffline()`.
 */
export function fakePlatform(
  options: {
    settings?: Record<string, string>;
    /**
     * Kept in a store of its own: a key given here is not found among the settings, nor the other
     * way round.
     */
    secrets?: Record<string, string>;
    /**
     * Laid over the defaults one by one: `{ hasDevice: true }` alone leaves `platform` at
     * 'browser', so a test of a phone gives both.
     */
    facts?: Partial<DeviceFacts>;
  } = {},
): Provider[] {
  // One object for the `AppLifecycle` port and the camera, so both deal with the same app.
  const app = new FakeLifecycle();
  return [
    { provide: SettingsStore, useValue: new MemoryStore(options.settings) },
    { provide: ProtectedStore, useValue: new MemoryStore(options.secrets) },
    {
      provide: DeviceFacts,
      useValue: {
        hasDevice: false,
        platform: 'browser',
        uuid: null,
        model: null,
        localeName: null,
        preferredLanguage: null,
        installedVersion: async () => null,
        description: async () => ({}),
        ...options.facts,
      } satisfies DeviceFacts,
    },
    { provide: DeviceFiles, useValue: new MemoryFiles() },
    { provide: Camera, useValue: new FakeCamera(app) },
    { provide: DeviceHttp, useValue: noDeviceHttp },
    { provide: NetworkState, useValue: new SimulatedNetwork() },
    { provide: AppLifecycle, useValue: app },
    { provide: DeviceScreen, useValue: fakeScreen },
    { provide: AppLauncher, useValue: new SiblingApps() },
    { provide: SystemBrowser, useValue: { open: () => undefined } satisfies SystemBrowser },
    { provide: BluetoothLe, useValue: noBluetooth },
    { provide: TcpSockets, useValue: noTcpSockets },
    { provide: WifiInfo, useValue: noWifi },
    { provide: DatabaseCopies, useValue: new CopiesInMemory() },
    { provide: PushMessages, useValue: new SimulatedPush() },
    { provide: UsageAnalytics, useValue: new SimulatedAnalytics() },
    { provide: DEPLOYMENT, useValue: testDeployment },
  ];
}

/**
 * Shared by all calls of `fakePlatform`, which is possible because it keeps no state.
 */
const fakeScreen: DeviceScreen = {
  lightStatusBar: () => undefined,
  hideStatusBar: () => undefined,
  showStatusBar: () => undefined,
  showKeyboardAccessoryBar: () => undefined,
  hideKeyboard: () => undefined,
  // Registers nothing, but still returns a function, so that callers can unsubscribe as usual.
  onKeyboard: () => () => undefined,
};
