/**
 * What the app needs of the device, one small port for each ability.
 * The abstract classes serve as injection tokens; `loadPlatform` picks the side that implements them.
 */

/** Key-value store of plain text that survives restarts. Loaded before the app boots, so reads are synchronous. */
export abstract class SettingsStore {
  abstract get(key: string): string | null;
  abstract set(key: string, value: string): void;
  abstract remove(key: string): void;
  abstract keys(): string[];
}

/** The device's store for secrets. Read into memory before the app boots; writes settle when they are on the device. */
export abstract class ProtectedStore {
  abstract get(key: string): string | null;
  abstract set(key: string, value: string): Promise<void>;
  abstract remove(key: string): Promise<void>;
}

export type SqlValue = string | number | null;
export type SqlRow = Record<string, SqlValue>;

export interface SqlResult {
  rows: SqlRow[];
  changes: number;
  insertId: number;
}

/** An open database. It runs what it is given in the order of the calls; transactions are plain statements. */
export interface SqliteConnection {
  run(sql: string, values?: readonly SqlValue[]): Promise<SqlResult>;
  /** Runs one prepared statement once for each list of values. */
  runMany(sql: string, rows: readonly (readonly SqlValue[])[]): Promise<void>;
  close(): Promise<void>;
}

export interface OpenedDatabase {
  connection: SqliteConnection;
  /** Where an unreadable file was put aside before a new one took its place. */
  damagedFileKeptAs?: string;
  /** The browser window keeps no files: the data ends with the page. */
  endsWithPage?: true;
}

/** Rejection of `SqliteDevice.open` when another browser tab holds the database. */
export class DatabaseInUse extends Error {
  constructor() {
    super('The database is open in another tab');
  }
}

export abstract class SqliteDevice {
  abstract open(fileName: string): Promise<OpenedDatabase>;
  /** The database file as it lies on the device. */
  abstract export(fileName: string): Promise<Uint8Array>;
}

/** The app's own documents folder; names may hold folders, separated by "/". */
export abstract class DeviceFiles {
  abstract exists(name: string): Promise<boolean>;
  abstract size(name: string): Promise<number>;
  abstract readText(name: string): Promise<string>;
  abstract appendText(name: string, text: string): Promise<void>;
  abstract read(name: string): Promise<Blob>;
  abstract write(name: string, content: Blob): Promise<void>;
  /** Replaces a file that already bears the new name. */
  abstract rename(from: string, to: string): Promise<void>;
  abstract remove(name: string): Promise<void>;
  /** With all that is in it. */
  abstract removeFolder(name: string): Promise<void>;
  /** An address under which an `<img>` can show the file. */
  abstract viewAddress(name: string): Promise<string>;
}

export type ConnectionType = 'none' | 'wifi' | 'cellular' | 'unknown';

export abstract class NetworkState {
  abstract type(): ConnectionType;
  /** Calls back at each change between online and offline; returns the way to stop listening. */
  abstract onChange(listener: (online: boolean) => void): () => void;
}

export abstract class DeviceFacts {
  /** False in a plain browser: the app then runs "without a device". */
  abstract readonly hasDevice: boolean;
  abstract readonly platform: 'android' | 'ios' | 'browser';
  abstract readonly uuid: string | null;
  abstract readonly model: string | null;
  /** Such as "en_US"; null when the device does not tell. */
  abstract readonly localeName: string | null;
  /** Such as "es-MX"; null when the device does not tell. */
  abstract readonly preferredLanguage: string | null;
  /** Version of the installed app package, null without a device. */
  abstract installedVersion(): Promise<string | null>;
  /** Everything that the device tells about itself, for the log. */
  abstract description(): Promise<Record<string, unknown>>;
}

export abstract class AppLifecycle {
  abstract onResume(listener: () => void): () => void;
  abstract onPause(listener: () => void): () => void;
  /** The hardware back button; a listener replaces the platform's own behaviour. */
  abstract onBackButton(listener: () => void): () => void;
  /** Addresses that other apps open this app with, the one that started it included. */
  abstract onIncomingLink(listener: (url: string) => void): () => void;
  abstract exit(): void;
}

export abstract class DeviceScreen {
  abstract lightStatusBar(): void;
  abstract hideStatusBar(): void;
  abstract showStatusBar(): void;
  abstract showKeyboardAccessoryBar(): void;
  abstract hideKeyboard(): void;
  abstract onKeyboard(listener: (shown: boolean) => void): () => void;
}

export abstract class AppLauncher {
  abstract canLaunch(scheme: string): Promise<boolean>;
  abstract launch(url: string): Promise<boolean>;
}

/** Opens links outside the app. */
export abstract class SystemBrowser {
  abstract open(url: string): void;
}

/** A message as the push service delivers it: a flat set of fields that its sender chose. */
export interface PushMessage {
  /** The message of the person's inbox that it announces. */
  velmicMessageId?: unknown;
  /** "background" when a tap on the message in the system's tray opened the app. */
  tap?: unknown;
  [field: string]: unknown;
}

export abstract class PushMessages {
  /** False where there is no push service, as in a browser. */
  abstract readonly present: boolean;
  abstract askPermission(): Promise<void>;
  /** What the sender addresses this device by. The push service may change it at any time. */
  abstract token(): Promise<string>;
  abstract onNewToken(listener: (token: string) => void): void;
  /** Messages that came before the first listener reach it too. */
  abstract onMessage(listener: (message: PushMessage) => void): void;
}

/** Tells the platform's analytics service how the app is used. Nothing waits for it, and no failure comes back. */
export abstract class UsageAnalytics {
  abstract readonly present: boolean;
  abstract startCollecting(): void;
  abstract setScreen(name: string): void;
  abstract setUserId(id: string): void;
  abstract setUserProperty(name: string, value: string): void;
  abstract logEvent(name: string, parameters: Record<string, string>): void;
}

/** Changes copies of database files; the files on the device stay as they are. */
export abstract class DatabaseCopies {
  /** The file after the statements, without a trace of what they removed. */
  abstract change(file: Uint8Array, sql: string): Promise<Uint8Array<ArrayBuffer>>;
}

export { BluetoothLe, type BluetoothDevice, type BluetoothService } from './bluetooth';
export { TcpSockets, type TcpSocket, type TcpSocketEvents } from './tcp-sockets';
export { WifiInfo } from './wifi-info';
export { Camera, CameraRefused, type PhotoWanted } from './camera';
export { DeviceHttp } from './device-http';

/** For those above who use a port step by step. */
export { InOrder } from './in-order';
