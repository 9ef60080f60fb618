/*
 * Runs the item editor and the filter screen against a fake server and checks what they send, show
 * and navigate to. Each test registers its answers first, then calls open, because the filter
 * screen starts its requests in the constructor. The place given to open decides whether a task or
 * a sub-task is set up. Results are read from the recorded requests, the go mock and the rendered
 * rows. Protected members are reached with bracket access.
 */
import { signal, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later } from '../../../../testing/fake-server';
import { onScreen } from '../../../../testing/on-screen';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { screenReady } from '../../../../testing/screen-ready';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ServerService } from '../../../core/server/server.service';
import { ChecklistHelperService } from '../checklist-helper.service';
import { AddFilter } from './add-filter';
import { ItemEditCtrl } from './item-edit.ctrl';
import { TaskFilterCtrl } from './task-filter.ctrl';

describe('setting up', () => {
  const go = vi.fn();
  // The origin field stands for data that the screens do not show. Comparing the whole object with
  // toEqual proves that such fields survive a save.
  const subTask = { id: 5, taskId: 1, name: 'Bins', validDays: 'monsun', origin: 'web' };
  let server: FakeServer;

  beforeEach(() => {
    go.mockClear();
    // Only the two saves have an answer by default. A test that needs a record or a list has to
    // register it, and one that wants a failed load simply leaves it out.
    server = new FakeServer().on('POST checklists/tasks', { id: 1 });
    server.on('POST checklists/subtasks', { id: 5 });
  });

  // By default itemId equals taskId, so a task is opened. Passing itemId '5' turns the same
  // address into that of a sub-task of task 1.
  async function open<T>(screen: Type<T>, place: object): Promise<ComponentFixture<T>> {
    const params = { companyId: '7', taskId: '1', itemId: '1', appliesTo: '', ...place };
    const userInfo = JSON.stringify({ allowedCompanies: [{ id: 7, name: 'Quay' }] });
    TestBed.configureTestingModule({
      providers: [
        onScreen,
        provideIonicAngular({ animated: false }),
        fakePlatform({ settings: { currentCorporateId: '100' }, secrets: { userInfo } }),
        server.provider,
        { provide: Dialogs, useClass: TestDialogs },
        { provide: ServerService, useValue: {} },
        { provide: StateService, useValue: { go } },
        { provide: CURRENT_SCREEN, useValue: { params, shown: signal(true) } },
      ],
    });
    // The base address has to be set before the component is created, since a constructor may
    // already send requests.
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    const fixture = TestBed.createComponent(screen);
    await ready(fixture);
    return fixture;
  }
  const ready = async (fixture: ComponentFixture<unknown>) => {
    await screenReady(fixture);
  };
  // Gives the body of the last POST, or undefined when nothing was posted, which is how a test
  // proves that no save took place.
  const posted = () => server.requests.filter(({ method }) => method === 'POST').at(-1)?.body;

  it.each([
    ['18:30:00', '18:30'],
    ['6:30 pm', '18:30'],
    ['when the last guest leaves', 'when the last guest leaves'],
    [null, null],
  ])('a sub-task due at %j sends %j back, and all that it does not show', async (time, sent) => {
    // A time that can be understood comes back in 24-hour form, so '6:30 pm' is sent as '18:30'.
    // Free text and null go back unchanged.
    server.on('GET checklists/subtasks/5', { ...subTask, completeByTime: time });
    const { componentInstance: screen } = await open(ItemEditCtrl, { itemId: '5' });
    // Any value that is not null will do here: the test wants to see that saving empties the
    // shared task, so that the list of sub-tasks cannot go on with an outdated one.
    TestBed.inject(ChecklistHelperService).task.set({} as never);
    await screen['saveTask']();
    expect(posted()).toEqual({ ...subTask, completeByTime: sent });
    expect(TestBed.inject(ChecklistHelperService).task()).toBeNull();
    expect(go).toHaveBeenCalledWith('tab.checklist-subtasks', { companyId: '7', taskId: '1' });
  });

  it('a task keeps the outlet that was chosen before its filters were looked at', async () => {
    // The record says outlet 7 while the address says 8. The address has to win, both in the
    // parameters handed to the filter screen and in the saved record.
    server.on('GET checklists/tasks/1', { id: 1, name: 'Closing', companyId: 7 });
    const { componentInstance: screen } = await open(ItemEditCtrl, { appliesTo: '8' });
    screen['filterTask']();
    expect(go.mock.calls[0][1]).toMatchObject({ itemId: '1', appliesTo: '8' });
    await screen['saveTask']();
    expect(posted()).toMatchObject({ id: 1, companyId: 8 });
  });

  it('nothing is saved before the record is there', async () => {
    // Picks the last ion-button of a screen, so the save button must stay the last one in both
    // views.
    const save = ({ nativeElement }: ComponentFixture<unknown>) =>
      [...(nativeElement as HTMLElement).querySelectorAll('ion-button')].at(-1)!;
    const editor = await open(ItemEditCtrl, {});
    // The second screen is created directly instead of through open, because a TestBed cannot be
    // configured again once something has been created from it. Both screens therefore share one
    // address.
    const filters = TestBed.createComponent(TaskFilterCtrl);
    await ready(filters);
    expect([save(editor).disabled, save(filters).disabled]).toEqual([true, true]);
    // The methods are called past the disabled buttons, to show that they hold back by themselves
    // while the record is null.
    await editor.componentInstance['saveTask']();
    await filters.componentInstance['saveTask']();
    expect(posted()).toBeUndefined();
  });

  it('the valid days change one by one, and go back with the record', async () => {
    server.on('GET checklists/subtasks/5', subTask);
    const { componentInstance: screen } = await open(TaskFilterCtrl, { itemId: '5' });
    // Starting from 'monsun', the first 'mon' leaves 'sun', 'wed' makes it 'sunwed', and the
    // second 'mon' is added at the end: 'sunwedmon'.
    for (const day of ['mon', 'wed', 'mon']) screen['changeWeekState'](day);
    await screen['saveTask']();
    expect(posted()).toEqual({ ...subTask, validDays: 'sunwedmon' });
  });

  it('filters read in words once their lists are there, and offer no staff of another outlet', async () => {
    // Keeps the answer with the jobs back, so that the rows can be read both before and after it
    // arrives.
    const late = later<unknown>();
    server
      .on('GET checklists/filters/WORKFLOW_SUBTASK/5', [
        { id: 1, filterType: 'JOB', filterValue: 12 },
        { id: 2, filterType: 'ROSTER_SECTION', filterValue: 3, filterValueDisplay: 'Bar' },
      ])
      .on('GET hrm/jobs/100', late.promise)
      .on('GET permission/roles', [])
      .on('GET hrm/departments/7', [{ id: 1, description: 'Kitchen' }]);
    const fixture = await open(TaskFilterCtrl, { itemId: '5' });
    const rows = () =>
      [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-item')].map((row) =>
        row.textContent.replace(/\s+/g, ' ').trim(),
      );
    // The job has only the number 12, so its name is missing until the jobs arrive. The roster
    // section brings its own display text and reads in full at once.
    expect(rows()).toEqual(['Job - Any -', 'Roster Section - Any - Bar']);
    late.resolve([
      { id: 112, description: 'Baker' },
      { id: 12, description: 'Waiter', companyId: 7 },
    ]);
    await ready(fixture);
    // Job 112 comes first in the list and also contains the digits 12, so this row proves that ids
    // are compared whole.
    expect(rows()[0]).toBe('Job - Quay - Waiter');

    const helper = TestBed.inject(ChecklistHelperService);
    // Other lists may fail in this call, which is ignored here; what counts is that the
    // departments of outlet 7 are held. The next call finds no answer for outlet 8, and the old
    // departments must then be gone, not left on offer.
    await helper.getFiltersDataSourcesByCompany('7').catch(() => undefined);
    expect(helper.departments.entries()).toHaveLength(1);
    await expect(helper.getFiltersDataSourcesByCompany('8')).rejects.toThrow();
    expect(helper.departments.entries()).toBeNull();
  });

  it('jobs that could not be loaded are asked for again by who chooses among them', async () => {
    const fixture = await open(TaskFilterCtrl, {});
    const form = fixture.debugElement.query(By.directive(AddFilter)).componentInstance as AddFilter;
    const dialogs = TestBed.inject(Dialogs) as TestDialogs;
    // No answer for the jobs is registered yet, so this choice fails and is reported. Choosing the
    // same type again below must send a new request and not reuse the failure.
    form['onFilterTypeChange']('JOB');
    await ready(fixture);
    expect(dialogs.shown.at(-1)!.text).toContain('The choices could not be loaded');

    server
      .on('GET hrm/jobs/100', [{ id: 12, description: 'Waiter' }])
      .on('GET permission/roles', []);
    form['onFilterTypeChange']('JOB');
    await ready(fixture);
    expect(form['filterItems']()).toHaveLength(1);
  });
});
