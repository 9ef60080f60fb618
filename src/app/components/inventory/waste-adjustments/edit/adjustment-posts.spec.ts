/*
 * Checks that AdjustmentPosts stores an adjustment once even when the answer to a post is lost.
 * The fake server keeps its adjustments in stored; by default it stores what is posted and still
 * answers 504, the case in which the sender cannot know what happened. Tests then switch the POST
 * to a plain save and submit again through the same or another visit. The outcome is read from
 * stored or from the last request.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../../common/api.service';
import type { Transaction } from '../../../../../common/transactions/transaction-records';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, type SentRequest, status } from '../../../../../testing/fake-server';
import { AdjustmentPosts } from './adjustment-posts';

const PATH = 'TransactionServiceManager/transaction';

describe('an adjustment whose post gets no answer', () => {
  let stored: Transaction[];
  let server: FakeServer;

  const line = (productId: string, quantityOut: number, id?: string) =>
    ({ id, productId, quantityOut }) as never;
  const adjustment = (id: string | undefined, ...lines: never[]): Transaction => ({
    transactionHeader: { id, partnerCompanyId: '71' } as never,
    transactionLines: lines,
  });
  // One text for each stored adjustment, such as 'pie 1,cod 3', so that a duplicate adjustment and
  // a duplicate line both show up.
  const figures = () =>
    stored.map(({ transactionLines }) =>
      transactionLines.map(({ productId, quantityOut }) => `${productId} ${quantityOut}`).join(),
    );
  // Plays the service. With nothing stored, a new adjustment gets the id '100' and its lines
  // '100-00' and '100-01'; ids that are sent along are kept.
  const save = ({ body }: SentRequest) => {
    const id = body.transactionHeader.id ?? String(100 + stored.length);
    const transactionLines = body.transactionLines.map((its: { id?: string }, place: number) => ({
      ...its,
      id: its.id ?? `${id}-${stored.length}${place}`,
    }));
    // An adjustment with a known id replaces the stored one as a whole, so lines missing from the
    // request are gone afterwards.
    stored = stored.filter(({ transactionHeader }) => transactionHeader.id !== id);
    stored.push({
      ...body,
      transactionHeader: { ...body.transactionHeader, id },
      transactionLines,
    });
    return { result: 'SUCCESS' };
  };
  /** Each visit to the editor has posts of its own. */
  const visit = () =>
    Injector.create({
      providers: [AdjustmentPosts],
      parent: TestBed.inject(Injector),
    }).get(AdjustmentPosts);

  beforeEach(() => {
    stored = [];
    // The list answers 400 unless it is asked for outlet 2 and type 30, so a wrong query fails the
    // tests instead of finding nothing.
    server = new FakeServer()
      .on(`GET ${PATH}`, ({ query }: SentRequest) =>
        query['companyId'] === '2' && query['transactionTypeId'] === '30'
          ? stored.map(({ transactionHeader }) => transactionHeader)
          : status(400),
      )
      .on(`GET ${PATH}/detail`, ({ query }: SentRequest) =>
        stored.find(({ transactionHeader: { id } }) => id === query['transactionId']),
      )
      .on(`POST ${PATH}`, (request: SentRequest) => {
        // Stores first and fails afterwards: the adjustment exists although the sender sees an
        // error.
        save(request);
        return status(504);
      });
    TestBed.configureTestingModule({
      providers: [server.provider, ...fakePlatform()],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  });

  // The first try has stored 'cod 2' unseen. The second has to find it and update it to 'pie 1,cod
  // 3'; a plain post would leave two adjustments.
  it('is brought up to date by the next try, with what was changed meanwhile', async () => {
    const posts = visit();
    await expect(posts.submit(adjustment(undefined, line('cod', 2)), '2')).rejects.toBeTruthy();
    server.on(`POST ${PATH}`, save);
    const changed = adjustment(undefined, line('pie', 1), line('cod', 3));
    expect(await posts.submit(changed, '2')).toEqual({ isSaved: true });
    expect(figures()).toEqual(['pie 1,cod 3']);
  });

  // Same content, but two instances of AdjustmentPosts, so two adjustments are right here.
  it('is another one than that of the next visit, however much alike', async () => {
    const waste = adjustment(undefined, line('cod', 2));
    await expect(visit().submit(waste, '2')).rejects.toBeTruthy();
    server.on(`POST ${PATH}`, save);
    await visit().submit(waste, '2');
    expect(figures()).toEqual(['cod 2', 'cod 2']);
  });

  it('is never taken for an earlier one with the same waste', async () => {
    const posts = visit();
    const waste = adjustment(undefined, line('cod', 2));
    // This one was there before the visit and has the same product and quantity as the new waste.
    stored = [adjustment('9', line('cod', 2, '91'))];
    const list = () => stored.map(({ transactionHeader }) => transactionHeader);
    // The first try gets neither list nor post through, the second gets the list but stores
    // nothing, and the third stores. Adjustment 9 must come out of all three untouched, beside a
    // new one.
    server.on(`GET ${PATH}`, () => status(500)).on(`POST ${PATH}`, () => status(504));
    await expect(posts.submit(waste, '2')).rejects.toBeTruthy();
    server.on(`GET ${PATH}`, list);
    await expect(posts.submit(waste, '2')).rejects.toBeTruthy();
    server.on(`POST ${PATH}`, save);
    await posts.submit(waste, '2');
    expect(figures()).toEqual(['cod 2', 'cod 2']);
  });

  // The first try stores the pie under the id '9-10', which the sender never hears of.
  it('gets no line twice when it was stored before', async () => {
    const posts = visit();
    stored = [adjustment('9', line('cod', 2, '91'))];
    const changed = adjustment('9', line('pie', 1), line('cod', 2, '91'));
    await expect(posts.submit(changed, '2')).rejects.toBeTruthy();
    server.on(`POST ${PATH}`, save);
    await posts.submit(changed, '2');
    // The last request must name the pie by the id it got from the server; without one, the
    // service would take it for a new line.
    const ids = server.requests.at(-1)!.body.transactionLines.map(({ id }: { id: string }) => id);
    expect(ids).toEqual([expect.stringMatching(/^9-/), '91']);
  });
});
