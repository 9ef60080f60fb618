import { inject, Injectable } from '@angular/core';
import { AppLifecycle, DeviceFacts, DeviceFiles } from '../../../platform/ports';
import { Clock } from '../clock';
import { SecretGuard } from './secret-guard';

export interface RollingLogConfig {
  /** Bytes; a larger file is moved away before the next write. */
  logSize: number;
  /** More waiting entries than this are written. */
  eventBuffer: number;
  /** Debug entries count too. */
  debug: boolean;
  /** Every entry also goes to the developer console. */
  console: boolean;
  /** What waits is written when the app goes to the background. */
  writeOnPause: boolean;
  /** Start of both file names. */
  prefix: string;
  directory: string;
}

type EntryType = 'log' | 'info' | 'error' | 'debug';

/** Both names stand for the one folder that the app has on the device. */
const DIRECTORIES = ['dataDirectory', 'documentsDirectory'];

/** Writes the newest entries into a pair of files: the current one, and the one before it. */
@Injectable({ providedIn: 'root' })
export class RollingLogService {
  private readonly files = inject(DeviceFiles);
  private readonly facts = inject(DeviceFacts);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly clock = inject(Clock);
  private readonly guard = inject(SecretGuard);

  private config: RollingLogConfig = {
    logSize: 25600,
    eventBuffer: 25,
    debug: false,
    console: false,
    writeOnPause: false,
    prefix: 'log',
    directory: 'dataDirectory',
  };
  /** Entries that wait to be written, the oldest first. */
  private logs: string[] = [];
  private started = false;
  /** Settles when the write under way has ended, either way. */
  private lastWrite: Promise<unknown> = Promise.resolve();
  private stopWatchingPause: (() => void) | undefined;

  setConfig(options: Partial<RollingLogConfig> = {}): RollingLogConfig {
    const prefix = options.prefix || this.config.prefix;
    this.config = { ...this.config, ...options, prefix };
    if (options.writeOnPause !== undefined) {
      this.stopWatchingPause?.();
      this.stopWatchingPause = options.writeOnPause
        ? this.lifecycle.onPause(() => void this.writeBeforePause())
        : undefined;
    }
    return this.config;
  }

  /** Resolves or rejects with a text. */
  async start(): Promise<string> {
    if (!this.facts.hasDevice) {
      this.debug('There is no device to keep files on');
      // A page in a browser is meant to go without them: no error.
      this.info('No file logging during this session');
      return Promise.reject('Rolling logger unable to start');
    }
    const { directory } = this.config;
    this.debug(`Log directory: ${directory}`);
    if (!DIRECTORIES.includes(directory)) {
      this.error(`There is no directory ${directory}`);
      return Promise.reject('Rolling logger unable to start.');
    }
    this.started = true;
    this.debug('Log directory opened');
    return 'Rolling logger started.';
  }

  log(message: unknown): void {
    this.add('log', message);
  }

  info(message: unknown): void {
    this.add('info', message);
  }

  error(message: unknown): void {
    this.add('error', message);
  }

  debug(message: unknown): void {
    this.add('debug', message);
  }

  /** Writes everything that waits. */
  async writeNow(): Promise<void> {
    if (!this.started) return Promise.reject('No file to write to');
    this.keep('debug', 'Writing changes to log file');
    return this.write();
  }

  private add(type: EntryType, message: unknown): void {
    this.keep(type, message);
    if (this.started && (type === 'error' || this.logs.length > this.config.eventBuffer)) {
      this.write().catch(() => undefined); // the failure is an entry itself
    }
  }

  private keep(type: EntryType, message: unknown): void {
    const text = this.guard.clean(asText(message));
    if (this.config.console) {
      if (type === 'debug' && !this.config.debug) return;
      console[type](text);
    }
    const label = type === 'log' ? '' : ` - ${type.toUpperCase()}`;
    this.logs.push(`${new Date(this.clock.now()).toISOString()}${label}: ${text}`);
  }

  private write(): Promise<void> {
    this.started = false; // holds further writes back
    const write = this.writeBatch().finally(() => (this.started = true));
    this.lastWrite = write.catch(() => undefined);
    return write;
  }

  private async writeBatch(): Promise<void> {
    let batch = '';
    try {
      const current = `${this.config.prefix}.0`;
      await this.makeRoom(current);
      batch = this.logs
        .splice(0)
        .map((entry) => `\n${entry}`)
        .join('');
      await this.files.appendText(current, batch);
    } catch (error) {
      this.keep('error', error);
      this.keep(
        'error',
        'Error writing to log file.. Adding old logs to logs variable for next time.',
      );
      if (batch) this.logs.push(batch.trimStart());
      throw error;
    }
  }

  private async makeRoom(current: string): Promise<void> {
    if (!(await this.files.exists(current))) return;
    if ((await this.files.size(current)) <= this.config.logSize) return;
    const last = `${this.config.prefix}.1`;
    console.log(`Log is over capacity. Moving old log to ${last}`);
    await this.files.rename(current, last);
    this.keep('debug', `Moved ${current} to ${last}`);
  }

  private async writeBeforePause(): Promise<void> {
    this.keep('debug', 'App pausing');
    await this.lastWrite;
    await this.writeNow().catch(() => undefined);
  }
}

function asText(message: unknown): string {
  if (typeof message === 'string') return message;
  if (message instanceof Error) return String(message);
  try {
    return JSON.stringify(message) ?? String(message);
  } catch {
    return String(message); // such as a record that contains itself
  }
}
