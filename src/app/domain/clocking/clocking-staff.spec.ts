import { TestBed } from '@angular/core/testing';
import type { PersonClockStatus } from '../../../common/clocking/clock-records';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { SqliteService } from '../../core/database/sqlite.service';
import { matchesCheckValue } from '../../core/session/check-value';
import { ClockEvents } from './clock-events';
import { ClockingStaff } from './clocking-staff';
import { SQLClockInService } from './sql-clock-in.service';

const STAFF = 'GET hrm/clocking/companyClockStatus/today/7';
const hourAgo = Date.now() - 3_600_000;

describe('the staff at the clock', () => {
  let server: FakeServer;
  let staff: ClockingStaff;

  function start(database = memoryDatabase()) {
    const platform = fakePlatform({
      settings: { currentUserCompanyId: '7', currentCompanyId: '8' },
      secrets: { accessToken: 'tablet' },
    });
    TestBed.configureTestingModule({ providers: [server.provider, database, platform] });
    TestBed.inject(SQLClockInService).createTablesForOfflineClockIn();
    staff = TestBed.inject(ClockingStaff);
  }

  /** As after the end of the app: only the database is left. */
  function restart() {
    const database = TestBed.inject(SqliteService);
    TestBed.resetTestingModule();
    start({ provide: SqliteService, useValue: database });
  }

  beforeEach(() => {
    server = new FakeServer().on(STAFF, {
      personClockStatus: [
        {
          person: { id: 1, displayName: 'Anna', pin: '1111', serverNumber: '1111', companyId: 7 },
          lastClockEvent: { eventType: 'CLOCK_IN', eventTime: hourAgo },
          expectedClockInTime: hourAgo,
        },
        { person: { id: 2, displayName: 'Ben' }, lastClockEvent: null },
        { person: { id: 2, displayName: 'Ben again' } },
      ],
    });
    start();
  });

  const lastEvents = () =>
    staff.employees().map(({ lastClockEvent }) => lastClockEvent?.eventType ?? null);
  /** The device has written what it was given. */
  const written = () => TestBed.inject(SQLClockInService).getClockInEventsCount();

  it('is known after a restart without a network, with no PIN in clear', async () => {
    await staff.load();
    expect(JSON.stringify(staff.employees())).not.toContain('"1111"');
    await written();
    restart();
    server.on(STAFF, () => status(503));
    await expect(staff.load()).rejects.toThrow();

    expect(staff.employees()).toHaveLength(2);
    const anna = staff.of('1') as PersonClockStatus;
    expect(matchesCheckValue('1111', anna.person.pin)).toBe(true);
    expect(anna.person.avatarURL).toMatch(/hrm\/employees\/avatar\/1\?v=\d+$/);
    expect(anna.expectedClockInTime).toBe(String(hourAgo));
    expect(anna.lastClockEvent).toMatchObject({
      eventType: 'CLOCK_IN',
      eventTime: String(hourAgo),
    });
    expect(staff.of('2')).not.toHaveProperty('lastClockEvent');
  });

  it('shows what waits on the device, which the service does not know of', async () => {
    await staff.load();
    const events = TestBed.inject(ClockEvents);
    await events.keep({ personId: '1', eventType: 'CLOCK_OUT', eventTime: Date.now() });
    // Refused for good two days ago: Ben can start today all the same.
    const longAgo = Date.now() - 48 * 3_600_000;
    await events.keep({ personId: '2', eventType: 'CLOCK_IN', eventTime: longAgo });
    await staff.load();
    expect(lastEvents()).toEqual(['CLOCK_OUT', null, null]);
    // The app ended before the service answered.
    const queue = TestBed.inject(SQLClockInService);
    await queue.addClockInEvent({ personId: '2', eventType: 'CLOCK_IN', eventTime: Date.now() });
    restart();
    await staff.useStored();
    expect(lastEvents()).toEqual(['CLOCK_OUT', 'CLOCK_IN']);
  });

  it('begins the day anew, also without a network after a forgotten clock-out', async () => {
    const yesterday = hourAgo - 24 * 3_600_000;
    const person = { id: '1', displayName: 'Anna' };
    const lastClockEvent = { eventType: 'CLOCK_IN', eventTime: yesterday };
    server.on(STAFF, { personClockStatus: [{ person, lastClockEvent }] });
    await staff.load();
    expect(staff.of('1')).toMatchObject({ person, lastClockEvent: null });
  });

  it('does not forget a new event over an answer that is older', async () => {
    await staff.load();
    const old = later<unknown>();
    server.on(STAFF, old.promise);
    const load = staff.load();
    await vi.waitFor(() => expect(server.calls).toHaveLength(2));
    staff.clocked({ personId: '2', eventType: 'CLOCK_IN', eventTime: Date.now() });
    old.resolve({ personClockStatus: [{ person: { id: 2, displayName: 'Ben' } }] });
    await load;
    expect(lastEvents()).toEqual(['CLOCK_IN', 'CLOCK_IN', 'CLOCK_IN']);
  });

  it('is that of the outlet of the account', async () => {
    await staff.load();
    expect(staff.isFromToday()).toBe(true);
    TestBed.inject(LocalStorageService).set('currentUserCompanyId', '');
    expect(staff.isFromToday()).toBe(false);
    await expect(staff.load()).rejects.toThrow();
    expect(server.calls).toEqual([STAFF, STAFF.replace('7', '8')]);
    expect(staff.employees()).toEqual([]);
  });
});
