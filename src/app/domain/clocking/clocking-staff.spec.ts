import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ClockEventType, PersonClockStatus } from '../../../common/clocking/clock-records';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { SettingsStore } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { SqliteService } from '../../core/database/sqlite.service';
import { matchesCheckValue } from '../../core/session/check-value';
import { ClockEvents } from './clock-events';
import { ClockingStaff } from './clocking-staff';
import { SQLClockInService } from './sql-clock-in.service';

const STAFF = 'GET hrm/clocking/companyClockStatus/today/7';
const POST = 'POST hrm/clocking/clockEvent/';
const hourAgo = Date.now() - 3_600_000;

describe('the staff at the clock', () => {
  let server: FakeServer;
  let staff: ClockingStaff;

  function start(stored: Provider = memoryDatabase()) {
    const platform = fakePlatform({
      settings: { currentUserCompanyId: '7', currentCompanyId: '8' },
      secrets: { accessToken: 'tablet' },
    });
    TestBed.configureTestingModule({ providers: [server.provider, platform, stored] });
    TestBed.inject(SQLClockInService).createTablesForOfflineClockIn();
    staff = TestBed.inject(ClockingStaff);
  }

  /** As after the end of the app: only what the device stores is left. */
  function restart() {
    const stored = [SqliteService, SettingsStore].map((store) => ({
      provide: store,
      useValue: TestBed.inject<unknown>(store),
    }));
    TestBed.resetTestingModule();
    start(stored);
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

  it('counts what was refused until the service has something later of the person', async () => {
    const clock = async (eventType: ClockEventType, hoursAgo: number, answer: () => unknown) => {
      server.on(POST, answer);
      const eventTime = Date.now() - hoursAgo * 3_600_000;
      await TestBed.inject(ClockEvents).send({ personId: '2', eventType, eventTime });
    };
    /** The service begins a new day, on which Ben has not clocked yet. */
    const benAfterRestart = async () => {
      restart();
      await staff.load();
      return staff.of('2')?.lastClockEvent?.eventType ?? null;
    };
    const refuse = () => status(400);
    await clock('CLOCK_IN', 15, refuse);
    await clock('CLOCK_OUT_BREAK', 13, refuse);
    expect(await benAfterRestart()).toBe('CLOCK_OUT_BREAK');
    await clock('CLOCK_OUT', 9, () => ({ id: '1' }));
    expect(await benAfterRestart()).toBeNull();
    // The office has put one of them right.
    server.on(POST, ({ body }: SentRequest) => (body.eventType === 'CLOCK_IN' ? {} : refuse()));
    await TestBed.inject(ClockEvents).sendWaiting(false);
    expect(await benAfterRestart()).toBeNull();
    // The tablet's clock was a day ahead for a while.
    await clock('CLOCK_IN', -24, refuse);
    expect(await benAfterRestart()).toBeNull();
    await clock('CLOCK_OUT', 1, refuse);
    expect(await benAfterRestart()).toBe('CLOCK_OUT');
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
