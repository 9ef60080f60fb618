import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { SettingsStore } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, settled } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { Dialogs, type PopupOptions } from '../dialogs/dialogs';
import { SqliteService } from '../database/sqlite.service';
import { EventBus } from '../event-bus';
import { provideNavigation } from '../navigation/navigation';
import { KioskMode } from '../session/kiosk-mode';
import { KioskModeService } from '../session/kiosk-mode.service';
import { ResumePolicy } from '../session/resume-policy';
import { StartUp } from './start-up';

const signedIn = {
  settings: {
    version: '3.8.0',
    currentCompanyId: '7',
    currentCorporateId: '1',
    currentPersonId: '9',
  },
  secrets: { accessToken: 'the-token', userInfo: '{"userId":"5","accessToken":"the-token"}' },
};

describe('the start', () => {
  let server: FakeServer;
  let popups: PopupOptions[];

  // Loads the code that comes after the first screen.
  beforeAll(() => import('./platform-ready'));

  beforeEach(() => {
    location.hash = '';
    server = new FakeServer();
    popups = [];
  });

  function prepare(stored: Parameters<typeof fakePlatform>[0] = {}): void {
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        ...fakePlatform(stored),
        memoryDatabase(),
        provideNavigation([
          { name: 'signin', url: '/login' },
          { name: 'signup', url: '/signup', abstract: true },
          { name: 'signup.company', url: '' },
          { name: 'tab', url: '/tab', abstract: true },
          { name: 'tab.home', url: '/home', root: true },
        ]),
        {
          provide: Dialogs,
          useValue: {
            prepare: () => undefined,
            open: (popup: PopupOptions) => void popups.push(popup),
          },
        },
      ],
    });
  }

  async function start(): Promise<void> {
    TestBed.inject(StartUp).run();
    for (let i = 0; i < 20; i++) await settled();
  }

  it('sends every early request with the headers of its moment', async () => {
    prepare({ ...signedIn, facts: { hasDevice: true, platform: 'android', uuid: 'tablet-1' } });
    await start();
    expect(server.calls).toEqual(
      expect.arrayContaining([
        'GET cash/companyCurrency/7',
        'GET language-service/corporate/words-key-map/1',
        'GET permission/personNavigation',
        'GET version/checkAppVersion/ANDROID/3.9.0',
      ]),
    );
    // The navigation's load and the start share one vocabulary.
    expect(server.calls.filter((call) => call.includes('words-key-map'))).toHaveLength(1);
    for (const { headers } of server.requests) {
      expect(headers).toMatchObject({
        'velmic-login-token': 'the-token',
        'velmic-app-version': 'RAVoz-3.9.0',
        'velmic-app-device-uuid': 'tablet-1',
        'App-Version': '3.8.0',
      });
    }
    const settings = TestBed.inject(SettingsStore);
    // Not in the name of whoever entered a PIN last.
    expect([settings.get('version'), settings.get('currentPersonId')]).toEqual(['3.9.0', '5']);
  });

  it('asks for nobody’s data on a first launch, and opens sign-in', async () => {
    prepare();
    await start();
    expect(server.calls).toEqual(['GET version/checkAppVersion/IOS/3.9.0']);
    expect(server.requests[0].headers).not.toHaveProperty('velmic-login-token');
    expect(server.requests[0].headers).not.toHaveProperty('App-Version');
    expect(server.requests[0].headers['velmic-app-device-uuid']).toBe('browser');
    expect(TestBed.inject(StateService).current.name).toBe('signin');
    expect(await TestBed.inject(KioskModeService).checkIfKisokModeTableExist()).toHaveLength(1);
  });

  it('gives the tables of an earlier release their new columns, whichever screen opens', async () => {
    prepare(signedIn);
    const db = TestBed.inject(SqliteService);
    await db.executeSql('CREATE TABLE stock_take_line (id TEXT, productCode INTEGER)');
    await db.executeSql("INSERT INTO stock_take_line VALUES ('a', 7)");
    await start();
    const lines = () => db.getItems('SELECT id, productCode, itemOrder FROM stock_take_line');
    const asNow = [{ id: 'a', productCode: '7', itemOrder: null }];
    await vi.waitFor(async () => expect(await lines()).toEqual(asNow));
  });

  it('tells the usual server nothing of a login at another one', async () => {
    prepare({ ...signedIn, settings: { ...signedIn.settings, atOtherServer: 'true' } });
    await start();
    expect(server.calls).toEqual(['GET version/checkAppVersion/IOS/3.9.0']);
    expect(server.requests[0].headers).not.toHaveProperty('velmic-login-token');
    expect(TestBed.inject(SettingsStore).get('atOtherServer')).toBeNull();
  });

  it('blocks an app that the server no longer works with', async () => {
    server.on('GET version/checkAppVersion/IOS/3.9.0', { needUpdate: true, message: 'Update!' });
    prepare();
    await start();
    expect(popups).toEqual([
      { title: 'Out of date', markup: 'Update!', buttons: [], forEverybody: true },
    ]);
  });

  it('asks again for the code behind the first screen, for as long as it cannot be loaded', async () => {
    prepare();
    const run = vi.fn();
    const load = vi.fn().mockRejectedValueOnce('offline').mockResolvedValue({ run });
    const start = TestBed.inject(StartUp);
    Object.assign(start, { platformReady: load });
    vi.useFakeTimers();
    try {
      start.run();
      await vi.advanceTimersByTimeAsync(4000);
      expect([load.mock.calls.length, run.mock.calls.length]).toEqual([1, 0]);
      await vi.advanceTimersByTimeAsync(20_000);
      expect([load.mock.calls.length, run.mock.calls.length]).toEqual([2, 1]);
    } finally {
      vi.useRealTimers();
    }
  });

  it('leaves a half-filled sign-up where it is', async () => {
    prepare();
    await TestBed.inject(StateService).go('signup.company');
    TestBed.inject(ResumePolicy).resumed();
    for (let i = 0; i < 5; i++) await settled();
    expect(TestBed.inject(StateService).current.name).toBe('signup.company');
  });

  it.each([
    { token: false, km: true, clock: true, suspended: false, opens: 'signin' },
    { token: true, km: true, clock: true, suspended: false, opens: 'lockScreen' },
    { token: true, km: true, clock: true, suspended: true, opens: null },
    { token: true, km: true, clock: false, suspended: false, opens: null },
    { token: true, km: false, clock: true, suspended: false, opens: null },
  ])('resumes %j', ({ token, km, clock, suspended, opens }) => {
    prepare(token ? signedIn : {});
    const go = vi
      .spyOn(TestBed.inject(StateService), 'go')
      .mockReturnValue(Promise.resolve() as never);
    const heard = vi.fn();
    TestBed.inject(EventBus).on('app-resume-event', heard);
    TestBed.inject(KioskMode).km.set(km);
    TestBed.inject(KioskMode).showClockScreen.set(clock);
    const resume = TestBed.inject(ResumePolicy);
    resume.suspended = suspended;
    resume.resumed();
    expect(heard).toHaveBeenCalledWith('resume');
    expect(go.mock.calls.map(([screen]) => screen)).toEqual(opens ? [opens] : []);
  });
});
