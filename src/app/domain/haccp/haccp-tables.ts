/*
 * Describes the SQLite tables for food-safety data and derives the row types from the
 * descriptions. In each StoredTable the key is the column name, and the text given to the column
 * helper is the field of the incoming record that fills it; without one, the field has the
 * column's name. So companyId: 1 is stored as company_id and read back as '1'. The tables fall
 * into downloaded lists, checks taken on the device, and the server's checks awaiting sign-off.
 */
import { flag, numeric, required, type RowOf, StoredTable, text } from '../../core/database/rows';

// Downloaded lists: one for all outlets.

export const foodProcesses = new StoredTable('food_processes', {
  id: required.text(),
  name: required.text(),
});
/**
 * Derived from the descriptor, so a changed column changes the type with it. SQL written out as
 * text elsewhere is not checked this way and has to be adapted by hand.
 */
export type FoodProcess = RowOf<typeof foodProcesses>;

/**
 * There is no company_id column, so replacing or clearing this list can only concern the whole
 * table.
 */
export const tempLimits = new StoredTable('temp_limits', {
  id: required.text(),
  compliance_action: text('complianceAction'),
  description: text(),
  disabled: flag(),
  high_corrective_action: text('highCorrectiveAction'),
  high_limit: numeric('highLimit'),
  low_corrective_action: text('lowCorrectiveAction'),
  low_limit: numeric('lowLimit'),
  mid_corrective_action: text('midCorrectiveAction'),
  mid_limit: numeric('midLimit'),
  name: text(),
  updated_date: numeric('updatedDate'),
});
export type TempLimit = RowOf<typeof tempLimits>;

export const complianceActions = new StoredTable('compliance_actions', {
  id: required.text(),
  description: text(),
  disabled: flag(),
  name: text(),
  updated_date: numeric('updatedDate'),
});
export type ComplianceAction = RowOf<typeof complianceActions>;

// Downloaded lists: one for each outlet.

export const foodTypes = new StoredTable('food_types', {
  id: required.text(),
  cold_serve_limit_id: text('coldServeLimit'),
  company_id: text('companyId'),
  cooking_limit_id: text('cookingLimit'),
  cooling_limit_id: text('coolingLimit'),
  created_date: numeric('createdDate'),
  defrosting_limit_id: text('defrostingLimit'),
  delivery_limit_id: text('deliveryLimit'),
  disabled: flag(),
  hot_serve_limit_id: text('hotServeLimit'),
  name: text(),
  reheating_limit_id: text('reheatingLimit'),
  updated_date: numeric('updatedDate'),
  used: flag(),
});
/**
 * The limit columns hold ids as text, not degrees: cookingLimit: 8 is read back as
 * cooking_limit_id '8'. Null means that the food type has no such limit.
 */
export type FoodType = RowOf<typeof foodTypes>;

/** The column of a food type that holds its limit for a process, by the process's id. */
export const limitColumns = {
  '12000001': 'cooking_limit_id',
  '12000002': 'cooling_limit_id',
  '12000003': 'reheating_limit_id',
  '12000004': 'hot_serve_limit_id',
  '12000005': 'cold_serve_limit_id',
} as const;
/**
 * The union of the five column names above; without "as const" it would widen to string.
 * getFoodLimitType checks against the same object at run time, so an entry added there extends
 * both, and its value must be a column of food_types. The delivery and defrosting limits are not
 * in it and cannot be asked for that way.
 */
export type LimitColumn = (typeof limitColumns)[keyof typeof limitColumns];

export const areas = new StoredTable('areas', {
  id: required.text(),
  company_id: text('companyId'),
  created_date: numeric('createdDate'),
  name: text(),
  description: text(),
  disabled: flag(),
  updated_date: numeric('updatedDate'),
});
export type Area = RowOf<typeof areas>;

/**
 * haccp_area_id can be null, which replaceEquipments allows for. That method and getEquipmentLimit
 * name this table and its columns in plain SQL, so a renaming must reach them too.
 */
