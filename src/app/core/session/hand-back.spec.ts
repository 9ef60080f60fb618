/*
 * Runs `HandBack` against a real router with a small list of screens, to see which moves are led
 * to the lock screen and when a hand-back counts as ended. The device starts in kiosk mode with
 * person '1' signed in, and `watch` is registered before each test. The tests then navigate and
 * compare the screen that is open afterwards, since a redirected move still resolves, only
 * elsewhere.
 */
import { TestBed } from '@angular/core/testing';
import { StateService, TransitionService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { later, settled } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { provideNavigation } from '../navigation/navigation';
import { AS_THEMSELVES, HandBack } from './hand-back';
import { KioskMode } from './kiosk-mode';

const screens = [
  { name: 'signin', url: '/login' },
  { name: 'lockScreen', url: '/lockScreen' },
  { name: 'pinEntry', url: '/pinEntry/:id' },
  { name: 'pinEntryOverride', url: '/pinEntryOverride' },
  { name: 'clockIn', url: '/clockIn/:id' },
  { name: 'declareTips', url: '/declareTips' },
  { name: 'tab', url: '/tab', abstract: true },
  { name: 'tab.home', url: '/home' },
  { name: 'tab.orders', url: '/orders' },
];
/**
 * The router sets this source itself when a move comes from the address bar or the back button;
 * here it is passed by hand.
 */
const byAddress = { source: 'url' } as const;

describe('between two people a shared tablet', () => {
  let states: StateService;
  let handBack: HandBack;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideNavigation(screens),
        ...fakePlatform({
          settings: { currentPersonId: '1' },
          secrets: { accessToken: 'manager', userInfo: '{"userId":"1"}' },
        }),
        memoryDatabase(),
      ],
    });
    // The stored person and the account are both '1', so at first only kiosk mode makes this
    // tablet a shared one.
    TestBed.inject(KioskMode).km.set(true);
    states = TestBed.inject(StateService);
    handBack = TestBed.inject(HandBack);
    handBack.watch(TestBed.inject(TransitionService));
  });

  const opens = async (screen: string, options = {}) => {
    await states.go(screen, {}, options);
    return states.current.name;
  };

  // Leaving the clock for a `tab.` screen needs `AS_THEMSELVES`; by address, leaving it for any
  // screen but PIN entry is redirected. Moves that stay at the clock, or start away from it, go
  // through.
  it.each<[from: string, to: string, options: object, opens: string]>([
    ['clockIn', 'tab.home', {}, 'lockScreen'],
    ['clockIn', 'tab.home', byAddress, 'lockScreen'],
    ['clockIn', 'tab.orders', byAddress, 'lockScreen'],
    ['clockIn', 'signin', byAddress, 'lockScreen'],
    ['pinEntryOverride', 'tab.home', byAddress, 'lockScreen'],
    ['declareTips', 'tab.home', {}, 'lockScreen'],
    ['clockIn', 'tab.orders', {}, 'lockScreen'],
    ['clockIn', 'tab.home', AS_THEMSELVES, 'tab.home'],
    ['clockIn', 'pinEntry', byAddress, 'pinEntry'],
    ['clockIn', 'declareTips', {}, 'declareTips'],
    ['pinEntry', 'tab.home', byAddress, 'tab.home'],
    ['tab.home', 'tab.orders', byAddress, 'tab.orders'],
  ])('leads from %s to %s, %j, by way of: %s', async (from, to, options, expected) => {
    await states.go(from);
    expect(await opens(to, options)).toBe(expected);
  });

  it('is no matter for a phone of one’s own, until somebody else clocks there', async () => {
    TestBed.inject(KioskMode).km.set(false);
    await states.go('clockIn');
    expect(await opens('tab.home', byAddress)).toBe('tab.home');
    await states.go('clockIn');
    // Person '31' now differs from the account '1', which makes the device shared although kiosk
    // mode is off.
    TestBed.inject(LocalStorageService).set('currentPersonId', '31');
    expect(await opens('tab.home')).toBe('lockScreen');
  });

  it('opens nothing before the lock screen, whatever the last person has tapped', async () => {
    const page = later<void>();
    // Holds every move to the lock screen open until `page` resolves, so that the time in between
    // can be looked at.
    TestBed.inject(TransitionService).onStart({ to: 'lockScreen' }, () => page.promise);
    await states.go('tab.orders');
    const order: string[] = [];
    handBack.start();
    const first = handBack.ended.then(() => order.push('ended'));
    void states.go('clockIn').then(() => order.push('answer for the last person'));
    // A second start while the first is under way keeps the same `ended` promise, so whoever waits
    // on it is not left behind.
    handBack.start();
    await settled();
    expect([order, states.current.name]).toEqual([[], 'tab.orders']);
    page.resolve();
    await first;
    await settled();
    expect([order[0], states.current.name]).toEqual(['ended', 'lockScreen']);
    expect(await opens('tab.orders')).toBe('tab.orders');

    // Also when it is open already.
    await states.go('lockScreen');
    // The router ignores a move to the screen that is already open; only the reload makes it
    // succeed again and resolve `ended`.
    handBack.start();
    await handBack.ended;
    expect(await opens('tab.home')).toBe('tab.home');
  });

  it('keeps nobody from signing in who was signed out meanwhile', async () => {
    await states.go('tab.orders');
    // This lock screen never finishes opening, so `ended` can resolve only because the access
    // token is gone when the next move begins.
    TestBed.inject(TransitionService).onStart({ to: 'lockScreen' }, () => later<void>().promise);
    handBack.start();
    TestBed.inject(LocalStorageService).remove('accessToken');
    expect(await opens('signin')).toBe('signin');
    await handBack.ended;
    TestBed.inject(LocalStorageService).set('accessToken', 'next');
    expect(await opens('tab.home')).toBe('tab.home');
  });
});
