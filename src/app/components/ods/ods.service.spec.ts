/*
 * Checks how the store of daily summaries shares its loads, and when it forgets them. The real
 * service runs against a fake server, and the tests count the reads that were sent or look up what
 * `getODS` finds afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { FakeServer, later, type SentRequest, status } from '../../../testing/fake-server';
import { ODSService } from './ods.service';

const SUMMARIES = 'GET ods/getByCompanyForRange';
const [quay, mill] = [{ id: '1' }, { id: '2' }];

describe('the store of daily summaries', () => {
  let server: FakeServer;
  let summaries: ODSService;
  const reads = () => server.calls.filter((call) => call === SUMMARIES).length;
  const netOf = (outlet: string, day: string) => summaries.getODS(outlet, day)?.salesNetTotal;

  beforeEach(() => {
    // Answers two of the three days that `load` asks for, with a net total of 100 times the
    // outlet's id, so a figure tells whose it is.
    server = new FakeServer().on(SUMMARIES, ({ query }: SentRequest) =>
      ['2026-03-09', '2026-03-10'].map((businessDate) => ({
        businessDate,
        salesNetTotal: Number(query['companyId']) * 100,
      })),
    );
    TestBed.configureTestingModule({ providers: [server.provider] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    summaries = TestBed.inject(ODSService);
  });

  const load = (...outlets: { id: string }[]) =>
    summaries.loadAllODS(outlets, '2026-03-09', '2026-03-11');

  it('asks once for the same outlets and days', async () => {
    await Promise.all([load(quay, mill), load(quay, mill)]);
    await load(quay, mill);
    // One read for each outlet, though three loads were asked for: the second joined the first on
    // its way, and the third found it done.
    expect(reads()).toBe(2);
    expect([netOf('1', '2026-03-09'), netOf('2', '2026-03-10')]).toEqual([100, 200]);
    expect(summaries.getODS('1', '2026-03-11')).toBeUndefined();
    await load(mill, quay);
    // The ids are part of the key in the order given, so the same outlets turned round count as a
    // new load.
    expect(reads()).toBe(4);
  });

  it('asks again after a failure', async () => {
    server.on(SUMMARIES, status(500));
    await expect(load(quay)).rejects.toThrow();
    server.on(SUMMARIES, [{ businessDate: '2026-03-09', salesNetTotal: 7 }]);
    // The failed load has to be out of the map by now, or this equal call would be handed the same
    // rejection.
    await load(quay);
    expect(netOf('1', '2026-03-09')).toBe(7);
  });

  // A success and an answer that never came both empty the store, since the summary may have been
  // remade in either case.
  it.each<[string, () => unknown]>([
    ['is made anew', () => summaries.regenerate('1', '2026-03-09')],
    ['may have been made anew', () => summaries.regenerate('9', '2026-03-09')],
    ['is for another person', () => TestBed.inject(DefaultHeaders).set('velmic-login-token', 'b')],
  ])('forgets what was read or is on its way when it %s', async (_, change) => {
    server.on('GET ods/regenerate', ({ query }: SentRequest) =>
      query['companyId'] === '1' ? { success: true } : status(504),
    );
    await load(quay);
    const slow = later();
    server.on(SUMMARIES, slow.promise);
    const overtaken = load(mill);
    await change();
    slow.resolve([{ businessDate: '2026-03-09', salesNetTotal: 1 }]);
    // The reset put new maps in place while this load waited. It finds that its own map is no
    // longer the current one and throws instead of storing an outdated figure.
    await expect(overtaken).rejects.toThrow();
    expect([netOf('1', '2026-03-09'), netOf('2', '2026-03-09')]).toEqual([undefined, undefined]);
  });

  it('keeps them when the service refuses to make one anew', async () => {
    server.on('GET ods/regenerate', { success: false, message: 'Closed' });
    await load(quay);
    expect(await summaries.regenerate('1', '2026-03-09')).toMatchObject({ message: 'Closed' });
    expect(netOf('1', '2026-03-09')).toBe(100);
  });
});
