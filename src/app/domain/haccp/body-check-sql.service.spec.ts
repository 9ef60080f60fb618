/*
 * Exercises the table of body checks in a memory database with a clock that stands still. That
 * forces two checks to compete for the same local id, and the other test shows which rows a
 * clean-up spares.
 */
import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { Clock } from '../../core/clock';
import { BodyCheckSQLService } from './body-check-sql.service';

const now = 1528312345678;
let store: BodyCheckSQLService;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [memoryDatabase(), { provide: Clock, useValue: { now: () => now } }],
  });
  store = TestBed.inject(BodyCheckSQLService);
  void store.createTable();
});

it('marks one check as uploaded, though another was taken in the same millisecond', async () => {
  // The first check gets `now` as its id. The second finds that taken and gets `now + 1`.
  void store.addBodyCheck({ companyId: 1, employeeId: -1, created: 1, serverId: null });
  void store.addBodyCheck({ companyId: 1, employeeId: -1, created: 2, compliant: false });
  void store.updateBodyCheckServerId(now, 'server');
  // Sorted by `created`, so the second check comes first. It was stored without a server id, which
  // reads back as an empty string.
  expect(await store.getAllBodyChecks('1')).toMatchObject([
    { localId: String(now + 1), serverId: '', compliant: 'false' },
    { localId: String(now), serverId: 'server', employeeId: '-1' },
  ]);
});

it('removes old checks of an outlet once the server has them', async () => {
  const add = (employeeName: string, companyId: number, created: number, serverId?: string) =>
    store.addBodyCheck({ employeeId: 5, employeeName, companyId, created, serverId });
  await add('waiting', 1, 10);
  await add('sent', 1, 10, 's1');
  await add('edge', 1, 20, 's2');
  await add('elsewhere', 2, 10, 's3');
  // Just "sent" goes: "waiting" has no server id, "edge" was taken at 20 and not before it, and
  // "elsewhere" belongs to outlet 2.
  await store.removeOldBodyChecks(1, 20);
  const left = await store.getBodyChecks('5');
  // "edge" is the newest. The other two share the time 10, so the one stored later comes first.
  expect(left.map(({ employeeName }) => employeeName)).toEqual(['edge', 'elsewhere', 'waiting']);
});
