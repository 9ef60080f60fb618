/*
 * Runs the own schedule screen against a fake server, with today fixed on Tuesday, 2027-03-02. The
 * setup before each test registers answers for a normal week; a test registers a call again to
 * replace its answer, before or after it opens the screen. The requests on shifts are read from a
 * shared variable at every call, so a test can change what the next load sees. The tests then look
 * at the text of the page, the popups and the calls that were sent.
 */
import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import type { Shift } from '../../../../common/hrm/roster-records';
import type { ShiftRequest } from '../../../../common/hrm/shift-request-records';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, status } from '../../../../testing/fake-server';
import { employee, MONDAY, shift } from '../../../../testing/roster';
import { drop, pickup, shiftRequests } from '../../../../testing/shift-requests';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { movedByDays } from '../roster-dates';
import { EmployeeRosterShiftsCtrl } from './employee-schedule.ctrl';

const TUESDAY = '2027-03-02';
/**
 * The 7 in these paths is the current outlet that the fake platform stores below.
 */
const [DAYS, PUBLISHED] = ['days/7', 'roster/7/isPublished'].map(
  (it) => `GET hrm/rosterEditor/${it}`,
);
const NOT_LOADED = "Oops, Couldn't load Shift Data! Something went wrong with server";
const SHIFTS = 'GET hrm/rosterEditor/shifts/myShifts';
/**
 * Reading and sending share one path and differ in the method alone; 31 is the stored person.
 */
const [REQUESTS, SEND] = ['GET', 'POST'].map((method) => `${method} hrm/shiftRequest/person/31`);

