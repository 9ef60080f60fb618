import { TestBed } from '@angular/core/testing';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { fakePlatform } from '../../../testing/fake-platform';
import { fakeTimeLimits, timeUntilEnd } from '../../../testing/time-limits';
import { Dialogs } from '../../core/dialogs/dialogs';
import { ServerService } from '../../core/server/server.service';
import { AccountLookup } from './account-lookup';

const LIST = 'POST security/userAccount/list';

describe('the accounts of an e-mail address', () => {
  let server: FakeServer;
  let connection: { connected: boolean; connectionScore: number };
  let alert: ReturnType<typeof vi.fn>;
  let lookup: AccountLookup;

  const offered = () => lookup.userAccounts().map((account) => account.personId);
  const account = (personId: string, more = {}) => ({ personId, disabled: false, ...more });

  beforeEach(() => {
    fakeTimeLimits();
    server = new FakeServer();
    connection = { connected: true, connectionScore: 20 };
    alert = vi.fn(async () => undefined);
    TestBed.configureTestingModule({
      providers: [
        AccountLookup,
        ...fakePlatform(),
        server.provider,
        { provide: Dialogs, useValue: { alert } },
        {
          provide: ServerService,
          useValue: {
            getServerURL: () => FakeServer.baseUrl,
            checkConnection: async () => connection,
          },
        },
      ],
    });
    lookup = TestBed.inject(AccountLookup);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('offers those that are enabled and chooses the first', async () => {
    const accounts = [
      account('1', { disabled: true }),
      { personId: '2' },
      account('3'),
      account('4'),
    ];
    server.on(LIST, { accounts });
    expect(await lookup.find('ann@harbour.test')).toBe(true);
    expect(server.requests[0].body).toEqual({ loginHostName: '', email: 'ann@harbour.test' });
    expect(offered()).toEqual(['3', '4']);
    expect(lookup.selectedAccount()?.personId).toBe('3');
    expect([lookup.loadedFirstTime(), lookup.showLoader()]).toEqual([true, false]);
  });

  it('forgets them as soon as the text changes, and asks once after the typing', async () => {
    server.on(LIST, { accounts: [account('1')] });
    await lookup.find('ann@harbour.test');
    const lookUp = vi.fn();
    lookup.afterTyping(lookUp);
    expect([offered(), lookup.selectedAccount(), lookup.loadedFirstTime()]).toEqual([
      [],
      null,
      false,
    ]);
    vi.advanceTimersByTime(999);
    lookup.afterTyping(lookUp);
    vi.advanceTimersByTime(999);
    expect(lookUp).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(lookUp).toHaveBeenCalledOnce();
  });

  it.each([
    ['answer', { accounts: [account('1')] }],
    ['failure', status(500)],
  ])('drops a late %s for an earlier address', async (_case, lateAnswer) => {
    const first = later<unknown>();
    server.on(LIST, first.promise);
    const earlier = lookup.find('ann@harbour.test');
    await vi.advanceTimersByTimeAsync(0);
    expect(server.calls).toEqual([LIST]);

    lookup.afterTyping(() => undefined);
    server.on(LIST, { accounts: [account('2')] });
    await lookup.find('bob@harbour.test');
    first.resolve(lateAnswer);
    expect(await earlier).toBe(true);
    expect(offered()).toEqual(['2']);
  });

  it.each([
    [{ connected: false, connectionScore: 0 }, 'Connection Error', 'requires network connection'],
    [{ connected: true, connectionScore: 19 }, 'Poor Connection', 'Current connection score: 19'],
  ])('asks nothing over a connection like %j', async (bad, title, text) => {
    connection = bad;
    expect(await lookup.find('ann@harbour.test')).toBe(true);
    expect(alert).toHaveBeenCalledExactlyOnceWith({ title, text: expect.stringContaining(text) });
    expect(server.calls).toEqual([]);
    expect([lookup.loadedFirstTime(), lookup.showLoader(), lookup.failed()]).toEqual([
      false,
      false,
      true,
    ]);
  });

  it.each([
    ['fails', status(500)],
    ['answers nothing', null],
    ['hangs', later().promise],
  ])('tells its caller when the server %s, and can ask again', async (_case, answer) => {
    server.on(LIST, answer);
    const found = lookup.find('ann@harbour.test');
    expect(await timeUntilEnd(found)).toBeLessThanOrEqual(30_000);
    expect(await found).toBe(false);
    expect([lookup.loadedFirstTime(), lookup.showLoader(), lookup.failed()]).toEqual([
      false,
      false,
      true,
    ]);
    server.on(LIST, { accounts: [] });
    await lookup.find('ann@harbour.test');
    expect([lookup.loadedFirstTime(), lookup.failed()]).toEqual([true, false]);
  });

  it('asks nothing for an empty text', async () => {
    expect(await lookup.find('')).toBe(true);
    expect(server.calls).toEqual([]);
  });
});
