import { inject, Injectable } from '@angular/core';
import { quoted } from '../database/sql-runner';
import { SqliteService, type SqlRunner } from '../database/sqlite.service';
import { createStatement } from '../database/tables';
import { makeCheckValue } from './check-value';

export interface KioskModeRow {
  kioskMode: string;
  showClockScreen: string;
  /** Salted hash; empty when no password was chosen. */
  kioskModePassword: string;
}

export interface KioskModeRecord {
  kioskMode: boolean;
  showClockScreen: boolean;
  /** As typed; it is hashed before it is stored. */
  kioskModePassword: string;
}

/** The device's kiosk table: one row at most. */
@Injectable({ providedIn: 'root' })
export class KioskModeService {
  private readonly sqlite = inject(SqliteService);

  checkIfKisokModeTableExist(): Promise<{ name: string }[]> {
    return this.sqlite.getItems(
      "SELECT name FROM sqlite_master WHERE type = 'table' AND name = 'kiosk_mode'",
    );
  }

  createKisokModeTable(): Promise<unknown> {
    return this.sqlite.executeSql(createStatement('kiosk_mode'));
  }

  addKioskMode(record: KioskModeRecord): Promise<unknown> {
    return insertRecord(this.sqlite, record);
  }

  /** Puts the record in the place of every row; when that fails, the rows stay. */
  replaceKioskMode(record: KioskModeRecord): Promise<unknown> {
    return this.sqlite.transaction(async (tx) => {
      // Whoever signs in quickly at the first start comes before the table.
      await tx.executeSql(createStatement('kiosk_mode'));
      await tx.executeSql('DELETE FROM kiosk_mode');
      await insertRecord(tx, record);
    });
  }

  getKioskModeSetting(): Promise<KioskModeRow[]> {
    return this.sqlite.getItems('SELECT * FROM kiosk_mode ORDER BY rowid');
  }

  /** The first row as every reader takes it; no row or an unreadable flag is off. */
  async readFlags(): Promise<{ kioskMode: boolean; showClockScreen: boolean }> {
    const [row] = await this.getKioskModeSetting();
    return {
      kioskMode: storedFlag(row?.kioskMode),
      showClockScreen: storedFlag(row?.showClockScreen),
    };
  }

  deleteFromKioskModeTable(): Promise<unknown> {
    return this.sqlite.executeSql('DELETE FROM kiosk_mode');
  }

  /** A row with both flags off. */
  addKioskModePassword(password: string): Promise<unknown> {
    return this.addKioskMode({
      kioskMode: false,
      showClockScreen: false,
      kioskModePassword: password,
    });
  }

  dropKioskModeTable(tableName: string): Promise<unknown> {
    return this.sqlite.executeSql(`DROP TABLE IF EXISTS ${quoted(tableName)}`);
  }
}

function insertRecord(db: SqlRunner, record: KioskModeRecord): Promise<unknown> {
  return db.executeSql(
    'INSERT INTO kiosk_mode (kioskMode, showClockScreen, kioskModePassword) VALUES (?, ?, ?)',
    [record.kioskMode, record.showClockScreen, protectedForm(record.kioskModePassword)],
  );
}

function protectedForm(password: string): string {
  return password && makeCheckValue(password);
}

/** Flags are stored as the texts "true" and "false". */
function storedFlag(value: unknown): boolean {
  try {
    return Number(JSON.parse(String(value))) === 1;
  } catch {
    return false;
  }
}
