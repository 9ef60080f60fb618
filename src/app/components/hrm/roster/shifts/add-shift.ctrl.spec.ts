/*
 * Drives the add-shift form with real week, API and saving code on top of a fake server, while the
 * roster screen and the outlet are stubs. Each test starts with Ann (31) and section 11 chosen,
 * where 31 may work in section 11 and 32 in section 12. The tests then look at which requests were
 * sent and whether the roster was opened, above all when taps, answers and navigation overlap.
 */
import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, later } from '../../../../../testing/fake-server';
import { employee, MONDAY, roster, shift } from '../../../../../testing/roster';
import { onScreen } from '../../../../../testing/on-screen';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { EventBus } from '../../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { RosterScreen } from '../../roster-screen';
import { RosterWeek } from '../../roster-week';
import { SchedulingOutlet } from '../../scheduling-outlet';
import { AddShiftCtrl } from './add-shift.ctrl';

const ADD = 'POST hrm/rosterEditor/shift/';

describe('a new shift', () => {
  let server: FakeServer;
  let fixture: ComponentFixture<AddShiftCtrl>;
  const openRoster = vi.fn();
  const shown = signal(true);

  // Sets the answers for one employee: a single workable section and no jobs. A later call for the
  // same employee replaces them.
  const mayWork = (personId: string, sectionId: string) =>
    server
      .on(`GET hrm/rosterEditor/workableSections/${personId}`, [
        { id: sectionId, description: `No ${sectionId}` },
      ])
      .on(`GET hrm/rosterEditor/workableJobs/${personId}`, []);
  // Finds the field by the start of its label and raises the event that Ionic raises on a choice,
  // then waits until the form has settled.
  const choose = async (label: string, value: string) => {
    const fields = [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-select')];
    fields
      .find((one) => one.label?.startsWith(label))!
      .dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await fixture.whenStable();
  };
  // The button stands in the frame's title bar.
  const save = () =>
    (fixture.componentInstance as unknown as { saveNewShift(): Promise<void> }).saveNewShift();
  // Reads alone are left out, so what remains are the attempts to add something.
  const sent = () => server.requests.filter(({ method }) => method === 'POST');

  beforeEach(async () => {
    // The mock is shared by all the tests, so its calls and its answer are set anew each time.
    openRoster.mockReset().mockResolvedValue(undefined);
    shown.set(true);
    server = new FakeServer()
      .on('GET hrm/rosterEditor/days/7', [{ date: MONDAY, locked: false }])
      .on(
        'GET hrm/rosterEditor/roster/7',
        roster([employee('31', 'Ann', []), employee('32', 'Bob', [])]),
      )
      .on(ADD, null);
    mayWork('31', '11');
    mayWork('32', '12');
    TestBed.configureTestingModule({
      providers: [
        onScreen,
        provideIonicAngular({ animated: false }),
        server.provider,
        fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: RosterScreen, useValue: { open: openRoster } },
        {
          provide: SchedulingOutlet,
          useValue: { selectedCompanyId: () => '7', choose: () => undefined },
        },
        { provide: CURRENT_SCREEN, useValue: { shown } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(RosterWeek).selectedDate.set(MONDAY);
    fixture = TestBed.createComponent(AddShiftCtrl);
    // The constructor has started loading the week, and the employees are there only once that is
    // done.
    await vi.waitFor(() => expect(TestBed.inject(Dialogs).loading()).toBe(false));
    // The employee comes first: a section is stored with the choice for whoever is selected at
    // that moment, and the open shift has a choice of its own.
    await choose('Employee', '31');
    await choose('Section', '11');
  });

  it('is added once by a double tap, and shown in the roster', async () => {
    // The second call starts before the first has an answer. The first has raised the overlay by
    // then, so the second finds the dialogs busy and returns.
    await Promise.all([save(), save()]);
    // The times are the form's defaults: 09:00 and 17:30 become 9:00-17:30.
    expect(sent().map(({ query }) => query)).toEqual([
      { employeeId: '31', shiftText: '9:00-17:30', shiftDate: MONDAY, rosterSectionId: '11' },
    ]);
    expect(openRoster.mock.calls).toEqual([[MONDAY]]);
  });

  it('leaves alone what an earlier try, without an answer, has left in another outlet', async () => {
    // The request fails without any answer from the server, so the form cannot know whether the
    // shift was added.
    server.on(ADD, () => Promise.reject(new Error('lost')));
    await save();
    // Clears the employee, so the next save adds an open shift.
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await vi.waitFor(() => expect(TestBed.inject(Dialogs).loading()).toBe(false));
    server.on('POST hrm/rosterEditor/openShift', null).on(
      'GET hrm/rosterEditor/roster/7',
      // As if it had arrived.
      roster([employee('31', 'Ann', [shift('9', '9:00-17:30')])]),
    );
    await save();
    // Nothing was sent beyond the two additions: the shift 9, which looks like the earlier try,
    // was neither changed nor deleted.
    expect(server.calls.filter((call) => !call.startsWith('GET'))).toEqual([
      ADD,
      'POST hrm/rosterEditor/openShift',
    ]);
  });

  it('takes no section to another employee who may not work there', async () => {
    // Section 11 is still stored as the choice, but it is not in the list of 32, so it does not
    // count as chosen.
    await choose('Employee', '32');
    await save();
    expect(sent()[0].query).not.toHaveProperty('rosterSectionId');
  });

  it('keeps what is chosen for another employee whose lists are late', async () => {
    const late = later<unknown>();
    server.on('GET hrm/rosterEditor/workableSections/32', late.promise);
    // The section chosen for Ann is kept, and whether it holds for 32 is open until the lists
    // arrive.
    await choose('Employee', '32');
    const saving = save();
    // The save is already waiting for the lists when they fail, so it ends without sending the
    // shift.
    late.reject(new Error('lost'));
    await saving;
    expect(sent()).toEqual([]);

    // Now the lists allow section 11. The earlier choice was kept through the failure, so the
    // second save sends it without being chosen again.
    mayWork('32', '11');
    await save();
    expect(sent()[0].query).toMatchObject({ employeeId: '32', rosterSectionId: '11' });
  });

  it('is in the roster of whoever has gone back to it meanwhile', async () => {
    const answer = later<unknown>();
    server.on(ADD, answer.promise);
    const saving = save();
    // The manager leaves the form while the shift is being saved.
    shown.set(false);
    await vi.waitFor(() => expect(sent()).toHaveLength(1));
    answer.resolve(null);
    await saving;
    // The last request is a read: the week is loaded again, so that the roster in view gets the
    // new shift. Opening it once more would disturb whoever is already there.
    await vi.waitFor(() => expect(server.calls.at(-1)).toMatch(/^GET /));
    expect(openRoster).not.toHaveBeenCalled();
  });
});