export const equipments = new StoredTable('equipments', {
  id: required.text(),
  company_id: text('companyId'),
  name: text(),
  description: text(),
  temperature_controlled: flag('temperatureControlled'),
  temperature_limit_id: text('temperatureLimitId'),
  disabled: flag(),
  haccp_area_id: text('haccpAreaId'),
});
export type Equipment = RowOf<typeof equipments>;

// Checks taken on the device, kept until the server has them.

/** Of a check that the server never takes: people have given up sending it. */
export const REFUSED = 'refused';

/**
 * The key is the id given on the device. server_food_record_id stays null until the server's id is
 * known, and that is how records the server lacks are told from the others.
 */
export const foodRecords = new StoredTable('food_records', {
  local_food_record_id: required.text('localFoodRecordId'),
  company_id: text('companyId'),
  batch_no: text('batchNo'),
  server_food_record_id: text('serverFoodRecordId'),
  food_type_id: text('foodTypeID'),
  food_type_name: text('foodTypeName'),
  food_operation_id: text('foodOperationID'),
  food_operation_name: text('foodOperationName'),
  start_time: numeric('startTime'),
  start_time_locale: text('startTimeLocale'),
});
export type FoodRecord = RowOf<typeof foodRecords>;

/**
 * is_uploaded is text and not a flag because it has a third value: 'true', 'false' or REFUSED.
 * Flags are read back as the texts 'true' and 'false' as well, so a bare truth test on a row would
 * take 'false' for true.
 */
export const foodChecks = new StoredTable('food_temp_checks', {
  id: required.text(),
  company_id: text('companyId'),
  local_food_record_id: text('localFoodRecordId'),
  temperature: numeric(),
  start_time: numeric('startTime'),
  start_time_locale: text('startTimeLocale'),
  is_uploaded: text('isUploaded'), // a flag, or REFUSED
  corrective_action: text('correctiveAction'),
  corrective_action_id: text('correctiveActionId'),
  temp_limit_id: text('tempLimitId'),
  compliant: flag(),
});
export type FoodCheck = RowOf<typeof foodChecks>;

/**
 * Unlike a food check, this has no record table above it: it points to the equipment directly and
 * carries the item's name, so it can be shown without a look at the equipment list.
 */
export const equipChecks = new StoredTable('equip_temp_checks', {
  id: required.text(),
  company_id: text('companyId'),
  record_id: text('recordId'),
  temperature: numeric(),
  start_time: numeric('startTime'),
  start_time_locale: text('startTimeLocale'),
  equipment_item_id: text('equipmentItemID'),
  equipment_item_name: text('equipmentItemName'),
  is_uploaded: text('isUploaded'), // a flag, or REFUSED
  corrective_action: text('correctiveAction'),
  corrective_action_id: text('correctiveActionId'),
  temp_limit_id: text('tempLimitId'),
  compliant: flag(),
});
export type EquipCheck = RowOf<typeof equipChecks>;

// The server's checks that wait for a manager's sign-off.

export const foodSignoffs = new StoredTable('food_signoffs', {
  id: required.text('checkId'),
  approved: flag(),
  check_date_time: numeric('checkDateTime'),
  record_id: text('recordId'),
  description: text(),
  item_name: text('itemName'),
  company_id: text('companyId'),
  status: text(),
  compliant: flag(),
});
/**
 * approved has three states: 'true', 'false', and null where the server's check did not say.
 */
export type FoodSignoff = RowOf<typeof foodSignoffs>;

/**
 * Holds item_id besides record_id, because the sign-offs of equipment are looked up by item, those
 * of food by record.
 */
export const equipSignoffs = new StoredTable('equip_signoffs', {
  id: required.text('checkId'),
  record_id: text('recordId'),
  approved: flag(),
  check_date_time: numeric('checkDateTime'),
  description: text(),
  item_name: text('itemName'),
  item_id: text('itemId'),
  company_id: text('companyId'),
  status: text(),
  compliant: flag(),
});
export type EquipSignoff = RowOf<typeof equipSignoffs>;
