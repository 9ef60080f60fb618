/*
 * Sends links through a fake app lifecycle and records which screens `IncomingLinks` opens, what
 * it tells the tracker and whether it shows an alert. The router is real, while the dialogs, the
 * tracker and the hand-back are fakes that each test can steer. Timers are faked as well, because
 * links are opened through `setTimeout`: nothing has happened until the timers have been run. The
 * cases cover a link that opens at once, one held until sign-in, one kept until the app resumes
 * and one that is dropped.
 */
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { AppLifecycle } from '../../../platform/ports';
import { type FakeLifecycle, fakePlatform } from '../../../testing/fake-platform';
import { later } from '../../../testing/fake-server';
import { Dialogs } from '../dialogs/dialogs';
import { TrackService } from '../log/track.service';
import { provideNavigation } from '../navigation/navigation';
import { HandBack } from './hand-back';
import { IncomingLinks } from './incoming-links';

const SCHEME = 'duduzozivoderevode://';
const screens = [
  { name: 'signin', url: '/login' },
  { name: 'signup', url: '/signup', abstract: true },
  { name: 'signup.profile', url: '' },
  { name: 'sso', url: '/sso?token&path&state' },
  { name: 'clockIn', url: '/clockIn' },
  { name: 'lockScreen', url: '/lockScreen' },
  { name: 'tab', url: '/tab', abstract: true },
  { name: 'tab.home', url: '/home' },
  { name: 'tab.count', url: '/count/:id?from' },
  { name: 'oops', url: '/oops' },
];

