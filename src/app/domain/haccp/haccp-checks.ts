/*
 * Stores and finds food records, the temperature checks that belong to them, and equipment checks.
 * A new row gets a free local id inside a transaction, and callers use the id that comes back for
 * later updates and deletions. Rows then wait for the server until a caller marks them: a food
 * record by its server id, a check by `is_uploaded`. The queries for waiting, old or latest rows
 * build on these marks and on `start_time`. The database itself comes from the base class.
 */
import { inject } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import { Clock } from '../../core/clock';
import { type Id, orAnother } from '../../core/database/local-ids';
import type { RecordOf } from '../../core/database/rows';
import type { SqlRunner } from '../../core/database/sql-runner';
import { HaccpReferenceLists } from './haccp-reference-lists';
import {
  type EquipCheck,
  equipChecks,
  type FoodCheck,
  foodChecks,
  type FoodRecord,
  foodRecords,
  REFUSED,
} from './haccp-tables';

/**
 * The id is required here because the search for a free one starts from it.
 */
type NewFoodRecord = RecordOf<typeof foodRecords> & { localFoodRecordId: string };
type NewFoodCheck = RecordOf<typeof foodChecks> & { id: string };

/** The checks taken on the device, kept at least until the server has them. */
export abstract class HaccpChecks extends HaccpReferenceLists {
  private readonly clock = inject(Clock);

  // Food records: batches that checks are taken of

  createFoodRecordTable(): Promise<SqlResult> {
    return foodRecords.create(this.sqlite);
  }

  /** Resolves with the local id that the checks of the record must name: another one when its own is taken. */
  addFoodRecord(record: NewFoodRecord): Promise<string> {
    // The search for a free id and the insert share one transaction, so that the id is still free
    // when the row is written.
    return this.sqlite.transaction((tx) => insertFoodRecord(tx, record));
  }

  /** A record with its first check, which names it; both or neither. */
  addCheckedFoodRecord(record: NewFoodRecord, check: NewFoodCheck): Promise<void> {
    return this.sqlite.transaction(async (tx) => {
      // The check must name the id under which the record was really stored. If the record asks
      // for an id that is taken, it gets another, and the one in `check` would point to a
      // different record.
      const localFoodRecordId = await insertFoodRecord(tx, record);
      await insertFoodCheck(tx, { ...check, localFoodRecordId });
    });
  }

  /**
   * Does not look at `server_food_record_id`: whether the record may go is for the caller to
   * decide beforehand.
   */
  deleteFoodRecord(localRecordId: Id): Promise<SqlResult> {
    return foodRecords.delete(this.sqlite, { local_food_record_id: localRecordId });
  }

  /**
   * Also takes the record out of `getNonUploadedFoodRecords`, which looks for a missing server id.
   */
  setServerFoodRecordId(localRecordId: Id, serverRecordId: Id): Promise<SqlResult> {
    return foodRecords.update(
      this.sqlite,
      { server_food_record_id: serverRecordId },
      { local_food_record_id: localRecordId },
    );
  }

  getAllFoodRecords(companyId: Id): Promise<FoodRecord[]> {
    return foodRecords.find(this.sqlite, { company_id: companyId });
  }

  /**
   * Includes records that the server does not have yet, so check `server_food_record_id` before
   * deleting what this returns. A record started exactly at `instant` is left out.
   */
  getAllFoodRecordsBeforeDate(companyId: Id, instant: number): Promise<FoodRecord[]> {
    return this.sqlite.getItems(
      'SELECT * FROM food_records WHERE company_id = ? AND start_time < ?',
      [companyId, instant],
    );
  }

  getNonUploadedFoodRecords(companyId: Id): Promise<FoodRecord[]> {
    // Waiting means NULL here. An empty string as server id would count as uploaded.
    return this.sqlite.getItems(
      'SELECT * FROM food_records WHERE company_id = ? AND server_food_record_id IS NULL',
      [companyId],
    );
  }

