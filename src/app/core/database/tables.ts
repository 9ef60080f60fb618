import { quoted } from './sql-runner';

export interface TableDefinition {
  tableName: string;
  /** Raise it with every change of the columns: the upgrade then carries the rows over. */
  version: number;
  columns: string;
}

/** The tables of the device database that have a version. */
export const tables = [
  // The header of a stock or waste count held on the device.
  {
    tableName: 'stock_take',
    version: 1.6,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, corporateId TEXT NOT NULL, companyId TEXT NOT NULL,
      typeId TEXT NOT NULL, countDate DATE NOT NULL, description TEXT, status TEXT, userId TEXT,
      counterName TEXT, beforeTrading TEXT, forceFullCount BOOLEAN, note TEXT,
      isNewCount BOOLEAN NOT NULL, locationsComplete INTEGER, wasteEntry BOOLEAN,
      countedDateTime TEXT, countedDateTimeString TEXT`,
  },
  // The lines of a count.
  {
    tableName: 'stock_take_line',
    version: 1.8,
    columns: `
      stockTakeId TEXT, locationId TEXT, locationName TEXT, productId TEXT,
      productCategory TEXT, productCode TEXT, productDescription TEXT, caseDescription TEXT,
      stockUnitId TEXT, stockUnitSize DECIMAL(6,2), unitDescription TEXT,
      caseCountSize DECIMAL(6,2), caseCountQuantity INTEGER, unitCountQuantity INTEGER,
      productCostPrice INTEGER, itemOrder INTEGER, edited BOOLEAN, id TEXT PRIMARY KEY,
      newProduct BOOLEAN, packDescription TEXT, packCountSize DECIMAL(6,2),
      packCountQuantity DECIMAL(6,2)`,
  },
  // The header of an order or supplier document in progress.
  {
    tableName: 'transaction_header',
    version: 1.6,
    columns: `
      localId TEXT PRIMARY KEY NOT NULL, id TEXT, altRef TEXT, dueDate DATE,
      hasDeletedLines TEXT, hasDeletedPaymentLines TEXT, hasDirtyLines TEXT,
      hasDirtyPaymentLines TEXT, hasNewLines TEXT, hasNewPaymentLines TEXT, netTotal INTEGER,
      ourRef TEXT, outletId TEXT NOT NULL, partnerCode TEXT, partnerCompanyId TEXT,
      partnerName TEXT, partnerNetTransactionTotal INTEGER, partnerTaxTransactionTotal INTEGER,
      sent TEXT, taxTotal INTEGER, transactionDate DATE, transactionNote TEXT,
      transactionStatus TEXT, typeId TEXT NOT NULL, yourRef TEXT, originatingTransactionId TEXT,
      refundReason TEXT, ediHeaderId TEXT`,
  },
  // The lines of that order or document.
  {
    tableName: 'transaction_line',
    version: 2.2,
    columns: `
      id TEXT, transactionId TEXT, quantityOrdered INTEGER, quantityReceived INTEGER,
      quantityDelivered INTEGER, quantityWrittenOff INTEGER, quantityIn INTEGER,
      quantityOut INTEGER, delivered TEXT, unitCostPrice INTEGER, unitSellPrice INTEGER,
      netAmount INTEGER, taxAmount INTEGER, taxCode TEXT, productId TEXT, taxGroupId TEXT,
      lineItemCode TEXT, lineItemDescription TEXT, lastQtyOrdered INTEGER, lastOrderDate TEXT,
      parLevel INTEGER, reorderLevel INTEGER, transactionUnitDescription TEXT,
      transactionUnitId TEXT, stockUnitsPerTransactionUnit INTEGER, transactionLineTypeId TEXT,
      dirtyLine TEXT, newLine TEXT, preferred BOOLEAN, deliveryTemperatureLimitId TEXT,
      haccpTemperatureCheck, canSplit BOOLEAN, weighedDelivery INTEGER, salesMode INTEGER,
      packSize INTEGER, caseSize INTEGER, uomString TEXT, localId TEXT PRIMARY KEY,
      tempCompliant TEXT, lineDate TEXT, batchCode TEXT`,
  },
  // Lines removed from a supplier document in progress.
  {
    tableName: 'transaction_deleted_line',
    version: 1.3,
    columns: `
      localId TEXT PRIMARY KEY NOT NULL, id TEXT, delivered TEXT,
      deliveryTemperatureLimitId TEXT, dirtyLine TEXT, lineItemCode TEXT,
      lineItemDescription TEXT, lastQtyOrdered, lastOrderDate, parLevel, reorderLevel,
      netAmount INTEGER, newLine TEXT, productId TEXT, quantityDelivered INTEGER,
      quantityIn INTEGER, quantityOrdered INTEGER, quantityOut INTEGER,
      quantityReceived INTEGER, quantityWrittenOff INTEGER,
      stockUnitsPerTransactionUnit INTEGER, taxAmount INTEGER, taxCode TEXT, taxGroupId TEXT,
      transactionId TEXT NOT NULL, transactionLineTypeId TEXT, transactionUnitDescription TEXT,
      transactionUnitId TEXT, unitCostPrice INTEGER, unitSellPrice INTEGER`,
  },
  // The delivery temperature check of a line in progress.
  {
    tableName: 'transaction_haccp_check',
    version: 1.3,
    columns: `
      localId TEXT PRIMARY KEY NOT NULL, company_ID TEXT, tempLimit_ID TEXT,
      correctiveAction_ID TEXT, transactionID TEXT, check_Time_Date DATE, temperature INTEGER,
      food_Record_ID TEXT, transactionLineId TEXT, id TEXT`,
  },
  // A product list (name and category) that no screen of the app reads.
  {
    tableName: 'product',
    version: 1.2,
    columns: `
      id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, categoryId INTEGER NOT NULL`,
  },
  // The stock locations of an outlet.
  {
    tableName: 'location',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY, companyId INTEGER NOT NULL, code TEXT NOT NULL, name TEXT NOT NULL,
      totalItems INTEGER, countedItems INTEGER`,
  },
  // The products of each location in shelf order.
  {
    tableName: 'product_location',
    version: 1.9,
    columns: `
      id TEXT PRIMARY KEY, companyId INTEGER NOT NULL, productId TEXT NOT NULL,
      locationId TEXT NOT NULL, itemOrder INTEGER NOT NULL, stockCountUnitId TEXT,
      caseSize TEXT, packSize TEXT, caseDescription TEXT, packDescription TEXT`,
  },
  // HACCP food processes (one list for the corporate).
  {
    tableName: 'food_processes',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, name TEXT NOT NULL`,
  },
  // HACCP temperature limits (one list for the corporate).
  {
    tableName: 'temp_limits',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, compliance_action TEXT, description TEXT, disabled TEXT,
      high_corrective_action TEXT, high_limit INTEGER, low_corrective_action TEXT,
      low_limit INTEGER, mid_corrective_action TEXT, mid_limit INTEGER, name TEXT,
      updated_date INTEGER`,
  },
  // HACCP food types per outlet.
  {
    tableName: 'food_types',
    version: 1.3,
    columns: `
      id TEXT NOT NULL, cold_serve_limit_id TEXT, company_id TEXT, cooking_limit_id TEXT,
      cooling_limit_id TEXT, created_date INTEGER, defrosting_limit_id TEXT,
      delivery_limit_id TEXT, disabled TEXT, hot_serve_limit_id TEXT, name TEXT,
      reheating_limit_id TEXT, updated_date INTEGER, used TEXT, PRIMARY KEY (id, company_id)`,
  },
  // HACCP corrective actions (one list for the corporate).
  {
    tableName: 'compliance_actions',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, description TEXT, disabled TEXT, name TEXT,
      updated_date INTEGER`,
  },
  // HACCP areas per outlet.
  {
    tableName: 'areas',
    version: 1.3,
    columns: `
      id TEXT NOT NULL, company_id TEXT, created_date INTEGER, name TEXT, description TEXT,
      disabled TEXT, updated_date INTEGER, PRIMARY KEY (id, company_id)`,
  },
  // HACCP equipment per outlet.
  {
    tableName: 'equipments',
    version: 1.3,
    columns: `
      id TEXT NOT NULL, company_id TEXT, name TEXT, description TEXT,
      temperature_controlled TEXT, temperature_limit_id TEXT, disabled TEXT, haccp_area_id TEXT,
      PRIMARY KEY (id, company_id)`,
  },
  // Food batches whose checks are taken on the device.
  {
    tableName: 'food_records',
    version: 1.2,
    columns: `
      local_food_record_id TEXT PRIMARY KEY NOT NULL, company_id TEXT, batch_no TEXT,
      server_food_record_id TEXT, food_type_id TEXT, food_type_name TEXT,
      food_operation_id TEXT, food_operation_name TEXT, start_time INTEGER,
      start_time_locale TEXT`,
  },
  // Temperature checks of those batches.
  {
    tableName: 'food_temp_checks',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, company_id TEXT, local_food_record_id TEXT,
      temperature INTEGER, start_time INTEGER, start_time_locale TEXT, is_uploaded TEXT,
      corrective_action TEXT, corrective_action_id TEXT, temp_limit_id TEXT, compliant TEXT`,
  },
  // Equipment temperature checks taken on the device.
  {
    tableName: 'equip_temp_checks',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, company_id TEXT, record_id TEXT, temperature INTEGER,
      start_time INTEGER, start_time_locale TEXT, equipment_item_id TEXT,
      equipment_item_name TEXT, is_uploaded TEXT, corrective_action TEXT,
      corrective_action_id TEXT, temp_limit_id TEXT, compliant TEXT`,
  },
  // Food checks waiting for a manager's sign-off.
  {
    tableName: 'food_signoffs',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, approved TEXT, check_date_time INTEGER, record_id TEXT,
      description TEXT, item_name TEXT, company_id TEXT, status TEXT, compliant TEXT`,
  },
  // Equipment checks waiting for a manager's sign-off.
  {
    tableName: 'equip_signoffs',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, record_id TEXT, approved TEXT, check_date_time INTEGER,
      description TEXT, item_name TEXT, item_id TEXT, company_id TEXT, status TEXT,
      compliant TEXT`,
  },
  // The kiosk-mode flags and password.
  {
    tableName: 'kiosk_mode',
    version: 1.2,
    columns: `
      kioskMode BOOLEAN DEFAULT false NOT NULL, showClockScreen BOOLEAN DEFAULT false NOT NULL,
      kioskModePassword TEXT NOT NULL`,
  },
  // The stored Bluetooth thermometer probes.
  {
    tableName: 'bluetooth_probes',
    version: 1.2,
    columns: `
      id TEXT PRIMARY KEY NOT NULL, name TEXT NOT NULL, title TEXT NOT NULL,
      measure_unit INTEGER, read_interval INTEGER`,
  },
  // The local log.
  {
    tableName: 'logs',
    version: 1.2,
    columns: `
      id INTEGER PRIMARY KEY AUTOINCREMENT, page TEXT, levelId INTEGER, lineNumber TEXT,
      description TEXT, content TEXT, insertDate TEXT, day TEXT, corporateId TEXT,
      companyId TEXT, personId TEXT, deviceId TEXT, appVersion TEXT`,
  },
  // Staff body temperature checks taken on the device.
  {
    tableName: 'body_checks',
    version: 1,
    columns: `
      localId INTEGER, serverId TEXT, employeeId TEXT, employeeName TEXT, limitId TEXT,
      companyId TEXT, actionId TEXT, actionDescription TEXT, temperature REAL, note TEXT,
      created INTEGER, compliant BOOLEAN`,
  },
  // The offline staff list of the body-check screens.
  {
    tableName: 'employees',
    version: 1,
    columns: `
      id TEXT, companyId TEXT, firstName TEXT, lastName TEXT, email TEXT`,
  },
] as const satisfies TableDefinition[];

/**
 * What staff clock at a shared tablet. These have no version, so that no upgrade comes between two of them:
 * their owner creates them where they are missing. A new column never reaches tablets in use: what needs one takes a table
 * of its own, or clock events that wait there could no longer be stored.
 */
export const clockingTables = [
  // Clock events that the service has not accepted yet.
  {
    tableName: 'clock_in_event',
    columns: `
      id INTEGER PRIMARY KEY AUTOINCREMENT, personId TEXT NOT NULL, eventTime TEXT NOT NULL,
      eventType TEXT NOT NULL, breakTypeId TEXT, sectionId TEXT, breaksWaiverAgreed TEXT,
      message TEXT`,
  },
  // The staff of one outlet, each with the last clock event.
  {
    tableName: 'clock_in_employee',
    columns: `
      id TEXT PRIMARY KEY, avatarURL TEXT, displayName TEXT, firstName TEXT, lastName TEXT,
      companyId TEXT, expectedClockInTime TEXT, lastClockEvent TEXT, lastClockEventTime TEXT,
      pin TEXT, rosterSectionId TEXT, staffNumber TEXT`,
  },
  // The clocking settings of each outlet.
  {
    tableName: 'clock_in_setting',
    columns: `
      companyId TEXT PRIMARY KEY, clockingWorkingSection TEXT, clockingBreakWaive TEXT,
      clockingBreakWaiveText TEXT, bypassManagerOverride TEXT, declareTipsOnClockOut TEXT,
      enforceSchedule TEXT, enforceEarlyClockIn TEXT, enforceLateClockIn TEXT,
      graceClockInPeriod TEXT, showStartTimeEnforce TEXT, showNoStartTimeIndicated TEXT`,
  },
  // The roster sections of each outlet.
  {
    tableName: 'clock_in_section',
    columns: `
      id TEXT PRIMARY KEY, description TEXT, companyId TEXT`,
  },
] as const satisfies Omit<TableDefinition, 'version'>[];

export type TableName = (typeof tables | typeof clockingTables)[number]['tableName'];

/** For the owner of a table that may be missing. */
export function createStatement(tableName: TableName): string {
  const { columns } = [...tables, ...clockingTables].find(
    (table) => table.tableName === tableName,
  )!;
  return `CREATE TABLE IF NOT EXISTS ${quoted(tableName)} (${columns})`;
}
