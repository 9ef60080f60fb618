import { TestBed } from '@angular/core/testing';
import { StateService, UrlService } from '@uirouter/core';
import { ApiService } from '../../../common/api.service';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, settled, status } from '../../../testing/fake-server';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { RemoteDeviceService } from '../../core/device/remote-device.service';
import { provideNavigation, watchNavigation } from '../../core/navigation/navigation';
import { KioskModeService } from '../../core/session/kiosk-mode.service';
import { AutoConnectPrinterService } from '../../domain/printing/auto-connect-printer.service';
import { ssoState } from './authorization.states';

const PING = 'GET server/ping';
const CONTEXT = 'GET security/userAccount/current';
const OLD = { accessToken: 'old', currentPersonId: '3', currentCompanyId: '30', PIN: 'old PIN' };
const states = [
  'signin /login',
  'createPIN /createPIN',
  'tab /tab',
  'tab.home /home',
  'tab.count /count/:id',
].map((state) => {
  const [name, url] = state.split(' ');
  return { name, url, abstract: name === 'tab' };
});

describe('a link with a login token', () => {
  let server: FakeServer;
  let popups: (PopupOptions & { close: () => void })[];
  let covers: number;
  let storage: LocalStorageService;
  let pin: string | null;
  let questions: string[];
  let agrees: boolean;

  const settle = async () => {
    for (let i = 0; i < 30; i++) await settled();
  };
  const open = async (query: string) => {
    const urls = TestBed.inject(UrlService);
    urls.url(`/sso?${query}`);
    urls.sync();
    await settle();
  };
  const screen = () => TestBed.inject(StateService).current.name;
  const address = () => TestBed.inject(UrlService).url();
  const session = () => [
    TestBed.inject(DefaultHeaders).get('velmic-login-token'),
    ...['accessToken', 'currentPersonId', 'currentCompanyId', 'PIN'].map((key) => storage.get(key)),
  ];
  const oldSession = ['old', 'old', '3', '30', 'old PIN'];

  // Loads the code that the first link would wait for.
  beforeAll(() => import('./sso.service'));

  beforeEach(() => {
    popups = [];
    covers = 0;
    pin = '1234';
    questions = [];
    agrees = false;
    server = new FakeServer()
      .on(PING, {})
      .on(CONTEXT, ({ headers }: SentRequest) =>
        headers['velmic-login-token'].startsWith('good')
          ? { userId: '7', userName: 'Bob', companyId: '70', corporateId: '9' }
          : status(401),
      )
      .on('GET security/user/7', () => ({ userRoles: [1], pin }));
    const { PIN, accessToken, ...settings } = OLD;
    TestBed.configureTestingModule({
      providers: [
        provideNavigation([...states, ssoState]),
        ...fakePlatform({ settings, secrets: { PIN, accessToken } }),
        server.provider,
        { provide: AutoConnectPrinterService, useValue: { autoConnect: () => undefined } },
        {
          provide: KioskModeService,
          useValue: {
            checkIfKisokModeTableExist: async () => [],
            createKisokModeTable: async () => 0,
          },
        },
        {
          provide: Dialogs,
          useValue: {
            showLoading: () => {
              let held = 1;
              covers++;
              return () => {
                covers -= held;
                held = 0;
              };
            },
            alert: (options: PopupOptions) =>
              new Promise<void>((close) => popups.push({ ...options, close })),
            confirm: async ({ text }: PopupOptions) => {
              // The overlay would lie above the question.
              questions.push(`${covers} ${text}`);
              return agrees;
            },
          },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'old');
    storage = TestBed.inject(LocalStorageService);
    TestBed.runInInjectionContext(watchNavigation);
  });

  it.each([
    ['token=good', 'tab.home'],
    ['token=good%2B1&state=tab.count({id:%20%277%27})', 'tab.count'],
    ['token=good&path=/tab/count/7', 'tab.count'],
    ['token=good&state=nowhere&path=/nowhere', 'tab.home'],
    ['token=good&state=tab&path=/sso?token=good', 'tab.home'],
  ])('signs in with %s and opens %s', async (query, opened) => {
    const nameUser = vi.spyOn(TestBed.inject(RemoteDeviceService), 'resetToMainUser');
    await open(query);
    expect(screen()).toBe(opened);
    // The device's messages are theirs now.
    expect(nameUser).toHaveBeenCalledOnce();
    const token = query.includes('%2B') ? 'good+1' : 'good';
    expect(session().slice(0, 4)).toEqual([token, token, '7', '70']);
    expect([popups, covers]).toEqual([[], 0]);
    expect(address()).not.toContain('good');
  });

  it("does not take the last person's PIN or password for the next one's", async () => {
    pin = null;
    storage.set('password', 'old password');
    await open('token=good');
    expect([screen(), storage.get('PIN')]).toEqual(['createPIN', null]);
    expect(storage.get('password')).toBeNull();
  });

  it.each([
    ['7', false, 'tab.home', 0],
    ['3', true, 'tab.home', 1],
    ['3', false, 'tab.count', 1],
  ])(
    'meets person %s at work, who agrees: %s, and leads to %s',
    async (userId, agreed, opened, asked) => {
      agrees = agreed;
      storage.set('userInfo', { userId });
      storage.set('displayUserName', 'Ann ');
      await TestBed.inject(StateService).go('tab.count', { id: '12' });
      await open('token=good');
      expect(questions).toEqual(
        Array(asked).fill('0 Ann is signed in.\n\nSign out and go on as Bob?'),
      );
      expect([screen(), covers]).toEqual([opened, 0]);
      if (opened === 'tab.count') {
        expect([address(), session()]).toEqual(['/tab/count/12', oldSession]);
      } else {
        expect(session().slice(0, 3)).toEqual(['good', 'good', '7']);
      }
    },
  );

  it('takes nobody from their work when the server refuses the token', async () => {
    storage.set('userInfo', { userId: '3' });
    await TestBed.inject(StateService).go('tab.count', { id: '12' });
    await open('token=bad');
    popups[0].close();
    await settle();
    expect([address(), session()]).toEqual(['/tab/count/12', oldSession]);
  });

  it('leaves the session as it was when the server refuses the token', async () => {
    await open('token=bad');
    expect(server.requests.at(-1)?.headers['velmic-login-token']).toBe('bad');
    expect([screen(), address(), covers]).toEqual(['sso', '/sso', 0]);
    expect(popups).toMatchObject([
      { title: 'Login Error', text: 'Access token is not valid. Login again!' },
    ]);
    popups[0].close();
    await settle();
    expect(screen()).toBe('signin');
    expect(session()).toEqual(oldSession);
  });

  it('stays where the next link has led when the refusal of the first is closed late', async () => {
    await open('token=bad');
    await open('token=good');
    popups[0].close();
    await settle();
    expect([screen(), storage.get('accessToken')]).toEqual(['tab.home', 'good']);
  });

  it('asks nothing without a connection or without a token', async () => {
    await open('state=tab.count');
    expect([screen(), server.calls]).toEqual(['sso', []]);
    server.on(PING, status(500));
    await open('token=good');
    expect(server.calls).toEqual([PING]);
    expect(popups).toMatchObject([{ title: 'Connection Error' }]);
    expect([screen(), session()]).toEqual(['sso', oldSession]);
  });

  it('says so when the accepted person cannot be read', async () => {
    server.on('GET security/user/7', status(500));
    await open('token=good');
    expect(popups).toMatchObject([
      { title: 'Login Error', text: expect.stringContaining('later') },
    ]);
    expect([storage.get('accessToken'), covers]).toEqual([null, 0]);
  });

  it.each([
    ['an acceptance', { userId: '3', companyId: '30', corporateId: '9' }],
    ['a refusal', status(401)],
  ])('drops %s that comes after the next link', async (_case, lateAnswer) => {
    const first = later<unknown>();
    const answerNext = { userId: '7', companyId: '70', corporateId: '9' };
    server.on(CONTEXT, ({ headers }: SentRequest) =>
      headers['velmic-login-token'] === 'first' ? first.promise : answerNext,
    );
    await open('token=first');
    await open('token=good');
    first.resolve(lateAnswer);
    await settle();
    expect(session().slice(0, 3)).toEqual(['good', 'good', '7']);
    expect([screen(), popups, covers]).toEqual(['tab.home', [], 0]);
  });

  it('never mixes the records of two persons', async () => {
    const firstRecord = later<unknown>();
    server
      .on(CONTEXT, ({ headers }: SentRequest) => {
        const userId = headers['velmic-login-token'] === 'first' ? '3' : '7';
        return { userId, companyId: `${userId}0`, corporateId: '9' };
      })
      .on('GET security/user/3', firstRecord.promise);
    await open('token=first');
    await open('token=good');
    firstRecord.resolve({ userRoles: [], pin: null });
    await settle();
    expect(session().slice(0, 4)).toEqual(['good', 'good', '7', '70']);
    expect(storage.getObject('userInfo')).toMatchObject({ userId: '7', accessToken: 'good' });
    expect([screen(), covers]).toEqual(['tab.home', 0]);
  });
});
