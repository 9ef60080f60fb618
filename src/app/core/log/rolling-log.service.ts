import { Injectable } from '@angular/core';

export interface RollingLogConfig {
  logSize: number;
  eventBuffer: number;
  debug: boolean;
  console: boolean;
  writeOnPause: boolean;
  prefix: string;
  directory: string;
}

/** Writes the newest entries into a rolling pair of files. */
@Injectable({ providedIn: 'root' })
export class RollingLogService {
  setConfig(_config: RollingLogConfig): void {}
  async start(): Promise<string> {
    return '';
  }
  info(_entry: string): void {}
}
