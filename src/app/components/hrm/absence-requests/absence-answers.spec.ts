/*
 * Checks how the answer to an absence request travels from the open form to the server and on to
 * the roster. The real `AbsenceAnswers`, `AbsenceLists` and `ScreenWork` run against a
 * `FakeServer`, while the dialogs and the question about shifts are replaced. Each test opens a
 * form, perhaps changes it or the server's replies, answers, and then compares the requests sent,
 * the form and the messages. The variable `action` stands for the manager's choice about the
 * shifts and has to be set before `acceptAbsence` runs.
 */
import { TestBed } from '@angular/core/testing';
import type { AbsenceRequest } from '../../../../common/hrm/absence-records';
import { ApiService } from '../../../../common/api.service';
import { withTextIds } from '../../../../common/record-json';
import { fakePlatform } from '../../../../testing/fake-platform';
import {
  FakeServer,
  later,
  type SentRequest,
  settled,
  status,
} from '../../../../testing/fake-server';
import { onScreen } from '../../../../testing/on-screen';
import { MONDAY, shift } from '../../../../testing/roster';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { SchedulingOutlet } from '../scheduling-outlet';
import { AbsenceAnswers } from './absence-answers';
import { AbsenceLists } from './absence-lists';
import { type ShiftsAction, ShiftsQuestion } from './shifts-question';

const TUESDAY = '2027-03-02';
const ANSWER = 'PUT hrm/absences/absenceRequestResponse/9';
const EMPLOYEE = 'GET hrm/employees/31';
const SHIFTS = 'GET hrm/rosterEditor/shifts/person/31';
const UPCOMING = 'GET hrm/absences/companyAbsenceRequests/7/upcoming';
const convert = (id: string) => `PUT hrm/rosterEditor/openShift/convert/${id}`;
const remove = (id: string) => `DELETE hrm/rosterEditor/shift/${id}`;

/**
 * The ids are written as numbers here and become text, as the code under test compares them. The
 * bodies sent to the server are expected to hold numbers again, such as `requestId: 9`.
 */
const request = withTextIds({
  id: 9,
  employee: { id: 31, knownAs: 'Ann' },
  startDate: MONDAY,
  endDate: TUESDAY,
  absenceTypeId: 5,
  reason: 'Wedding',
  status: 'PENDING',
  cancelledByEmployee: false,
  approvalMessage: null,
}) as unknown as AbsenceRequest;