  /**
   * Two cases mean that there is no server id: an empty list when the outlet has no such record,
   * and a row holding null when the record is not uploaded yet.
   */
  getServerIdByLocalRecordId(
    companyId: Id,
    localRecordId: Id,
  ): Promise<Pick<FoodRecord, 'server_food_record_id'>[]> {
    return this.sqlite.getItems(
      `SELECT server_food_record_id FROM food_records
       WHERE company_id = ? AND local_food_record_id = ?`,
      [companyId, localRecordId],
    );
  }

  /** Started since this time of day two days ago, the newest first. */
  getFoodRecordsByFilters(companyId: Id, foodTypeId: Id, processId: Id): Promise<FoodRecord[]> {
    const since = new Date(this.clock.now());
    // Counts calendar days in local time, so the hour stays the same even when the clocks change
    // in between. `setDate` copes with values below 1: on 1 March it gets -1, which is 27
    // February, or 28 February in a leap year.
    since.setDate(since.getDate() - 2);
    return this.sqlite.getItems(
      `SELECT * FROM food_records
       WHERE company_id = ? AND food_type_id = ? AND food_operation_id = ? AND start_time > ?
       ORDER BY start_time DESC, rowid DESC`,
      [companyId, foodTypeId, processId, since.getTime()],
    );
  }

  // Food checks

  createFoodCheckTable(): Promise<SqlResult> {
    return foodChecks.create(this.sqlite);
  }

  /** Resolves with the id of the stored check: another one when its own is taken. */
  addFoodCheck(check: NewFoodCheck): Promise<string> {
    return this.sqlite.transaction((tx) => insertFoodCheck(tx, check));
  }

  deleteFoodCheck(id: Id): Promise<SqlResult> {
    return foodChecks.delete(this.sqlite, { id });
  }

  /**
   * False puts the check back among those that `getNonUploadedFoodChecks` finds.
   */
  setFoodCheckIsUploaded(id: Id, isUploaded: boolean): Promise<SqlResult> {
    return foodChecks.update(this.sqlite, { is_uploaded: isUploaded }, { id });
  }

  /** It stays on the device, and waits for the service no longer. */
  setFoodCheckIsRefused(id: Id): Promise<SqlResult> {
    return foodChecks.update(this.sqlite, { is_uploaded: REFUSED }, { id });
  }

  /**
   * Expects the local id of the record, as resolved by `addFoodRecord`, and not the server's.
   */
  getAllFoodChecksByFoodRecord(companyId: Id, localRecordId: Id): Promise<FoodCheck[]> {
    return foodChecks.find(this.sqlite, {
      company_id: companyId,
      local_food_record_id: localRecordId,
    });
  }

  /**
   * A list of one check, or an empty one when the record has none. Where two checks share a start
   * time, `rowid` decides for the row stored later.
   */
  getLatestFoodChecksByFoodRecord(companyId: Id, localRecordId: Id): Promise<FoodCheck[]> {
    return this.sqlite.getItems(
      `SELECT * FROM food_temp_checks WHERE company_id = ? AND local_food_record_id = ?
       ORDER BY start_time DESC, rowid DESC LIMIT 1`,
      [companyId, localRecordId],
    );
  }

  /** Of every outlet, without those that the service never takes. */
  getNonUploadedFoodChecks(): Promise<FoodCheck[]> {
    return foodChecks.find(this.sqlite, { is_uploaded: false });
  }

  /**
   * Takes one state at a time, so a caller who wants both uploaded and waiting checks has to ask
   * twice. The limit itself is excluded.
   */
  getFoodChecksBeforeDate(
    companyId: Id,
    instant: number,
    isUploaded: boolean,
  ): Promise<FoodCheck[]> {
    return this.sqlite.getItems(
      'SELECT * FROM food_temp_checks WHERE company_id = ? AND start_time < ? AND is_uploaded = ?',
      [companyId, instant, isUploaded],
    );
  }

