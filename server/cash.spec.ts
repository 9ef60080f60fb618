/*
 * Checks the cash side of the server over HTTP: cash sheets, drawers, cashier sessions, the
 * closing of a day, unmatched sales and the safe. The requests go through `call` and `get`, which
 * send the shared `token`; it is renewed before each test and again where a test needs another
 * corporate. Many tests read a state, post a change and read again, comparing the difference. Some
 * amounts rest on the sample data, and some checks look straight into `server.world.cashBook`.
 * Several tests post the same body twice, because a repeated post is booked again and not merged.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { CashierSession } from '../src/common/cash/cash-session-records';
import type { PaymentBreakdown } from '../src/common/cash/payments.service';
import type { CheckoutSession } from '../src/common/cash/checkout-records';
import { HARBOUR, PRAIRIE } from './sample/corporates';
import { dayAfter, today } from './sample/hrm/weeks';
import { ask, server, signIn } from './test-server';

const { quayside } = HARBOUR;
const { downtown, lakeview } = PRAIRIE;

let token: string;
beforeEach(async () => ({ token } = await signIn('group@harbour.test')));

/**
 * The token is read when the request is made, so a test that signs in again midway sends what
 * follows under the new login.
 */
const call = async (path: string, body?: unknown) => (await ask(path, { token, body })).body;
const get = (path: string) => call(`GET ${path}`);
/**
 * Sums of fractions drift in floating point (0.1 + 0.2 is not 0.3), so the sum is rounded to cents
 * and can be compared with `toBe`.
 */
const total = (sessions: CheckoutSession[], field: keyof CheckoutSession) =>
  Math.round(sessions.reduce((sum, session) => sum + Number(session[field]), 0) * 100) / 100;

describe('a cash sheet', () => {
  const date = dayAfter(today(), -1);
  const sheets = `cash/cashsheets?companyId=${quayside}&startDate=${date}&endDate=${date}`;
  const path = `OSDCashManager/${quayside}/${date}`;

  it('is short by what the tills lack, and is there twice when it comes twice', async () => {
    const [till] = await get(`OSDCashManager/posSiteItems/${quayside}`);
    const item = (amount: number) => [{ terminal: till, total: amount }];
    // Cash, cards and payouts count towards the sales, and money put in is taken off: 400.1 + (550
    // - 20) + 60.2 - 30 = 960.3, which is 39.7 short of 1000. The lodgement of 300 does not enter
    // the sum.
    const sheet = {
      companyId: quayside,
      date,
      closingTime: '23:30',
      sales: 1000,
      cashCountItems: item(400.1),
      creditCardItems: [...item(550), ...item(-20)],
      payoutItems: item(60.2),
      depositInItems: item(30),
      lodgementItems: item(300),
    };
    const variance = { variance: -39.7 };
    expect(await call(`PUT ${path}/variance`, sheet)).toEqual({ variance, withinAllowance: false });
    // With sales of 970 the same tills are 9.7 short. That is within the allowance, while 39.7 is
    // not, so its limit lies between the two.
    const almost = { ...sheet, sales: 970 };
    expect((await call(`PUT ${path}/variance`, almost)).withinAllowance).toBe(true);

    const known = (await get(sheets)).length;
    // The same sheet is posted twice, and the list must grow by one each time; a server that
    // replaced the sheet of that day would fail in the second round.
    for (const time of [1, 2]) {
      expect(await call(`POST ${path}/v2`, sheet)).toMatchObject({ variance });
      expect(await get(sheets)).toHaveLength(known + time);
    }
    expect((await get(sheets)).at(-1)).toMatchObject({ salesTotal: 1000, businessDate: date });
  });

  it('is refused for another day, and for a till of another outlet', async () => {
    // The body says today while the path says yesterday, and that contradiction is what gets
    // refused.
    const sheet = { companyId: quayside, date: today(), closingTime: '23:30', sales: 1 };
    expect((await ask(`POST ${path}/v2`, { token, body: sheet })).status).toBe(400);
    const payoutItems = [{ terminal: { id: '85031' }, total: 1 }];
    // The right date is put back, so that the foreign till is the one thing left to refuse.
    const body = { ...sheet, date, payoutItems };
    expect((await ask(`POST ${path}/v2`, { token, body })).status).toBe(400);
  });
});

