/*
 * Pins down when an action on a safe is sent, recognised as already booked, or held back. A fake
 * server plays the service, and a lost answer is a request that rejects without a status. Each
 * test lets the service report certain deposits or a variance, posts an action, and then compares
 * the outcome with the number of posts that went out. That number matters most: it shows whether
 * money would have been booked twice.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../../common/api.service';
import type { SafeConfig, SafeLodgement } from '../../../../../common/cash/safe-records';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../../testing/fake-server';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { type BookedAction, SafeEntries } from '../safe-entries';
import type { SafeWork } from '../safe-step';
import { SafePosts } from './safe-posts';

describe('what is done with a safe', () => {
  const POST = 'POST safe/transaction/9/1';
  // Rejects without any status, so the sender cannot know whether the action was booked.
  const noAnswer = () => Promise.reject(new Error());
  // This deposit lies in the safe from the start; the next one matches what the entry for a new
  // deposit holds.
  const waiting = { id: '30', lodgementNumber: 'D1', amount: 640, bagNumber: 'B1' };
  const prepared = { id: '31', lodgementNumber: 'D2', amount: 200, bagNumber: 'B2' };
  let server: FakeServer;
  let dialogs: TestDialogs;
  let work: SafeWork;

  beforeEach(() => {
    server = new FakeServer().on(POST, { balance: 10 });
    TestBed.configureTestingModule({
      providers: [server.provider, ...fakePlatform(), { provide: Dialogs, useClass: TestDialogs }],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    const config: SafeConfig = {
      allFloats: [],
      lodgementsInSafe: [waiting],
      currency: {
        symbol: '£',
        denominations: [{ id: '10', display: '£20', value: 20 }],
      },
    };
    const session = {
      outletId: '9',
      safe: { id: '1', name: 'Office' },
      user: { id: '2', knownAs: 'Ann' },
    };
    work = { config, session, entries: new SafeEntries() };
    const { SAFE_LODGEMENT, SAFE_LODGEMENT_REMOVAL, SAFE_PAYOUT } = work.entries;
    SAFE_LODGEMENT.amount.set(200);
    SAFE_LODGEMENT.depositNumber.set('D2');
    // The space at the end is deliberate input for the comparison: the deposit has to be
    // recognised in the safe as B2 all the same.
    SAFE_LODGEMENT.bagNumber.set('B2 ');
    SAFE_LODGEMENT_REMOVAL.removed.set(['30']);
    // Two loose notes of £20 make a payout of £40.
    SAFE_PAYOUT.money.set({ '10': { looseCount: '2' } });
  });

  // Reads the work at the time of the call, so a test can replace the configuration or the entries
  // between two posts.
  const post = (action: BookedAction) => TestBed.inject(SafePosts).post(action, work);
  // Counts bookings alone; requests for the configuration or the variance do not appear in it.
  const posts = () => server.calls.filter((call) => call === POST).length;
  // Sends one post whose answer gets lost, and then lets the service answer again. The post itself
  // is already counted, so the tests go on from 1.
  const loseAnswer = async (action: BookedAction) => {
    server.on(POST, noAnswer);
    await expect(post(action)).rejects.toThrow();
    server.on(POST, { balance: 10 });
  };
  const holds = (...lodgementsInSafe: SafeLodgement[]) =>
    server.on('GET safe/transaction/9/config', { allFloats: [], lodgementsInSafe });

  // The last column is the number of posts after the second attempt. A new deposit found in the
  // safe, or a removed one missing from it, proves the first post was booked, and it stays at 1.
  // Otherwise the action is sent again, which makes 2.
  it.each<[BookedAction, SafeLodgement[], number]>([
    ['SAFE_LODGEMENT', [waiting, prepared], 1],
    ['SAFE_LODGEMENT', [waiting], 2],
    ['SAFE_LODGEMENT_REMOVAL', [], 1],
    ['SAFE_LODGEMENT_REMOVAL', [waiting], 2],
  ])('is looked for after a lost answer: %s with %j in the safe', async (action, found, times) => {
    await loseAnswer(action);
    holds(...found);
    // Recognised from the safe's contents, a booking has no summary; sent again, it has the one
    // from the answer.
    const summary = times === 1 ? null : { balance: 10 };
    expect(await post(action)).toEqual({ is: 'booked', summary });
    expect(posts()).toBe(times);
    // With the configuration brought up to date and the doubt settled, the same action counts as a
    // new one and is sent.
    work.config = { ...work.config, lodgementsInSafe: found };
    await post(action);
    expect(posts()).toBe(times + 1);
  });

  it.each<[BookedAction, SafeLodgement[], string]>([
    ['SAFE_LODGEMENT', [waiting, prepared], 'been prepared meanwhile:\nDeposit#D2 (£200.00'],
    ['SAFE_LODGEMENT_REMOVAL', [prepared], 'gone to the bank meanwhile:\nDeposit#D1 (£640.00'],
  ])('is not booked once more after a colleague: %s', async (action, found, text) => {
    // No answer was lost here. The service simply reports other deposits than the configuration on
    // hand, which holds the waiting one.
    holds(...found);
    const config = { lodgementsInSafe: found };
    const overtaken = { is: 'overtaken', text: expect.stringContaining(text), config };
    expect(await post(action)).toMatchObject(overtaken);
    expect(posts()).toBe(0);
    // Nobody waits for a service that cannot tell.
    server.on('GET safe/transaction/9/config', status(500));
    expect(await post(action)).toMatchObject({ is: 'booked' });
  });

  it('is no count that would undo what was booked since', async () => {
    const holdsMore = (variance: number) =>
      server.on('GET safe/transaction/9/1/checkVariance', { variance });
    // The screen noted a variance of -3. A later 250 means that something was booked in between,
    // so the count is held back; a later 0 lets it through although it differs from -3.
    work.entries.SAFE_COUNT.variance = -3;
    holdsMore(250);
    expect(await post('SAFE_COUNT')).toMatchObject({ is: 'overtaken' });
    expect(posts()).toBe(0);
    // So it is after an own post whose answer was lost.
    holdsMore(0);
    expect(await post('SAFE_COUNT')).toMatchObject({ is: 'booked' });
  });

  it('is not sent with what was changed since, but the next time', async () => {
    await loseAnswer('SAFE_LODGEMENT');
    holds(waiting, prepared);
    // The lost post said 200, and that deposit is in the safe. The 210 must not pass for booked,
    // nor go out unannounced: the first attempt reports the old deposit, the second sends the new
    // amount.
    work.entries.SAFE_LODGEMENT.amount.set(210);
    const outcome = await post('SAFE_LODGEMENT');
    expect(outcome).toMatchObject({
      is: 'booked as before',
      text: expect.stringContaining('Deposit#D2 (£200.00 | Bag #B2)'),
      config: { lodgementsInSafe: [{ id: '30' }, { id: '31' }] },
    });
    expect(posts()).toBe(1);
    await post('SAFE_LODGEMENT');
    expect(server.requests.at(-1)?.body.deposit.amount).toBe(210);
  });

  it('is another one than that of an earlier visit, unless it is the same deposit', async () => {
    // Starts with new entries, as a later visit to the screen would, while the service that posts
    // stays the same and remembers the lost answer.
    const visit = (depositNumber: string) => {
      work = { ...work, entries: new SafeEntries() };
      work.entries.SAFE_LODGEMENT.amount.set(200);
      work.entries.SAFE_LODGEMENT.depositNumber.set(depositNumber);
      work.entries.SAFE_LODGEMENT.bagNumber.set('B2');
      return post('SAFE_LODGEMENT');
    };
    await loseAnswer('SAFE_LODGEMENT');
    holds(waiting, prepared);
    // D3 is not the deposit whose answer was lost, so it goes out as the second post. D2 is that
    // deposit and is found in the safe, so the count stays at 2.
    expect(await visit('D3')).toMatchObject({ is: 'booked', summary: { balance: 10 } });
    expect(posts()).toBe(2);
    expect(await visit('D2')).toEqual({ is: 'booked', summary: null });
    expect(posts()).toBe(2);
  });

  it('goes to the bank whatever became of other deposits', async () => {
    await loseAnswer('SAFE_LODGEMENT_REMOVAL');
    // The first deposit has left the safe, as the lost post asked. That says nothing about the
    // second one, which is now ticked and has to be sent.
    holds(prepared);
    work.config = { ...work.config, lodgementsInSafe: [prepared] };
    work.entries.SAFE_LODGEMENT_REMOVAL.removed.set(['31']);
    expect(await post('SAFE_LODGEMENT_REMOVAL')).toMatchObject({ is: 'booked' });
    expect(server.requests.at(-1)?.body.lodgementsRemoved).toEqual(['31']);
  });

  it('stays unsent while the service cannot be asked', async () => {
    await loseAnswer('SAFE_LODGEMENT');
    // No configuration is set up for this test, so the look into the safe fails. The post then
    // rejects rather than risk a second booking.
    await expect(post('SAFE_LODGEMENT')).rejects.toThrow();
    expect(posts()).toBe(1);
  });

  it('leaves a payout without an answer in doubt, and asks before it is sent again', async () => {
    const isInDoubt = () => TestBed.inject(SafePosts).isInDoubt('SAFE_PAYOUT', work);
    await loseAnswer('SAFE_PAYOUT');
    work.entries.SAFE_PAYOUT.money.set({ '10': { looseCount: '3' } });
    // The answers are used in turn: the first question is declined, the second accepted.
    dialogs.answers['Send Again'] = ['Cancel', 'Send'];
    expect(await post('SAFE_PAYOUT')).toEqual({ is: 'not sent' });
    expect([posts(), isInDoubt()]).toEqual([1, true]);
    // Both amounts are named, the £40 that may be booked and the £60 of three notes now, so that
    // the difference can be judged.
    expect(dialogs.shown[0].text).toMatch(
      /a payout of £40\.00 is booked already.*a payout of £60\.00 now/s,
    );
    expect(await post('SAFE_PAYOUT')).toMatchObject({ is: 'booked' });
    await post('SAFE_PAYOUT');
    // The lost post, the confirmed one and a further one make three. The last raises no question
    // because the answer to the second has ended the doubt.
    expect([posts(), isInDoubt(), dialogs.shown.length]).toEqual([3, false, 2]);
  });

  it('is in no doubt once the service has refused it', async () => {
    // A refusal rejects just as a lost answer does, but it is an answer: nothing was booked, and
    // nothing has to be asked next time.
    server.on(POST, () => status(400));
    await expect(post('SAFE_PAYOUT')).rejects.toThrow();
    expect(TestBed.inject(SafePosts).isInDoubt('SAFE_PAYOUT', work)).toBe(false);
  });

  it('sends a count as often as it takes', async () => {
    await loseAnswer('SAFE_COUNT');
    expect(await post('SAFE_COUNT')).toEqual({ is: 'booked', summary: { balance: 10 } });
    // Compares the whole list of calls, so it also shows that nothing is looked up between the two
    // posts. No variance was noted in this entry.
    expect(server.calls).toEqual([POST, POST]);
  });
});
