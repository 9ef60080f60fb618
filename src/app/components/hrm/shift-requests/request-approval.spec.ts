/*
 * Plays a manager's answers against a fake server and checks which writes go out, in what order,
 * and what the manager is told. Before each test a new server is set up with empty lists and
 * answers that succeed; a test then replaces single routes to make a step fail. The popups and the
 * absence question are replaced too, so no screen is needed. Most tests go through
 * `RequestApproval`, others call `AnswerSending` or `DayRequests` directly.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../common/api.service';
import { withTextIds } from '../../../../common/record-json';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../testing/fake-server';
import { MONDAY } from '../../../../testing/roster';
import { drop, pickup, shiftRequests } from '../../../../testing/shift-requests';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { RosterWeek } from '../roster-week';
import { SchedulingOutlet } from '../scheduling-outlet';
import { type AbsenceAction, AbsenceQuestion } from './absence-question';
import { AnswerSending } from './answer-sending';
import { createAnOpenShift } from './answers';
import { DayRequests } from './day-requests';
import { RequestApproval } from './request-approval';

const PENDING = 'GET hrm/shiftRequest/pending/7';
const CLOSED = 'GET hrm/shiftRequest/closed/7';
const REMOVAL = 'DELETE hrm/absences/absence/9';
const answerTo = (id: string) => `POST hrm/shiftRequest/respond/${id}`;

describe('the answers to staff', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  // What the replaced question answers. It is read when the question is asked, not when the
  // providers are set up, so a test can set it just before it approves.
  let action: AbsenceAction;

  const openShift = { shiftType: 'OPEN_SHIFT' } as const;
  // The service sends some ids as numbers.
  const asked = withTextIds(shiftRequests([pickup('2', 'PENDING', { id: 2 as never })], openShift));
  const approve = () => TestBed.inject(RequestApproval).approve(asked, asked.requests[0]);
  // What changes something at the server, in the order sent, so that a deletion before its
  // approval would show.
  const writes = () => server.calls.filter((call) => !call.startsWith('GET'));
  // A popup that has only markup is told by its title, as with "Request Approved".
  const said = () => dialogs.shown.map(({ title, text }) => text ?? title);
  const down = () => status(503);

  beforeEach(() => {
    // Whoever asks is absent on the very day of the request, so an approval always meets the
    // absence question here unless the roster fails.
    const absences = { [MONDAY]: { id: 9 } };
    server = new FakeServer()
      .on(PENDING, [])
      .on(CLOSED, [])
      .on('GET hrm/rosterEditor/shifts/person/32', {
        employees: [{ shifts: {}, absences, unavailable: {} }],
      });
    for (const id of ['1', '2', '3', '4']) server.on(answerTo(id), null);
    const allowedCompanies = [{ id: 7, companyName: 'Quay' }];
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        fakePlatform({
          settings: { currentPersonId: '40' },
          secrets: { userInfo: JSON.stringify({ allowedCompanies }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: AbsenceQuestion, useValue: { ask: () => Promise.resolve(action) } },
        AnswerSending,
        DayRequests,
        RequestApproval,
        ScreenWork,
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(SchedulingOutlet).choose('7');
    TestBed.inject(RosterWeek).selectedDate.set(MONDAY);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
  });

  it('remove an absence once the request is approved, and say when that fails', async () => {
    action = 'remove absence';
    // The deletion fails as well, but the first try must not get that far: an approval that fails
    // leaves the absence alone.
    server.on(answerTo('2'), down).on(REMOVAL, down);
    await approve();
    expect([writes(), said()]).toEqual([[answerTo('2')], ['POST failed!']]);

    server.on(answerTo('2'), null);
    await approve();
    // The first entry is the failed answer of the first try.
    expect(writes().slice(1)).toEqual([answerTo('2'), REMOVAL]);
    // The last POST is the one that succeeded. The id was turned into text for the app and has to
    // go back as the number 2.
    expect(server.requests.findLast(({ method }) => method === 'POST')!.body).toEqual({
      responderId: '40',
      shiftRequestId: 2,
      response: 'ASSIGN_OPEN_SHIFT',
      assigneeShiftRequestId: 2,
    });
    // The popup at 0 is the failure of the first try. This one still reports an approval, because
    // only the step after it went wrong.
    expect(dialogs.shown[1].title).toBe('Request Approved');
    expect(dialogs.shown[1].markup).toContain('The absence could not be removed.');
  });

  it.each<[AbsenceAction, string, string]>([
    ['reject', 'DECLINE_REQUEST', 'Request is rejected'],
    ['', 'ASSIGN_OPEN_SHIFT', 'Request Approved'],
  ])('follow the decision about an absence: "%s"', async (decision, response, title) => {
    action = decision;
    await approve();
    expect(server.requests.find(({ method }) => method === 'POST')!.body).toMatchObject({
      response,
    });
    expect([writes(), said()]).toEqual([[answerTo('2')], [title]]);
  });

  it('are not given by a question that closes because somebody else takes the tablet', async () => {
    // A screen with its own `ScreenWork`, which can end while the rest of the test goes on.
    const screen = createEnvironmentInjector(
      [RequestApproval, ScreenWork, AnswerSending],
      TestBed.inject(EnvironmentInjector),
    );
    const question = TestBed.inject(AbsenceQuestion);
    vi.spyOn(question, 'ask').mockImplementation(async () => {
      // The screen ends while the question is open. The empty answer would otherwise mean
      // "approve", so only the check for an ended screen keeps the POST back.
      screen.destroy();
      return '';
    });
    await screen.get(RequestApproval).approve(asked, asked.requests[0]);
    expect(writes()).toEqual([]);
  });

  it('are not given while the roster of who asks is unknown', async () => {
    server.on('GET hrm/rosterEditor/shifts/person/32', down);
    await approve();
    expect(writes()).toEqual([]);
    expect(said()).toEqual(['The roster of this employee could not be read. Please try again.']);
  });

  it('refuse nobody before the drop is approved, and name who is still to be refused', async () => {
    const requests = [drop('1'), pickup('2'), pickup('3'), pickup('4')];
    const send = () => TestBed.inject(AnswerSending).send(createAnOpenShift(requests));
    server.on(answerTo('1'), down);
    // The drop goes first, and its failure stops the three refusals.
    expect(await send()).toBe(false);
    expect(writes()).toEqual([answerTo('1')]);

    // The third has withdrawn the request.
    server.on(answerTo('1'), null).on(answerTo('3'), down).on(answerTo('4'), down);
    // What the server holds after the second try: the refusal of 2 got through, 3 has no need of
    // one, and 4 still waits. So only 4 is named, although the answers to both 3 and 4 failed.
    const left = [drop('1', 'APPROVED'), pickup('3', 'CANCELLED'), pickup('4')];
    server.on(PENDING, [shiftRequests(left)]);
    expect(await send()).toBe(false);
    expect(said()).toEqual([
      'POST failed!',
      'The drop is approved, but these requests could not be declined:\nAnn4 Lee',
    ]);

    // Now 4 waits no longer either. Nobody is left to refuse, and the whole counts as done.
    server.on(PENDING, [shiftRequests(left.slice(0, 2))]);
    expect(await send()).toBe(true);
  });

  // After a 504 the lists decide whether the answer arrived. A 409 is a refusal by the server, so
  // an approval found afterwards is not taken for this manager's own.
  it.each([
    ['only its answer was lost', 504, 'APPROVED', 'Request Approved'],
    ['it never arrived', 504, 'PENDING', 'POST failed!'],
    ['the request was withdrawn', 409, 'CANCELLED', 'POST failed!'],
    ['a colleague has approved it', 409, 'APPROVED', 'POST failed!'],
  ] as const)('tell what became of an approval when %s', async (_, code, state, title) => {
    action = '';
    const group = { ...openShift, originalRequest: null, chosenRequest: null };
    // A withdrawn request is in neither list, a waiting one in the first, an approved one in the
    // second.
    server
      .on(answerTo('2'), () => status(code))
      .on(PENDING, state === 'PENDING' ? [asked] : [])
      .on(CLOSED, state === 'APPROVED' ? [{ ...group, otherRequests: [pickup('2', state)] }] : []);
    await approve();
    expect(said()).toEqual([title]);
  });

  it('show in the roster of whoever has gone back to it meanwhile', async () => {
    // The screen ends while the answer is under way. The answer still counts, so the roster has to
    // be read again.
    server.on(answerTo('2'), () => {
      vi.spyOn(TestBed.inject(ScreenWork), 'isOver', 'get').mockReturnValue(true);
      return null;
    });
    await TestBed.inject(RequestApproval).refuse(asked.requests[0]);
    expect(server.calls).toContain('GET hrm/rosterEditor/roster/7');
  });

  it('do not call a request rejected that nobody could reject any more', async () => {
    // Both lists are empty here, so nothing shows that the request was rejected, and no popup may
    // say so.
    server.on(answerTo('2'), () => status(409));
    await TestBed.inject(RequestApproval).refuse(asked.requests[0]);
    expect(said()).toEqual(['POST failed!']);
  });

  it('leave nothing of another day when its requests cannot be loaded', async () => {
    const requests = TestBed.inject(DayRequests);
    server.on(PENDING, [asked]);
    await requests.load();
    expect(requests.pending.entries()).toHaveLength(1);
    server.on(PENDING, down);
    // The second load is for another day. Keeping the entry of Monday would show it under the
    // wrong date, so the list has to be null and marked as failed.
    TestBed.inject(RosterWeek).selectedDate.set('2027-03-02');
    await requests.load();
    expect([requests.pending.entries(), requests.pending.failed()]).toEqual([null, true]);
  });
});