describe('the own schedule', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let fixture: ComponentFixture<EmployeeRosterShiftsCtrl>;
  let page: HTMLElement;
  let requests: ShiftRequest[];

  // The first load asks with today's date, a Tuesday, and gets the week from its Monday. Other
  // dates are taken as the first day of their week: 2027-03-08 yields the 8th to the 14th.
  const week = ({ query }: SentRequest) =>
    Array.from({ length: 7 }, (_, day) => ({
      date: movedByDays(query['date'] === TUESDAY ? MONDAY : query['date'], day),
    }));
  // The later spread wins, so a test can replace the id or any other field of the shift.
  const onDay = (shiftDate: string, more: Partial<Shift> = {}) =>
    shift('1', '9:00-17:00', { shiftDate, ...more });

  beforeEach(() => {
    requests = [];
    const open = shiftRequests([], { shiftType: 'OPEN_SHIFT' });
    // One own shift lies before today and one on it, which gives the tests a past shift and one
    // that can still be dropped.
    server = new FakeServer()
      .on(DAYS, week)
      .on(PUBLISHED, { success: true })
      .on(SHIFTS, {
        // The service sends some ids as numbers.
        employees: [
          employee(31 as never, 'Ann', [
            onDay(MONDAY, { id: '2' }),
            onDay(TUESDAY, { id: 1 as never }),
          ]),
        ],
      })
      .on(REQUESTS, () => requests)
      .on('GET hrm/shiftRequest/myAvailableShifts', [open, { ...open, shiftId: '9' }])
      .on('GET hrm/shiftRequest/shiftDetails/OPEN_SHIFT/1', open);
    // The state service is an empty object, so a test that navigated would fail here.
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        fakePlatform({ settings: { currentPersonId: '31', currentCompanyId: '7' } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: {} },
        { provide: CURRENT_SCREEN, useValue: { shown: signal(true) } },
      ],
    });
    // The clock is fixed before any component exists, so code that reads the day while it is being
    // constructed sees Tuesday too.
    vi.spyOn(TestBed.inject(Clock), 'today').mockReturnValue(TUESDAY);
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
  });

  // No router runs in these tests, so the entry into the screen, which starts the loading, is
  // called by hand.
  async function open() {
    fixture = TestBed.createComponent(EmployeeRosterShiftsCtrl);
    page = fixture.nativeElement as HTMLElement;
    fixture.componentInstance.afterEnter();
    await loaded();
  }
  // The loading indicator has to end first and the view to settle after it; otherwise the page
  // could still show the former state.
  const loaded = async () => {
    await vi.waitFor(() => expect(dialogs.loading()).toBe(false));
    await fixture.whenStable();
  };
  // Undefined when no such icon is on the page, which the tests use to show that an action is not
  // offered.
  const button = (icon: string) =>
    page.querySelector(`[name="${icon}"]`)?.closest<HTMLElement>('ion-item-option, ion-button');
  const tap = async (icon: string) => {
    button(icon)!.click();
    await loaded();
  };
  // Runs of white space become one space, so line breaks in the templates do not matter to the
  // expected text.
  const text = () => page.textContent.replace(/\s+/g, ' ');
  const said = () => dialogs.shown.map((popup) => popup.text ?? popup.title);
  const sentTo = (call: string) =>
    server.requests.filter(({ method, path }) => `${method} ${path}` === call);

  it('shows the service’s week, and then others, whose failure leaves no shifts of another one', async () => {
    await open();
    expect(text()).toContain('03/01/2027 - 03/07/2027');
    expect(text()).toContain('1 shifts available');
    expect(page.querySelectorAll('shift-row')).toHaveLength(2);

    // From here the shifts fail while the days still load: the dates must move on, and the rows of
    // the first week must not stay under them.
    server.on(SHIFTS, () => status(503));
    await tap('chevron-forward');
    expect(text()).toContain('03/08/2027 - 03/14/2027');
    expect(sentTo(SHIFTS).at(-1)!.query).toEqual({ start: '2027-03-08', end: '2027-03-14' });
    expect(text()).toContain('Your shifts could not be loaded');
    expect(page.querySelector('shift-row')).toBeNull();
    expect(said()).toEqual([NOT_LOADED]);

    // A 404 for the days counts as a roster that does not exist yet and gets its own message,
    // unlike the 503 above. The slice skips the popup of the step before.
    server.on(DAYS, () => status(404)).on(PUBLISHED, { success: false });
    await tap('chevron-forward');
    expect(text()).toContain('No shifts scheduled for this Roster Week.');
    expect(said().slice(1)).toEqual(['Roster is not created yet!']);
  });

  it('asks for the present week again while none is known', async () => {
    server.on(DAYS, () => status(503));
    await open();
    expect(said()).toEqual([NOT_LOADED]);
    server.on(DAYS, week);
    // No week is known from which to step back, so the tap has to ask for the present one instead
    // of the one before it.
    await tap('chevron-back');
    expect(text()).toContain('03/01/2027 - 03/07/2027');
  });

  it('shows its dates though it is not known whether the week is published', async () => {
    server.on(PUBLISHED, () => status(503));
    await open();
    expect(said()).toEqual([NOT_LOADED]);
    expect(text()).toContain('03/01/2027 - 03/07/2027');
    expect(text()).toContain('Your shifts could not be loaded');
    // The available shifts are loaded apart from the week, so they appear although the publication
    // is unknown.
    await vi.waitFor(() => expect(text()).toContain('1 shifts available'));
  });

  it('shows the own shifts when the available ones are not known, and counts those once they are', async () => {
    server.on(REQUESTS, () => status(503));
    await open();
    await vi.waitFor(() => expect(text()).toContain('available shifts could not be loaded'));
    // A failed load must not look like a count of zero.
    expect(text()).not.toContain('0 shifts available');
    expect(page.querySelectorAll('shift-row')).toHaveLength(2);
    server.on(REQUESTS, []);
    page.querySelector<HTMLElement>('not-loaded ion-button')!.click();
    await vi.waitFor(() => expect(text()).toContain('1 shifts available'));
  });

  it('drops what was on its way for the former outlet', async () => {
    // This answer is held back until the test resolves it, after the outlet has changed.
    const late = later<unknown>();
    server.on(SHIFTS, late.promise);
    fixture = TestBed.createComponent(EmployeeRosterShiftsCtrl);
    page = fixture.nativeElement as HTMLElement;
    fixture.componentInstance.afterEnter();
    // The call for the shifts must be under way before the outlet changes, or there would be no
    // late answer to drop.
    await vi.waitFor(() => expect(server.calls).toContain(SHIFTS));
    // The week of outlet 8 begins on a Sunday, so the dates on the page also tell whose week is
    // shown.
    const sunday = Array.from({ length: 7 }, (_, day) => ({
      date: movedByDays('2027-02-28', day),
    }));
    server
      .on('GET hrm/rosterEditor/days/8', sunday)
      .on('GET hrm/rosterEditor/roster/8/isPublished', { success: false });
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await vi.waitFor(() => expect(text()).toContain('No shifts scheduled'));
    // Tuesday lies in the new week as well, from 02/28 to 03/06. The shift would therefore show if
    // the late answer were taken over, and the dates alone could not keep it out.
    late.resolve({ employees: [employee('31', 'Ann', [onDay(TUESDAY)])] });
    await loaded();
    expect(text()).toContain('02/28/2027 - 03/06/2027');
    expect(page.querySelector('shift-row')).toBeNull();
  });

  it('offers to drop the shifts from today on, and sends a request once though its answer is lost', async () => {
    await open();
    // Monday is before today, so its row has the information button in place of the one for
    // dropping.
    expect(
      button('information-circle-outline')!.closest('ion-item-sliding')!.textContent,
    ).toContain('Monday');
    // The second answer is for another try after the failed one.
    dialogs.answers['Drop Shift Request'] = ['Cannot Work', 'Cannot Work'];
    // The request is stored and the call still ends in 504, which is what a lost answer looks like
    // from the app. The next load of the requests finds it.
    server.on(SEND, () => {
      requests = [drop('7')];
      return status(504);
    });
    await tap('thumbs-down-outline');
    await vi.waitFor(() => expect(said()).toContain('Request Sent'));
    expect(said().filter((it) => it === 'POST failed!')).toHaveLength(1);
    // One body in the list means that the request was not sent twice. Both ids are numbers, in the
    // form in which the service gave them.
    expect(sentTo(SEND).map(({ body }) => body)).toEqual([
      {
        requesterId: 31,
        shiftId: 1,
        shiftType: 'SHIFT',
        requestType: 'CANNOT_WORK',
        requestNote: '',
      },
    ]);
    await vi.waitFor(() => expect(text()).toContain('Drop Pending'));
    // Monday's shift is past and Tuesday's now has a pending request, so no row is left that
    // offers dropping.
    expect(button('thumbs-down-outline')).toBeUndefined();
  });

  it('says when the requests on a shift are closed', async () => {
    await open();
    // The call itself succeeds and the refusal is in its body, so it has to be told from a failed
    // call.
    server.on(SEND, { success: false });
    dialogs.answers['Drop Shift Request'] = ['Prefer Not to Work'];
    await tap('thumbs-down-outline');
    await vi.waitFor(() => expect(said()).toContain('Requests on that shift already closed'));
  });

  it('marks the open shift that was asked for, not the own one with its id', async () => {
    // The open shift and the own one on Tuesday share an id, so matching by id without the shift
    // type would mark the wrong row.
    requests = [pickup('8', 'PENDING', { shiftType: 'OPEN_SHIFT' })];
    await open();
    // The list of available shifts begins folded, and its rows are not on the page until the
    // heading is tapped.
    page.querySelector<HTMLElement>('folding-list.available button')!.click();
    await loaded();
    expect(text()).toContain('Request Pending');
    expect(text()).not.toContain('Drop Pending');
  });
});