it('expects in a drawer what was there and what its till has taken since', async () => {
  const { openSessions } = await get(`cash/config/${quayside}`);
  const balance = async ({ id }: { id: string }) =>
    (await get(`cash/sessions/${id}/expectedBalance`)).expectedBalance;
  const [bar, diningRoom] = openSessions;
  // Both balances must be read before the poll, as they are what the later ones are compared with.
  const before = [await balance(bar), await balance(diningRoom)];
  const date = server.world.cashBook.drawerSessions[0].businessDate;
  expect(await get(`payments/poll/${quayside}/${date}/synchronous`)).toEqual({ success: true });
  // Equal is allowed, since a poll need not bring any new cash for a drawer.
  expect(before[0]).toBeLessThanOrEqual(await balance(bar));
  expect(before[1]).toBeLessThanOrEqual(await balance(diningRoom));

  // It has one till: its drawer holds what the payments of the day tell.
  ({ token } = await signIn('group@harbour.test', 'harbour', 1));
  // Opens a drawer at ten with 80 in it, on the business date of the sample and not on the
  // calendar's, so that the payments of that same date can be set against it.
  await call('POST cash/cashierSession', {
    companyId: lakeview,
    personId: '4102',
    openTime: String(new Date(`${date}T10:00`).getTime()),
    openBalance: 80,
    posSiteFloatId: lakeview,
  });
  await get(`payments/poll/${lakeview}/${date}/synchronous`);
  const payments: PaymentBreakdown[] = await get(`payments/summary/${lakeview}?date=${date}`);
  // A payment type that did not occur has no entry in the summary and counts as 0.
  const paid = (type: string) =>
    payments.find(({ paymentType }) => paymentType === type)?.amount ?? 0;
  const [session] = await get(`cash/cashierSessions/company?companyId=${lakeview}&date=${date}`);
  // The opening balance, plus cash sales, less payouts, plus cash put in: with 50 sold, 20 paid
  // out and 10 put in, 80 would become 120. Card payments never touch the drawer, so they are no
  // part of this.
  expect(await balance(session)).toBeCloseTo(
    80 + paid('CASH') - paid('PAY_OUT') + paid('CASH_IN'),
    2,
  );
});

it('opens a cashier session for each post, and ends one with its count', async () => {
  const session = {
    companyId: quayside,
    personId: '3102',
    openTime: String(Date.now()),
    openBalance: 80,
    posSiteFloatId: quayside,
  };
  // Without an id a post opens a new session, even when person, outlet and time are the same.
  await call('POST cash/cashierSession', session);
  await call('POST cash/cashierSession', session);
  const date = server.world.cashBook.drawerSessions[0].businessDate;
  const ofDay = async (): Promise<CashierSession[]> =>
    (await get(`cash/cashierSessions/company?companyId=${quayside}&date=${date}`)).filter(
      ({ personId }: CashierSession) => personId === '3102',
    );
  const opened = await ofDay();
  expect(opened.map(({ openTime }) => String(openTime))).toEqual(Array(2).fill(session.openTime));

  // Preparing a close hands back the session with a close time but stores nothing: the next line
  // still finds it open.
  const prepared = await get(`cash/cashierSession/prepareClose?id=${opened[0].id}`);
  expect((await ofDay())[0]).toMatchObject({ closed: false, closeTime: null });
  // The prepared record carries the session's id, so this post ends that session. The two entries
  // expected below also prove that no third one was opened, as `toMatchObject` compares the length
  // of arrays.
  await call('POST cash/cashierSession', { ...prepared, closed: true, closeBalance: 50.3 });
  const ended = { closed: true, closeBalance: 50.3, closeTime: prepared.closeTime };
  expect(await ofDay()).toMatchObject([ended, { closed: false }]);
});

