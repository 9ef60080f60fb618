/*
 * Tests the sign-in screen as a plain injected class, without its template. open() builds it with
 * fakes and enters it; the fakes write the names of what they are asked to do into steps, and
 * alerts into popups. Tests change the variables that beforeEach resets and then look at the order
 * of steps, the fields and the storage. Much of the screen's work is not awaited by login(), so
 * settled() or vi.waitFor() has to come before a look at its results.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { RequestFailure } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { NetworkState } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { settled } from '../../../testing/fake-server';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { CompanySettings } from '../../core/server/company-settings.service';
import { AuthenticationSvc } from '../../core/session/authentication.service';
import { matchesCheckValue } from '../../core/session/check-value';
import { NO_MESSAGE } from '../../core/session/no-message';
import { AppTranslateService } from '../../core/vocabulary/app-translate.service';
import { AutoConnectPrinterService } from '../../domain/printing/auto-connect-printer.service';
import { AccountLookup } from './account-lookup';
import { AfterSignIn } from './after-sign-in';
import { DemoServer } from './demo-server';
import { LoginController } from './sign-in.ctrl';

const USER = 'ann@harbour.test';
const userInfo = { userId: '7', corporateId: '3' };
/**
 * What an earlier sign-in with the tick leaves behind, split into plain settings and secrets as
 * fakePlatform takes them.
 */
const remembered = {
  settings: { save_rememberMe: 'true' },
  secrets: { save_username: USER, save_password: 'secret' },
};

