import { inject, Injectable, Injector } from '@angular/core';
import { type SqliteConnection, SqliteDevice, type SqlResult } from '../../../platform/ports';
import { type BindValue, SqlRunner, stored } from './sql-runner';
import { runTransaction } from './transaction';

export type { BindValue, SqlRunner } from './sql-runner';

const DATABASE_FILE = 'db_test.db';

/** Statements that every start runs before anything else; the app ships none. */
export const queries: string[] = [];

/** The one database of the app. It opens with the first statement and stays open. */
@Injectable({ providedIn: 'root' })
export class SqliteService extends SqlRunner {
  private readonly device = inject(SqliteDevice);
  private readonly injector = inject(Injector);
  private connection: Promise<SqliteConnection> | undefined;
  private lastTurn: Promise<unknown> = Promise.resolve();

  override executeSql(sql: string, values?: readonly BindValue[]): Promise<SqlResult> {
    return this.inTurn((connection) => connection.run(sql, values?.map(stored)));
  }

  override insertMany(...insert: Parameters<SqlRunner['insertMany']>): Promise<void> {
    return this.transaction((tx) => tx.insertMany(...insert));
  }

  /**
   * All or nothing: one failed statement undoes it, even when `work` catches the error. Statements issued
   * outside wait for its end, so none is rolled back with it.
   * Inside, use only the runner that is handed in: a call of the service would wait for the transaction that
   * waits for it, which is then rolled back with an error that says so.
   */
  transaction<T>(work: (tx: SqlRunner) => Promise<T>): Promise<T> {
    return this.inTurn((connection) => runTransaction(connection, work));
  }

  /** The database file as it lies on the device, never from within a transaction. */
  exportFile(): Promise<Uint8Array> {
    return this.inTurn(() => this.device.export(DATABASE_FILE));
  }

  async preloadDataBase(enableLog: boolean): Promise<string> {
    if (!queries.length) return 'OK';
    try {
      await this.transaction(async (tx) => {
        for (const query of queries) {
          if (enableLog) console.log(query);
          await tx.executeSql(query);
        }
      });
      return 'OK';
    } catch (error) {
      const { code, message } = error as { code?: number; message: string };
      console.error(`Error: Code:${code} Message:${message}`);
      throw error;
    }
  }

  private inTurn<T>(work: (connection: SqliteConnection) => Promise<T>): Promise<T> {
    const turn = this.lastTurn.then(async () => work(await this.open()));
    this.lastTurn = turn.catch(() => undefined);
    return turn;
  }

  private open(): Promise<SqliteConnection> {
    this.connection ??= this.device.open(DATABASE_FILE).then(
      ({ connection, damagedFileKeptAs, endsWithPage }) => {
        if (damagedFileKeptAs) {
          void this.tell(
            `The data kept on this device could not be read. It was set aside as "${damagedFileKeptAs}", and the app starts without it.`,
          );
        }
        if (endsWithPage) {
          void this.tell(
            'This browser window keeps no data. What has not been sent is lost when it is closed or reloaded.',
          );
        }
        return connection;
      },
      (error: unknown) => {
        this.connection = undefined; // the next statement tries again
        throw error;
      },
    );
    return this.connection;
  }

  private async tell(text: string): Promise<void> {
    const { Dialogs } = await import('../dialogs/dialogs');
    await this.injector.get(Dialogs).alert({ title: 'Local Data', text });
  }
}
