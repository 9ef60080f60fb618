/*
 * Runs HACCPService against an in-memory database with a fixed clock, and checks what the stored
 * rows look like from outside. Before each test a new injector supplies the service and its
 * database, and the tables are created. Many writes are deliberately not awaited: the tests rely
 * on statements taking effect in the order in which they are issued. Expected results are mostly
 * ids joined in the order returned, so they check the sorting along with the selection.
 */
import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { Clock } from '../../core/clock';
import { SqliteService } from '../../core/database/sqlite.service';
import type { LimitColumn } from './haccp-tables';
import { HACCPService } from './haccp.service';

/**
 * Months count from 0, so this is 12 March, 9:30 local time. The Clock given to the injector
 * returns it, which keeps the cutoff for recent records the same on any day the tests run.
 */
const now = new Date(2024, 2, 12, 9, 30).getTime();
const twoDaysAgo = new Date(2024, 2, 10, 9, 30).getTime(); // 47 hours where the clocks changed that night

let store: HACCPService;
/**
 * Comes from the same injector as the store, so a trigger set through it acts on the tables that
 * the store writes to.
 */
let sqlite: SqliteService;

// The creations are only issued here; the statements of a test queue up behind them. The tables
// for areas, food processes and compliance actions are not among them, so a test of those lists
// has to create its table first.
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [memoryDatabase(), { provide: Clock, useValue: { now: () => now } }],
  });
  store = TestBed.inject(HACCPService);
  sqlite = TestBed.inject(SqliteService);
  void store.createTempLimitsTable();
  void store.createFoodTypesTable();
  void store.createEquipmentsTable();
  void store.createFoodRecordTable();
  void store.createFoodCheckTable();
  void store.createEquipCheckTable();
  void store.createFoodSignOffTable();
  void store.createEquipSignOffTable();
});

describe('downloaded lists', () => {
  const types = async (companyId: number) =>
    (await store.getAllFoodTypes(companyId)).map(({ id, name }) => `${id} ${name}`);

  it('replaces the list of one outlet, passing over a repeated entry, or keeps the old one', async () => {
    await store.addFoodType({ id: 1, companyId: 1, name: 'soup' });
    await store.addFoodType({ id: 1, companyId: 2, name: 'soup' });
    // The outlet is '1' here and 1 in the rows: both forms of an id have to mean the same outlet.
    await store.replaceFoodTypes('1', [
      { id: 2, companyId: 1, name: 'rice' },
      { id: 2, companyId: 1, name: 'rice again' },
      { id: 3, companyId: 1, name: 'fish' },
    ]);
    // Soup is gone from outlet 1, and of the two entries with id 2 the first has won. Outlet 2
    // keeps its own food type with id 1.
    expect(await types(1)).toEqual(['2 rice', '3 fish']);
    expect(await types(2)).toEqual(['1 soup']);

    // Makes the insert of id 5 fail after id 4 has gone in, so that the replacement breaks off
    // halfway. The trigger compares with '5' because ids are stored as text.
    await sqlite.executeSql(
      "CREATE TRIGGER full BEFORE INSERT ON food_types WHEN NEW.id = '5' BEGIN SELECT RAISE(ABORT, 'full'); END",
    );
    const half = [4, 5].map((id) => ({ id, companyId: 1 }));
    await expect(store.replaceFoodTypes(1, half)).rejects.toThrow('full');
    // Neither the deletion of the old list nor the insert of id 4 may remain.
    expect(await types(1)).toEqual(['2 rice', '3 fish']);
  });

  it('tells a food type without a limit from one that the outlet does not have', async () => {
    await store.addFoodType({ id: 1, companyId: 1, cookingLimit: 8 });
    // The cast lets the last case pass 'name', which the type would refuse, so that the check at
    // run time is reached.
    const limit = (companyId: number, column: string) =>
      store.getFoodLimitType(1, companyId, column as LimitColumn);
    expect(await limit(1, 'cooking_limit_id')).toEqual([{ cooking_limit_id: '8' }]);
    expect(await limit(1, 'cooling_limit_id')).toEqual([{ cooling_limit_id: null }]);
    expect(await limit(2, 'cooking_limit_id')).toEqual([]);
    await expect(limit(1, 'name')).rejects.toThrow('name');
  });

  it('finds the equipment of an area in one outlet, its limit in all', async () => {
    // The outlet given first decides only what is deleted. The rows are stored under their own
    // companyId, which is how the third one gets to outlet 2.
    await store.replaceEquipments(1, [
      { id: 1, companyId: 1, haccpAreaId: 'a', temperatureLimitId: 8 },
      { id: 2, companyId: 1, haccpAreaId: 'b' },
      { id: 1, companyId: 2, haccpAreaId: 'a', temperatureLimitId: 9 },
    ]);
    expect(await store.getEquipmentsByArea('a', 1)).toMatchObject([{ id: '1', company_id: '1' }]);
    // Id 1 exists in both outlets, with limits 8 and 9, so two rows come back.
    expect(await store.getEquipmentLimit(1)).toHaveLength(2);
  });
});

