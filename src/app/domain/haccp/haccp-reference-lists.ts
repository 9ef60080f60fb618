/*
 * Keeps six downloaded lists in SQLite tables: three shared by all outlets, and three whose rows
 * belong to an outlet through company_id. The methods hand the injected SqliteService to a table
 * descriptor, with an object of column values that picks the rows: {} takes the whole table, {
 * company_id } one outlet's part. A table has to be created before the other calls on it can work.
 * Only the lookups of a single limit and the replacement of equipment bring SQL of their own,
 * because they need one column or a condition beyond equality.
 */
import { inject } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import type { Id } from '../../core/database/local-ids';
import type { RecordOf } from '../../core/database/rows';
import { quoted } from '../../core/database/sql-runner';
import { SqliteService } from '../../core/database/sqlite.service';
import {
  type Area,
  areas,
  type ComplianceAction,
  complianceActions,
  type Equipment,
  equipments,
  type FoodProcess,
  foodProcesses,
  type FoodType,
  foodTypes,
  type LimitColumn,
  limitColumns,
  type TempLimit,
  tempLimits,
} from './haccp-tables';

/**
 * The shape that goes in, keyed by the download's field names such as companyId. What the find
 * calls give back is the RowOf shape, keyed by column names such as company_id.
 */
type Records<Table> = readonly RecordOf<Table>[];

/** The lists downloaded from the server. `replace…` exchanges one for a new download, whole or not at all. */
export abstract class HaccpReferenceLists {
  /**
   * Protected because subclasses run their own statements on it, as HACCPService does. inject()
   * works only in an injection context, so Angular has to construct the object.
   */
  protected readonly sqlite = inject(SqliteService);

  // Food processes, one list for all outlets

  createFoodProcessesTable(): Promise<SqlResult> {
    return foodProcesses.create(this.sqlite);
  }

  addFoodProcess(process: RecordOf<typeof foodProcesses>): Promise<SqlResult> {
    return foodProcesses.insert(this.sqlite, process);
  }

  replaceFoodProcesses(processes: Records<typeof foodProcesses>): Promise<void> {
    // The empty filter makes the whole table the part that is exchanged, as the list belongs to no
    // outlet.
    return foodProcesses.replace(this.sqlite, {}, processes);
  }

  deleteAllFoodProcesses(): Promise<SqlResult> {
    return foodProcesses.delete(this.sqlite, {});
  }

  deleteFoodProcess(id: Id): Promise<SqlResult> {
    return foodProcesses.delete(this.sqlite, { id });
  }

  getAllFoodProcesses(): Promise<FoodProcess[]> {
    return foodProcesses.find(this.sqlite, {});
  }

  getFoodProcess(id: Id): Promise<FoodProcess[]> {
    return foodProcesses.find(this.sqlite, { id });
  }

  // Temperature limits, one list for all outlets

  createTempLimitsTable(): Promise<SqlResult> {
    // downloadTempLimits calls this before each replacement, so it must leave an existing table
    // and its rows alone: an answer without a list has to keep the known limits.
    return tempLimits.create(this.sqlite);
  }

  addTempLimit(limit: RecordOf<typeof tempLimits>): Promise<SqlResult> {
    return tempLimits.insert(this.sqlite, limit);
  }

  /**
   * An empty array clears the table. The choice to keep the old limits in that case is made by the
   * caller, with keepWhenEmpty.
   */
  replaceTempLimits(limits: Records<typeof tempLimits>): Promise<void> {
    return tempLimits.replace(this.sqlite, {}, limits);
  }

  deleteAllTempLimits(): Promise<SqlResult> {
    return tempLimits.delete(this.sqlite, {});
  }

  deleteTempLimit(id: Id): Promise<SqlResult> {
    return tempLimits.delete(this.sqlite, { id });
  }

  getAllTempLimits(): Promise<TempLimit[]> {
    return tempLimits.find(this.sqlite, {});
  }

  getTempLimit(id: Id): Promise<TempLimit[]> {
    return tempLimits.find(this.sqlite, { id });
  }

  // Corrective and compliance actions, one list for all outlets

  createComplianceActionTable(): Promise<SqlResult> {
    return complianceActions.create(this.sqlite);
  }

  addComplianceAction(action: RecordOf<typeof complianceActions>): Promise<SqlResult> {
    return complianceActions.insert(this.sqlite, action);
  }

  replaceComplianceActions(actions: Records<typeof complianceActions>): Promise<void> {
    return complianceActions.replace(this.sqlite, {}, actions);
  }

  deleteAllComplianceActions(): Promise<SqlResult> {
    return complianceActions.delete(this.sqlite, {});
  }

  deleteComplianceAction(id: Id): Promise<SqlResult> {
    return complianceActions.delete(this.sqlite, { id });
  }

  /**
   * downloadComplianceActions ends with this read, so its callers get stored rows with column
   * names and not the downloaded objects.
   */
  getAllComplianceActions(): Promise<ComplianceAction[]> {
    return complianceActions.find(this.sqlite, {});
  }

  getComplianceAction(id: Id): Promise<ComplianceAction[]> {
    return complianceActions.find(this.sqlite, { id });
  }

  // Food types of an outlet

  createFoodTypesTable(): Promise<SqlResult> {
    return foodTypes.create(this.sqlite);
  }

  addFoodType(foodType: RecordOf<typeof foodTypes>): Promise<SqlResult> {
    return foodTypes.insert(this.sqlite, foodType);
  }

