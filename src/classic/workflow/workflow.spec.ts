/*
 * Drives the workflow screens against a fake server and a fixed clock, checking what is shown and
 * which requests go out. The first group opens `WorkflowController` as a page; the second calls
 * `ChecklistSubtasksController` directly, without a template. Both rely on the rule that the small
 * hours still belong to the day before. The last test has `DayWorkflow` load the list first, and
 * shows that a tick outlives a second entry.
 */
import { TestBed } from '@angular/core/testing';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import { ChecklistSubtasksController } from './checklist-subtasks.ctrl';
import { DayWorkflow, type WorkflowTask } from './day-workflow';
import { WorkflowController } from './workflow.ctrl';

const LIST = 'GET workflow/getWorkflow';
/**
 * Listed against their `rank`, so that the rows show whether the screen sorts: task 1 must come
 * first.
 */
const tasks: WorkflowTask[] = [
  { id: '2', name: 'Close', rank: 2, subtasks: [] },
  {
    id: '1',
    name: 'Open',
    rank: 1,
    subtasks: [
      { id: '11', name: 'Lights' },
      { id: '12', complete: true },
    ],
  },
];

// Vitest keeps a faked clock until it is put back, and this runs after a failed test too.
afterEach(() => void vi.useRealTimers());

describe('the workflow of a business day', () => {
  // Times without a zone are read as local, so the cases don't depend on the machine's zone: 02:30
  // on 5 March counts as 4 March, 04:00 as 5 March.
  it.each([
    ['2027-03-05T02:30', '2027-03-04', 'WORKFLOW'],
    ['2027-03-05T04:00', '2027-03-05', 'CHECK_LIST'],
  ])('at %s is that of %s, with the tasks of type %s', async (now, selectedDate, type) => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) });
    const screen = new TestScreen({ type });
    screen.server.on(LIST, tasks);
    await screen.open(WorkflowController);
    const date = selectedDate.split('-').reverse().join('/');
    expect(screen.server.requests[0].query).toEqual({ companyId: '7', type, date });
    const rows = [...screen.page.querySelectorAll<HTMLElement>('ion-item')];
    const icon = (row: HTMLElement) => row.querySelector('ion-icon')!.ariaLabel;
    // One of two subtasks done leaves a task open; a task without subtasks, 0/0, counts as
    // complete.
    expect(rows.map((row) => [row.querySelector('p')!.textContent, icon(row)])).toEqual([
      ['Tasks Completed 1/2', 'Open'],
      ['Tasks Completed 0/0', 'Complete'],
    ]);
    rows[0].click();
    const place = { taskId: '1', selectedCompanyId: '7', selectedDate };
    expect(screen.go).toHaveBeenCalledWith('tab.checklist-items', place);
  });

  it('says that it could not be loaded', async () => {
    const screen = new TestScreen();
    await screen.open(WorkflowController);
    expect(screen.dialogs.shown).toMatchObject([{ text: 'GET failed!' }]);
    expect(screen.text).toContain('The tasks could not be loaded');
  });
});

describe('the subtasks of a task', () => {
  const done = {
    complete: true,
    resultId: '91',
    completeTime: '09:00',
    completePerson: 'Ann Lee',
    note: null,
  };
  function open(selectedDate: string) {
    TestBed.configureTestingModule({ providers: [ScreenWork, ChecklistSubtasksController] });
    const screen = new TestScreen({ taskId: '1', selectedCompanyId: '8', selectedDate });
    TestBed.inject(LocalStorageService).set('currentPersonId', '31');
    screen.server.on(LIST, tasks).on('GET workflow/getWorkflowTask', tasks[1]);
    return {
      ...screen,
      dialogs: screen.dialogs,
      items: TestBed.inject(ChecklistSubtasksController),
    };
  }

  it.each([
    ['2027-03-02', '02/03/2027'],
    ['', '04/03/2027'],
  ])('opened by an address with the date "%s" are those of %s', async (day, date) => {
    // The clock matters where the address has no date: 02:30 on 5 March then gives 4 March.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-05T02:30') });
    const { items, server } = open(day);
    await items.beforeEnter();
    expect(items.task()).toEqual(tasks[1]);
    expect(server.requests[0].query).toEqual({ companyId: '7', workflowTaskId: '1', date });
  });

  it('are ticked and opened again, one at a time, also for the list', async () => {
    const day = '2027-03-05';
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T12:00`) });
    const { items, server, dialogs } = open(day);
    await TestBed.inject(DayWorkflow).load('CHECK_LIST');
    await items.beforeEnter();
    const lights = () => items.task()!.subtasks![0];
    server.on('GET workflow/markComplete', done);
    // Both calls start before an answer arrives, yet the requests below hold one `markComplete`:
    // the second call is dropped while the first is pending.
    await Promise.all([items.toggle(lights()), items.toggle(lights())]);
    expect(lights()).toEqual({ id: '11', name: 'Lights', ...done });
    // Entering again must keep the tick. No `getWorkflowTask` is among the requests below, so the
    // task comes from the list already loaded.
    await items.beforeEnter();
    expect(lights().complete).toBe(true);

    server.on('GET workflow/markUncomplete', status(500));
    await items.toggle(lights());
    expect(lights().complete).toBe(true);
    expect(dialogs.shown).toMatchObject([{ text: expect.stringContaining('"Lights"') }]);

    const place = { companyId: '8', subtaskId: '11', date: '05/03/2027' };
    // `resultId` 91 from the first answer returns as `subtaskResultId`. The marks name company 8
    // from the address, the list company 7.
    expect(server.requests.map(({ path, query }) => [path, query])).toEqual([
      ['workflow/getWorkflow', { companyId: '7', type: 'CHECK_LIST', date: '05/03/2027' }],
      ['workflow/markComplete', { ...place, personId: '31' }],
      ['workflow/markUncomplete', { ...place, subtaskResultId: '91', userId: '31' }],
    ]);
  });
});