describe('the sign-in screen', () => {
  // Handed to the fake as it is when open() runs, so a test has to replace it before that. The
  // next two are called through arrows and may change later.
  let signIn: () => Promise<unknown>;
  let showRememberMe: () => Promise<unknown>;
  let lookUp: () => Promise<boolean>;
  let connection: string;
  let isUsualServer: boolean;
  let steps: string[];
  let popups: PopupOptions[];
  let storage: LocalStorageService;

  function open(stored: Parameters<typeof fakePlatform>[0] = {}): LoginController {
    // Gives back a function that records the name when called, not a record made at once.
    const step = (name: string) => () => void steps.push(name);
    TestBed.configureTestingModule({
      providers: [
        LoginController,
        ...fakePlatform(stored),
        { provide: NetworkState, useValue: { type: () => connection } },
        { provide: StateService, useValue: { get: () => null } },
        { provide: AuthenticationSvc, useValue: { login: signIn, getUserInfo: () => userInfo } },
        { provide: AutoConnectPrinterService, useValue: { autoConnect: step('printer') } },
        { provide: CompanySettings, useValue: { getSettingPromise: () => showRememberMe() } },
        {
          provide: AppTranslateService,
          useValue: {
            // The second pair of parentheses records the call right away, with its arguments in
            // the name: ('3', true) becomes 'words 3,true'.
            loadTranslationData: async (...asked: unknown[]) => step(`words ${asked.join()}`)(),
          },
        },
        { provide: AccountLookup, useValue: { find: () => lookUp() } },
        { provide: AfterSignIn, useValue: { checkKioskMode: step('kiosk'), open: step('next') } },
        {
          provide: DemoServer,
          useValue: {
            useCustomAddress: step('server'),
            isDemoOptionsShown: signal(true),
            isUsualServer: () => isUsualServer,
          },
        },
        {
          provide: Dialogs,
          useValue: {
            // showLoading() returns the recording function, so 'uncover' appears when the screen
            // takes the cover away, not when it puts it up.
            showLoading: () => step('uncover'),
            alert: async (popup: PopupOptions) => void popups.push(popup),
          },
        },
      ],
    });
    storage = TestBed.inject(LocalStorageService);
    const screen = TestBed.inject(LoginController);
    // Called by hand, as no navigation takes place here. It fills in the fields and starts the
    // lookup and the preparation.
    screen.afterEnter();
    return screen;
  }

  beforeEach(() => {
    signIn = async () => userInfo;
    showRememberMe = async () => null;
    lookUp = async () => true;
    connection = 'wifi';
    isUsualServer = true;
    steps = [];
    popups = [];
  });

  it('does in order what a sign-in brings about', async () => {
    const screen = open();
    // The preparation waits for an idle moment. Waiting for it here gives 'kiosk' a fixed place,
    // ahead of the sign-in.
    await vi.waitFor(() => expect(steps).toContain('kiosk'));
    await screen.login(USER, 'secret', '7');
    await vi.waitFor(() => expect(steps).toContain('printer'));
    // The printer is started without being awaited, so its place among the others is not fixed and
    // is left out of the comparison.
    const inOrder = steps.filter((step) => step !== 'printer');
    expect(inOrder).toEqual(['kiosk', 'server', 'words 3,true', 'next', 'uncover']);
    // The storage keeps text, so a stored null comes back as 'null'.
    expect(storage.get('closedNotifications')).toBe('null');
    expect(matchesCheckValue('secret', storage.get('password'))).toBe(true);
  });

  // Each row gives the answer about the outlet's setting and whether the credentials may stay. A
  // rejected request must count like no answer at all.
  it.each([
    ['keeps them while the outlet says nothing', async () => null, true],
    ['keeps them while the outlet allows it', async () => ({ value: 'true' }), true],
    ['forgets them when the outlet forbids it', async () => ({ value: 'false' }), false],
    ['keeps them when the outlet cannot be asked', () => Promise.reject(false), true],
  ])('fills in remembered credentials and %s', async (_case, setting, kept) => {
    showRememberMe = setting;
    const screen = open(remembered);
    expect([screen.username(), screen.password(), screen.rememberMe()]).toEqual([
      USER,
      'secret',
      true,
    ]);
    // Another password than the stored 'secret' shows that the new one was saved and not the old
    // one merely left alone.
    await screen.login(USER, 'newer', '7');
    // login() does not wait for the outlet's setting. In the forbidding case 'newer' is saved
    // first and removed once the answer is in.
    await settled();
    expect(storage.get('save_password')).toBe(kept ? 'newer' : null);
    expect(screen.showRememberMe()).toBe(kept);
  });

  it('forgets them after a sign-in without the tick', async () => {
    const screen = open(remembered);
    screen.rememberMe.set(false);
    await screen.login(USER, 'secret', '7');
    expect(storage.get('save_password')).toBeNull();
  });

  // No sign-in takes place: the constructor alone must remove the credentials, before entering the
  // screen could fill them in.
  it('forgets them at once where they may not be kept', () => {
    const { settings, secrets } = remembered;
    const screen = open({ secrets, settings: { ...settings, APP_SHOW_REMEMBER_ME: 'false' } });
    expect([screen.username(), screen.showRememberMe()]).toEqual(['', false]);
    expect(storage.get('save_password')).toBeNull();
  });

  it('leaves them alone at another server', async () => {
    isUsualServer = false;
    // An answer that would wipe the credentials if it were used, so the checks below show that it
    // has no effect at another server.
    showRememberMe = async () => ({ value: 'false' });
    const screen = open(remembered);
    expect([screen.username(), screen.password(), screen.rememberMe()]).toEqual(['', '', false]);
    await screen.login('demo@harbour.test', 'demo', '7');
    await settled();
    expect(storage.get('save_password')).toBe('secret');
    // Still null, since nothing about the tick box may be stored for a server other than the usual
    // one.
    expect(storage.get('APP_SHOW_REMEMBER_ME')).toBeNull();
  });

  it('keeps the password when the address could not be looked up', async () => {
    lookUp = async () => false;
    const screen = open(remembered);
    // The lookup was already started by open(); this lets its false turn into the alert.
    await settled();
    expect(popups).toMatchObject([{ text: 'Error occurred while checking your account' }]);
    expect(screen.password()).toBe('secret');
  });

  // Each row gives the connection, the rejection, the alert's text and the password left in the
  // field. Only the first, a failure with a network and without status 0, empties it; NO_MESSAGE
  // opens no alert.
  it.each([
    ['wifi', new Error(), 'Please check your user name/password or try again later.', ''],
    ['wifi', new RequestFailure(0, '', null), expect.stringContaining('not answer'), 'secret'],
    ['none', new Error(), 'No internet connection', 'secret'],
    ['wifi', NO_MESSAGE, null, 'secret'],
  ])('over %s, a sign-in that fails with "%s" says: %s', async (type, failure, text, password) => {
    connection = type;
    signIn = () => Promise.reject(failure);
    const screen = open(remembered);
    await screen.login(USER, 'secret', '7');
    await settled();
    expect(popups).toEqual(text ? [{ title: 'Login Error', text }] : []);
    expect([screen.username(), screen.password(), screen.rememberMe()]).toEqual([
      USER,
      password,
      true,
    ]);
    // Emptying the field leaves the storage alone: after a failure signedIn() is not reached, so
    // nothing is saved or forgotten.
    expect(storage.get('save_password')).toBe('secret');
    expect(steps).not.toContain('next');
  });
});
