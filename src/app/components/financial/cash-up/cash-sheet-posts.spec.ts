/*
 * Tests that a day's cash sheet is not sent twice when answers get lost, requests overlap or
 * somebody else closes the day. The fake server lists the sheets of the day and records each call,
 * and a test changes its answers between two attempts. What comes back tells a sheet of one's own
 * from another's, and the number of POST calls shows whether anything was really sent. Both ways
 * of closing, `post` and `declare`, are covered.
 */
import { TestBed } from '@angular/core/testing';
import type { CashSheetBody } from '../../../../common/cash/cash-sheet-records';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../../testing/fake-server';
import { CashSheetPosts } from './cash-sheet-posts';

const POST = 'POST OSDCashManager/7/2027-01-01/v2';
const CLOSE = 'POST cash/cashsheet';
const sheet = { companyId: '7', date: '2027-01-01', sales: 1250.5 } as CashSheetBody;
const declaration = { corporateId: 1, companyId: '7', businessDate: '2027-01-01', userId: '31' };

describe('the cash sheet of a day', () => {
  let server: FakeServer;
  let posts: CashSheetPosts;
  /** Open as long as a test. */
  const form = {};
  // Replaces the sheets that the server lists for the day; without arguments there are none.
  const has = (...sheets: object[]) => server.on('GET cash/cashsheets', sheets);
  // Counts the calls to both addresses, as either begins with POST.
  const posted = () => server.calls.filter((call) => call.startsWith('POST')).length;

  beforeEach(() => {
    server = new FakeServer().on(POST, { variance: { variance: -3 } }).on(CLOSE, {});
    TestBed.configureTestingModule({ providers: [server.provider, ...fakePlatform()] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    posts = TestBed.inject(CashSheetPosts);
    // Every test starts with a day that has no sheet yet.
    has();
  });

  it('is not posted while it is not certain that there is none', async () => {
    server.on('GET cash/cashsheets', status(503));
    await expect(posts.post(sheet, form)).rejects.toMatchObject({ status: 503 });
    // Somebody else has closed the day meanwhile, with the same sales.
    has({ id: 9, salesTotal: 1250.5, managerName: 'Ann' });
    // Equal sales do not make the sheet one's own: the first attempt ended at the look-up, so
    // nothing had been sent from here.
    expect(await posts.post(sheet, form)).toMatchObject({ isSaved: false, other: { id: '9' } });
    expect(await posts.declare(declaration, form)).toMatchObject({ isSaved: false });
    expect(posted()).toBe(0);
    // A sheet with this flag does not stand in the way, so the post goes out and brings the
    // variance of -3.
    has({ id: 9, disontinued: true });
    expect(await posts.post(sheet, form)).toEqual({ isSaved: true, variance: -3 });
  });

  // Each row gives the total the server lists after the lost answer, the change made before the
  // second attempt, and the outcome. A listed 1250.5 matches what was sent; with sales now at 1300
  // it counts as an earlier version, while an added note makes no difference. A listed 900 was
  // never sent from here.
  it.each([
    ['as it was sent', 1250.5, {}, { isSaved: true, isEarlier: false }],
    ['as it was before a change', 1250.5, { sales: 1300 }, { isSaved: true, isEarlier: true }],
    ['as it was, now with a note', 1250.5, { note: 'Short' }, { isSaved: true, isEarlier: false }],
    ['not, but another one', 900, {}, { isSaved: false, other: { id: '9' } }],
  ])('is found again after a lost answer: %s', async (_, salesTotal, change, outcome) => {
    server.on(POST, status(504));
    await expect(posts.post(sheet, form)).rejects.toMatchObject({ status: 504 });
    has({ id: 9, salesTotal });
    expect(await posts.post({ ...sheet, ...change }, form)).toMatchObject(outcome);
    // Only the lost attempt was posted; the second was settled by looking at the list.
    expect(posted()).toBe(1);
  });

  it('is not taken for the one that somebody else had in the form', async () => {
    server.on(CLOSE, status(504));
    await expect(posts.declare(declaration, {})).rejects.toMatchObject({ status: 504 });
    has({ id: 9, managerName: 'Ann' });
    // Another user in another form: the lost declaration of user 31 must not pass as that of user
    // 32.
    const theirs = { ...declaration, userId: '32' };
    expect(await posts.declare(theirs, {})).toMatchObject({ isSaved: false, other: { id: '9' } });
    // As it was sent, after a restart of the app.
    expect(await posts.declare({ ...declaration }, {})).toMatchObject({ isSaved: true });
  });

  it('is not posted beside one that is still under way', async () => {
    // Keeps the first post unanswered while the second call is made.
    const late = later<object>();
    server.on(CLOSE, late.promise);
    const first = posts.declare(declaration, form);
    const second = posts.declare(declaration, form);
    await settled();
    // Listed before the first answer is released. The second call must wait for that answer and
    // look afterwards; had it looked at once, it would have found no sheet and posted too.
    has({ id: 9, salesTotal: 4 });
    late.resolve({});
    expect(await first).toMatchObject({ isSaved: true });
    expect(await second).toMatchObject({ isSaved: false, other: { id: '9' } });
    expect(posted()).toBe(1);
  });

  it('is posted again when the lost one never came', async () => {
    server.on(CLOSE, status(504));
    await expect(posts.declare(declaration, form)).rejects.toMatchObject({ status: 504 });
    // The list is still empty, so the first declaration did not arrive and sending it again makes
    // no duplicate.
    server.on(CLOSE, {});
    expect(await posts.declare(declaration, form)).toMatchObject({ isSaved: true });
    expect(posted()).toBe(2);
    server.on(CLOSE, status(504));
    await posts.declare(declaration, form).catch(() => undefined);
    has({ id: 9, salesTotal: 4 });
    // This time the lost one did arrive, but the form has changed since, so the sheet found is
    // reported as the earlier one.
    expect(await posts.declare({ ...declaration, cashTotal: '5' }, form)).toMatchObject({
      isSaved: true,
      isEarlier: true,
    });
    // The lost post, its repetition and the second lost one; the last call added none.
    expect(posted()).toBe(3);
  });
});
