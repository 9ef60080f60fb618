/*
 * Checks the end-of-night helpers and controllers against a faked server, browser and dialogs. The
 * first test builds shifts directly and compares the figures drawn from them. The others create a
 * controller through TestScreen, which records navigation and dialogs, then call its methods in
 * the order a screen would. Server answers are registered before the call that needs them, and a
 * later registration for the same path replaces the earlier one.
 */
import {
  initializeShift,
  toggleStatus,
} from '../../app/components/hrm/end-of-night/confirmed-shift';
import { DEPLOYMENT } from '../../app/core/server/deployment-settings';
import { SystemBrowser } from '../../platform/ports';
import { nightShift } from '../../testing/end-of-night';
import { status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import {
  EONChooseDateController,
  EONCompleteController,
  EONLaunchController,
} from './eon-controllers';
import { countType, getTotalDuration } from './night-figures';

/**
 * Only the display text differs between shifts. Hours and minutes stay 0, so the expected total
 * can come from nowhere but that text.
 */
const duration = (display: string) => ({ hours: 0, allMinutes: 0, display });
const shift = (more: Parameters<typeof nightShift>[1]) =>
  initializeShift(nightShift('1', more), '31', [], (time24) => time24);

it('counts the shifts of a night by what they are, and adds up what was worked', () => {
  const clocked = shift({ confirmTimeDuration: duration('0:50') });
  const ruled = shift({ confirmTimeSource: 'RULES', confirmTimeDuration: duration('0:40') });
  const open = shift({ confirmTimeSource: 'NONE', confirmTimeDuration: null });
  // The last shift is made from the clocked one, which must itself stay unchanged: CLOCKED and
  // NOSHOW are each expected once.
  const shifts = [clocked, ruled, open, toggleStatus(clocked, 'No Show')];
  const types = [
    'TOTAL',
    'CLOCKED',
    'RULES',
    'ROSTERED',
    'HAND',
    'SICK',
    'NOSHOW',
    'CANCELLED',
    '?',
  ];
  // The shift with source NONE is counted under TOTAL alone, and the unknown type "?" gives 0
  // instead of failing.
  expect(types.map((type) => countType(shifts, type))).toEqual([4, 1, 1, 0, 0, 0, 1, 0, 0]);
  // 0:50 and 0:40 make 90 minutes, so "1:30". The no-show adds nothing.
  expect(getTotalDuration(shifts)).toBe('1:30');
  expect(getTotalDuration([])).toBe('0:00');
});

describe('the way to an end of night', () => {
  it('leads to the page that the deployment hosts, with the id of the person alone', () => {
    const screen = new TestScreen();
    const open = vi.fn();
    const launcher = screen.control(
      EONLaunchController,
      { provide: SystemBrowser, useValue: { open } },
      { provide: DEPLOYMENT, useValue: { endOfNightHost: 'https://night.test/' } },
    );
    launcher.launchEON();
    expect(open.mock.calls).toEqual([['https://night.test/hrm/eon/eon.html?loginId=31']]);
  });

  it.each([
    [[{ id: 8 }, { id: 7 }], '7'],
    [[{ id: 8 }, { id: 9 }], '8'],
  ])('opens the whole night of the current outlet, else of the first: %o', async (listed, id) => {
    const screen = new TestScreen();
    screen.server.on('GET permission/allowedCompaniesOfType', listed);
    const chooser = screen.control(EONChooseDateController);
    // Before load there is no selected outlet, so submitting must go nowhere.
    chooser.submit();
    expect(screen.go).not.toHaveBeenCalled();
    await chooser.load();
    Object.assign(chooser, { selectedDate: '2026-12-31', selectedClosingTime: '23:30' });
    chooser.submit();
    const night = { companyId: id, date: '2026-12-31', closingTime: '23:30', type: 'FULL' };
    expect(screen.go).toHaveBeenCalledExactlyOnceWith('tab.eon', night, { inherit: false });
  });

  it('is closed for a day that is locked, where that is asked', async () => {
    const screen = new TestScreen();
    screen.server.on('GET permission/allowedCompaniesOfType', [{ id: 7 }]);
    const chooser = screen.control(EONChooseDateController);
    await chooser.load();
    // The lock check is still off here, so this call navigates without asking the server.
    await chooser.checkDayOpen();
    chooser.doDayLockCheck = true;
    const day = `GET hrm/endOfNight/isLocked/7/${chooser.selectedDate}`;
    // An open day gives the second navigation, a locked one gives the only dialog.
    for (const locked of [false, true]) {
      screen.server.on(day, { locked });
      await chooser.checkDayOpen();
    }
    // A failed request must give neither a navigation nor a dialog, which leaves the counts below
    // at two and one.
    screen.server.on(day, () => status(500));
    await chooser.checkDayOpen();
    expect(screen.go).toHaveBeenCalledTimes(2);
    expect(screen.dialogs.shown.map(({ text }) => text)).toEqual(['Day has already been locked']);
  });

  it('says at its end which night it was', async () => {
    const screen = new TestScreen({ companyId: '7', date: '2026-12-31' });
    screen.server.on('GET permission/allowedCompaniesOfType/7', { id: 7, name: 'Quay' });
    const end = screen.control(EONCompleteController);
    await end.load();
    // Months count from 0 in a JavaScript Date, so 11 is December.
    expect([end.company?.name, end.date]).toEqual(['Quay', new Date(2026, 11, 31)]);
    end.goAgain();
    expect(screen.go).toHaveBeenCalledExactlyOnceWith('tab.eon-add');
  });
});
