import { TestBed } from '@angular/core/testing';
import { NetworkState } from '../../../platform/ports';
import type { SimulatedNetwork } from '../../../platform/simulated/simulated-network';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, settled, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { TestDialogs } from '../../../testing/test-dialogs';
import { fakeTimeLimits, timeUntilEnd } from '../../../testing/time-limits';
import { SqliteService } from '../../core/database/sqlite.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { EventBus } from '../../core/event-bus';
import { ServerService } from '../../core/server/server.service';
import { ClockEvents } from './clock-events';
import { ClockingStaff } from './clocking-staff';
import { KioskDuties } from './kiosk-duties';
import { OfflineCheck } from './offline-check';
import { SQLClockInService } from './sql-clock-in.service';

const STAFF = 'GET hrm/clocking/companyClockStatus/today/7';

describe('the duties of a shared tablet', () => {
  let server: FakeServer;
  let duties: KioskDuties;

  beforeEach(() => {
    server = new FakeServer()
      .on(STAFF, { personClockStatus: [{ person: { id: 1, displayName: 'Anna' } }] })
      .on('POST hrm/clocking/clockEvent/', { id: 1 });
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        memoryDatabase(),
        fakePlatform({
          settings: { currentUserCompanyId: '7' },
          secrets: { accessToken: 'tablet' },
        }),
        { provide: Dialogs, useClass: TestDialogs },
      ],
    });
    duties = TestBed.inject(KioskDuties);
  });

  const titles = () => (TestBed.inject(Dialogs) as TestDialogs).shown.map(({ title }) => title);
  const clockIn = () =>
    TestBed.inject(ClockEvents).keep({ personId: '1', eventType: 'CLOCK_IN', eventTime: 1 });
  const clockOut = () =>
    TestBed.inject(ClockEvents).send({ personId: '1', eventType: 'CLOCK_OUT', eventTime: 2 });

  it('send what waits before they read the staff, also when the network returns', async () => {
    const network = TestBed.inject(NetworkState) as SimulatedNetwork;
    duties.prepare();
    duties.prepare();
    await vi.waitFor(() => expect(TestBed.inject(ClockingStaff).employees()).toHaveLength(1));
    expect(server.calls.filter((call) => call === STAFF)).toHaveLength(1);
    await clockIn();
    const banner = TestBed.createComponent(OfflineCheck);
    const text = async () => {
      await banner.whenStable();
      return banner.nativeElement.textContent.trim();
    };
    expect(await text()).toBe('');
    network.goOffline();
    await vi.waitFor(async () =>
      expect(await text()).toBe('You are offline. 1 records stored on device.'),
    );

    server.requests.length = 0;
    const cover = vi.spyOn(TestBed.inject(Dialogs), 'showLoading');
    network.goOnline();
    await vi.waitFor(() => expect(server.calls.at(-1)).toBe(STAFF));
    // Somebody may be typing a PIN.
    expect(cover).not.toHaveBeenCalled();
    expect(server.calls).toEqual([
      'GET hrm/clocking/personClockStatus/today/1',
      'POST hrm/clocking/clockEvent/',
      STAFF,
    ]);
    expect(await text()).toBe('');
  });

  it('try again what was refused before, once they have the staff', async () => {
    const send = 'POST hrm/clocking/clockEvent/';
    server.on(send, () => status(400));
    await clockOut();
    server.on(send, { id: 1 });
    server.requests.length = 0;
    duties.start();
    const waiting = () => TestBed.inject(SQLClockInService).getClockInEvents();
    await vi.waitFor(async () => expect(await waiting()).toEqual([]));
    expect(server.calls.filter((call) => [STAFF, send].includes(call))).toEqual([STAFF, send]);
  });

  it('fill the tables again after the device has been cleared', async () => {
    const [staff, tables] = [TestBed.inject(ClockingStaff), TestBed.inject(SQLClockInService)];
    const stored = () => tables.getClockInEmployeesByCompanyId('7');
    duties.prepare();
    await vi.waitFor(async () => expect(await stored()).toHaveLength(1));
    void TestBed.inject(SqliteService).executeSql('DROP TABLE clock_in_employee');
    TestBed.inject(EventBus).emit('deviceCleared');
    expect(staff.employees()).toEqual([]);
    duties.prepare();
    await vi.waitFor(async () => expect(await stored()).toHaveLength(1));
  });

  it('keep nobody waiting longer than ten seconds for a service that does not answer', async () => {
    await clockIn();
    const never = new Promise(() => undefined);
    for (const call of [STAFF, 'GET hrm/clocking/personClockStatus/today/1'])
      server.on(call, never);
    fakeTimeLimits();
    expect(await timeUntilEnd(duties.reloadStaff())).toBeLessThanOrEqual(10_100);
    expect(await timeUntilEnd(clockOut())).toBeLessThanOrEqual(10_100);
    vi.useRealTimers();
    vi.restoreAllMocks();
    expect(await TestBed.inject(SQLClockInService).getClockInEvents()).toHaveLength(2);
  });

  it.each([
    [19, ['Poor Connection']],
    [20, []],
  ])(
    'warn of a connection with the score %s when the staff cannot be read',
    async (score, shown) => {
      server.on(STAFF, () => status(503));
      vi.spyOn(TestBed.inject(ServerService), 'checkConnection').mockResolvedValue({
        connected: true,
        connectionScore: score,
        ping: 1,
        status: 'BAD',
      });
      await duties.reloadStaff();
      await settled();
      expect(titles()).toEqual(shown);
    },
  );
});