describe('the answer to an absence request', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let answers: AbsenceAnswers;
  let action: ShiftsAction | '' | null;

  const down = () => status(503);
  // Reads are left out because the lists are loaded again after an answer. What remains is in the
  // order it was sent, which the tests rely on to see that the answer goes before the shifts.
  const writes = () => server.calls.filter((call) => !call.startsWith('GET'));
  const said = () => dialogs.shown.map(({ text }) => text);
  const types = () => answers.form()!.types.map(({ description }) => description);
  // Shifts are keyed by their date with one in each list, so a second shift on the same date would
  // replace the first.
  const rostered = (...shifts: ReturnType<typeof shift>[]) => ({
    employees: [
      {
        shifts: Object.fromEntries(shifts.map((one) => [one.shiftDate, [one]])),
        loanedShifts: {},
        absenceRequests: { [MONDAY]: {}, [TUESDAY]: {} },
      },
    ],
  });
  // One shift on each day of the request, so that moving a date of the form by a day leaves
  // exactly one of them inside.
  const [first, second] = [
    shift('1', '9:00-17:00'),
    shift('2', '18:00-23:00', { shiftDate: TUESDAY, section: { name: 'Bar' } }),
  ];

  beforeEach(async () => {
    action = null;
    const type = { validHourly: true, validSalaried: true };
    server = new FakeServer()
      .on(EMPLOYEE, { payType: { code: '1003002' } })
      .on('GET hrm/absences/type/company/7', [
        { ...type, id: 5, description: 'Sabbatical', validHourly: false },
        { ...type, id: 6, description: 'Holiday' },
      ])
      .on(UPCOMING, [request])
      .on('GET hrm/absences/companyAbsenceRequests/7/past', [])
      .on(SHIFTS, rostered(first, second))
      .on(ANSWER, null);
    for (const { id } of [first, second]) server.on(convert(id), null).on(remove(id), null);
    const allowedCompanies = [{ id: 7, companyName: 'Quay' }];
    TestBed.configureTestingModule({
      providers: [
        onScreen,
        server.provider,
        fakePlatform({ secrets: { userInfo: JSON.stringify({ allowedCompanies }) } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: ShiftsQuestion, useValue: { ask: () => Promise.resolve(action) } },
        AbsenceAnswers,
        AbsenceLists,
        ScreenWork,
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(SchedulingOutlet).choose('7');
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    answers = TestBed.inject(AbsenceAnswers);
    // The form takes the request's own type from these lists, so they have to be loaded before a
    // test opens one.
    await TestBed.inject(AbsenceLists).load();
  });

  it.each([
    ['open shifts', [ANSWER, convert('1'), convert('2')]],
    ['delete shifts', [ANSWER, remove('1'), remove('2')]],
    ['keep shifts', [ANSWER]],
    ['', []],
  ] as const)('approves the absence, then does with all its shifts: "%s"', async (chosen, sent) => {
    // The empty choice sends nothing and still closes the form, whereas 'keep shifts' sends the
    // answer alone.
    action = chosen;
    await answers.showAcceptAbsenceModal(request);
    await answers.acceptAbsence();
    expect([writes(), answers.form(), said()]).toEqual([sent, null, []]);
  });

  it('leaves the roster alone, and the form open, until the absence is approved', async () => {
    action = 'delete shifts';
    await answers.showAcceptAbsenceModal(request);
    // With the start moved to Tuesday, Monday's shift '1' falls outside the absence. Only shift
    // '2' may be deleted later.
    answers.change({ absenceTypeId: '6', startDate: TUESDAY, message: 'Enjoy!' });
    // The form disappears while the answer is under way and the answer then fails. What was
    // written must come back, so the message is checked below.
    server.on(ANSWER, () => {
      answers.form.set(null); // Closed with the phone's back button.
      return down();
    });
    await answers.acceptAbsence();
    expect(said()).toEqual(['Failed to accept absence request!']);
    expect(answers.form()!.message).toBe('Enjoy!');

    server.on(ANSWER, null);
    await answers.acceptAbsence();
    // The first answer failed and touched no shift. The second arrived, and only then was shift
    // '2' deleted.
    expect(writes()).toEqual([ANSWER, ANSWER, remove('2')]);
    expect(server.requests.findLast(({ method }) => method === 'PUT')!.body).toEqual({
      requestId: 9,
      approved: true,
      absenceTypeId: 6,
      startDate: TUESDAY,
      endDate: TUESDAY,
      message: 'Enjoy!',
    });
  });

  it('shows in the roster of whoever has gone back to it meanwhile', async () => {
    server.on(ANSWER, () => {
      // The screen counts as left only from the moment the answer reaches the server, so the form
      // can still be opened and sent as usual.
      vi.spyOn(TestBed.inject(ScreenWork), 'isOver', 'get').mockReturnValue(true);
      return null;
    });
    answers.rejectAbsenceRequestModal(request);
    await answers.rejectAbsence();
    expect(server.calls).toContain('GET hrm/rosterEditor/roster/7');
  });

  it('goes on after an approval whose confirmation was lost', async () => {
    action = 'open shifts';
    await answers.showAcceptAbsenceModal(request);
    // The server replies with a failure, yet from then on lists the request as approved with the
    // same type and dates. Loading the lists again must reveal this, so the shifts are opened
    // without a second answer.
    server.on(ANSWER, () => {
      server.on(UPCOMING, [{ ...request, status: 'APPROVED' }]);
      return down();
    });
    await answers.acceptAbsence();
    expect([writes(), answers.form()]).toEqual([[ANSWER, convert('1'), convert('2')], null]);
  });

  it('names each shift that is still there', async () => {
    action = 'open shifts';
    // The form has to read both shifts before the replies change below, otherwise it would know of
    // shift '2' only.
    await answers.showAcceptAbsenceModal(request);
    // The first was opened all the same.
    server.on(convert('1'), down).on(convert('2'), down).on(SHIFTS, rostered(second));
    await answers.acceptAbsence();
    // Both conversions report a failure, but the roster now holds only shift '2'. Shift '1'
    // therefore counts as done and goes unmentioned.
    expect(said()).toEqual([
      'The absence is approved, but these shifts could not be set to open:\n\n' +
        '03/02/2027\nBar, 18:00 - 23:00',
    ]);
    expect(answers.form()).toBeNull();
  });

  it('is sent once, however often it is tapped', async () => {
    const slow = later<null>();
    server.on(ANSWER, slow.promise);
    answers.rejectAbsenceRequestModal(request);
    // Both taps happen before the server has replied. The second finds the first still busy and
    // ends without a request.
    const taps = [answers.rejectAbsence(), answers.rejectAbsence()];
    // Gives the first answer time to reach the server before its reply is released.
    await settled();
    slow.resolve(null);
    await Promise.all(taps);
    expect(writes()).toEqual([ANSWER]);
  });

  it('becomes a refusal of the dates as they stand', async () => {
    action = 'reject';
    await answers.showAcceptAbsenceModal(request);
    // Monday remains in the absence, so there is still a shift to ask about and the choice
    // 'reject' can be made.
    answers.change({ endDate: MONDAY, message: 'Enjoy!' });
    await answers.acceptAbsence();
    // Choosing 'reject' only turns the form into a refusal. Nothing is sent until `rejectAbsence`
    // is called.
    expect(writes()).toEqual([]);
    // The shortened end date stays, but the message written for an approval is gone.
    server.on(ANSWER, ({ body }: SentRequest) => {
      expect(body).toEqual({
        requestId: 9,
        approved: false,
        absenceTypeId: 5,
        startDate: MONDAY,
        endDate: MONDAY,
        message: '',
      });
      return null;
    });
    await answers.rejectAbsence();
    expect([writes(), answers.form(), said()]).toEqual([[ANSWER], null, []]);
  });

  it('offers what the employee may take, and what was asked for', async () => {
    await answers.showAcceptAbsenceModal(request);
    expect(types()).toEqual(['Sabbatical', 'Holiday']);
    // Without an employee there is nobody to read choices or shifts for, so only the type of the
    // request itself is offered.
    await answers.showAcceptAbsenceModal({ ...request, employee: null });
    expect([types(), answers.form()!.shifts]).toEqual([['Sabbatical'], []]);
  });

  // Either read failing is enough: no form opens, and one message tells of it.
  it.each([EMPLOYEE, SHIFTS])('is not begun without %s', async (read) => {
    server.on(read, down);
    await answers.showAcceptAbsenceModal(request);
    expect(answers.form()).toBeNull();
    expect(said()).toHaveLength(1);
  });
});
