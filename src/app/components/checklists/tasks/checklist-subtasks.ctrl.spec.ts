/*
 * Opens the screen of one checklist with a prepared shared task, a fixed clock and a fake server,
 * and checks when it reads again, what it shows and what it sends. Tests change the server and the
 * values before open, because the constructor already starts to enter the screen. Whether a read
 * took place is told by the recorded calls, where READ and DATE serve as both handler keys and
 * expected entries. Answers made with later are held back, so that the state before a reply can be
 * looked at.
 */
import { Injector, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { givePageHeight } from '../../../../testing/editor-test';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../testing/fake-server';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { fakeTimeLimits, timeUntilEnd } from '../../../../testing/time-limits';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ServerService } from '../../../core/server/server.service';
import { ResumePolicy } from '../../../core/session/resume-policy';
import type { OpenTask } from '../../../domain/checklists/open-task';
import { ChecklistHelperService } from '../checklist-helper.service';
import { type BusinessDay, checklistStates } from '../checklists.states';
import { CheckListSubTasksCtrl } from './checklist-subtasks.ctrl';

const READ = 'GET checklists/tasks/1/subtasks';
const DATE = 'GET companyDates/currentBusinessDate/7';

describe('the tasks of a checklist', () => {
  const go = vi.fn();
  // Months count from 0, so this is one o'clock in the night of 6 March 2027. With the cut-off at
  // 04:00 that still belongs to the business day of 5 March, which makes deadlines on both sides
  // of midnight matter.
  const now = new Date(2027, 2, 6, 1).getTime();
  const bins = { id: '5', name: 'Bins', show: true, rank: 2, completeByTime: '2 am', result: null };
  // Outlet, person, date and task id agree with the parameters, settings and values used by open,
  // so this task is taken over without a read. The ranks differ from the order in the array, to
  // show that sorting takes place.
  const held: OpenTask = {
    companyId: '7',
    personId: '31',
    date: '2027-03-05',
    task: {
      id: '1',
      name: 'Closing',
      show: true,
      subTasks: [
        bins,
        { id: '6', name: 'Till', show: true, rank: 1, completeByTime: '23:45' },
        { id: '7', name: 'Hidden', show: false, rank: 0 },
      ],
    },
  };
  let server: FakeServer;
  let values: BusinessDay;
  let fixture: ComponentFixture<CheckListSubTasksCtrl>;

  // The values are built anew for each test, since some tests replace them or work with a signal
  // of their own.
  beforeEach(() => {
    givePageHeight();
    go.mockClear();
    server = new FakeServer().on(DATE, '2027-03-05');
    values = { currentBusinessDate: '2027-03-05', dayCutOffTime: signal({ value: '04:00' }) };
  });

  const ready = async () => {
    await screenReady(fixture);
  };
  async function open(task: OpenTask | null, params = { companyId: '7', taskId: '1' }) {
    const here = { params, values, shown: signal(true) };
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        fakePlatform({ settings: { currentPersonId: '31' } }),
        server.provider,
        { provide: Dialogs, useClass: TestDialogs },
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
        { provide: ResumePolicy, useValue: {} },
        { provide: StateService, useValue: { go } },
        { provide: CURRENT_SCREEN, useValue: here },
        { provide: Clock, useValue: { now: () => now, today: () => '2027-03-06' } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    // The shared task must be in place before the component is created: its constructor looks at
    // it straight away to decide whether a read is needed.
    TestBed.inject(ChecklistHelperService).task.set(task);
    fixture = TestBed.createComponent(CheckListSubTasksCtrl);
    await ready();
  }
  const page = () => fixture.nativeElement as HTMLElement;
  // Gives name, deadline text and class for each row. The class is part of the result because it
  // carries whether a deadline is missed or ahead.
  const rows = () =>
    [...page().querySelectorAll('ion-item')].map((row) => {
      const chip = row.querySelector('.deadline')!;
      return [row.querySelector('h2')!.textContent.trim(), chip.textContent.trim(), chip.className];
    });
  // The place counts the markers in the order shown, not in that of the array: with the held task,
  // 0 is 'Till' and 1 is 'Bins'.
  const tick = (place: number) =>
    page().querySelectorAll<HTMLElement>('ion-button.marker')[place].click();

  it('are those that the list handed over, in their order, with their deadlines', async () => {
    await open(held);
    // The one call comes from looking for a next day. The sub-tasks themselves are not requested.
    expect(server.calls).toEqual([DATE]);
    // Rank 1 comes before rank 2, and the hidden sub-task is left out. At one o'clock, 23:45 of
    // the evening before has passed, while 2 am of the same business day is still an hour away.
    expect(rows()).toEqual([
      ['Till', '11:45 PM', 'deadline missed'],
      ['Bins', '2:00 AM', 'deadline ahead'],
    ]);
  });

  it.each<[string, Partial<OpenTask>]>([
    ['task', { task: { ...held.task, id: '2' } }],
    ['outlet', { companyId: '8' }],
    ['day', { date: '2027-03-04' }],
    ['person', { personId: '32' }],
  ])('are read when another %s was open', async (_, other) => {
    // A single sub-task in the answer, where the held task would show two, makes it visible that
    // the rows come from the service.
    server.on(READ, { ...held.task, subTasks: [bins] });
    await open({ ...held, ...other });
    // The read is the very first request, as the date is already among the values. It asks for
    // person 31 from the settings, not for the one stored with the other task.
    expect(server.requests[0].query).toEqual({
      companyId: '7',
      personId: '31',
      date: '2027-03-05',
    });
    expect(rows()).toHaveLength(1);
  });

  it('are read again when the outlet is already in its next day, and results belong there', async () => {
    // The values still say 5 March, so the held task is accepted at first. Only the date asked for
    // afterwards says 6 March, and that leads to the read.
    server.on(DATE, '2027-03-06').on(READ, held.task);
    await open(held);
    expect(server.calls).toEqual([DATE, READ]);
    // The answer is held back to show that the tick appears before the service has replied. Once
    // it has, there must still be exactly one tick.
    const answer = later<unknown>();
    server.on('POST checklists/results', answer.promise);
    tick(1);
    await ready();
    expect(page().querySelectorAll('[name=checkmark-circle]')).toHaveLength(1);
    expect(server.requests.at(-1)!.body).toMatchObject({ subTaskId: '5', taskDate: '2027-03-06' });
    answer.resolve({ id: 9, subTaskId: 5, completed: true });
    await ready();
    expect(page().querySelectorAll('[name=checkmark-circle]')).toHaveLength(1);
  });

  it('open in five seconds, however long the day and its cut-off take', async () => {
    await open(held);
    const cutOff = later<unknown>();
    // The date is never answered and the cut-off only later, so loading can end by its own time
    // limit alone.
    server.on(DATE, later().promise).on('GET settings/7/DAY_CUT_OFF_TIME', cutOff.promise);
    TestBed.inject(LocalStorageService).set('currentCompanyId', '7');
    fakeTimeLimits();
    try {
      const { load } = checklistStates.find(({ name }) => name === 'tab.checklist-subtasks')!;
      const reading = load!(TestBed.inject(Injector)) as Promise<BusinessDay>;
      // The extra 100 milliseconds leave some room above the five seconds.
      expect(await timeUntilEnd(reading)).toBeLessThanOrEqual(5100);
      const day = await reading;
      // Both values are null after the limit. The cut-off is a signal, so the object that was
      // already handed out still receives it when the answer arrives.
      expect([day.currentBusinessDate, day.dayCutOffTime()]).toEqual([null, null]);
      cutOff.resolve({ value: '04:00' });
      await vi.advanceTimersByTimeAsync(0);
      expect(day.dayCutOffTime()).toEqual({ value: '04:00' });
    } finally {
      // Real timers have to come back even when an expectation fails, or later tests would wait on
      // a clock that stands still.
      vi.useRealTimers();
      vi.restoreAllMocks();
    }
  });

  it('keep the day of the list while the service does not tell it, and learn the cut-off later', async () => {
    const dayCutOffTime = signal<{ value: string } | null>(null);
    // Neither the values nor the service give a date, so the date of the held task, 5 March, is
    // used. It matches itself, and no read follows.
    values = { currentBusinessDate: null, dayCutOffTime };
    server.on(DATE, status(503));
    await open(held);
    expect(server.calls).not.toContain(READ);
    // Setting the signal after opening shows that the rows are drawn again with the cut-off,
    // without a new request.
    dayCutOffTime.set({ value: '04:00' });
    await ready();
    expect(rows()[1]).toEqual(['Bins', '2:00 AM', 'deadline ahead']);
  });

  it('opened without their list wait for a day that the service is late to tell', async () => {
    const date = later<string>();
    // With no task and no date, entering waits for the service. The read may be sent only after
    // the date has resolved, and must carry it.
    values = { ...values, currentBusinessDate: null };
    server.on(DATE, date.promise).on(READ, held.task);
    await open(null);
    expect(server.calls).not.toContain(READ);
    date.resolve('2027-03-05');
    await ready();
    expect(server.requests.find(({ path }) => READ.endsWith(path))!.query).toMatchObject({
      date: '2027-03-05',
    });
  });

  it('are those of the day on which the device wakes', async () => {
    await open(held);
    const wake = async () => {
      TestBed.inject(EventBus).emit('app-resume-event', 'resume');
      await ready();
    };
    await wake();
    // One call comes from opening and one from waking. As the day is the same, the sub-tasks are
    // not read again.
    expect(server.calls).toEqual([DATE, DATE]);
    server.on(DATE, '2027-03-06').on(READ, { ...held.task, subTasks: [bins] });
    await wake();
    expect(server.requests.at(-1)!.query).toMatchObject({ date: '2027-03-06' });
    expect(rows()).toHaveLength(1);
    // The new day must also reach the shared helper, where other screens find the task.
    expect(TestBed.inject(ChecklistHelperService).task()!.date).toBe('2027-03-06');
  });

  it('lead back to the list when they cannot be read, which is said', async () => {
    // The date is known from the values, so the failure concerns the sub-tasks alone: a message is
    // shown, and the first navigation goes to the list.
    server.on(READ, status(500));
    await open(null);
    const dialogs = TestBed.inject(Dialogs) as TestDialogs;
    expect(dialogs.shown[0].text).toContain('could not be loaded');
    expect(go.mock.calls[0][0]).toBe('tab.checklist');
  });

  it('can be added and ordered by those who set up checklists, the hidden ones too', async () => {
    server
      .on(READ, held.task)
      .on('POST checklists/subtasks', { id: 8 })
      .on('POST checklists/subtasks/order', null);
    await open(held);
    const screen = fixture.componentInstance;
    // The right to edit starts as false, so the test grants it itself.
    screen['isAllowedEdit'].set(true);
    screen['showFilteredOut'].set(true);
    // Sorted by rank and with the hidden one shown, the ids stand as 7, 6, 5. Moving index 2 to 0
    // gives 5, 7, 6, which are then ranked 0, 1 and 2.
    screen['onReOrder'](held, { fromIndex: 2, toIndex: 0 });
    const order = server.requests.at(-1)!.body as { id: string; rank: number }[];
    expect(order.map(({ id, rank }) => `${rank} ${id}`)).toEqual(['0 5', '1 7', '2 6']);

    screen['newSubTaskName'].set('Lock up');
    await screen['addNewItem'](held);
    // The read after the save proves that the list is fetched anew, although outlet, day and
    // person have not changed.
    expect(server.calls.slice(-2)).toEqual(['POST checklists/subtasks', READ]);
  });
});
