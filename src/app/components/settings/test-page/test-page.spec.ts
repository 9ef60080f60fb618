import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { fakePlatform } from '../../../../testing/fake-platform';
import { memoryDatabase } from '../../../../testing/memory-database';
import { provideNavigation } from '../../../core/navigation/navigation';
import { KioskMode } from '../../../core/session/kiosk-mode';
import { KioskModeService } from '../../../core/session/kiosk-mode.service';
import { SQLClockInService } from '../../../domain/clocking/sql-clock-in.service';
import { BY_TAPS } from '../test-page-access';
import { resultText } from './result-text';
import { testPageStates } from './test-page.states';

/**
 * Facts about the platform and stored settings, in the order in which the test takes the pair
 * apart.
 */
const NOT_DEVELOPED = [{ hasDevice: true }, {}] as const;
const DEVELOPED = [{ hasDevice: true }, { developerMode: 'true' }] as const;
const BROWSER = [{ hasDevice: false }, {}] as const;

/** What makes a device a shared tablet, each alone. */
const shared = {
  'while it is at work': async () => TestBed.inject(KioskMode).km.set(true),
  'before its start has read it': () =>
    TestBed.inject(KioskModeService).replaceKioskMode({
      kioskMode: true,
      showClockScreen: true,
      kioskModePassword: '',
    }),
  'that was one, and still knows its staff': async () => {
    // The tables have to exist before a member of staff can be written to them.
    const tables = TestBed.inject(SQLClockInService);
    tables.createTablesForOfflineClockIn();
    await tables.replaceClockInEmployees([{ id: '3', pin: 'a hash' }]);
  },
};
const none = async () => TestBed.inject(SQLClockInService).createTablesForOfflineClockIn();

// The first four rows show both ways in at work. The shared tablets then take a setup that opens
// in those rows, by the plain or the hidden way, and must still end at oops, so being shared
// outweighs both.
it.each([
  ['a browser', BROWSER, none, {}, 'tab.testPage'],
  ['a device in developer mode', DEVELOPED, none, {}, 'tab.testPage'],
  ['any other device', NOT_DEVELOPED, none, {}, 'oops'],
  ['any other device, by the hidden way', NOT_DEVELOPED, none, BY_TAPS, 'tab.testPage'],
  ...Object.entries(shared).flatMap(([which, share]) => [
    [`a tablet ${which}`, BROWSER, share, {}, 'oops'] as const,
    [`a tablet ${which}, by the hidden way`, DEVELOPED, share, BY_TAPS, 'oops'] as const,
  ]),
] as const)(
  'on %s the test page opens where it should',
  async (_case, [facts, settings], prepare, way, screen) => {
    TestBed.configureTestingModule({
      providers: [
        memoryDatabase(),
        ...fakePlatform({ facts, settings }),
        provideNavigation([
          { name: 'tab', url: '/tab', abstract: true },
          ...testPageStates,
          { name: 'oops', url: '/oops' },
        ]),
      ],
    });
    // The device has to be ready before the transition starts, because the redirect is decided
    // during it.
    await prepare();
    const states = TestBed.inject(StateService);
    await states.go('tab.testPage', {}, way);
    expect(states.current.name).toBe(screen);
  },
);

it('writes a result as lines of columns', () => {
  const rows = [
    { id: 1, note: null, name: 'Bar' },
    { id: 2, note: 'x', name: '' },
  ];
  // The keys of the first row give the header. A null is written out as a word, while an empty
  // text leaves nothing after its bar.
  expect(resultText(rows)).toBe('|id|note|name\n|1|null|Bar\n|2|x|\n');
  expect(resultText([])).toBe('');
});
