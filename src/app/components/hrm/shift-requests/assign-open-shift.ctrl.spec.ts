/*
 * Drives the screen that gives an open shift to an employee, with a fake server behind it and
 * dialogs that record what they show. The tests cover who may be chosen, what follows a refused or
 * lost assignment, and what happens when the screen is left while saving. Each test calls open
 * first, which fills the shared week and creates the component. Registering a route again changes
 * the server's answer in the middle of a test.
 */
import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ApiService } from '../../../../common/api.service';
import type { OpenShift } from '../../../../common/hrm/roster-records';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../testing/fake-server';
import { onScreen } from '../../../../testing/on-screen';
import { employee, openShift, roster, shift } from '../../../../testing/roster';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { RosterScreen } from '../roster-screen';
import { RosterWeek } from '../roster-week';
import { SchedulingOutlet } from '../scheduling-outlet';
import { AssignOpenShiftCtrl } from './assign-open-shift.ctrl';

const ASSIGNMENT = 'POST hrm/rosterEditor/shift/';
const nineToFive = openShift('1', '9:00-17:00');

describe('an open shift that somebody gets', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let fixture: ComponentFixture<AssignOpenShiftCtrl>;
  // These members are protected in the class, so the tests reach them through this shape and a
  // cast.
  let screen: {
    canSave(): boolean;
    isInvalidDuration(): boolean;
    selectedOpenShiftEmployee(id: string): Promise<void>;
    saveAssignedOpenShift(openShift: OpenShift, employeeId: string): Promise<void>;
  };
  const openRoster = vi.fn();
  // Whether the screen is still on show; false plays a manager who has gone elsewhere.
  const shown = signal(true);

  // One section and one job for each person: employee 31 gets section 11 and job 5, employee 32
  // section 12 and job 6.
  const mayWork = (personId: string, sectionId: string, jobId: string) =>
    server
      .on(`GET hrm/rosterEditor/workableSections/${personId}`, [{ id: sectionId }])
      .on(`GET hrm/rosterEditor/workableJobs/${personId}`, [{ id: jobId }]);

  beforeEach(() => {
    // The reset drops the implementation along with the calls, so the resolved value has to be set
    // again.
    openRoster.mockReset().mockResolvedValue(undefined);
    shown.set(true);
    server = new FakeServer();
    mayWork('31', '11', '5');
    mayWork('32', '12', '6');
    TestBed.configureTestingModule({
      providers: [
        onScreen,
        provideIonicAngular({ animated: false }),
        server.provider,
        fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: RosterScreen, useValue: { open: openRoster } },
        { provide: SchedulingOutlet, useValue: { selectedCompanyId: () => '7' } },
        { provide: CURRENT_SCREEN, useValue: { shown } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
  });

  // Fills the week before the component is created, so that it finds its shift at once. The
  // argument overrides single fields of the shift, such as its job.
  async function open(more: Partial<OpenShift> = {}) {
    const week = TestBed.inject(RosterWeek);
    week.roster.set(roster([employee('31', 'Ann', []), employee('32', 'Bob', [])]));
    week.assignShift.set(openShift('1', '9:00-17:00', more));
    fixture = TestBed.createComponent(AssignOpenShiftCtrl);
    screen = fixture.componentInstance as unknown as typeof screen;
    await fixture.whenStable();
  }

  // The shift's section suits employee 31 but not 32 in all rows, so only the job varies. A null
  // job asks for nothing, and with both missing there are two dialogs, the section's first.
  it.each([
    ['31', null, []],
    ['31', '5', []],
    ['31', '6', ['Job']],
    ['32', '6', ['Section']],
    ['32', '5', ['Section', 'Job']],
  ])('needs employee %s to be allowed its section and job %s', async (id, jobId, missing) => {
    await open({ jobId });
    expect(screen.canSave()).toBe(false);
    await screen.selectedOpenShiftEmployee(id);
    expect(screen.canSave()).toBe(!missing.length);
    // Picks the word before the exclamation mark out of each dialog, which gives 'Section' or
    // 'Job'.
    expect(dialogs.shown.map(({ text }) => /Openshift's (\w+)!/.exec(text!)![1])).toEqual(missing);
  });

  it('counts only what the employee chosen last may work', async () => {
    await open();
    // Holds back the sections of employee 31 until 32 has been chosen and checked. Arriving late,
    // they must neither make saving possible nor bring up a second dialog; the one dialog is about
    // 32.
    const slow = later<unknown>();
    server.on('GET hrm/rosterEditor/workableSections/31', slow.promise);
    const overtaken = screen.selectedOpenShiftEmployee('31');
    await screen.selectedOpenShiftEmployee('32');
    slow.resolve([{ id: '11' }]);
    await overtaken;
    expect(screen.canSave()).toBe(false);
    expect(dialogs.shown).toHaveLength(1);
  });

  it('stays open for another try when it is refused, and then leads to the roster', async () => {
    await open();
    // The text 'true' stands for an invalid duration, which is marked on the screen, and the
    // boolean for a refusal with a dialog. The dialogs add up over both rounds, from 0 to 1.
    for (const [body, isInvalid, popups] of [
      [{ hasError: 'true' }, true, 0],
      [{ hasError: true }, false, 1],
    ] as const) {
      server.on(ASSIGNMENT, () => status(400, body));
      await screen.saveAssignedOpenShift(nineToFive, '31');
      expect([screen.isInvalidDuration(), dialogs.shown.length]).toEqual([isInvalid, popups]);
    }
    expect(openRoster).not.toHaveBeenCalled();
    server.on(ASSIGNMENT, null);
    await screen.saveAssignedOpenShift(nineToFive, '31');
    expect(server.requests.at(-1)!.query).toEqual({ employeeId: '31', openShiftId: '1' });
    expect(openRoster).toHaveBeenCalledWith();
  });

  // The pair counts how often the roster was opened and how many dialogs were shown. The gateway
  // timeout leaves open whether the assignment arrived, so the roster read afterwards decides. A
  // shift that is still open there needs another try, even if the employee has one with the same
  // hours.
  it.each<[string, unknown, [number, number]]>([
    ['has the shift', roster([employee('31', 'Ann', [shift('8', '9:00-17:00')])]), [1, 0]],
    ['has another one', roster([employee('31', 'Ann', [shift('8', '9:00-16:00')])]), [1, 1]],
    [
      'has one like it',
      roster([employee('31', 'Ann', [shift('8', '9:00-17:00')])], [nineToFive]),
      [0, 1],
    ],
    ['is unknown to have it', () => status(503), [0, 1]],
  ])(
    'needs another try after a lost answer only while it is open: the employee %s',
    async (_, answer, outcome) => {
      await open();
      server.on(ASSIGNMENT, () => status(504)).on('GET hrm/rosterEditor/roster/7', answer);
      await screen.saveAssignedOpenShift(nineToFive, '31');
      expect([openRoster.mock.calls.length, dialogs.shown.length]).toEqual(outcome);
    },
  );

  it('is theirs in the roster of whoever has gone back to it meanwhile', async () => {
    await open();
    server.on(ASSIGNMENT, null);
    const saving = screen.saveAssignedOpenShift(nineToFive, '31');
    // Leaves while the assignment is under way, which must end in a reload of the week and not in
    // navigation.
    shown.set(false);
    await saving;
    // Saving doesn't wait for that reload, so the call may come a little later.
    await vi.waitFor(() => expect(server.calls).toContain('GET hrm/rosterEditor/roster/7'));
    expect(openRoster).not.toHaveBeenCalled();
  });
});
