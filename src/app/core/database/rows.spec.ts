/*
 * Runs `StoredTable` against an in-memory database, then checks the helpers that convert single
 * values. Many statements are deliberately not awaited, because the table promises that a read
 * shows the writes issued before it.
 */
import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import {
  codeToSend,
  flag,
  fromJson,
  isTrue,
  numberIn,
  numeric,
  required,
  type RowOf,
  StoredTable,
  text,
  toJson,
} from './rows';
import { SqliteService } from './sqlite.service';

/**
 * A column with an argument is filled from that field, as `company_id` from `companyId`; the
 * others use their own name.
 */
const areas = new StoredTable('areas', {
  id: required.text(),
  company_id: text('companyId'),
  name: text(),
  updated_date: numeric('updatedDate'),
  disabled: flag(),
});
type Area = RowOf<typeof areas>;

describe('StoredTable', () => {
  let sqlite: SqliteService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [memoryDatabase()] });
    sqlite = TestBed.inject(SqliteService);
    void areas.create(sqlite);
  });

  it('maps records to rows, each read showing what was issued before it', async () => {
    void areas.insert(sqlite, { id: 7, companyId: '1', updatedDate: 2.5, disabled: false });
    const added = areas.find(sqlite, { id: 7 });
    // The key was inserted as the number 7 and is sought as '7', and the company the other way
    // round; both must match.
    void areas.update(sqlite, { name: 'Grill', disabled: true }, { id: '7', company_id: 1 });
    const changed = areas.find(sqlite, {});
    // An undefined condition is still a condition: it equals no row, where leaving it out would
    // empty the table.
    void areas.delete(sqlite, { id: undefined });
    // Conditions are joined with AND, so the right id with the wrong company deletes nothing.
    void areas.delete(sqlite, { id: 7, company_id: 2 });
    const kept = areas.find(sqlite, {});

    // The record gave no name, hence null, and its boolean is held as the text 'false'.
    const row: Area = {
      id: '7',
      company_id: '1',
      name: null,
      updated_date: 2.5,
      disabled: 'false',
    };
    expect(await added).toMatchObject([row]);
    expect(await changed).toMatchObject([{ ...row, name: 'Grill', disabled: 'true' }]);
    expect(await kept).toHaveLength(1);
  });

  it('replaces a list whole, passes over repeated keys, and keeps the old one when it cannot', async () => {
    // Both rows are stored although they share the id, as their companies differ.
    await areas.insertMany(sqlite, [
      { id: 'a', companyId: '1', name: 'old' },
      { id: 'a', companyId: '2', name: 'other outlet' },
    ]);
    // Only the row of company 1 is deleted, and the second 'b' is ignored as a repeated key.
    await areas.replace(sqlite, { company_id: '1' }, [
      { id: 'b', companyId: '1', name: 'first' },
      { id: 'b', companyId: '1', name: 'again' },
    ]);
    const names = async () => (await areas.find(sqlite, {})).map(({ name }) => name);
    expect(await names()).toEqual(['other outlet', 'first']);

    // Unlike a repeated key, this abort is not passed over. It strikes after the delete and the
    // insert of 'c', so the rollback has both to undo.
    await sqlite.executeSql(
      "CREATE TRIGGER full BEFORE INSERT ON areas WHEN NEW.id = 'd' BEGIN SELECT RAISE(ABORT, 'full'); END",
    );
    const replaced = areas.replace(sqlite, {}, [{ id: 'c' }, { id: 'd' }]);
    await expect(replaced).rejects.toThrow('full');
    expect(await names()).toEqual(['other outlet', 'first']);
  });

  it('finds an id that no row bears', async () => {
    await areas.insertMany(sqlite, [{ id: '100' }, { id: '101' }]);
    // Attempts 0 and 1 give the taken ids 100 and 101, so attempt 2 wins.
    const id = await sqlite.transaction((tx) =>
      areas.freeId(tx, 'id', (attempt) => String(100 + attempt)),
    );
    expect(id).toBe('102');
  });
});

// A code becomes a number only if that number prints as the same text: '00123' would print as 123,
// and '' as 0. Twenty digits exceed the safe integers.
it.each([
  ['123', 123],
  ['0', 0],
  ['00123', '00123'],
  ['1.50', '1.50'],
  ['1e3', '1e3'],
  ['12345678901234567890', '12345678901234567890'],
  ['', ''],
  [null, null],
])('sends the product code %j as %j', (code, sent) => expect(codeToSend(code)).toBe(sent));

it('reads flags, numbers and records whatever way they were stored', () => {
  expect(['true', true, 1, '1'].every(isTrue)).toBe(true);
  expect(['false', false, 0, '', null, undefined].some(isTrue)).toBe(false);
  // The blank texts, 'x', null and undefined make up the five nulls; 0 must not be among them.
  expect([0, '2.5', '', ' ', 'x', null, undefined].map(numberIn)).toEqual([
    0,
    2.5,
    ...Array(5).fill(null),
  ]);
  expect(fromJson(toJson({ id: 'none' }))).toEqual({ id: 'none' });
  // Broken JSON reads as no record instead of throwing.
  expect([toJson(undefined), fromJson(''), fromJson(null), fromJson('{')]).toEqual([
    '',
    undefined,
    undefined,
    undefined,
  ]);
});
