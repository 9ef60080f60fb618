/*
 * Tests `TaskResults` from the tap to the request body, with a fake server, a fixed clock and
 * dialogs that record what they show. Each test puts a task into `held` through `open`, calls
 * `toggle` or `saveNote`, and compares the row in `held` with the requests sent. Answers that a
 * test resolves or rejects itself fix the order in which overlapping changes finish. `READ` is the
 * look at the newest state before a write, so `writes` leaves it out.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import type { SubTaskRecord, SubTaskResult } from '../../../common/checklists/checklist-records';
import { AppLifecycle } from '../../../platform/ports';
import type { SimulatedApp } from '../../../platform/simulated/simulated-app';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, settled, status } from '../../../testing/fake-server';
import { TestDialogs } from '../../../testing/test-dialogs';
import { fakeTimeLimits, timeUntilEnd } from '../../../testing/time-limits';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';
import { DayTasks } from './day-tasks';
import type { OpenTask } from './open-task';
import { TaskResults } from './task-results';

const CREATE = 'POST checklists/results';
const UPDATE = 'PUT checklists/results/9';
const READ = 'GET checklists/tasks/1/subtasks';

describe('the results of a task', () => {
  const held = signal<OpenTask | null>(null);
  const bins: SubTaskRecord = { id: '5', name: 'Take the bins out', show: true, result: null };
  /** Begun by Ines, with a field that the app does not know. */
  const stored = {
    id: 9,
    subTaskId: 5,
    taskDate: '2027-03-05',
    companyId: 7,
    person: { id: 33, firstName: 'Ines' },
    completedTime: '09:00 05/03/2027',
    note: 'Rain',
    origin: 'web',
  };
  // The record as a row holds it, with its id as a string; `stored` is the same record as the
  // server answers it, with a number. The cast lets the field `origin` through, which the type
  // lacks.
  const known = { ...stored, id: '9' } as unknown as SubTaskResult;
  let server: FakeServer;
  let dialogs: TestDialogs;
  let results: TaskResults;

  beforeEach(() => {
    server = new FakeServer();
    // The clock stands at 01:30 on 6 March (months count from 0), while the open task belongs to 5
    // March. Mixing up the two dates would therefore show in the request bodies.
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        ...fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: Clock, useValue: { now: () => new Date(2027, 2, 6, 1, 30).getTime() } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    results = TestBed.inject(TaskResults);
  });

  // Returns the row as a screen would pass it to `toggle`. Calling it again in the same test
  // replaces all row objects, as a reload does.
  function open(result: SubTaskResult | null = null): SubTaskRecord {
    const subTask = { ...bins, result };
    const task = { id: '1', name: 'Closing', subTasks: [subTask, { ...bins, id: '6' }] };
    held.set({ companyId: '7', personId: '31', date: '2027-03-05', task });
    return subTask;
  }
  const shown = () => held()!.task.subTasks![0].result;
  const writes = () => server.calls.filter((call) => call !== READ);
  const bodies = (call: string) =>
    server.requests.filter(({ method, path }) => `${method} ${path}` === call).map((r) => r.body);

  it('belong to the business date, and to who acts now', async () => {
    const answer = later<unknown>();
    server.on(CREATE, answer.promise);
    const row = open();
    const tick = results.toggle(held, row, 'completed');
    expect(shown()).toMatchObject({ completed: true });
    // `row` still has no result, so this tap asks for `completed: true` again. `held` already
    // shows that, and `toggle` returns without a request.
    await results.toggle(held, row, 'completed'); // a double tap, before the row shows the first
    answer.resolve({ ...stored, completed: true });
    await tick;
    expect(shown()).toMatchObject({ id: '9', person: { firstName: 'Ines' } });
    expect(writes()).toEqual([CREATE]);
    // `taskDate` comes from the task and `completedTime` from the clock. The person is 31, who
    // acts, although the answer names 33.
    expect(bodies(CREATE)).toEqual([
      {
        subTaskId: '5',
        companyId: '7',
        person: { id: '31' },
        taskDate: '2027-03-05',
        completedTime: '01:30 06/03/2027',
        completedDateTime: expect.stringMatching(/^2027-03-06T01:30:00\.000[+-]\d{4}$/),
        completed: true,
      },
    ]);
  });

  it('end as the last tap wanted it, however late the answer to the one before comes', async () => {
    const answer = later<unknown>();
    server.on(CREATE, answer.promise).on(UPDATE, ({ body }: SentRequest) => body);
    const tick = results.toggle(held, open(), 'completed');
    // Takes the row from `held`, which already shows the first tap, so this one takes the mark
    // back.
    const back = results.toggle(held, held()!.task.subTasks![0], 'completed');
    expect(shown()).toMatchObject({ completed: false });
    const note = results.saveNote(held, held()!, '5', 'Still full');
    answer.resolve({ ...stored, completed: true });
    await tick;
    // The first answer says `completed: true`, but the note is now the latest change under way for
    // this row, so `save` leaves the row as it is.
    expect(shown()).toMatchObject({ completed: false, note: 'Still full' });
    await Promise.all([back, note]);
    // One request per change, in order. The second change starts from the result of the first,
    // whose id 9 makes it an update instead of another create.
    expect(writes()).toEqual([CREATE, UPDATE, UPDATE]);
    expect(shown()).toMatchObject({ id: '9', completed: false, note: 'Still full' });
  });

  it('show what the service has when it takes none of two taps, and say so once', async () => {
    const subTask = open({ ...known, completed: true });
    server.on(UPDATE, status(500));
    const back = results.toggle(held, subTask, 'completed');
    // The first change fails and passes the old result on to the second, which fails too and puts
    // that back. Only the second is still the latest entry in `marks`, so there is one popup.
    await Promise.all([back, results.toggle(held, held()!.task.subTasks![0], 'na')]);
    expect(shown()).toEqual(subTask.result);
    expect(dialogs.shown).toHaveLength(1);
  });

  it('go back whole, with the mark taken back or set', async () => {
    server.on(UPDATE, ({ body }: SentRequest) => body);
    await results.toggle(held, open({ ...known, na: true }), 'na');
    // Fields that the app does not know, such as `origin`, travel back with the update, while the
    // mark and the signature are replaced.
    expect(bodies(UPDATE)[0]).toMatchObject({
      origin: 'web',
      note: 'Rain',
      na: false,
      person: { id: '31' },
      completedTime: '01:30 06/03/2027',
    });
    expect(await results.saveNote(held, held()!, '5', 'Sun')).toBe(true);
    // A note carries no signature of its own, so the time of the mark before it stays.
    expect(bodies(UPDATE)[1]).toMatchObject({ note: 'Sun', completedTime: '01:30 06/03/2027' });
  });

  // The first row has a result with an older note and the second has none. Both must end in an
  // update of result 9, not in a create.
  it.each([
    ['changed', { ...known, note: null }],
    ['begun', null],
  ])('keep what somebody else has %s since the row was read, but for the mark', async (_, row) => {
    server.on(READ, { id: 1, subTasks: [{ id: 5, result: { ...stored, na: true } }] });
    server.on(UPDATE, ({ body }: SentRequest) => body);
    await results.toggle(held, open(row), 'completed');
    // The note comes from the fresh read. `na` was true there, but the row did not show it, and
    // with a mark both marks are sent as the row showed them, plus the new one.
    expect(bodies(UPDATE)).toMatchObject([{ note: 'Rain', completed: true, na: false }]);
    expect([writes(), shown()?.note]).toEqual([[UPDATE], 'Rain']);
  });

  it('are read once for rows that are ticked together, and anew after a write', async () => {
    const read = later<unknown>();
    const reads = () => server.calls.length - writes().length;
    server.on(READ, read.promise).on(UPDATE, ({ body }: SentRequest) => body);
    server.on(CREATE, ({ body }: SentRequest) => ({ ...body, id: 10 }));
    open(known);
    const [bins, lock] = held()!.task.subTasks!;
    const ticks = [
      results.toggle(held, bins, 'completed'),
      results.toggle(held, lock, 'completed'),
    ];
    await settled();
    // The read finds neither sub-task: row 5 falls back on the result it holds and is updated, row
    // 6 has none and is created.
    read.resolve({ id: 1, subTasks: [] });
    await Promise.all(ticks);
    expect([reads(), writes()]).toEqual([1, [UPDATE, CREATE]]);

    server.on(READ, { id: 1, subTasks: [{ id: 5, result: { ...stored, note: 'Sun' } }] });
    await results.toggle(held, held()!.task.subTasks![0], 'completed');
    // A write clears `reads`, so the next tap reads again. The row showed `completed: true`, hence
    // the tap takes it back, and the other person's note appears.
    expect([reads(), shown()]).toMatchObject([2, { completed: false, note: 'Sun' }]);
  });

  it('are written without what somebody else has changed when that takes too long to read', async () => {
    server.on(READ, later().promise).on(UPDATE, ({ body }: SentRequest) => body);
    fakeTimeLimits();
    try {
      const tick = results.toggle(held, open(known), 'completed');
      // The read never settles, so only the time limit of `inTime` lets the write go out, built on
      // what the row holds.
      expect(await timeUntilEnd(tick)).toBeLessThanOrEqual(5100);
      expect(bodies(UPDATE)).toMatchObject([{ note: 'Rain', completed: true }]);
    } finally {
      // Has to run even when an expectation fails, or the tests after this one would keep the
      // faked time.
      vi.useRealTimers();
      vi.restoreAllMocks();
    }
  });

  it('are on their way when the phone is put away, though the service is still read', async () => {
    server.on(READ, later().promise).on(CREATE, { ...stored, completed: true });
    const tick = results.toggle(held, open(), 'completed');
    await settled();
    // The write waits for the read, which has no answer in this test.
    expect(writes()).toEqual([]);
    // The pause wins the race in `untilPause`, and the new result is sent without the newest
    // state.
    (TestBed.inject(AppLifecycle) as SimulatedApp).pause();
    await tick;
    expect(writes()).toEqual([CREATE]);
  });

  it('that fail together are named in one popup', async () => {
    const [first, second] = [later<unknown>(), later<unknown>()];
    // Each sub-task has its own answer, so the test can let one fail while the other is still
    // open.
    server.on(CREATE, ({ body }: SentRequest) => (body.subTaskId === '5' ? first : second).promise);
    open();
    const rows = held()!.task.subTasks!;
    const ticks = [
      results.toggle(held, rows[0], 'completed'),
      results.toggle(held, { ...rows[1], name: 'Lock up' }, 'completed'),
    ];
    await settled();
    first.reject(new Error('The network is gone'));
    await settled();
    // The first row is already put back, but `tellFailed` waits for all changes under way before
    // it names anything.
    expect([shown(), dialogs.shown]).toEqual([null, []]);
    second.reject(new Error('The network is gone'));
    await Promise.all(ticks);
    expect(dialogs.shown.map(({ text }) => text)).toEqual([
      '"Take the bins out" and "Lock up" could not be saved. Please try again.',
    ]);
  });

  it('tell of a mark that is lost while a note of the same task is saved', async () => {
    const answer = later<unknown>();
    server.on(READ, { id: 1, subTasks: [{ id: 5 }] });
    // Bodies with a note are answered at once; the one with the mark waits for `answer`. The note
    // is queued behind the mark and goes out only after that has failed.
    server.on(CREATE, ({ body }: SentRequest) => (body.note ? stored : answer.promise));
    const tick = results.toggle(held, open(), 'completed');
    const note = results.saveNote(held, held()!, '5', 'Two bags');
    answer.reject(new Error('The network is gone'));
    expect(await note).toBe(true);
    await tick;
    // The stored record has no `completed` field at all, so the value is undefined rather than
    // false.
    expect(shown()?.completed).toBeFalsy();
    // A note does not touch `marks`, so the lost mark is still the latest one and gets its popup.
    expect(dialogs.shown).toHaveLength(1);
  });

  it('are put back when they could not be saved, and the next tap asks for the same', async () => {
    const subTask = open({ ...known, completed: false });
    server.on(UPDATE, status(500));
    await results.toggle(held, subTask, 'completed');
    // The row gets back the very result it had before the tap, including the person who began it.
    expect(shown()).toMatchObject({ completed: false, person: { firstName: 'Ines' } });
    expect(dialogs.shown.map(({ text }) => text)).toEqual([
      '"Take the bins out" could not be saved. Please try again.',
    ]);
    await results.toggle(held, held()!.task.subTasks![0], 'completed');
    // Since the row shows `completed: false` again, the second tap asks for true once more instead
    // of taking a mark back.
    expect(bodies(UPDATE).map(({ completed }) => completed)).toEqual([true, true]);
  });

  it('are not doubled when the answer to a new one was lost', async () => {
    // The service may have stored the result even though its answer never arrives.
    server.on(CREATE, () => Promise.reject(new Error('The network is gone')));
    await results.toggle(held, open(), 'completed');
    expect(shown()).toBeNull();

    // Create would succeed now, so a second one would turn up in `writes`.
    server.on(CREATE, stored).on(UPDATE, ({ body }: SentRequest) => body);
    server.on(READ, { id: 1, subTasks: [{ id: 5, result: { ...stored, completed: true } }] });
    expect(await results.saveNote(held, held()!, '5', 'Two bags')).toBe(true);
    expect(writes()).toEqual([CREATE, UPDATE]);
    // The note leaves the marks alone, so the `completed: true` found by the read stays.
    expect(shown()).toMatchObject({ id: '9', completed: true, note: 'Two bags' });
  });

  it('hold only the mark set last when the answer to the one before was lost', async () => {
    server.on(CREATE, () => Promise.reject(new Error('The network is gone')));
    await results.toggle(held, open(), 'completed');
    server.on(READ, { id: 1, subTasks: [{ id: 5, result: { ...stored, completed: true } }] });
    server.on(UPDATE, ({ body }: SentRequest) => body);
    await results.toggle(held, held()!.task.subTasks![0], 'na');
    // The service has `completed: true` from the lost request, but the row showed no mark. Sending
    // both marks replaces it: false from the row, then `na: true` from the tap.
    expect(bodies(UPDATE)).toMatchObject([{ completed: false, na: true }]);
  });

  it('are not doubled by a row that was read before they were saved', async () => {
    const done = { ...stored, completed: true };
    server.on(CREATE, done).on(UPDATE, ({ body }: SentRequest) => body);
    await results.toggle(held, open(), 'completed');
    server.on(READ, { id: 1, subTasks: [{ id: 5, result: { ...done, note: 'Two bags' } }] });
    // This `open` gives a row without a result, like one from a list read before the save. The key
    // in `created` makes `send` look for the stored result and update it.
    await results.toggle(held, open(), 'completed');
    expect(writes()).toEqual([CREATE, UPDATE]);
    expect(shown()).toMatchObject({ id: '9', completed: true, note: 'Two bags' });
  });

  it('are with the service before a list of tasks is read that would lack them', async () => {
    const list = 'GET checklists/tasks';
    const answer = later<unknown>();
    // The business date has its answer ready, so only the pending create can hold the list back.
    server.on('GET companyDates/currentBusinessDate/7', '2027-03-05').on(list, []);
    server.on(CREATE, answer.promise);
    const tick = results.toggle(held, open(), 'completed');
    const tasks = TestBed.inject(DayTasks).read('7', 'CHECK_LIST');
    await settled();
    expect(server.calls).not.toContain(list);
    answer.resolve({ ...stored, completed: true });
    await Promise.all([tick, tasks]);
    expect(server.calls).toContain(list);
  });

  it('are read first when another screen has completed the sub-task', async () => {
    server.on(READ, { id: 1, subTasks: [{ id: 5, result: stored }] });
    server.on(UPDATE, ({ body }: SentRequest) => body);
    // A result with an id but no `taskDate` does not count as whole, so `send` waits for the read
    // and builds the update on that.
    await results.toggle(held, open({ id: '9', completed: true }), 'completed');
    // `companyId` is the number 7 of the stored record; the open task has it as a string.
    expect(bodies(UPDATE)).toMatchObject([
      { taskDate: '2027-03-05', companyId: 7, completed: false },
    ]);
  });

  it('find their row again after a reload, and leave that of another day alone', async () => {
    const answer = later<unknown>();
    server.on(CREATE, answer.promise);
    const tick = results.toggle(held, open(), 'na');
    // The new rows belong to the same task and day, so the answer is put into them by sub-task id.
    open();
    answer.resolve({ ...stored, na: true });
    await tick;
    expect(shown()).toMatchObject({ id: '9', na: true });

    const slow = later<unknown>();
    server.on(UPDATE, slow.promise);
    const back = results.toggle(held, held()!.task.subTasks![0], 'na');
    open();
    // With another date `held` no longer shows the task that was tapped, and the failed change
    // must not put result 9 into it.
    held.update((now) => ({ ...now!, date: '2027-03-06' }));
    slow.reject(new Error());
    await back;
    expect(shown()).toBeNull();
  });

  it('change no more once a manager has signed them off', async () => {
    await results.toggle(held, open({ ...known, approvalRecordId: '1' }), 'completed');
    // Not even a read is sent: `toggle` returns as soon as it sees the approval.
    expect(server.calls).toEqual([]);
  });
});