  // Equipment checks

  createEquipCheckTable(): Promise<SqlResult> {
    return equipChecks.create(this.sqlite);
  }

  /** Resolves with the id of the stored check: another one when its own is taken. */
  addEquipCheck(check: RecordOf<typeof equipChecks> & { id: string }): Promise<string> {
    return this.sqlite.transaction(async (tx) => {
      // `check.id` is a wish. The id found free replaces it in the row and is the one that later
      // calls must use.
      const id = await equipChecks.freeId(tx, 'id', orAnother(check.id));
      await equipChecks.insert(tx, { ...check, id });
      return id;
    });
  }

  deleteEquipCheck(id: Id): Promise<SqlResult> {
    return equipChecks.delete(this.sqlite, { id });
  }

  setEquipCheckIsUploaded(id: Id, isUploaded: boolean): Promise<SqlResult> {
    return equipChecks.update(this.sqlite, { is_uploaded: isUploaded }, { id });
  }

  setEquipCheckIsRefused(id: Id): Promise<SqlResult> {
    return equipChecks.update(this.sqlite, { is_uploaded: REFUSED }, { id });
  }

  /**
   * Changes `record_id` alone. The check still counts as waiting until `setEquipCheckIsUploaded`
   * is called as well.
   */
  setEquipCheckRecordId(id: Id, serverRecordId: Id): Promise<SqlResult> {
    return equipChecks.update(this.sqlite, { record_id: serverRecordId }, { id });
  }

  getAllEquipChecks(companyId: Id): Promise<EquipCheck[]> {
    return equipChecks.find(this.sqlite, { company_id: companyId });
  }

  getAllEquipChecksByEquipment(companyId: Id, itemId: Id): Promise<EquipCheck[]> {
    return equipChecks.find(this.sqlite, { company_id: companyId, equipment_item_id: itemId });
  }

  /**
   * At most one check, chosen as for food: the latest start time, then the higher `rowid`.
   */
  getLatestEquipChecksByEquipment(companyId: Id, itemId: Id): Promise<EquipCheck[]> {
    return this.sqlite.getItems(
      `SELECT * FROM equip_temp_checks WHERE company_id = ? AND equipment_item_id = ?
       ORDER BY start_time DESC, rowid DESC LIMIT 1`,
      [companyId, itemId],
    );
  }

  /** Of every outlet, without those that the service never takes. */
  getNonUploadedEquipChecks(): Promise<EquipCheck[]> {
    return equipChecks.find(this.sqlite, { is_uploaded: false });
  }

  getEquipChecksBeforeDate(
    companyId: Id,
    instant: number,
    isUploaded: boolean,
  ): Promise<EquipCheck[]> {
    return this.sqlite.getItems(
      'SELECT * FROM equip_temp_checks WHERE company_id = ? AND start_time < ? AND is_uploaded = ?',
      [companyId, instant, isUploaded],
    );
  }
}

/**
 * Needs a running transaction from its caller, so that a record and its first check can be stored
 * together. The result may differ from `record.localFoodRecordId`, and checks have to name the
 * result.
 */
async function insertFoodRecord(tx: SqlRunner, record: NewFoodRecord): Promise<string> {
  const idAt = orAnother(record.localFoodRecordId);
  const localFoodRecordId = await foodRecords.freeId(tx, 'local_food_record_id', idAt);
  await foodRecords.insert(tx, { ...record, localFoodRecordId });
  return localFoodRecordId;
}

/**
 * Settles the check's own id only. `localFoodRecordId` is stored as given, so the caller must have
 * put the record's final id there.
 */
async function insertFoodCheck(tx: SqlRunner, check: NewFoodCheck): Promise<string> {
  const id = await foodChecks.freeId(tx, 'id', orAnother(check.id));
  await foodChecks.insert(tx, { ...check, id });
  return id;
}
