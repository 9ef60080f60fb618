/*
 * Checks two things that `CashoutService` takes from raw answers: which reply to a correction
 * counts as a refusal, and ids whose JSON type must survive the way back. The record types call
 * those ids strings, yet the answers here hold numbers too.
 */
import { TestBed } from '@angular/core/testing';
import { FakeServer } from '../../testing/fake-server';
import { ApiService } from '../api.service';
import { CashoutService } from './cashout.service';
import { type CashoutEdit, sessionToClose } from './checkout-records';

describe('CashoutService', () => {
  let server: FakeServer;
  let client: CashoutService;

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({ providers: [server.provider] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    client = TestBed.inject(CashoutService);
  });

  // Of these, only a JSON `null` refuses. An empty body brings no record either, but `isEmpty`
  // lets it pass.
  it.each([
    ['null', false],
    ['', true],
    ['{}', true],
  ])('takes the answer "%s" to a correction for %s', async (body, accepted) => {
    server.on('PUT cash/cashout/edit/5', () => new Response(body));
    expect(await client.editCashout('5', {} as CashoutEdit)).toBe(accepted);
  });

  it('names sessions and people as the service did', async () => {
    server
      .on('GET cash/cashout/7', { openSessions: [{ id: 1, dayPartId: 3 }, { id: 'a2' }] })
      .on('GET cash/cashout/7/unmatched', {
        unmatchedSessions: [{ eposId: 88 }],
        employeesNoEposId: [{ id: 9 }],
      })
      .on('PUT cash/cashout/7/unmatched', null);
    const { openSessions } = (await client.getDay('7', '2027-03-06'))!;
    // 1 and 3 go back as numbers, 'a2' as text; a missing `dayPartId` becomes null.
    expect(openSessions.map(sessionToClose)).toEqual([
      { sessionId: 1, note: null, dayPartId: 3 },
      { sessionId: 'a2', note: null, dayPartId: null },
    ]);
    const unmatched = (await client.getUnmatched('7', '2027-03-06'))!;
    const match = {
      entry: unmatched.unmatchedSessions![0],
      employee: unmatched.employeesNoEposId![0],
    };
    // The pair is built from the records as they were read, so 88 and 9 stay numbers.
    await client.matchEposIds('7', '2027-03-06', [match]);
    expect(server.requests.at(-1)).toMatchObject({
      query: { date: '2027-03-06' },
      body: [{ eposId: 88, personId: 9 }],
    });
  });
});
