import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import type { ClockEvent, ClockEventType } from '../../../common/clocking/clock-records';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { fakeTimeLimits } from '../../../testing/time-limits';
import { SqliteService } from '../../core/database/sqlite.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { EventBus } from '../../core/event-bus';
import { ClockEvents } from './clock-events';
import { SQLClockInService } from './sql-clock-in.service';

const POST = 'POST hrm/clocking/clockEvent/';
const nine = new Date(2027, 0, 4, 9).getTime();

describe('clock events', () => {
  let server: FakeServer;
  let events: ClockEvents;
  let queue: SQLClockInService;
  let failure: (event: ClockEvent) => Response | undefined;

  /** What the service has stored, in order: "anna CLOCK_IN". */
  let stored: string[];

  beforeEach(() => {
    stored = [];
    failure = () => undefined;
    server = new FakeServer().on(POST, ({ body }: SentRequest) => {
      const refused = failure(body as ClockEvent);
      if (!refused) stored.push(`${body.personId} ${body.eventType}`);
      return refused ?? { id: '1' };
    });
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        memoryDatabase(),
        fakePlatform({ secrets: { accessToken: 'tablet' } }),
      ],
    });
    events = TestBed.inject(ClockEvents);
    queue = TestBed.inject(SQLClockInService);
  });

  const event = (personId: string, eventType: ClockEventType, minutes = 0): ClockEvent => ({
    personId,
    eventType,
    eventTime: nine + minutes * 60_000,
  });

  async function waiting(): Promise<string[]> {
    const rows = await queue.getClockInEvents();
    return rows.map(({ personId, eventType }) => `${personId} ${eventType}`);
  }

  /** The service tells this as the person's last event. */
  function lastAtService({ personId, ...last }: ClockEvent): void {
    server.on(`GET hrm/clocking/personClockStatus/today/${personId}`, {
      person: { id: personId },
      lastClockEvent: last,
    });
  }

  it('go to the service at once, and wait on the device when that fails', async () => {
    expect(await events.send(event('anna', 'CLOCK_IN'))).toBe(true);
    failure = () => status(503);
    const late = { ...event('ben', 'CLOCK_IN', 5), sectionId: '71', breaksWaiverAgreed: false };
    const counted = vi.fn();
    TestBed.inject(EventBus).on('offlineCheck-refreshRecordsCount', counted);
    expect(await events.send(late)).toBe(false);
    expect(counted).toHaveBeenCalledTimes(1);
    expect(await queue.getClockInEventsCount()).toEqual([{ recordsCount: 1 }]);

    failure = () => undefined;
    await events.sendWaiting();
    expect(server.requests.at(-1)?.body).toEqual({
      personId: 'ben',
      eventType: 'CLOCK_IN',
      eventTime: String(nine + 300_000),
      sectionId: '71',
      breaksWaiverAgreed: 'false',
      breakTypeId: null,
      message: null,
    });
    expect(counted).toHaveBeenCalledTimes(2);
    expect(await waiting()).toEqual([]);
  });

  it('are not lost with the tables of a cleared device', async () => {
    const answer = later<object>();
    server.on(POST, answer.promise);
    const sending = events.send(event('anna', 'CLOCK_IN'));
    await vi.waitFor(() => expect(server.calls).toContain(POST));
    await TestBed.inject(SqliteService).executeSql('DROP TABLE clock_in_event');
    await events.keep(event('anna', 'CLOCK_OUT', 60));
    answer.resolve({ id: '1' });
    await sending;
    expect(await waiting()).toEqual(['anna CLOCK_OUT']);
  });

  it('arrive once and in order, the oldest first, from the account of the tablet', async () => {
    await events.keep(event('ben', 'CLOCK_IN', 10));
    await events.keep(event('anna', 'CLOCK_IN'));
    await events.keep(event('anna', 'CLOCK_OUT', 20));
    await Promise.all([events.sendWaiting(), events.sendWaiting()]);
    expect(stored).toEqual(['anna CLOCK_IN', 'ben CLOCK_IN', 'anna CLOCK_OUT']);
    expect(new Set(server.requests.map(({ headers }) => headers['velmic-login-token']))).toEqual(
      new Set(['tablet']),
    );
  });

  it('are not sent again when the service has them already', async () => {
    const arrived = event('anna', 'CLOCK_IN');
    await events.keep(arrived);
    await events.keep(event('anna', 'CLOCK_OUT_BREAK', 30));
    lastAtService(arrived);
    await events.sendWaiting();
    expect(stored).toEqual(['anna CLOCK_OUT_BREAK']);
    expect(await waiting()).toEqual([]);
  });

  it('come behind what the person did before', async () => {
    await events.keep(event('anna', 'CLOCK_IN'));
    expect(await events.send(event('anna', 'CLOCK_OUT', 30))).toBe(true);
    expect(stored).toEqual(['anna CLOCK_IN', 'anna CLOCK_OUT']);
  });

  it('go past one that the service will never take, of which the person hears once', async () => {
    const told = async () => {
      const refusals = await events.refusalsFor('anna');
      events.told(refusals);
      return refusals.map(({ eventType, message }) => [eventType, message]);
    };
    const refuse = (type: ClockEventType, answer: () => Response) => {
      failure = ({ eventType }) => (eventType === type ? answer() : undefined);
    };
    await events.keep(event('anna', 'CLOCK_IN'));
    refuse('CLOCK_IN', () => status(403));
    expect(await events.send(event('anna', 'CLOCK_OUT_BREAK', 30))).toBe(false);
    expect([stored, await told()]).toEqual([[], []]);

    refuse('CLOCK_IN', () => status(400, { message: 'There is no such section.' }));
    expect(await events.send(event('anna', 'CLOCK_IN_BREAK', 60))).toBe(true);
    expect(stored).toEqual(['anna CLOCK_OUT_BREAK', 'anna CLOCK_IN_BREAK']);
    expect(await waiting()).toEqual(['anna CLOCK_IN']);
    expect(await told()).toEqual([['CLOCK_IN', 'There is no such section.']]);

    refuse('CLOCK_OUT', () => status(404));
    expect(await events.send(event('anna', 'CLOCK_OUT', 90))).toBe(false);
    expect(await told()).toEqual([['CLOCK_OUT', 'The server does not accept it.']]);

    // The office has put it right. Whoever waits for a run does not wait for these.
    failure = () => undefined;
    await events.sendWaiting();
    expect(await waiting()).toEqual(['anna CLOCK_IN', 'anna CLOCK_OUT']);
    await events.sendWaiting(false);
    expect(server.requests.at(-1)?.body).toMatchObject({ eventType: 'CLOCK_OUT', message: null });
    expect([await waiting(), await told()]).toEqual([[], []]);
  });

  it('keep nobody waiting who comes while refused ones are tried again', async () => {
    failure = () => status(400);
    await events.send(event('anna', 'CLOCK_IN'));
    await events.send(event('ben', 'CLOCK_IN', 10));
    const answer = later<Response>();
    server.on(POST, answer.promise);
    const posts = () => server.calls.filter((call) => call === POST).length;
    const unnoticed = events.sendWaiting(false);
    await vi.waitFor(() => expect(posts()).toBe(3));
    const awaited = events.sendWaiting();
    answer.resolve(status(400));
    await Promise.all([awaited, unnoticed]);
    expect(posts()).toBe(3);
    await events.sendWaiting(false);
    expect(posts()).toBe(5);
  });

  it('are sent again until the service has them, also when nobody else comes to the tablet', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    try {
      const whenTimeGoesOn = (check: () => void) =>
        vi.waitFor(async () => {
          await vi.advanceTimersByTimeAsync(10_000);
          check();
        });
      failure = () => status(503);
      await events.send(event('anna', 'CLOCK_OUT'));
      const posts = () => server.calls.filter((call) => call === POST).length;
      await whenTimeGoesOn(() => expect(posts()).toBe(3));
      failure = () => undefined;
      await whenTimeGoesOn(() => expect(stored).toEqual(['anna CLOCK_OUT']));
      await vi.waitFor(async () => expect(await waiting()).toEqual([]));
    } finally {
      vi.useRealTimers();
    }
  });

  it('do not come twice when the service takes longer than people wait', async () => {
    fakeTimeLimits();
    try {
      const first = event('anna', 'CLOCK_IN');
      const answer = later<unknown>();
      server.on(POST, answer.promise);
      const sent = events.send(first);
      await vi.waitFor(() => expect(server.calls).toEqual([POST]));
      await vi.advanceTimersByTimeAsync(10_000);
      expect(await sent).toBe(false);
      // The lock screen, and what the person does next.
      await events.sendWaiting();
      expect(await events.send(event('anna', 'CLOCK_OUT', 1))).toBe(false);
      expect(server.calls).toEqual([POST]);

      lastAtService(first);
      server.on(POST, ({ body }: SentRequest) => void stored.push(body.eventType));
      await vi.waitFor(async () => {
        await vi.advanceTimersByTimeAsync(10_000);
        expect(await waiting()).toEqual([]);
      });
      expect(stored).toEqual(['CLOCK_OUT']);
    } finally {
      vi.restoreAllMocks();
      vi.useRealTimers();
    }
  });

  it('are on the device while the service takes its time, and are sent once all the same', async () => {
    const answer = later<unknown>();
    server.on(POST, answer.promise);
    const sent = events.send(event('anna', 'CLOCK_IN'));
    await vi.waitFor(() => expect(server.calls).toEqual([POST]));
    expect(await waiting()).toEqual(['anna CLOCK_IN']);
    await events.sendWaiting();
    answer.resolve({ id: '1' });
    expect(await sent).toBe(true);
    expect([server.calls, await waiting()]).toEqual([[POST], []]);
  });

  it.each([
    [
      'a refusal for good holds back nothing',
      400,
      ['ben CLOCK_IN', 'anna CLOCK_OUT'],
      ['anna CLOCK_IN'],
    ],
    [
      'a refusal for now holds back only that person',
      429,
      ['ben CLOCK_IN'],
      ['anna CLOCK_IN', 'anna CLOCK_OUT'],
    ],
    [
      'the end of the login stops all',
      401,
      [],
      ['anna CLOCK_IN', 'ben CLOCK_IN', 'anna CLOCK_OUT'],
    ],
    [
      'trouble at the service stops all',
      500,
      [],
      ['anna CLOCK_IN', 'ben CLOCK_IN', 'anna CLOCK_OUT'],
    ],
  ])('%s', async (_, code, arrived, left) => {
    await events.keep(event('anna', 'CLOCK_IN'));
    await events.keep(event('ben', 'CLOCK_IN', 10));
    await events.keep(event('anna', 'CLOCK_OUT', 20));
    failure = ({ personId, eventType }) =>
      personId === 'anna' && eventType === 'CLOCK_IN' ? status(code) : undefined;
    await events.sendWaiting();
    expect(stored).toEqual(arrived);
    expect(await waiting()).toEqual(left);
  });

  describe('on a full tablet', () => {
    const database = () => TestBed.inject(SqliteService);
    const isFull = (full: boolean) => database().executeSql(`PRAGMA query_only = ${Number(full)}`);

    it('are done once the service has them, and are deleted when there is room again', async () => {
      await events.keep(event('anna', 'CLOCK_IN'));
      await events.keep(event('ben', 'CLOCK_IN', 5));
      await isFull(true);
      await events.sendWaiting();
      expect(await events.send(event('anna', 'CLOCK_OUT', 60))).toBe(true);
      expect(stored).toEqual(['anna CLOCK_IN', 'ben CLOCK_IN', 'anna CLOCK_OUT']);
      expect(await queue.getClockInEventsCount()).toEqual([{ recordsCount: 0 }]);

      await isFull(false);
      await events.send(event('ben', 'CLOCK_OUT', 90));
      expect(await database().getItems('SELECT * FROM clock_in_event')).toEqual([]);
      expect(TestBed.inject(LocalStorageService).getObject('sentClockEvents')).toEqual({});
    });

    it('go past one that the service will never take', async () => {
      await events.keep(event('anna', 'CLOCK_IN'));
      await isFull(true);
      failure = ({ eventType }) => (eventType === 'CLOCK_IN' ? status(400) : undefined);
      expect(await events.send(event('anna', 'CLOCK_OUT', 60))).toBe(true);
      const refusals = await events.refusalsFor('anna');
      expect(refusals).toMatchObject([{ eventType: 'CLOCK_IN' }]);
      events.told(refusals);
      expect(await events.refusalsFor('anna')).toEqual([]);
    });

    it('come once, also after a restart that leaves no note of what was sent', async () => {
      await events.keep(event('anna', 'CLOCK_IN'));
      await events.keep(event('anna', 'CLOCK_OUT', 60));
      await isFull(true);
      await events.sendWaiting();
      lastAtService(event('anna', 'CLOCK_OUT', 60));
      TestBed.inject(LocalStorageService).remove('sentClockEvents');
      await events.sendWaiting();
      expect(stored).toEqual(['anna CLOCK_IN', 'anna CLOCK_OUT']);
    });
  });

  it('are not taken for known by the time of a clock that was wrong', async () => {
    const ahead = event('anna', 'CLOCK_IN', 600);
    await events.keep(ahead); // it arrived, and its answer was lost
    await events.keep(event('anna', 'CLOCK_OUT', 480));
    lastAtService(ahead);
    await events.sendWaiting();
    expect(stored).toEqual(['anna CLOCK_OUT']);
  });

  it('stay when the service does not tell whether it has them', async () => {
    await events.keep(event('anna', 'CLOCK_IN'));
    server.on('GET hrm/clocking/personClockStatus/today/anna', () => status(502));
    await events.sendWaiting();
    expect([stored, await waiting()]).toEqual([[], ['anna CLOCK_IN']]);
  });

  it('stay when the tablet is signed out', async () => {
    await events.keep(event('anna', 'CLOCK_IN'));
    TestBed.inject(LocalStorageService).remove('accessToken');
    expect(await events.sendWaiting()).toBe(true);
    expect(server.calls).toEqual([]);
  });

  it('wait for the server that they were made for', async () => {
    const storage = TestBed.inject(LocalStorageService);
    const api = TestBed.inject(ApiService);
    const usual = api.getBaseUrl();
    const use = async (other?: string) => {
      if (other) storage.set('atOtherServer', true);
      else storage.remove('atOtherServer');
      api.setBaseUrl(other ?? usual);
      await events.sendWaiting();
    };
    await events.keep(event('anna', 'CLOCK_IN'));
    await use('http://demo.test/rest/');
    await events.keep(event('ben', 'CLOCK_IN', 10));
    await use('http://beta.test/rest/');
    expect(server.calls).toEqual([]);
    expect(await queue.getClockInEventsCount()).toEqual([{ recordsCount: 2 }]);

    await use();
    expect([stored, await waiting()]).toEqual([['anna CLOCK_IN'], ['ben CLOCK_IN']]);
    await use('http://demo.test/rest/');
    expect(await waiting()).toEqual([]);
    expect(storage.getObject('clockEventServers')).toEqual({});
  });

  it('end no overlay but their own', async () => {
    const dialogs = TestBed.inject(Dialogs);
    const uncover = dialogs.showLoading('Saving');
    await events.keep(event('anna', 'CLOCK_IN'));
    const answer = later<unknown>();
    server.on(POST, answer.promise);
    const replay = events.sendWaiting();
    await vi.waitFor(() =>
      expect(dialogs.loadingText()).toBe('Sending offline clock in records to server'),
    );
    answer.resolve({ id: '1' });
    await replay;
    expect(dialogs.loadingText()).toBe('Saving');
    uncover();
  });
});
