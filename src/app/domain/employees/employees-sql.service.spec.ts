/*
 * Runs imports of staff against a database in memory and reads back who is listed for each outlet.
 * Every test starts with Ann and Bo in outlet 1 and Cy and Di in outlet 2. The order of the names
 * matters too, as it shows which rows were replaced and which were left alone.
 */
import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { SqliteService } from '../../core/database/sqlite.service';
import { createStatement } from '../../core/database/tables';
import { EmployeesSqlService } from './employees-sql.service';

let store: EmployeesSqlService;
let sqlite: SqliteService;

const staff = async (companyId: number) =>
  (await store.getEmployees(companyId)).map(({ id, firstName }) => `${id} ${firstName}`);

beforeEach(async () => {
  TestBed.configureTestingModule({ providers: [memoryDatabase()] });
  store = TestBed.inject(EmployeesSqlService);
  sqlite = TestBed.inject(SqliteService);
  await sqlite.executeSql(createStatement('employees'));
  await store.importEmployees([
    { id: 1, companyId: 1, firstName: 'Ann' },
    { id: 2, companyId: 1, firstName: 'Bo' },
  ]);
  // A second import without a named outlet: the first person's `companyId` makes it outlet 2, so
  // Ann and Bo stay.
  await store.importEmployees([
    { id: 3, companyId: 2, firstName: 'Cy' },
    { id: 4, companyId: 2, firstName: 'Di' },
  ]);
});

it('replaces the staff of one outlet and the people lent to it, each import anew', async () => {
  const list = [
    { id: 1, companyId: 1, firstName: 'Anna' },
    { id: 3, companyId: 2, firstName: 'Cyd' },
  ];
  // Neither import is awaited, so the second is asked for while the first may still be running. A
  // repeated import must not leave anybody twice.
  void store.importEmployees(list);
  void store.importEmployees(list);
  expect(await staff(1)).toEqual(['1 Anna']);
  // Cy was deleted by id and outlet and inserted again as Cyd, hence behind Di, whom the import
  // did not touch.
  expect(await staff(2)).toEqual(['4 Di', '3 Cyd']);
});

it('offers lent people in the outlet that they work in, and still in their own', async () => {
  const lent = { id: 3, companyId: 2, firstName: 'Cyd' };
  await store.importEmployees([{ id: 1, companyId: 1, firstName: 'Anna' }, lent], 1);
  expect(await staff(1)).toEqual(['1 Anna', '3 Cyd']);
  // With outlet 1 named, the clearing is confined to it. Without the name, Cyd's own outlet 2
  // would be cleared and Di lost.
  await store.importEmployees([lent], 1); // nobody else works there
  expect(await staff(1)).toEqual(['3 Cyd']);
  expect(await staff(2)).toEqual(['3 Cy', '4 Di']);
});

it('keeps the staff when there is no list, or when it cannot be stored whole', async () => {
  await expect(store.importEmployees([])).rejects.toBe(false);
  await expect(store.importEmployees(null)).rejects.toBe(false);
  // Lets the insert fail at person 6, when the outlet's former rows are already deleted. Ann and
  // Bo can be found afterwards only if the whole transaction is rolled back.
  await sqlite.executeSql(
    "CREATE TRIGGER full BEFORE INSERT ON employees WHEN NEW.id = '6' BEGIN SELECT RAISE(ABORT, 'full'); END",
  );
  const half = [5, 6].map((id) => ({ id, companyId: 1 }));
  await expect(store.importEmployees(half)).rejects.toThrow('full');
  expect(await staff(1)).toEqual(['1 Ann', '2 Bo']);
});
