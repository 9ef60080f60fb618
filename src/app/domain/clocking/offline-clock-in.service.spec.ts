import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { SqliteService } from '../../core/database/sqlite.service';
import { EventBus } from '../../core/event-bus';
import { BEFORE_THE_FIRST_ANSWER } from './clocking-settings';
import { OfflineClockInService } from './offline-clock-in.service';
import { SQLClockInService } from './sql-clock-in.service';

const settings = {
  DECLARE_TIPS_AT_CLOCKOUT: true,
  ENFORCE_ROSTER_CLOCK_IN: 'true',
  ENFORCE_ROSTER_CLOCK_IN_RULE: 'BOTH',
  ENFORCE_ROSTER_CLOCK_IN_GRACE_PERIOD: 15,
  CLOCKING_CONFIRM_WORKING_SECTION: 'true',
  CLOCKING_SHOW_BREAK_WAIVER: 'TRUE',
  CLOCKING_BREAK_WAIVER_TEXT: 'Do you work through?',
};

describe('how an outlet clocks', () => {
  let server: FakeServer;
  let clocking: OfflineClockInService;

  function start(database = memoryDatabase()) {
    const platform = fakePlatform({
      settings: { currentCompanyId: '7' },
      secrets: { accessToken: 'tablet' },
    });
    TestBed.configureTestingModule({ providers: [server.provider, database, platform] });
    TestBed.inject(SQLClockInService).createTablesForOfflineClockIn();
    clocking = TestBed.inject(OfflineClockInService);
  }

  beforeEach(() => {
    server = new FakeServer()
      .on('GET security/isAllowed', { success: true })
      .on('GET hrm/rosterEditor/departmentSectionMap/7', [
        { id: 1, rosterSections: [{ id: 10, description: 'Ovens' }] },
        {
          id: 2,
          rosterSections: [
            { id: 9, description: 'Shop' },
            { id: 10, description: 'Big ovens' },
          ],
        },
      ]);
    for (const [key, value] of Object.entries(settings)) {
      server.on(`GET settings/7/${key}`, { value });
    }
    start();
  });

  const loaded = {
    clockingWorkingSection: true,
    clockingBreakWaive: false,
    clockingBreakWaiveText: 'Do you work through?',
    bypassManagerOverride: true,
    declareTipsOnClockOut: true,
    enforceSchedule: true,
    enforceEarlyClockIn: true,
    enforceLateClockIn: true,
  };

  it('is read for the outlet, and known after a restart without a network', async () => {
    expect(clocking.context()).toEqual(BEFORE_THE_FIRST_ANSWER);
    await clocking.loadEverything();
    expect(clocking.context()).toMatchObject({ ...loaded, graceClockInPeriod: 15 });
    const sections = clocking.departmentRosterSection();
    expect(sections.map(({ description }) => description)).toEqual(['Shop', 'Big ovens']);

    clocking.context.update((context) => ({ ...context, showStartTimeEnforce: true }));
    await clocking.loadEverything();
    const database = TestBed.inject(SqliteService);
    await database.executeSql('SELECT 1'); // behind what is being written
    TestBed.resetTestingModule();
    start({ provide: SqliteService, useValue: database });
    server.on('GET security/isAllowed', () => status(503));
    await expect(clocking.loadEverything()).rejects.toThrow();
    const restored = clocking.context();
    expect(restored).toMatchObject(loaded);
    expect(Number(restored.graceClockInPeriod)).toBe(15);
    expect(restored.showStartTimeEnforce).toBe(false);
  });

  it('is read once a day, and again after the device has been cleared', async () => {
    const sections = () => server.calls.filter((call) => call.includes('departmentSectionMap'));
    await clocking.loadOnceADay();
    await clocking.loadOnceADay();
    expect(sections()).toHaveLength(1);
    TestBed.inject(EventBus).emit('deviceCleared');
    expect(clocking.context()).toEqual(BEFORE_THE_FIRST_ANSWER);
    await clocking.loadOnceADay();
    expect(sections()).toHaveLength(2);
  });

  it.each([
    ['EARLY', true, false],
    ['LATE', false, true],
    ['NEVER', false, false],
  ])('follows the rule %s after another one', async (value, early, late) => {
    await clocking.loadEverything();
    server.on('GET settings/7/ENFORCE_ROSTER_CLOCK_IN_RULE', { value });
    await clocking.loadEverything();
    const { enforceEarlyClockIn, enforceLateClockIn } = clocking.context();
    expect([enforceEarlyClockIn, enforceLateClockIn]).toEqual([early, late]);
  });
});
