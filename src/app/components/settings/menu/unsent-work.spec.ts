/*
 * Checks the finder and the warning built from its result. The finder runs on a database in memory
 * that starts without tables, so each test creates just those it needs. The first group covers no
 * tables, a mixture of sent and unsent work, and unreadable tables; the table of cases at the end
 * feeds amounts straight to clearingWarning().
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { memoryDatabase } from '../../../../testing/memory-database';
import { SqliteService } from '../../../core/database/sqlite.service';
import { createStatement, type TableName } from '../../../core/database/tables';
import { UnsentPhotos } from '../../../core/documents/unsent-photos';
import { clearingWarning } from './clearing-warning';
import { type UnsentWork, UnsentWorkFinder } from './unsent-work';

/**
 * The starting point for expectations: a test spreads it and overrides the kinds it is about.
 */
const NONE: UnsentWork = {
  count: 0,
  transaction: 0,
  'clock event': 0,
  'temperature check': 0,
  'body check': 0,
  photo: 0,
};

describe('work that the service lacks', () => {
  let database: SqliteService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [memoryDatabase(), ...fakePlatform()] });
    database = TestBed.inject(SqliteService);
  });

  // Creates the table on each call, so the statement has to put up with one that exists:
  // stock_take is filled twice in a row. Column names are written into the SQL and the values are
  // bound, one question mark for each.
  const insert = async (table: TableName, row: Record<string, string>) => {
    await database.executeSql(createStatement(table));
    const places = Object.keys(row).map(() => '?');
    await database.executeSql(
      `INSERT INTO ${table} (${Object.keys(row).join()}) VALUES (${places.join()})`,
      Object.values(row),
    );
  };
  const find = () => TestBed.inject(UnsentWorkFinder).find();

  it('is none on a device without tables', async () => {
    expect(await find()).toEqual(NONE);
  });

  it('is found in every table, of any outlet, without the copies of what was sent', async () => {
    const storage = TestBed.inject(LocalStorageService);
    const count = { corporateId: '1', typeId: '5', countDate: '', isNewCount: 'true' };
    await insert('stock_take', { ...count, id: '1', companyId: '7' });
    await insert('stock_take', { ...count, id: '2', companyId: '8' });
    // Marks count '2' as sent, which leaves only '1', though the two belong to different outlets.
    storage.set('savedCounts', { 2: true });
    // Of the three, 11 is noted as a sent order and 12 as a sent document, so 13 alone is still
    // unsent.
    for (const localId of ['11', '12', '13']) {
      await insert('transaction_header', { localId, outletId: '7', typeId: '15' });
    }
    storage.set('sentOrders', { 11: true });
    storage.set('sentDocuments', { 12: true });
    await insert('clock_in_event', { personId: '3', eventTime: '1', eventType: 'CLOCK_IN' });
    await insert('food_temp_checks', { id: '1', is_uploaded: 'false' });
    await insert('equip_temp_checks', { id: '1', is_uploaded: 'true' });
    await insert('equip_temp_checks', { id: '2', is_uploaded: 'false' });
    // The third temperature check: one food row and one equipment row are not uploaded, and this
    // reading is added to them.
    storage.set('unsavedReadings', [{ id: '5 1' }]);
    await insert('body_checks', { localId: '1', serverId: '' });
    await insert('body_checks', { localId: '2', serverId: '90' });
    const place = { companyId: '7', type: 2, objectId: '9', subtype: 202 };
    TestBed.inject(UnsentPhotos).add({ file: 'photos/1.jpg', ...place });

    expect(await find()).toEqual({
      count: 1,
      transaction: 1,
      'clock event': 1,
      'temperature check': 3,
      'body check': 1,
      photo: 1,
    });
  });

  it('counts as unknown where a table cannot be read', async () => {
    // The table exists but lacks the columns that the query needs, so the read fails. That must
    // give null, not the 0 of a missing table.
    await database.executeSql('CREATE TABLE equip_temp_checks (id TEXT)');
    expect(await find()).toEqual({ ...NONE, 'temperature check': null });
    vi.spyOn(database, 'executeSql').mockRejectedValue(new Error('closed'));
    // Now even the table names cannot be read, and all six reads fail. Food and equipment share
    // one kind, which makes five nulls; the photos are not read from the database and keep their
    // number.
    expect(Object.values(await find()).filter((amount) => amount === null)).toHaveLength(5);
    vi.restoreAllMocks();
  });
});

// Each case gives the amounts that differ from NONE, the expected title, and a piece of the text.
// A transaction goes before a count when both are there. In the first case there is no warning at
// all, and the empty text fits anything.
it.each<[Partial<UnsentWork>, string | undefined, string]>([
  [{}, undefined, ''],
  [{ count: 2 }, 'Local Count', 'You currently have a Count in progress.'],
  [{ count: 1, transaction: 1 }, 'Local Transaction', 'have a Transaction in progress.'],
  [
    { 'temperature check': 2, photo: 1 },
    'Local Data',
    'This device has not sent yet: 2 temperature checks, 1 photo.',
  ],
  [{ count: 1, 'clock event': 1 }, 'Local Count', 'not sent yet: 1 clock event.'],
  [{ 'body check': null }, 'Local Data', 'could not be read'],
])('somebody who clears %j is warned of "%s"', (found, title, text) => {
  const warning = clearingWarning({ ...NONE, ...found });
  expect(warning?.title).toBe(title);
  // The bold tags are taken out so that the cases can be written as plain sentences.
  expect((warning?.markup ?? '').replace(/<\/?b>/g, '')).toContain(text);
});
