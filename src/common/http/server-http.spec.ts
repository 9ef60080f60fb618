/*
 * Puts prepared answers in the place of the network and checks both ends of ServerHttp: what goes
 * out as address, headers and body, and what a caller gets back. Each test sets up its providers
 * before it injects ServerHttp, which takes its fetch function when it is created. The memory
 * tests also change DefaultHeaders in the same injector, because a new login token there empties
 * the memory.
 */
import { TestBed } from '@angular/core/testing';
import { brokenJson, FakeServer, later, type SentRequest, status } from '../../testing/fake-server';
import { fakeTimeLimits, timeUntilEnd } from '../../testing/time-limits';
import { DefaultHeaders } from './default-headers';
import { FETCH, RequestFailure, ServerHttp } from './server-http';

describe('a failed request', () => {
  const url = `${FakeServer.baseUrl}security/verifyPIN`;

  // The unreadable page keeps status 200, since the status passes and only the parsing fails; its
  // message holds just the first character of the body, "T".
  it.each<[string, unknown, Partial<RequestFailure>]>([
    [
      'without an answer',
      () => Promise.reject(new TypeError(`Failed to fetch ${url}?pin=1234`)),
      { status: 0 },
    ],
    ['that takes too long', later().promise, { status: 0 }],
    ['refused by the server', status(403, { message: 'No' }), { status: 403, message: '' }],
    [
      'answered with a page',
      brokenJson('The server is down'),
      { status: 200, message: 'Unexpected token T' },
    ],
  ])('%s tells why, and nothing of what was sent', async (_, answer, expected) => {
    const server = new FakeServer().on('GET security/verifyPIN', answer);
    TestBed.configureTestingModule({ providers: [server.provider] });
    // An answer that never comes ends only by this limit; without it a GET would wait 30 seconds.
    const request = TestBed.inject(ServerHttp).get(url, { params: { pin: '1234' }, timeout: 20 });

    // Turns the rejection into a value. A request that succeeds by mistake yields a reply, which
    // the instance check then rejects.
    const failure = await request.catch((error: unknown) => error as RequestFailure);
    expect(failure).toBeInstanceOf(RequestFailure);
    expect(failure).toMatchObject(expected);
    const { message, stack } = failure as RequestFailure;
    // JSON leaves out an error's message and stack, so they are searched separately.
    expect(`${message} ${stack} ${JSON.stringify(failure)}`).not.toContain('1234');
  });
});

it('deletes with the record where the service wants to see it', async () => {
  const server = new FakeServer().on('DELETE shifts/7', null);
  TestBed.configureTestingModule({ providers: [server.provider] });
  const body = { costs: 'Training' };
  await TestBed.inject(ServerHttp).delete(`${FakeServer.baseUrl}shifts/7`, { body });
  const headers = expect.objectContaining({ 'Content-Type': 'application/json' });
  expect(server.requests).toEqual([expect.objectContaining({ body, headers })]);
});

it('repeats a query key for each value of a list, and leaves out what has no value', async () => {
  const asked: string[] = [];
  const answer = (url: string) => {
    asked.push(new URL(url).search);
    return Promise.resolve(Response.json([]));
  };
  TestBed.configureTestingModule({ providers: [{ provide: FETCH, useValue: answer }] });
  // The empty list adds no key at all, just like null, and the space in "GIFT CARD" is encoded as
  // "+".
  const params = { date: '2026-03-05', type: ['CASH', 'GIFT CARD'], excludeType: [], page: null };
  await TestBed.inject(ServerHttp).get(`${FakeServer.baseUrl}payments`, { params });
  expect(asked).toEqual(['?date=2026-03-05&type=CASH&type=GIFT+CARD']);
});

describe('answers from memory', () => {
  let server: FakeServer;
  let http: ServerHttp;
  const read = async () =>
    (await http.get<string>(`${FakeServer.baseUrl}sales`, { cache: true })).data;

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({ providers: [server.provider] });
    http = TestBed.inject(ServerHttp);
    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'ann');
  });

  it('go when another person’s login token comes into force, and on demand', async () => {
    server.on('GET sales', ({ headers }: SentRequest) => `for ${headers['velmic-login-token']}`);
    expect([await read(), await read()]).toEqual(['for ann', 'for ann']);
    // Neither the same token again nor another header empties the memory, so the next read sends
    // nothing.
    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'ann');
    TestBed.inject(DefaultHeaders).set('App-Version', '3');
    await read();
    expect(server.calls).toHaveLength(1);
    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'ben');
    expect(await read()).toBe('for ben');
    http.forgetCached();
    await read();
    // One request for ann, one for ben, and one after the memory was emptied by hand.
    expect(server.calls).toHaveLength(3);
  });

  it('keep the newer one when an older request fails late', async () => {
    const slow = later();
    server.on('GET sales', slow.promise);
    // Not awaited: the request is under way when its entry is forgotten and a newer one takes the
    // same address.
    const overtaken = read();
    http.forgetCached();
    server.on('GET sales', 'new');
    await read();
    slow.reject(new TypeError());
    await expect(overtaken).rejects.toThrow();
    await read();
    // The late failure removes an entry only if it is its own. Otherwise the last read would send
    // a third request.
    expect(server.calls).toHaveLength(2);
  });
});

describe('a request without an answer', () => {
  const url = `${FakeServer.baseUrl}orders`;

  beforeEach(fakeTimeLimits);
  // The clock and mocks are put back, so that later tests run in real time.
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  // Writes wait twice as long as reads, and the last row shows that a request's own timeout
  // replaces the usual limit.
  it.each<[string, number, (http: ServerHttp) => Promise<unknown>]>([
    ['GET', 30_000, (http) => http.get(url)],
    ['POST', 60_000, (http) => http.post(url, {})],
    ['PUT', 60_000, (http) => http.put(url, {})],
    ['DELETE', 60_000, (http) => http.delete(url)],
    ['GET', 90_000, (http) => http.get(url, { timeout: 90_000 })],
  ])('ends: %s after %i ms', async (method, limit, ask) => {
    const server = new FakeServer().on(`${method} orders`, later().promise);
    TestBed.configureTestingModule({ providers: [server.provider] });
    expect(await timeUntilEnd(ask(TestBed.inject(ServerHttp)))).toBe(limit);
  });
});
