import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../common/api.service';
import type { MessageRecord } from '../../../../common/messages/message.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import {
  FakeServer,
  later,
  type SentRequest,
  settled,
  status,
} from '../../../../testing/fake-server';
import { EventBus } from '../../../core/event-bus';
import { InboxMessages } from './inbox-messages';

const PAGE = 'GET MessagingWebService/messages/person';
const DELETE = 'DELETE MessagingWebService/messages/message';

/** The message with the highest id is the newest. */
function letters(from: number, to: number): MessageRecord[] {
  const ids = Array.from({ length: from - to + 1 }, (_, index) => from - index);
  return ids.map((id) => ({ id: String(id), sendTime: id, sendDate: `2027-01-01T00:${id}` }));
}

describe('the messages of the inbox', () => {
  let server: FakeServer;
  let list: InboxMessages;
  let inbox: MessageRecord[];
  let counts: number;

  const ids = () => list.messages().map(({ id }) => Number(id));
  const pages = () => server.requests.filter(({ query }) => 'page' in query).map(pageOf);
  const pageOf = ({ query }: SentRequest) => Number(query['page']);
  /** As the view does, as long as the end of the list is in view. */
  const scrollToEnd = async () => {
    while (list.endCheck()) await list.getMessagesInfiniteScroll();
  };

  beforeEach(() => {
    inbox = letters(80, 11);
    counts = 0;
    server = new FakeServer()
      .on(PAGE, (request: SentRequest) => {
        const first = pageOf(request) * 30;
        return { items: inbox.slice(first, first + 30) };
      })
      .on('GET MessagingWebService/messages/message', ({ query }: SentRequest) =>
        inbox.find(({ id }) => id === query['messageId']),
      )
      .on(DELETE, ({ query }: SentRequest) => {
        inbox = inbox.filter(({ id }) => id !== query['messageId']);
        return null;
      });
    TestBed.configureTestingModule({
      providers: [
        InboxMessages,
        server.provider,
        ...fakePlatform({ settings: { currentPersonId: '31' } }),
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(EventBus).on('notifications-update', () => counts++);
    list = TestBed.inject(InboxMessages);
  });

  it('come page by page, and again after a refresh at the end', async () => {
    await list.getMessagesInfiniteScroll();
    expect(server.requests[0].query).toEqual({
      personId: '31',
      page: '0',
      pageSize: '30',
      excludeDeleted: 'true',
    });
    await scrollToEnd();
    expect([ids().length, pages()]).toEqual([70, [0, 1, 2, 3]]);

    inbox = [...letters(81, 81), ...inbox];
    await list.doRefresh();
    expect([ids().length, counts]).toEqual([30, 1]);
    await scrollToEnd();
    expect(ids()).toEqual(letters(81, 11).map(({ id }) => Number(id)));
    expect(pages().slice(4)).toEqual([0, 0, 1, 2, 3]);
  });

  it('leave out what is deleted or listed already, and stand in the order of their time', async () => {
    const answers = [
      [{ ...letters(12, 12)[0], deleted: true }, null, ...letters(14, 13)],
      [...letters(13, 13), ...letters(20, 20), { id: '1' }, { id: '2' }],
      'no list',
    ];
    server.on(PAGE, (request: SentRequest) => ({ items: answers[pageOf(request)] }));
    await scrollToEnd();
    expect([ids(), pages()]).toEqual([
      [20, 14, 13, 1, 2],
      [0, 1, 2],
    ]);
  });

  it('say that there are none once it is known, and tell a failure from that', async () => {
    const answer = later<unknown>();
    server.on(PAGE, answer.promise);
    const loading = list.getMessagesInfiniteScroll();
    expect([list.isEmpty(), list.hasFailed(), list.endCheck()]).toEqual([false, false, null]);
    answer.resolve(status(500));
    await loading;
    expect([list.isEmpty(), list.hasFailed(), list.endCheck()]).toEqual([false, true, null]);
    server.on(PAGE, { items: [] });
    await list.getMessagesInfiniteScroll();
    expect([list.isEmpty(), list.hasFailed(), list.endCheck()]).toEqual([true, false, null]);
  });

  it('go on from the page that failed', async () => {
    await list.getMessagesInfiniteScroll();
    server.on(PAGE, () => status(503));
    await scrollToEnd();
    expect([ids().length, list.hasFailed()]).toEqual([30, true]);
    server.on(PAGE, ({ query }: SentRequest) => ({
      items: query['page'] === '1' ? letters(50, 21) : [],
    }));
    list.renewInfiniteScroll();
    await scrollToEnd();
    expect([ids().length, list.hasFailed()]).toEqual([60, false]);
  });

  it('of a page that comes after a newer request are dropped', async () => {
    await list.getMessagesInfiniteScroll();
    const late = later<unknown>();
    server.on(PAGE, late.promise);
    const loadingMore = list.getMessagesInfiniteScroll();
    // The end in view starts nothing while a page is on its way.
    await list.getMessagesInfiniteScroll();
    expect(pages()).toEqual([0, 1]);
    server.on(PAGE, (request: SentRequest) => ({
      items: inbox.slice(pageOf(request) * 30).slice(0, 30),
    }));
    await list.getMessages();
    late.resolve({ items: letters(50, 21) });
    await loadingMore;
    expect(ids().length).toBe(30);
    await scrollToEnd();
    expect(ids().length).toBe(70);
  });

  it('load no more while the list is searched', async () => {
    await list.getMessagesInfiniteScroll();
    list.stopInfiniteScroll();
    await list.doRefresh();
    expect(list.endCheck()).toBeNull();
    list.renewInfiniteScroll();
    await scrollToEnd();
    expect(ids().length).toBe(70);
  });

  it('are gone at once when deleted, and back when the service refuses', async () => {
    await scrollToEnd();
    list.renewInfiniteScroll();
    const answer = later<unknown>();
    server.on(DELETE, answer.promise);
    const deletion = list.delete(list.messages()[1]);
    expect([ids().slice(0, 2), list.endCheck()]).toEqual([[80, 78], null]);
    answer.resolve(status(403));
    await expect(deletion).rejects.toBeTruthy();
    expect([ids().slice(0, 2), ids().length, counts]).toEqual([[80, 79], 70, 0]);
    expect(list.endCheck()).not.toBeNull();

    server.on(DELETE, null);
    inbox = letters(79, 11);
    await list.delete(list.messages()[0]);
    expect([ids().length, counts]).toEqual([30, 1]);
    await scrollToEnd();
    expect(ids().length).toBe(69);

    // Only the answer is lost.
    server.on(DELETE, status(504));
    inbox = letters(78, 11);
    await list.delete(list.messages()[0]);
    expect([ids()[0], counts]).toEqual([78, 2]);
  });

  it('are loaded anew when the last of several deletions has ended', async () => {
    await scrollToEnd();
    const slow = later<void>();
    server.on(DELETE, async ({ query }: SentRequest) => {
      if (query['messageId'] === '80') return status(500);
      await slow.promise;
      inbox = inbox.filter(({ id }) => id !== query['messageId']);
      return null;
    });
    const read = pages().length;
    const deletion = list.deleteAll(list.messages().slice(0, 3));
    await settled();
    expect([pages().length, counts]).toEqual([read, 0]);
    slow.resolve();
    expect(await deletion).toBe(1);
    expect([ids().slice(0, 2), counts]).toEqual([[80, 77], 1]);
    await scrollToEnd();
    expect(ids().length).toBe(68);
  });
});