describe('checks taken on the device', () => {
  it('shows each write to the read issued after it', async () => {
    void store.addFoodCheck({
      id: 'a',
      companyId: 1,
      temperature: -2.5,
      compliant: false,
      isUploaded: false,
    });
    // Issued between the insert and the update, without waiting for either: it must see the check,
    // still marked 'false'. The read after the update must no longer find it.
    const waiting = store.getNonUploadedFoodChecks();
    void store.setFoodCheckIsUploaded('a', true);
    const left = store.getNonUploadedFoodChecks();

    expect(await waiting).toMatchObject([
      { company_id: '1', temperature: -2.5, compliant: 'false', is_uploaded: 'false' },
    ]);
    expect(await left).toEqual([]);
  });

  it('stores what bears an id that is taken under another, and says when it cannot', async () => {
    // Both records ask for the same id. The promise resolves to the id really used, which the
    // caller needs for attaching checks; the rows below are matched against those results.
    const records = [1, 2].map((foodTypeID) =>
      store.addFoodRecord({ localFoodRecordId: '0045123', companyId: 1, foodTypeID }),
    );
    const checks = [1, 2].map((temperature) => store.addFoodCheck({ id: '0045123', temperature }));
    const readings = [1, 2].map((temperature) =>
      store.addEquipCheck({ id: '981123', temperature }),
    );
    const [first, second] = await Promise.all(records);
    expect(await store.getAllFoodRecords(1)).toMatchObject([
      { local_food_record_id: first, food_type_id: '1' },
      { local_food_record_id: second, food_type_id: '2' },
    ]);
    // Four different ids from two pairs of equal ones: in each pair the second check was given a
    // new id.
    expect(new Set([...(await Promise.all(checks)), ...(await Promise.all(readings))]).size).toBe(
      4,
    );

    // A missing table is not a taken id: trying again under another id could not help, so the
    // error has to come through.
    await store.dropTable('food_temp_checks');
    await expect(store.addFoodCheck({ id: 'b' })).rejects.toThrow('no such table');
  });

  it('stores no record without its first check', async () => {
    const record = { localFoodRecordId: 'r', companyId: 1 };
    await store.addCheckedFoodRecord(record, { id: 'a', companyId: 1 });
    // The record's id is taken by now, so the record gets another one, and check 'b' must follow
    // it there. That is why the lookup uses the id read back and not 'r'.
    await store.addCheckedFoodRecord(record, { id: 'b', companyId: 1 });
    const [, second] = await store.getAllFoodRecords(1);
    const ofSecond = await store.getAllFoodChecksByFoodRecord(1, second.local_food_record_id);
    expect(ofSecond).toMatchObject([{ id: 'b' }]);

    // With the table of checks gone the check cannot be stored, and its record must not stay
    // behind: the count remains 2.
    await store.dropTable('food_temp_checks');
    await expect(store.addCheckedFoodRecord(record, { id: 'c' })).rejects.toThrow();
    expect(await store.getAllFoodRecords(1)).toHaveLength(2);
  });

  // The queries are wrapped in functions because this table is built before beforeEach has
  // assigned the store.
  it.each([
    ['records of the outlet', () => store.getAllFoodRecords(1), 'edge recent sent'],
    [
      'records before an instant',
      () => store.getAllFoodRecordsBeforeDate(1, twoDaysAgo + 1),
      'edge',
    ],
    ['records that the server lacks', () => store.getNonUploadedFoodRecords(1), 'edge recent'],
    [
      'recent records of a food',
      () => store.getFoodRecordsByFilters(1, 5, 12000001),
      'sent recent',
    ],
  ])('finds the %s', async (_, find, expected) => {
    // The fields in other come last and override the defaults, as companyId: 2 does for
    // 'elsewhere'.
    const add = (localFoodRecordId: string, startTime: number, other: object = {}) =>
      store.addFoodRecord({
        localFoodRecordId,
        startTime,
        companyId: 1,
        foodTypeID: 5,
        foodOperationID: 12000001,
        ...other,
      });
    // 'edge' lies exactly on the two-day limit and 'recent' a millisecond after it. The filter for
    // recent records leaves out the first and takes the second; a bound of twoDaysAgo + 1 does the
    // reverse, since "before" excludes the instant itself.
    await add('edge', twoDaysAgo);
    await add('recent', twoDaysAgo + 1);
    await add('sent', now, { serverFoodRecordId: 77 });
    await add('elsewhere', now, { companyId: 2 });
    expect((await find()).map((row) => row.local_food_record_id).join(' ')).toBe(expected);
  });

  it.each([
    ['food', 'of a record', () => store.getAllFoodChecksByFoodRecord(1, 'r'), 'waiting sent old'],
    ['food', 'latest of a record', () => store.getLatestFoodChecksByFoodRecord(1, 'r'), 'sent'],
    ['food', 'latest of none', () => store.getLatestFoodChecksByFoodRecord(1, 'x'), ''],
    ['food', 'waiting in all outlets', () => store.getNonUploadedFoodChecks(), 'waiting elsewhere'],
    ['food', 'uploaded before an instant', () => store.getFoodChecksBeforeDate(1, 30, true), 'old'],
    [
      'food',
      'waiting before an instant',
      () => store.getFoodChecksBeforeDate(1, 30, false),
      'waiting',
    ],
    [
      'equipment',
      'of an item',
      () => store.getAllEquipChecksByEquipment(1, 'r'),
      'waiting sent old',
    ],
    ['equipment', 'latest of an item', () => store.getLatestEquipChecksByEquipment(1, 'r'), 'sent'],
    [
      'equipment',
      'waiting in all outlets',
      () => store.getNonUploadedEquipChecks(),
      'waiting elsewhere',
    ],
    [
      'equipment',
      'uploaded before an instant',
      () => store.getEquipChecksBeforeDate(1, 30, true),
      'old',
    ],
  ])('finds the %s checks %s', async (_, __, find, expected) => {
    // Writes the same check to both tables, with 'r' once as the record and once as the equipment
    // item, so that one set of expectations serves both kinds.
    const add = (id: string, companyId: number, startTime: number, isUploaded: boolean | null) => {
      const check = { id, companyId, startTime, isUploaded };
      void store.addFoodCheck({ ...check, localFoodRecordId: 'r' });
      void store.addEquipCheck({ ...check, equipmentItemID: 'r' });
    };
    // The times 10, 30 and 29 are out of order on purpose: the full list keeps the order of
    // insertion, while the latest is the one at 30. For "before 30" the check at 30 is out and the
    // one at 29 is in.
    add('waiting', 1, 10, false);
    add('sent', 1, 30, true);
    add('old', 1, 29, true);
    add('elsewhere', 2, 10, false);
    expect((await find()).map(({ id }) => id).join(' ')).toBe(expected);
  });
});