describe.each([
  ['the first corporate', 0, quayside],
  ['the second corporate', 1, downtown],
])('the checkout in %s', (_, place, outletId) => {
  const date = dayAfter(today(), -1);
  // Runs after the `beforeEach` at the top of the file, so this token, for the corporate at
  // `place`, is the one the tests use.
  beforeEach(async () => ({ token } = await signIn('group@harbour.test', 'harbour', place)));

  it('closes a day to the cent, books a second post too, and is corrected', async () => {
    await get(`payments/poll/${outletId}/${date}`);
    const day = await get(`cash/cashout/${outletId}?date=${date}`);
    const sessions: CheckoutSession[] = day.openSessions;
    const checks = await get(
      `salesReporting/epos/transactions?companyId=${outletId}&startDate=${date}&endDate=${date}`,
    );
    // What the sessions sold must equal the gross sales of the checks to the cent. The cast merely
    // lets `total` read a field that checkout sessions do not have.
    expect(total(sessions, 'sales')).toBe(total(checks, 'grossSales' as keyof CheckoutSession));
    // The cash to be handed in is what was counted less the tips that staff are owed from it.
    const due = total(sessions, 'closeCount') - total(sessions, 'tipShare');
    const request = {
      flagged: false,
      note: '',
      safePayout: 0,
      safeDepositCash: 100,
      bankDepositCash: 50,
      safeCashCount: day.safeCurrentExpectedBalance,
      bankDepositNumber: 'L1',
      closeDay: true,
      sessionsToClose: sessions.map(({ id, dayPartId }) => ({
        sessionId: id,
        note: null,
        dayPartId,
      })),
    };
    await call(`POST cash/cashout/${outletId}?date=${date}`, request);
    expect(await get(`cash/locked/${outletId}/${date}`)).toEqual({ success: true });
    const after = await get(`cash/cashout/${outletId}?date=${date}`);
    expect(after.openSessions).toEqual([]);
    expect(after.existingSessions).toHaveLength(sessions.length);
    // The safe gains the 100 put into it; the 50 for the bank goes past it.
    expect(after.safeCurrentExpectedBalance).toBe(day.safeCurrentExpectedBalance + 100);

    const details = `cash/cashoutDetails/${outletId}/${date}`;
    const [saved] = await get(details);
    // The variance is what was deposited less what was due: 100 + 50 = 150, so a due amount of 160
    // would give -10.
    expect(saved.eodSafeTransaction.variance).toBeCloseTo(150 - due, 2);
    // The correction raises the safe deposit from 100 to 120, which makes 170 in all with the 50
    // for the bank.
    const edit = { ...request, safeCashCount: null, safeDepositCash: 120, editReason: 'Recounted' };
    expect((await ask(`PUT cash/cashout/edit/${saved.id}`, { token, body: edit })).text).toBe('');
    const [corrected] = await get(details);
    expect(corrected.eodSafeTransaction.variance).toBeCloseTo(170 - due, 2);
    // The corrected deposit takes the place of the first: the safe stands 120 above its start, not
    // 220.
    expect(server.world.cashBook.safeOf(outletId)!.balance).toBe(
      day.safeCurrentExpectedBalance + 120,
    );

    // Closing the day again is not refused, and the sessions are there a second time.
    await call(`POST cash/cashout/${outletId}?date=${date}`, request);
    const twice = await get(`cash/cashout/${outletId}?date=${date}`);
    expect(twice.existingSessions).toHaveLength(2 * sessions.length);
  });

  it('has a locked day that can be corrected, and one that cannot', async () => {
    const locked = async (daysAgo: number) => {
      // Days are counted back from the business date of the sample's drawers, so the result does
      // not depend on the hour at which the test runs.
      const day = dayAfter(server.world.cashBook.drawerSessions[0].businessDate, -daysAgo);
      expect(await get(`cash/locked/${outletId}/${day}`)).toEqual({ success: true });
      return (await get(`cash/cashoutDetails/${outletId}/${day}`)).at(-1);
    };
    expect((await locked(2)).editable).toBe(true);
    const { id } = await locked(3);
    // An edit that is turned down answers with the text "null", where an accepted one answers with
    // nothing at all.
    expect((await ask(`PUT cash/cashout/edit/${id}`, { token, body: {} })).text).toBe('null');
  });
});

it('knows whose sales are whose once their ids are matched', async () => {
  const date = dayAfter(today(), -1);
  const path = `cash/cashout/${quayside}/unmatched?date=${date}`;
  const { unmatchedSessions, employeesNoEposId } = await get(path);
  // Sales under an unknown till id belong to a stand-by person named "Temporary" until the id is
  // given to an employee.
  const [{ eposId, sessions }] = unmatchedSessions;
  expect(sessions[0].person.firstName).toBe('Temporary');
  const callum = employeesNoEposId.find(
    ({ firstName }: { firstName: string }) => firstName === 'Callum',
  );
  await call(`PUT ${path}`, [{ eposId, personId: callum.id }]);
  expect(await get(path)).toMatchObject({ hasUnmatchedSessions: false, unmatchedSessions: [] });
  const { openSessions } = await get(`cash/cashout/${quayside}?date=${date}`);
  // The session is looked up by its old id: matching changes whose it is and does not make a new
  // one.
  const his = openSessions.find(({ id }: CheckoutSession) => id === sessions[0].id);
  expect(his.person.firstName).toBe('Callum');
});

