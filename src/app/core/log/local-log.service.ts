import { inject, Injectable } from '@angular/core';
import dayjs from 'dayjs/esm';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Clock } from '../clock';
import { type BindValue, SqliteService } from '../database/sqlite.service';
import { createStatement } from '../database/tables';
import type { LogArguments, LogEntry } from './log-entry';
import { isCopied, RemoteLog } from './remote-log';
import { SecretGuard } from './secret-guard';

/** Keeps log entries in the device database, by day. */
@Injectable({ providedIn: 'root' })
export class LocalLogService {
  private readonly sqlite = inject(SqliteService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly guard = inject(SecretGuard);
  private readonly remote = inject(RemoteLog);
  private deviceId: string | null = null;
  private appVersion: string | null = null;

  setDeviceId(id: string): void {
    this.deviceId = id;
  }

  setAppVersion(version: string): void {
    this.appVersion = version;
  }

  logA(level: number, [page, description, content, lineNumber]: LogArguments): Promise<void> {
    return this.log(page, level, description, content, lineNumber);
  }

  /** Settles when the entry is written or cannot be; never rejects. */
  async log(
    page: string,
    levelId: number,
    description?: string,
    content?: string,
    lineNumber?: string | number,
  ): Promise<void> {
    try {
      const time = this.clock.now();
      const insertDate = dayjs(time).format('YYYY-MM-DD HH:mm:ss SSS');
      const entry: LogEntry = {
        page: this.text(page),
        levelId,
        lineNumber: lineNumber || 0,
        description: this.text(description),
        content: this.text(content),
        insertDate,
        day: insertDate.slice(0, 10),
        corporateId: this.storage.get('currentCorporateId'),
        companyId: this.storage.get('currentCompanyId'),
        personId: this.storage.get('currentPersonId'),
        deviceId: this.deviceId,
        appVersion: this.appVersion,
      };
      if (isCopied(levelId, this.storage.get('aws_logger_level'))) this.remote.send(entry, time);
      console.debug('OK', await this.insert(entry));
    } catch (error) {
      console.warn('Error:', error);
    }
  }

  /** The days on which the corporate has entries, the newest first. */
  getLogDays(corporateId: string): Promise<Pick<LogEntry, 'day' | 'corporateId'>[]> {
    return this.withTable(() =>
      this.sqlite.getItems(
        'SELECT DISTINCT day, corporateId FROM logs WHERE corporateId = ? ORDER BY day DESC',
        [corporateId],
      ),
    );
  }

  /** The newest first; of every outlet and every level unless one is named. */
  getLogs(
    corporateId: string,
    day: string,
    companyId?: string | number | null,
    level?: number | null,
  ): Promise<(LogEntry & { id: number })[]> {
    const conditions = ['corporateId = ?', 'day = ?'];
    const values: BindValue[] = [corporateId, day];
    if (companyId !== undefined && companyId !== null) {
      conditions.push('companyId = ?');
      values.push(String(companyId));
    }
    if (level !== undefined && level !== null) {
      conditions.push('levelId = ?');
      values.push(level);
    }
    return this.withTable(() =>
      this.sqlite.getItems(
        `SELECT * FROM logs WHERE ${conditions.join(' AND ')} ORDER BY insertDate DESC, id DESC`,
        values,
      ),
    );
  }

  deleteAllLogs(corporateId: string | null): Promise<unknown> | null {
    if (!corporateId) return null;
    return this.sqlite.executeSql('DELETE FROM logs WHERE corporateId = ?', [corporateId]);
  }

  deleteDayLogs(corporateId: string | null, day: string | null): Promise<unknown> | null {
    if (!corporateId || !day) return null;
    return this.sqlite.executeSql('DELETE FROM logs WHERE corporateId = ? AND day = ?', [
      corporateId,
      day,
    ]);
  }

  /** Deletes the corporate's entries that are older than yesterday. */
  async deleteAllOldLogs(corporateId: string | null): Promise<void> {
    if (!corporateId) return;
    await this.sqlite.executeSql('DELETE FROM logs WHERE corporateId = ? AND day < ?', [
      corporateId,
      this.clock.today(-1),
    ]);
  }

  private insert(entry: LogEntry): Promise<unknown> {
    const columns = Object.keys(entry);
    const places = columns.map(() => '?');
    return this.withTable(() =>
      this.sqlite.executeSql(
        `INSERT INTO logs (${columns.join(', ')}) VALUES (${places.join(', ')})`,
        Object.values(entry),
      ),
    );
  }

  /** Home makes the table, and whoever clears the local data drops it: entries come before and after. */
  private async withTable<T>(work: () => Promise<T>): Promise<T> {
    try {
      return await work();
    } catch {
      await this.sqlite.executeSql(createStatement('logs'));
      return work();
    }
  }

  private text(value: string | undefined): string {
    return this.guard.clean(String(value ?? ''));
  }
}