it('lists the checks to be signed off', async () => {
  const check = { companyId: 1, recordId: 'r', itemId: 'i' };
  for (const [checkId, checkDateTime, approved] of [
    [1, 10, false],
    [2, 30, true],
    [3, 20, null],
  ] as const) {
    await store.addFoodSignoffCheck({ ...check, checkId, checkDateTime, approved });
    await store.addEquipSignoffCheck({ ...check, checkId, checkDateTime, approved });
  }
  // Belongs to outlet 2: it must be missing from the counts of outlet 1, yet appear among the ids
  // not approved, which are gathered over all outlets.
  await store.addFoodSignoffCheck({ checkId: 4, companyId: 2, recordId: 'r', approved: false });
  // Pages that have moved on meanwhile repeat checks.
  await store.addFoodSignoffChecks([
    { ...check, checkId: 2, checkDateTime: 50 },
    { ...check, checkId: 5, checkDateTime: 40, recordId: 's' },
  ]);

  expect(await store.getUniqueFoodRecords(1)).toEqual([{ record_id: 'r' }, { record_id: 's' }]);
  // Checks 1, 2, 3 and 5; the repeated 2 is not counted again.
  expect(await store.getAllFoodSignOffCount(1)).toEqual([{ count: 4 }]);
  // Check 5 at 40 comes before check 2, which still has its first time of 30. Had the repeat
  // overwritten it with 50, the order would be the other way round.
  expect(await store.getLatestFoodSignoffs(1)).toMatchObject([{ id: '5' }, { id: '2' }]);
  expect(await store.getLatestFoodSignoffByFoodRecord(1, 'r')).toMatchObject([{ id: '2' }]);
  expect(await store.getAllEquipSignoffByEquipment(1, 'i')).toMatchObject([
    { id: '2' },
    { id: '3' },
    { id: '1' },
  ]);
  // Check 3, whose approval is null, is not listed: only an explicit false counts.
  expect(await store.getAllNonApprovedFoodSignoffCheckIds()).toEqual([{ id: '1' }, { id: '4' }]);
  expect(await store.getAllNonApprovedEquipSignoffCheckIds()).toEqual([{ id: '1' }]);
});

it('tells which tables there are, and drops one whether it is there or not', async () => {
  void store.dropTable('temp_limits');
  // The second drop meets a table that is already gone and has to pass without an error.
  void store.dropTable('temp_limits');
  expect(await store.ifExists('table', 'temp_limits')).toEqual([{ if_exists: 0 }]);
  expect(await store.ifExists('table', 'food_types')).toEqual([{ if_exists: 1 }]);
  const { rows } = await store.getAllTableNames();
  expect(rows.map(({ name }) => name)).toContain('food_types');
});
