/*
 * Opens the browser's database, builds the app's services around it without starting the app, and
 * puts them on the global object for `page.evaluate`. The Angular compiler is imported first
 * because the services are compiled in the page.
 */
import '@angular/compiler';
import { Injector } from '@angular/core';
import { Clock } from '../../src/app/core/clock';
import { SqliteService } from '../../src/app/core/database/sqlite.service';
import { TableVersion } from '../../src/app/core/database/table-version.service';
import { StockTakes } from '../../src/app/domain/inventory/stock-takes.service';
import { SupplierMgmtService } from '../../src/app/domain/transactions/supplier-mgmt.service';
import { type SqliteConnection, SqliteDevice } from '../../src/platform/ports';
import { claimSqlite } from '../../src/platform/sqlite/browser-sqlite';

declare global {
  /** `connection` reaches the database past the app's services. */
  var stores: {
    connection: SqliteConnection;
    tables: TableVersion;
    stockTakes: StockTakes;
    supplierMgmt: SupplierMgmtService;
  };
}

const { connection } = await (await claimSqlite()).open('db_test.db');
/**
 * The services get the connection that is already open, whatever name they ask for, so they and
 * the bare queries work on one database.
 */
const injector = Injector.create({
  providers: [
    { provide: SqliteDevice, useValue: { open: async () => ({ connection }) } },
    { provide: Clock, useValue: { now: () => Date.now() } },
    SqliteService,
    TableVersion,
    StockTakes,
    SupplierMgmtService,
  ],
});
// Comes last, because `openStores` takes the presence of `stores` as the sign that everything is
// ready.
globalThis.stores = {
  connection,
  tables: injector.get(TableVersion),
  stockTakes: injector.get(StockTakes),
  supplierMgmt: injector.get(SupplierMgmtService),
};
