/*
 * Runs the real list component against a fake server and checks what it renders, which requests it
 * sends and where it navigates. Each test first registers answers, then calls `open`, which
 * creates the component and waits for its first load. Later events come through the event bus or
 * through direct calls of the component's protected members, reached with bracket access.
 * `server.requests` records the calls in order, so checks with `at(-1)` depend on nothing else
 * being sent afterwards.
 */
import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../testing/fake-server';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ServerService } from '../../../core/server/server.service';
import { ChecklistHelperService } from '../checklist-helper.service';
import { ChecklistController } from './checklist.ctrl';

const QUAY = '7';
const MILL = '8';
const TASKS = 'GET checklists/tasks';

describe('the list of checklists', () => {
  const go = vi.fn();
  // The address names no outlet here, so the component falls back to the current one in the
  // settings, QUAY.
  const here = { params: { companyId: '' }, shown: signal(true) };
  let server: FakeServer;
  let fixture: ComponentFixture<ChecklistController>;

  beforeEach(() => {
    // Differs on purpose from the Clock's 2027-03-06: the date in a request tells which of the two
    // was used.
    server = new FakeServer().on(`GET companyDates/currentBusinessDate/${QUAY}`, '2027-03-05');
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        fakePlatform({
          settings: { currentCompanyId: QUAY, currentCorporateId: '1', currentPersonId: '31' },
        }),
        server.provider,
        { provide: Dialogs, useClass: TestDialogs },
        { provide: ServerService, useValue: {} },
        { provide: StateService, useValue: { go } },
        { provide: CURRENT_SCREEN, useValue: here },
        { provide: Clock, useValue: { today: () => '2027-03-06' } },
      ],
    });
    // Has to be set before a component is created, because its constructor starts to load at once.
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  });

  const ready = async () => {
    await screenReady(fixture);
  };
  async function open(): Promise<void> {
    fixture = TestBed.createComponent(ChecklistController);
    await ready();
  }
  const page = () => fixture.nativeElement as HTMLElement;
  const text = () => page().textContent.replace(/\s+/g, ' ');
  // Puts each row into one string: the progress, the name, then the labels of its marks, as in
  // "2/3 Opening Urgent".
  const rows = () =>
    [...page().querySelectorAll('ion-item')].map((row) => {
      const marks = [...row.querySelectorAll('[role=img]')].map((m) =>
        m.getAttribute('aria-label'),
      );
      const [progress, name] = ['progress-ring', 'ion-label'].map((part) =>
        row.querySelector(part)!.textContent.trim(),
      );
      return [progress, name, ...marks].join(' ');
    });
  // `show` is false for a checklist that the filters leave out for this person. `subTasks` may be
  // null, which must count as none.
  const task = (id: number, name: string, subTasks: object[] | null, show = true) => ({
    id,
    name,
    show,
    subTasks,
  });

  // Opening has three shown sub-tasks, of which the completed one and the "na" one count as done:
  // 2/3. Its hidden fourth adds neither to the count nor an Important mark. "For the chef" is not
  // shown at all.
  it('counts what is shown, and leaves out completed ones when asked', async () => {
    const done = { show: true, result: { completed: true } };
    server.on(TASKS, [
      task(1, 'Opening', [
        done,
        { show: true, result: { na: true } },
        { show: true, urgent: true },
        { show: false, important: true },
      ]),
      task(2, 'Closing', [done]),
      task(3, 'Deep Clean', null),
      task(4, 'For the chef', [{ show: true }], false),
    ]);
    await open();
    expect(rows()).toEqual(['2/3 Opening Urgent', '1/1 Closing', '0/0 Deep Clean']);
    expect(server.requests.at(-1)!.query).toEqual({
      companyId: QUAY,
      corporateId: '1',
      personId: '31',
      type: 'CHECK_LIST',
      date: '2027-03-05',
    });
    // Closing with 1/1 and Deep Clean with 0/0 both have as many done as there are, so both go.
    fixture.componentInstance['showAll'].set(false);
    await ready();
    expect(rows()).toEqual(['2/3 Opening Urgent']);
  });

  // The outlet in the address is the one whose list is open, 7. The task's own `companyId`, 9,
  // travels apart from it as `appliesTo`. Numeric ids arrive as text.
  it('hands the task over with its outlet and business date', async () => {
    server.on(TASKS, [{ ...task(1, 'Opening', []), companyId: 9 }]);
    await open();
    page().querySelector<HTMLElement>('ion-item')!.click();
    const { task: held } = TestBed.inject(ChecklistHelperService);
    expect(held()).toMatchObject({ companyId: QUAY, date: '2027-03-05', task: { id: '1' } });
    expect(go).toHaveBeenCalledWith('tab.checklist-subtasks', {
      companyId: QUAY,
      taskId: '1',
      appliesTo: '9',
    });
  });

  it('shows the tasks of the day on which the device wakes, and nothing of the day before', async () => {
    server.on(TASKS, [task(1, 'Opening', [])]);
    await open();
    // The tasks fail on the new day, so an empty list proves that the old rows were cleared before
    // the read and not replaced by it.
    server.on(`GET companyDates/currentBusinessDate/${QUAY}`, '2027-03-06').on(TASKS, status(500));
    TestBed.inject(EventBus).emit('app-resume-event', 'resume');
    await ready();
    expect(server.requests.at(-1)!.query).toMatchObject({ date: '2027-03-06' });
    expect(rows()).toEqual([]);
    // After a failure, and again after an empty answer, there is no task to take a date from. The
    // list must still read anew on each wake, or Closing would never appear.
    for (const tasks of [[], [task(2, 'Closing', [])]]) {
      server.on(TASKS, tasks);
      TestBed.inject(EventBus).emit('app-resume-event', 'resume');
      await ready();
    }
    expect(rows()).toHaveLength(1);
  });

  it('shows nothing of the outlet before, and says when the new one could not be read', async () => {
    server.on(TASKS, [task(1, 'Opening', [])]);
    await open();
    // Holds back the answer for MILL so that it can arrive after the one for QUAY.
    const late = later<unknown>();
    server.on(TASKS, late.promise);
    TestBed.inject(EventBus).emit('companyChanged', MILL);
    await ready();
    expect(rows()).toEqual([]);
    // No business date is registered for MILL, and the request carries the Clock's day instead.
    expect(server.requests.at(-1)!.query).toMatchObject({ companyId: MILL, date: '2027-03-06' });

    server.on(TASKS, status(500));
    TestBed.inject(EventBus).emit('companyChanged', QUAY);
    await ready();
    // The answer for MILL comes when QUAY is already chosen and has failed. It must neither fill
    // the list nor take away the error.
    late.resolve([task(2, 'Baking', [])]);
    await ready();
    expect(rows()).toEqual([]);
    expect(text()).toContain('The checklists could not be loaded');
    expect(text()).not.toContain('No checklists');
    // The loads overlapped, and each has to end its own loading sign.
    expect(TestBed.inject(Dialogs).loading()).toBe(false);
  });

  it('lets those who set up checklists add, order and delete them', async () => {
    server
      .on(TASKS, [task(1, 'Opening', []), task(2, 'Closing', [], false)])
      .on('POST checklists/tasks', { id: 3 })
      .on('POST checklists/tasks/order', null)
      .on('DELETE checklists/tasks/2', { id: 2, deleted: true });
    await open();
    const screen = fixture.componentInstance;
    // Completed checklists are shown from the start, so only the right to edit and the filtered
    // out ones are missing.
    expect(screen['canReorder']()).toBe(false);
    screen['isAllowedEdit'].set(true);
    screen['showFilteredOut'].set(true);
    expect(screen['canReorder']()).toBe(true);
    screen['onReOrder']({ fromIndex: 0, toIndex: 1 });
    // Ranks are the new positions from 0, and all tasks are sent, not just the moved one.
    expect(server.requests.at(-1)!.body).toMatchObject([
      { id: 2, rank: 0 },
      { id: 1, rank: 1 },
    ]);
    (TestBed.inject(Dialogs) as TestDialogs).answers['Warning'] = ['Delete'];
    // After the move the first entry is Closing, id 2, which is the one the server has a DELETE
    // answer for.
    await screen['deleteCheckList'](screen['tasks'].entries()![0]);
    await ready();
    expect(rows()).toEqual(['0/0 Opening']);

    screen['newCheckListName'].set('Stocktake');
    await screen['addNewItem']();
    // The reload after saving sends two requests of its own, so the POST is the third from the
    // end.
    expect(server.requests.at(-3)!.body).toEqual({
      name: 'Stocktake',
      validDays: 'montuewedthufrisatsun',
      companyId: QUAY,
      corporateId: '1',
      personId: '31',
    });
  });
});