it('has an outlet whose tip shares are above its cash', async () => {
  ({ token } = await signIn('group@harbour.test', 'harbour', 1));
  const date = dayAfter(today(), -1);
  const { openSessions } = await get(`cash/cashout/${lakeview}?date=${date}`);
  // Here the cash due is negative: a count of 100 with tip shares of 130 would leave -30.
  expect(total(openSessions, 'closeCount')).toBeLessThan(total(openSessions, 'tipShare'));
});

describe('a safe', () => {
  const path = `safe/transaction/${quayside}`;
  const safeId = '86201';
  // `more` comes last and so can replace the defaults, as the count does with its list of floats.
  const post = (type: string, more: object) =>
    call(`POST ${path}/${safeId}`, {
      type,
      safeId,
      userId: '3104',
      businessDate: null,
      countedFloatsInSafe: [],
      ...more,
    });

  it('holds what was put in less what was taken out, and says what a count lacks', async () => {
    await post('RECEIVE_CHANGE', { changeReceived: 100.1, changeReceivedSource: 86_401 });
    const payout = { payout: 50.2, payoutCategoryId: '86411' };
    await post('SAFE_PAYOUT', payout);
    // The safe starts with 1250: 1250 + 100.1 - 50.2 - 50.2 = 1249.7. Both payouts are booked,
    // though they are identical.
    expect(await post('SAFE_PAYOUT', payout)).toMatchObject({ balance: 1249.7, payout: 50.2 });
    // Asking for the variance changes nothing: 1240 - 1249.7 = -9.7, and the count below still
    // finds 1249.7 as the former balance.
    expect(await get(`${path}/${safeId}/checkVariance?count=1240`)).toEqual({
      variance: -9.7,
      varianceStatus: 'VARIANCE_TOO_LARGE',
    });
    const counted = await post('SAFE_COUNT', {
      counted: 1240,
      varianceNote: 'Lost',
      countedFloatsInSafe: [{ floatId: '86211', balance: 140 }],
    });
    // The count becomes the new balance, and the note comes back as the reason. The float of 140
    // is totalled apart and does not alter the variance.
    expect(counted).toMatchObject({
      previousCounted: 1249.7,
      balance: 1240,
      variance: -9.7,
      varianceReason: 'Lost',
      verifiedFloatsTotal: 140,
    });
    expect((await get(`${path}/config`)).allFloats[0].lastBalance).toBe(140);
  });

  it('keeps a prepared deposit, each that comes, until it is banked', async () => {
    const deposit = { amount: 200, depositNumber: 'D9', bagNumber: 'B9', note: '', type: 'CASH' };
    await post('SAFE_LODGEMENT', { deposit });
    // A deposit leaves the balance as soon as it is prepared, 1250 - 2 * 200 = 850, yet stays on
    // the list of lodgements until its removal is posted.
    expect(await post('SAFE_LODGEMENT', { deposit })).toMatchObject({ balance: 850 });
    const waiting = async () =>
      (await get(`${path}/config`)).lodgementsInSafe.filter(
        ({ lodgementNumber }: { lodgementNumber: string }) => lodgementNumber === 'D9',
      );
    const ids = (await waiting()).map(({ id }: { id: string }) => id);
    expect(ids).toHaveLength(2);
    await post('SAFE_LODGEMENT_REMOVAL', { lodgementsRemoved: ids });
    expect(await waiting()).toEqual([]);
  });

  it('asks for a PIN at one outlet and for a password at another', async () => {
    expect((await get(`${path}/config`)).authUserByPin).toBe(true);
    ({ token } = await signIn('group@harbour.test', 'harbour', 1));
    const config = await get(`safe/transaction/${downtown}/config`);
    expect(config.authUserByPin).toBe(false);
    // Each witness offered must be able to confirm with a password, since this outlet does not go
    // by PIN.
    for (const { id } of config.witnessUsers) {
      const body = { userId: id, password: 'harbour' };
      expect(await call('POST security/auth', body)).toEqual({ result: 'SUCCESS' });
    }
  });
});
