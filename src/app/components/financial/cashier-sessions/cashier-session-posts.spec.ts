/*
 * Checks that repeating a start whose answer was lost gives back the stored session and does not
 * book a second one. The fake server files sessions under the evening's business date, while the
 * opening time lies after midnight.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, type SentRequest } from '../../../../testing/fake-server';
import { CashierSessionPosts } from './cashier-session-posts';

it('starts a session once, though the answer is lost and midnight passes', async () => {
  const stored: { businessDate: string; body: object }[] = [];
  const server = new FakeServer()
    .on('POST cash/cashierSession', ({ body }: SentRequest) => {
      // It belongs to the evening.
      stored.push({ businessDate: '2027-03-06', body });
      // The first post is stored and yet fails for the caller, just like a lost answer.
      return stored.length === 1 ? Promise.reject(new Error()) : null;
    })
    .on('GET cash/cashierSessions/company', ({ query }: SentRequest) =>
      stored.filter((its) => its.businessDate === query['date']).map(({ body }) => body),
    );
  TestBed.configureTestingModule({ providers: [server.provider, ...fakePlatform()] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const posts = TestBed.inject(CashierSessionPosts);
  const session = {
    companyId: '7',
    personId: '31',
    openTime: String(new Date(2027, 2, 7, 0, 20).getTime()),
    openBalance: 80,
    posSiteFloatId: '7',
  };
  await expect(posts.start(session)).rejects.toThrow();
  // Changed since: the service has the first one.
  const changed = { ...session, personId: '32' };
  // Outlet and opening time name the post, so another cashier does not make it a new one.
  expect(await posts.start(changed)).toMatchObject({ personId: '31', openBalance: 80 });
  expect(stored).toHaveLength(1);
  // Another opening time does make it a new one: it is posted, and null says that no earlier one
  // was found.
  expect(await posts.start({ ...changed, openTime: '1' })).toBeNull();
  expect(stored).toHaveLength(2);
});