  replaceFoodTypes(companyId: Id, list: Records<typeof foodTypes>): Promise<void> {
    // The filter confines the exchange to one outlet: replacing the list of outlet 1 leaves the
    // food types of outlet 2 in place, even where both use the same id.
    return foodTypes.replace(this.sqlite, { company_id: companyId }, list);
  }

  deleteAllFoodTypes(): Promise<SqlResult> {
    return foodTypes.delete(this.sqlite, {});
  }

  deleteAllFoodTypesOfCompany(companyId: Id): Promise<SqlResult> {
    return foodTypes.delete(this.sqlite, { company_id: companyId });
  }

  /**
   * Ids are unique only within an outlet, and no outlet is named here, so this removes the food
   * type with that id from every outlet that has it.
   */
  deleteFoodType(id: Id): Promise<SqlResult> {
    return foodTypes.delete(this.sqlite, { id });
  }

  getAllFoodTypes(companyId: Id): Promise<FoodType[]> {
    return foodTypes.find(this.sqlite, { company_id: companyId });
  }

  /** Of every outlet. */
  getFoodType(id: Id): Promise<FoodType[]> {
    return foodTypes.find(this.sqlite, { id });
  }

  /** No row: the outlet has no such food type. A row with null: the type has no such limit. */
  async getFoodLimitType<Column extends LimitColumn>(
    id: Id,
    companyId: Id,
    column: Column,
  ): Promise<Record<Column, string | null>[]> {
    // A column name cannot be bound as a parameter and becomes part of the SQL text, while
    // LimitColumn is gone at run time. So the name is checked against the known columns first:
    // 'name' is a real column of food_types and is still refused. As the method is async, the
    // error arrives as a rejection.
    if (!Object.values(limitColumns).includes(column)) {
      throw new Error(`Food types hold no limit "${column}"`);
    }
    return this.sqlite.getItems(
      `SELECT ${quoted(column)} FROM food_types WHERE id = ? AND company_id = ?`,
      [id, companyId],
    );
  }

  // Areas of an outlet

  createAreasTable(): Promise<SqlResult> {
    return areas.create(this.sqlite);
  }

  addArea(area: RecordOf<typeof areas>): Promise<SqlResult> {
    return areas.insert(this.sqlite, area);
  }

  replaceAreas(companyId: Id, list: Records<typeof areas>): Promise<void> {
    return areas.replace(this.sqlite, { company_id: companyId }, list);
  }

  deleteAllAreas(): Promise<SqlResult> {
    return areas.delete(this.sqlite, {});
  }

  deleteAllAreasOfCompany(companyId: Id): Promise<SqlResult> {
    return areas.delete(this.sqlite, { company_id: companyId });
  }

  deleteArea(id: Id): Promise<SqlResult> {
    return areas.delete(this.sqlite, { id });
  }

  getAllAreas(companyId: Id): Promise<Area[]> {
    return areas.find(this.sqlite, { company_id: companyId });
  }

  /** Of every outlet. */
  getArea(id: Id): Promise<Area[]> {
    return areas.find(this.sqlite, { id });
  }

  // Equipment of an outlet

  createEquipmentsTable(): Promise<SqlResult> {
    return equipments.create(this.sqlite);
  }

  addEquipment(item: RecordOf<typeof equipments>): Promise<SqlResult> {
    return equipments.insert(this.sqlite, item);
  }

  /** Takes the items of all areas together; the areas named last keep theirs. */
  replaceEquipments(
    companyId: Id,
    list: Records<typeof equipments>,
    keptAreas: readonly Id[] = [],
  ): Promise<void> {
    // One placeholder for each kept area: two ids give "?, ?". With none the list is empty, which
    // SQLite accepts, and NOT IN then holds for each row, so the outlet's whole equipment goes.
    const places = keptAreas.map(() => '?').join(', ');
    // Deletion and insertion share a transaction, so a failing insert brings the old items back.
    // The coalesce is needed for items without an area: NULL NOT IN (...) is null, not true, and
    // they would survive the deletion.
    return this.sqlite.transaction(async (tx) => {
      await tx.executeSql(
        `DELETE FROM equipments
         WHERE company_id = ? AND coalesce(haccp_area_id, '') NOT IN (${places})`,
        [companyId, ...keptAreas],
      );
      // Must run on tx to belong to the transaction. IGNORE passes over an item that is already
      // there, be it repeated in the list or left in a kept area; the stored row wins.
      await equipments.insertMany(tx, list, 'IGNORE');
    });
  }

  deleteAllEquipments(): Promise<SqlResult> {
    return equipments.delete(this.sqlite, {});
  }

  deleteAllEquipmentsOfCompany(companyId: Id): Promise<SqlResult> {
    return equipments.delete(this.sqlite, { company_id: companyId });
  }

  deleteEquipment(id: Id): Promise<SqlResult> {
    return equipments.delete(this.sqlite, { id });
  }

  getAllEquipments(companyId: Id): Promise<Equipment[]> {
    return equipments.find(this.sqlite, { company_id: companyId });
  }

  getEquipmentsByArea(areaId: Id, companyId: Id): Promise<Equipment[]> {
    return equipments.find(this.sqlite, { haccp_area_id: areaId, company_id: companyId });
  }

  /** Of every outlet. */
  getEquipment(id: Id): Promise<Equipment[]> {
    return equipments.find(this.sqlite, { id });
  }

  /** Of every outlet. */
  getEquipmentLimit(id: Id): Promise<{ temperature_limit_id: string | null }[]> {
    // Gives a row for each outlet that has the id, so there can be several. A null means that the
    // item has no limit, an empty array that there is no such item.
    return this.sqlite.getItems('SELECT temperature_limit_id FROM equipments WHERE id = ?', [id]);
  }
}
