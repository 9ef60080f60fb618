import { inject, Injectable } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import { Clock } from '../../core/clock';
import { ifExists } from '../../core/database/catalogue';
import type { Id } from '../../core/database/local-ids';
import {
  flag,
  numeric,
  type RecordOf,
  type RowOf,
  StoredTable,
  text,
} from '../../core/database/rows';
import { SqliteService } from '../../core/database/sqlite.service';

const bodyChecks = new StoredTable('body_checks', {
  localId: text(),
  serverId: text(), // empty until the server has the check
  employeeId: text(),
  employeeName: text(),
  limitId: text(),
  companyId: text(),
  actionId: text(),
  actionDescription: text(),
  temperature: numeric(),
  note: text(),
  created: numeric(),
  compliant: flag(),
});
export type BodyCheck = RowOf<typeof bodyChecks>;
export type BodyCheckRecord = Omit<RecordOf<typeof bodyChecks>, 'localId'>;

/** The body temperatures taken of staff and customers (employee -1). */
@Injectable({ providedIn: 'root' })
export class BodyCheckSQLService {
  private readonly sqlite = inject(SqliteService);
  private readonly clock = inject(Clock);

  createTable(): Promise<SqlResult> {
    return bodyChecks.create(this.sqlite);
  }

  tableExists(): Promise<{ if_exists: number }[]> {
    return ifExists(this.sqlite, 'table', 'body_checks');
  }

  /** Answers with the local id, the time: the next free millisecond, so that an upload marks this check alone. */
  addBodyCheck(check: BodyCheckRecord): Promise<string> {
    const now = this.clock.now();
    return this.sqlite.transaction(async (tx) => {
      // "Clear Local Data" removes the table while the app runs.
      await bodyChecks.create(tx);
      const localId = await bodyChecks.freeId(tx, 'localId', (attempt) => String(now + attempt));
      await bodyChecks.insert(tx, { ...check, localId, serverId: check.serverId ?? '' });
      return localId;
    });
  }

  /** Newest first. */
  getAllBodyChecks(companyId: Id): Promise<BodyCheck[]> {
    return this.newestFirst('companyId', companyId);
  }

  /** Of every outlet, newest first. */
  getBodyChecks(employeeId: Id): Promise<BodyCheck[]> {
    return this.newestFirst('employeeId', employeeId);
  }

  /** Of every outlet. */
  getUnsentBodyChecks(): Promise<BodyCheck[]> {
    return bodyChecks.select(this.sqlite, "WHERE ifnull(serverId, '') = ''", []);
  }

  updateBodyCheckServerId(localId: Id, serverId: Id): Promise<SqlResult> {
    return bodyChecks.update(this.sqlite, { serverId }, { localId });
  }

  /** Removes the outlet's checks taken before an instant, save those that the server does not have yet. */
  removeOldBodyChecks(companyId: Id, instant: number): Promise<SqlResult> {
    return this.sqlite.executeSql(
      "DELETE FROM body_checks WHERE companyId = ? AND created < ? AND serverId <> ''",
      [companyId, instant],
    );
  }

  private newestFirst(column: 'companyId' | 'employeeId', id: Id): Promise<BodyCheck[]> {
    const which = `WHERE ${column} = ? ORDER BY created DESC, rowid DESC`;
    return bodyChecks.select(this.sqlite, which, [id]);
  }
}
