import { inject, Injectable } from '@angular/core';
import { FETCH } from '../../../common/http/server-http';
import { DEPLOYMENT } from '../server/deployment-settings';
import type { LogEntry } from './log-entry';
import { postJson } from './post-json';

/** `wanted` is a setting whose number, when it begins with one, names the lowest level left out. */
export function isCopied(level: number, wanted: string | null): boolean {
  const lowest = Number.parseInt(wanted ?? '', 10);
  return lowest > 0 && lowest < level;
}

/** Takes copies of log entries, where the deployment names a service for them. */
@Injectable({ providedIn: 'root' })
export class RemoteLog {
  private readonly address = inject(DEPLOYMENT).remoteLogAddress;
  private readonly fetch = inject(FETCH);

  send(entry: LogEntry, time: number): void {
    if (!this.address) return;
    const request = {
      operation: 'create',
      tableName: 'ui-remote-logs',
      payload: { Item: remoteEntry(entry, time) },
    };
    postJson(this.fetch, this.address, request).then(
      (answer) => console.debug('Remote log:', answer),
      (error: unknown) => console.warn('Remote log:', error),
    );
  }
}

/** The service counts levels from 0, and tells them by `levelId` alone. */
function remoteEntry(entry: LogEntry, time: number) {
  return {
    hash: String(time),
    levelId: entry.levelId - 1,
    level: 'error',
    corporateId: entry.corporateId,
    companyId: entry.companyId,
    personId: entry.personId,
    insertDate: entry.day,
    insertDateTime: entry.insertDate,
    text: `${entry.page} -> ${entry.description}`,
    content: entry.content,
    deviceId: entry.deviceId,
    appVersion: entry.appVersion,
    client: 'ravoz',
  };
}