describe('links from other apps', () => {
  let phone: FakeLifecycle;
  let opened: [name: string, params: { id?: string }][];
  let tracked: string[];
  let alert: ReturnType<typeof vi.fn>;
  let handBack: Pick<HandBack, 'ended' | 'isAtSharedClock'>;

  // Being signed in means two things here: a stored access token, and home as the first screen
  // instead of sign-in.
  async function start(signedIn: boolean): Promise<void> {
    TestBed.configureTestingModule({
      providers: [
        provideNavigation(screens),
        ...fakePlatform({ secrets: signedIn ? { accessToken: 'token-7' } : {} }),
        { provide: Dialogs, useValue: { alert } },
        { provide: HandBack, useValue: handBack },
        { provide: TrackService, useValue: { track: (event: string) => tracked.push(event) } },
      ],
    });
    const states = TestBed.inject(StateService);
    await states.go(signedIn ? 'tab.home' : 'signin');
    const go = states.go.bind(states);
    // Wrapped only after the first screen is open, so that it is not recorded. From here on the
    // tests' own moves are listed along with those that links cause.
    states.go = ((name: string, params: { id?: string } = {}) => {
      opened.push([name, params]);
      return go(name, params);
    }) as never;
    phone = TestBed.inject(AppLifecycle) as FakeLifecycle;
    TestBed.inject(IncomingLinks).listen();
  }

  beforeEach(() => {
    vi.useFakeTimers();
    opened = [];
    tracked = [];
    // Looked up at each call, since the router does not exist before `start` has configured the
    // test bed.
    const isAtSharedClock = () => TestBed.inject(StateService).current.name === 'clockIn';
    handBack = { ended: Promise.resolve(), isAtSharedClock };
    alert = vi.fn(async () => undefined);
  });
  afterEach(() => vi.useRealTimers());

  // The bare scheme and addresses that do not begin with it are passed over in silence. An address
  // within the scheme that leads to no screen, or to 'oops', brings the alert. The signed-out link
  // to the count is silent too, because it is held and not refused.
  it.each([
    ['in', `${SCHEME}#/tab/count/7?from=home`, 'tab.count'],
    ['out', `${SCHEME}#/tab/count/7?from=home`, null],
    ['out', `${SCHEME}#/login`, 'signin'],
    ['out', `${SCHEME}#/signup`, 'signup.profile'],
    ['out', `${SCHEME}#/sso`, 'sso'],
    ['in', SCHEME, null],
    ['in', 'https://elsewhere.test/#/login', null],
    ['in', `https://elsewhere.test/?${SCHEME}#/login`, null],
    ['in', `${SCHEME}javascript:alert(1)`, null, 'says so'],
    ['in', `${SCHEME}#/nowhere`, null, 'says so'],
    ['out', `${SCHEME}#/oops`, null, 'says so'],
  ])('signed %s, %s opens %s', async (signed, url, screen, saysSo?: string) => {
    await start(signed === 'in');
    phone.openLink(url);
    await vi.runAllTimersAsync();
    expect(opened.map(([name]) => name)).toEqual(screen ? [screen] : []);
    expect(alert).toHaveBeenCalledTimes(saysSo ? 1 : 0);
  });

  it('hands over what the address says, and tells the tracker all but the token', async () => {
    await start(true);
    phone.openLink(`${SCHEME}#/tab/count/7?from=home`);
    phone.openLink(`${SCHEME}#/sso?state=tab.count&token=a+b/c==&path=/tab/count/7`);
    await vi.runAllTimersAsync();
    // The token must arrive character for character: a plus sign read as a space would spoil it.
    expect(opened).toMatchObject([
      ['tab.count', { id: '7', from: 'home' }],
      ['sso', { token: 'a+b/c==', state: 'tab.count' }],
    ]);
    // Only the value of the token is cut, up to the next ampersand, so the path after it is still
    // tracked.
    expect(tracked[1]).toBe(`Opened by ${SCHEME}#/sso?state=tab.count&token=&path=/tab/count/7`);
  });

  // Link 7 replaces link 6, as only the latest is held. Sign-up is open to everybody and so does
  // not release it; home does. The second visit to home shows that a held link opens only once.
  it('wait behind sign-in, also while the device still holds a login', async () => {
    await start(true);
    const states = TestBed.inject(StateService);
    await states.go('signin');
    opened = [];
    phone.openLink(`${SCHEME}#/tab/count/6`);
    phone.openLink(`${SCHEME}#/tab/count/7`);
    await vi.runAllTimersAsync();
    // A look at another screen for everybody is no sign-in.
    await states.go('signup.profile');
    await vi.runAllTimersAsync();
    await states.go('tab.home');
    await vi.runAllTimersAsync();
    await states.go('tab.home');
    await vi.runAllTimersAsync();
    expect(opened.map(([name, { id }]) => id ?? name)).toEqual([
      'signup.profile',
      'tab.home',
      '7',
      'tab.home',
    ]);
  });

  // The hand-back is a fake here and redirects nothing, so home can be reached straight from the
  // clock, which releases the link. By way of the lock screen the link is forgotten, and home
  // opens alone.
  it.each([
    ['tab.home', ['tab.home', 'tab.count']],
    ['lockScreen', ['lockScreen', 'tab.home']],
  ])('send nobody away from a shared clock, and open for nobody else: by %s', async (way, all) => {
    await start(true);
    const states = TestBed.inject(StateService);
    await states.go('clockIn');
    opened = [];
    phone.openLink(`${SCHEME}#/tab/count/7`);
    await vi.runAllTimersAsync();
    expect(opened).toEqual([]);
    await states.go(way);
    await vi.runAllTimersAsync();
    if (way === 'lockScreen') await states.go('tab.home');
    await vi.runAllTimersAsync();
    expect(opened.map(([name]) => name)).toEqual(all);
  });

  it('has the last word when the app comes back to the foreground', async () => {
    await start(false);
    // Opens a screen on return, as the app may do itself; the link has to come after it, or
    // sign-in would cover the screen asked for.
    phone.onResume(() => void TestBed.inject(StateService).go('signin'));
    phone.pause();
    phone.openLink(`${SCHEME}#/signup`);
    await vi.runAllTimersAsync();
    expect(opened).toEqual([]);
    phone.resume();
    await vi.runAllTimersAsync();
    expect(opened.map(([name]) => name)).toEqual(['signin', 'signup.profile']);

    // A second return without a new link must not open the earlier one again.
    phone.pause();
    phone.resume();
    await vi.runAllTimersAsync();
    expect(opened.map(([name]) => name)).toEqual(['signin', 'signup.profile', 'signin']);
  });

  it('waits until a shared tablet has been given back', async () => {
    await start(true);
    const ended = later<void>();
    // Replaced before the link arrives, because `ended` is read only when the link is about to
    // open.
    handBack.ended = ended.promise;
    phone.openLink(`${SCHEME}#/tab/count/7`);
    await vi.runAllTimersAsync();
    expect(opened).toEqual([]);
    ended.resolve();
    await vi.runAllTimersAsync();
    expect(opened).toMatchObject([['tab.count', { id: '7' }]]);
  });
});
