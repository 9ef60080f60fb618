import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { Dialogs, type PopupOptions } from '../dialogs/dialogs';
import { CurrencyLoadService } from '../format/currency-load.service';
import { AuthenticationSvc } from './authentication.service';
import { matchesCheckValue } from './check-value';
import { LoginTokenService } from './login-token.service';
import { NO_MESSAGE } from './no-message';
import { QuickLinkRecord, QuickLinkRecords } from './quick-link-record';

const LOGIN = 'POST security/userAccount/login';
const LINKS = 'GET permission/personNavigation';
const USER = 'GET security/user/7';
const CONTEXT = 'GET security/userAccount/current';
const OUTLETS = 'GET permission/allowedCompanies/7';
const CURRENCY = 'GET cash/companyCurrency/12';
const SIGNED_IN = ['accessToken', 'userInfo', 'currentCompanyId', 'currentCorporateId'];

describe('signing in and out', () => {
  let server: FakeServer;
  let storage: LocalStorageService;
  let popups: (PopupOptions & { close: () => void })[];
  let cancelRequests: ReturnType<typeof vi.fn>;
  let covers: number;

  const auth = () => TestBed.inject(AuthenticationSvc);
  const login = () => auth().login('ann@harbour.test', 'secret', '7');
  const stored = (...keys: string[]) => keys.map((key) => storage.get(key));

  beforeEach(() => {
    popups = [];
    covers = 0;
    cancelRequests = vi.fn();
    server = new FakeServer()
      .on(LOGIN, { success: true, loginToken: 'token-7' })
      .on(LINKS, { quickLinks: [] })
      .on(USER, {
        userRoles: [1, 2, 3],
        firstName: 'Ann',
        lastName: null,
        pin: '4711',
        allowedCompanies: [{ id: '12', companyCode: 'QUAY' }],
      })
      .on(CONTEXT, { companyId: '12', corporateId: '3' })
      .on(OUTLETS, [])
      .on(CURRENCY, { symbol: '£' });
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform(),
        server.provider,
        { provide: LoginTokenService, useValue: { cancelRequests } },
        {
          provide: Dialogs,
          useValue: {
            showLoading: () => {
              covers++;
              return () => covers--;
            },
            alert: (options: PopupOptions) =>
              new Promise<void>((close) => popups.push({ ...options, close })),
          },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    storage = TestBed.inject(LocalStorageService);
  });

  it('builds the signed-in state, in the order that the server needs', async () => {
    storage.set('outletBeforeVisit', '8');
    const userInfo = await login();

    expect(server.calls).toEqual([LOGIN, LINKS, USER, CONTEXT, CURRENCY, OUTLETS]);
    expect(server.requests[0].body).toEqual({ userId: '7', loginIP: '', password: 'secret' });
    expect(server.requests[1].headers['velmic-login-token']).toBe('token-7');
    expect(userInfo).toEqual({
      userId: '7',
      accessToken: 'token-7',
      userRoles: 3,
      corporateId: '3',
      allowedCompanies: [{ id: '12', companyCode: 'QUAY', code: 'QUAY' }],
    });
    expect(storage.getObject('userInfo')).toEqual(userInfo);
    expect(stored('userName', 'currentPersonId', 'accessToken')).toEqual([
      'ann@harbour.test',
      '7',
      'token-7',
    ]);
    expect(stored('currentCompanyId', 'currentUserCompanyId', 'currentCorporateId')).toEqual([
      '12',
      '12',
      '3',
    ]);
    expect(storage.get('outletBeforeVisit')).toBeNull();
    expect(storage.get('displayUserName')).toBe('Ann ');
    expect(matchesCheckValue('4711', storage.get('PIN'))).toBe(true);
    expect(TestBed.inject(QuickLinkRecords).current()?.userId).toBe('7');
    expect(TestBed.inject(CurrencyLoadService).symbol()).toBe('£');
    expect(cancelRequests).toHaveBeenCalledOnce();
    expect(covers).toBe(0);
  });

  it('waits until the message of the answer is read, with nothing above it', async () => {
    server.on(LOGIN, { success: true, loginToken: 'token-7', message: 'Closed\non Monday' });
    const signedIn = login();
    await settled();
    expect(popups).toMatchObject([{ text: 'Closed\non Monday' }]);
    expect(covers).toBe(0);
    expect(server.calls).toEqual([LOGIN]);
    expect(storage.get('accessToken')).toBeNull();

    popups[0].close();
    await signedIn;
    expect(server.calls).toContain(USER);
  });

  it('offers the outlets that can be worked in, out of all that the service lists', async () => {
    server.on(OUTLETS, [
      { id: '1', name: 'Region', typeId: 2 },
      { id: '2', name: 'Quay', typeId: '1' },
      { id: '3', name: 'Odd' },
    ]);
    const { allowedCompanies, allAllowedCompanies } = await login();
    expect(allowedCompanies).toEqual([{ id: '2', name: 'Quay', companyName: 'Quay', typeId: '1' }]);
    expect(allAllowedCompanies?.map((outlet) => outlet.companyName)).toEqual([
      'Region',
      'Quay',
      'Odd',
    ]);
  });

  it('says why the server refuses, and leaves the rest to the caller', async () => {
    server.on(LOGIN, { success: false, message: 'Wrong password\nTwo tries left' });
    storage.set('currentPersonId', '6');
    await expect(login()).rejects.toBe(NO_MESSAGE);
    expect(popups).toMatchObject([
      { title: 'Error Logging In', text: 'Wrong password\nTwo tries left' },
    ]);
    // Whoever is signed in stays.
    expect(stored('userName', 'currentPersonId', 'accessToken')).toEqual([
      'ann@harbour.test',
      '6',
      null,
    ]);

    server.on(LOGIN, { success: false });
    await expect(login()).rejects.toMatchObject({ data: { success: false } });
    expect(popups).toHaveLength(1);
    expect(covers).toBe(0);
  });

  it.each([
    ['the user record fails', () => server.on(USER, status(500))],
    ['the context fails', () => server.on(CONTEXT, status(500))],
    ['the context has no corporate', () => server.on(CONTEXT, { companyId: '12' })],
  ])('leaves nobody signed in when %s', async (_case, fail) => {
    fail();
    await expect(login()).rejects.toBeInstanceOf(Error);
    expect(stored(...SIGNED_IN)).toEqual([null, null, null, null]);
    expect(TestBed.inject(DefaultHeaders).get('velmic-login-token')).toBeNull();
    expect(auth().getUserInfo()).toBeNull();
    expect(covers).toBe(0);
  });

  it('goes on without quick links and without the list of outlets', async () => {
    const records = TestBed.inject(QuickLinkRecords);
    records.current.set(new QuickLinkRecord('7', null));
    server.on(LINKS, status(500)).on(OUTLETS, status(500));
    const userInfo = await login();
    expect(storage.getObject('userInfo')).toEqual(userInfo);
    expect(userInfo.allowedCompanies).toHaveLength(1);
    expect(records.current()).toBeNull();
  });

  it('does not wait for quick links that hang', async () => {
    server.on(LINKS, new Promise(() => {}));
    vi.useFakeTimers();
    try {
      const signedIn = login();
      await vi.advanceTimersByTimeAsync(6000);
      expect((await signedIn).userId).toBe('7');
    } finally {
      vi.useRealTimers();
    }
  });

  it('keeps the stored PIN when the person has none on the server', async () => {
    storage.set('PIN', 'earlier');
    server.on(USER, { pin: null });
    expect((await login()).userRoles).toBe(0);
    expect(stored('PIN', 'displayUserName')).toEqual(['earlier', 'Quorvane']);
  });

  it('forgets the PIN of the person before, who did not sign out', async () => {
    await login();
    server.on('GET security/user/8', { pin: null }).on('GET permission/allowedCompanies/8', []);
    await auth().login('bob@harbour.test', 'secret', '8');
    expect(stored('PIN', 'currentPersonId')).toEqual([null, '8']);
  });

  it('shows the currency of the outlet, whose answer may be overtaken, and none without one', async () => {
    const first = later<unknown>();
    server.on(CURRENCY, first.promise);
    await login();
    server.on(CURRENCY, { symbol: '€' });
    await login();
    first.resolve({ symbol: '£' });
    await settled();
    expect(TestBed.inject(CurrencyLoadService).symbol()).toBe('€');

    server
      .on(CONTEXT, { companyId: '13', corporateId: '3' })
      .on('GET cash/companyCurrency/13', null);
    await login();
    expect(TestBed.inject(CurrencyLoadService).symbol()).toBe('');
  });

  it('removes what makes the device signed in, twice without harm', async () => {
    await login();
    cancelRequests.mockClear();
    auth().logout();
    auth().logout();
    expect(stored(...SIGNED_IN, 'PIN', 'currentPersonId')).toEqual(Array(6).fill(null));
    expect(stored('userName', 'displayUserName', 'currentUserCompanyId')).toEqual([
      'ann@harbour.test',
      'Ann ',
      '12',
    ]);
    expect(cancelRequests).toHaveBeenCalledTimes(2);
  });
});
