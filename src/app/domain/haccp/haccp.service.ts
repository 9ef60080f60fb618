/*
 * Adds to the inherited lists and checks the tables of checks awaiting sign-off, and gives access
 * to the database's catalogue. Downloaded sign-off checks are stored in bulk and then read by
 * outlet and by food record or equipment item; the lists of ids span all outlets. As with the
 * other tables, the create methods must run first, and again after dropTable. One instance serves
 * the whole app.
 */
import { Injectable } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import { dropTable, ifExists } from '../../core/database/catalogue';
import type { Id } from '../../core/database/local-ids';
import type { RecordOf } from '../../core/database/rows';
import { HaccpChecks } from './haccp-checks';
import { type EquipSignoff, equipSignoffs, type FoodSignoff, foodSignoffs } from './haccp-tables';

/** Food-safety data on the device. To the lists and checks come the server's checks that wait for a sign-off. */
@Injectable({ providedIn: 'root' })
export class HACCPService extends HaccpChecks {
  // The database's own catalogue

  ifExists(type: string, name: string): Promise<{ if_exists: number }[]> {
    // The bare name is the imported function, not this method, so there is no recursion. The
    // answer is one row with 1 or 0.
    return ifExists(this.sqlite, type, name);
  }

  getAllTableNames(): Promise<SqlResult> {
    // Lists tables only, no indexes, views or triggers. The result is the raw SqlResult, so the
    // names are in its rows.
    return this.sqlite.executeSql("SELECT name FROM sqlite_master WHERE type = 'table'");
  }

  dropTable(tableName: string): Promise<SqlResult> {
    return dropTable(this.sqlite, tableName);
  }

  // Food checks to be signed off

  createFoodSignOffTable(): Promise<SqlResult> {
    return foodSignoffs.create(this.sqlite);
  }

  addFoodSignoffCheck(check: RecordOf<typeof foodSignoffs>): Promise<SqlResult> {
    return foodSignoffs.insert(this.sqlite, check);
  }

  /** Downloaded pages can repeat a check: it is stored once. */
  addFoodSignoffChecks(checks: readonly RecordOf<typeof foodSignoffs>[]): Promise<void> {
    // IGNORE keeps the row that came first. A check whose approval has changed since is therefore
    // not updated by storing it again; the old row has to be deleted before.
    return foodSignoffs.insertMany(this.sqlite, checks, 'IGNORE');
  }

  deleteAllFoodSignoffChecks(): Promise<SqlResult> {
    return foodSignoffs.delete(this.sqlite, {});
  }

  getAllFoodSignoffCheckIds(): Promise<{ id: string }[]> {
    return this.sqlite.getItems('SELECT id FROM food_signoffs');
  }

  getAllNonApprovedFoodSignoffCheckIds(): Promise<{ id: string }[]> {
    // Flags are stored as text, hence the quoted 'false'. A null approval does not match.
    return this.sqlite.getItems("SELECT id FROM food_signoffs WHERE approved = 'false'");
  }

  getUniqueFoodRecords(companyId: Id): Promise<Pick<FoodSignoff, 'record_id'>[]> {
    return this.sqlite.getItems(
      'SELECT DISTINCT record_id FROM food_signoffs WHERE company_id = ?',
      [companyId],
    );
  }

  /** Newest first. */
  getAllFoodSignoffByFoodRecord(companyId: Id, recordId: Id): Promise<FoodSignoff[]> {
    return this.sqlite.getItems(
      `SELECT * FROM food_signoffs WHERE company_id = ? AND record_id = ?
       ORDER BY check_date_time DESC`,
      [companyId, recordId],
    );
  }

  async getLatestFoodSignoffByFoodRecord(companyId: Id, recordId: Id): Promise<FoodSignoff[]> {
    // Sorting is left to the query above, and slice keeps the array form: no checks give an empty
    // array, not undefined.
    return (await this.getAllFoodSignoffByFoodRecord(companyId, recordId)).slice(0, 1);
  }

  /** The newest check of every record, the newest first. */
  getLatestFoodSignoffs(companyId: Id): Promise<FoodSignoff[]> {
    // Relies on a rule of SQLite: with a single max() in the query, the plain column id comes from
    // the row that holds the maximum. Checks at 10, 30 and 20 of one record yield the id of the
    // one at 30. A second aggregate such as min() would make that choice uncertain. The middle
    // SELECT drops the time, since IN takes a single column here.
    return foodSignoffs.select(
      this.sqlite,
      `WHERE id IN (
         SELECT id FROM (
           SELECT id, max(check_date_time) FROM food_signoffs WHERE company_id = ? GROUP BY record_id
         )
       ) ORDER BY check_date_time DESC`,
      [companyId],
    );
  }

  getAllFoodSignOffCount(companyId: Id): Promise<{ count: number }[]> {
    // Gives one row in any case, with count 0 when the outlet has no checks.
    return this.sqlite.getItems(
      'SELECT count(*) AS count FROM food_signoffs WHERE company_id = ?',
      [companyId],
    );
  }

  // Equipment checks to be signed off

  createEquipSignOffTable(): Promise<SqlResult> {
    return equipSignoffs.create(this.sqlite);
  }

  addEquipSignoffCheck(check: RecordOf<typeof equipSignoffs>): Promise<SqlResult> {
    return equipSignoffs.insert(this.sqlite, check);
  }

  addEquipSignoffChecks(checks: readonly RecordOf<typeof equipSignoffs>[]): Promise<void> {
    return equipSignoffs.insertMany(this.sqlite, checks, 'IGNORE');
  }

  deleteAllEquipSignoffChecks(): Promise<SqlResult> {
    return equipSignoffs.delete(this.sqlite, {});
  }

  getAllEquipSignoffCheckIds(): Promise<{ id: string }[]> {
    return this.sqlite.getItems('SELECT id FROM equip_signoffs');
  }

  getAllNonApprovedEquipSignoffCheckIds(): Promise<{ id: string }[]> {
    return this.sqlite.getItems("SELECT id FROM equip_signoffs WHERE approved = 'false'");
  }

  /** Newest first. */
  getAllEquipSignoffByEquipment(companyId: Id, itemId: Id): Promise<EquipSignoff[]> {
    // Selects by item_id, not record_id, so the checks of one item come together whatever record
    // they belong to.
    return this.sqlite.getItems(
      `SELECT * FROM equip_signoffs WHERE company_id = ? AND item_id = ?
       ORDER BY check_date_time DESC`,
      [companyId, itemId],
    );
  }

  async getLatestEquipSignoffByEquipment(companyId: Id, itemId: Id): Promise<EquipSignoff[]> {
    return (await this.getAllEquipSignoffByEquipment(companyId, itemId)).slice(0, 1);
  }

  getAllEquipSignOffCount(companyId: Id): Promise<{ count: number }[]> {
    return this.sqlite.getItems(
      'SELECT count(*) AS count FROM equip_signoffs WHERE company_id = ?',
      [companyId],
    );
  }
}
