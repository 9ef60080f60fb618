/*
 * Exercises rosters, shift requests, absences and the end-of-night confirmation of worked times.
 * Calls go through `send`, on which `statusOf`, `roster`, `shiftsOf` and the request helpers
 * build; it uses the manager's token unless another is passed. The tests change something with one
 * call and then read the roster or the list again to see the effect. Dates are counted from the
 * current day, so the sample data has to have shifts around it.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, it } from 'vitest';
import type { RosterEON, RosterEONShift } from '../src/common/hrm/end-of-night-records';
import type { Roster } from '../src/common/hrm/roster-records';
import type {
  RequestedShiftType,
  ShiftRequestGroup,
  ShiftRequestType,
} from '../src/common/hrm/shift-request-records';
import { HARBOUR, PRAIRIE } from './sample/corporates';
import { ask, server, signIn } from './test-server';

const { quayside } = HARBOUR;
/**
 * Counts in calendar days, also over the end of a month: on 31 January, `day(1)` is 1 February.
 */
const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD');
const today = day(0);
const priya = '3102';
const aisha = '3107';

let token: string;
// The parentheses make this an assignment; a bare brace after the arrow would be the body of the
// function.
beforeEach(async () => ({ token } = await signIn('manager@harbour.test')));

/**
 * The default is evaluated at each call, so it is the token of the latest sign-in and not the one
 * from when the file was loaded.
 */
const send = (call: string, body?: unknown, by = token) => ask(call, { token: by, body });
/**
 * When `by` is left out, undefined is passed on, and `send` falls back to the manager's token.
 */
const statusOf = async (call: string, body?: unknown, by?: string) =>
  (await send(call, body, by)).status;
const roster = async (date = today, outletId = quayside, by = token): Promise<Roster> =>
  (await send(`GET hrm/rosterEditor/roster/${outletId}?date=${date}`, undefined, by)).body;
/**
 * The person has to be in that week's roster. A day without shifts may have no entry at all, which
 * is read as an empty list.
 */
const shiftsOf = async (personId: string, date = today) =>
  (await roster(date)).employees.find(({ id }) => id === personId)!.shifts[date] ?? [];
/**
 * Compares the outlet as well, so that a section of the same description elsewhere is not taken.
 */
const sectionId = (description: string) =>
  server.world.rosterSections.find(
    (section) => section.companyId === quayside && section.description === description,
  )!.id;
/**
 * The shift travels in the query and the body stays empty. `URLSearchParams` escapes the colons of
 * times such as 20:00-2:00.
 */
const addShift = (employeeId: string, shiftText: string, shiftDate = today) => {
  const rosterSectionId = sectionId('Dining Room');
  const query = new URLSearchParams({ employeeId, shiftText, shiftDate, rosterSectionId });
  return send(`POST hrm/rosterEditor/shift/?${query}`, {});
};

it('begins weeks on Monday or Sunday, and proposes the one after the last for a new roster', async () => {
  const { token: american } = await signIn('group@harbour.test', 'harbour', 1);
  const starts = [await roster(), await roster(today, PRAIRIE.downtown, american)].map(
    ({ startDate }) => dayjs(startDate).day(),
  );
  // In `day()` Sunday is 0 and Monday is 1, so the Harbour week begins on Monday and the Prairie
  // week on Sunday.
  expect(starts).toEqual([1, 0]);

  for (const [outletId, by] of [
    [quayside, token],
    [PRAIRIE.downtown, american],
  ]) {
    // A week without a roster still gets an answer, but with null as its id.
    expect((await roster(day(14), outletId, by)).id).toBeNull();
    const next = await send(`GET hrm/rosterEditor/roster/nextNew/${outletId}`, undefined, by);
    // The proposed week has to be the one that holds `day(14)`, or the last expectation of this
    // loop would still find null there.
    const { weekNumber: week, year } = next.body;
    const create = () =>
      statusOf('POST hrm/rosterEditor/roster', { companyId: outletId, week, year }, by);
    expect(await create()).toBe(200);
    // The same week again is a conflict, so a repeated call cannot make a second roster.
    expect(await create()).toBe(409);
    expect((await roster(day(14), outletId, by)).id).not.toBeNull();
  }
});

it('counts what has changed since the last publication', async () => {
  // Gives two counts: shifts modified after the publication, and deleted ones. The second has to
  // come from the server, as a deleted shift is no longer in the list to be compared.
  const unpublished = async () => {
    const { employees, publishTime, unpublishedDeletedShiftsCount } = await roster();
    const shifts = employees.flatMap(({ shifts }) => Object.values(shifts).flat());
    const changed = shifts.filter((shift) => shift!.lastModified > publishTime!);
    return [changed.length, unpublishedDeletedShiftsCount];
  };
  const publish = async (id: string, changesOnly: boolean) =>
    statusOf(`POST hrm/rosterEditor/roster/publish/${id}?changesOnly=${changesOnly}`, {
      changesOnly,
    });
  const { id } = await roster();
  // Publishing first brings both counts to zero, so that what is counted later comes from this
  // test alone.
  expect(await publish(id!, true)).toBe(200);
  expect(await unpublished()).toEqual([0, 0]);

  await addShift(priya, '20:00-2:00');
  const [shift] = await shiftsOf(aisha);
  await send(`DELETE hrm/rosterEditor/shift/${shift.id}`);
  // One shift was added and another deleted, and each shows in its own count.
  expect(await unpublished()).toEqual([1, 1]);

  const { id: nextId } = await roster(day(7));
  // This roster refuses to publish changes only, but takes a full publication. The refused call
  // comes first, while the roster is still as the sample data has it.
  expect(await publish(nextId!, true)).toBe(409);
  expect(await publish(nextId!, false)).toBe(200);
});

it('refuses changes on locked days, by staff, and of impossible length', async () => {
  const { token: waiter } = await signIn('staff@harbour.test');
  const [shift] = await shiftsOf(priya);
  // Tries the same deletion three times: by staff, on a locked day and after unlocking. The one
  // that succeeds has to be last, since it takes the shift away.
  const remove = (by = token) =>
    statusOf(`DELETE hrm/rosterEditor/shift/${shift.id}`, undefined, by);
  expect(await remove(waiter)).toBe(403);
  expect(
    await statusOf(`PUT hrm/rosterEditor/lockDate/${quayside}/${today}`, undefined, waiter),
  ).toBe(403);
  expect(await statusOf(`PUT hrm/rosterEditor/lockDate/${quayside}/${today}`)).toBe(200);
  expect(await remove()).toBe(409);
  expect(await statusOf(`PUT hrm/rosterEditor/unlockDate/${quayside}/${today}`)).toBe(200);
  // The day is unlocked again by now, so it is the times that are refused: start and end are
  // equal. `hasError` is the text "true" here, not a boolean.
  expect(await addShift(priya, '9:00-9:00')).toMatchObject({
    status: 400,
    body: { hasError: 'true' },
  });
  // Nothing but the lock has changed since the 409, so this shows that the lock was its cause.
  expect(await remove()).toBe(200);
});

it('keeps a shift and an open shift with the same id apart', async () => {
  const [{ id }] = await shiftsOf(priya);
  const openIds = async () => (await roster()).openShifts[today]!.map((shift) => shift.id);
  // Makes sure that the sample data does have an open shift with the id of Priya's shift; without
  // it the rest would prove nothing.
  expect(await openIds()).toContain(id);
  await send(`DELETE hrm/rosterEditor/openShift/${id}`);
  expect(await openIds()).not.toContain(id);
  // The deletion went by an id that both shifts have, and must have touched only the open one.
  expect((await shiftsOf(priya)).map((shift) => shift.id)).toContain(id);
});

/**
 * The answer is grouped by shift: each group holds the requests that were made about it.
 */
const pending = async (): Promise<ShiftRequestGroup[]> =>
  (await send(`GET hrm/shiftRequest/pending/${quayside}?start=${today}&end=${today}`)).body;
/**
 * `more` comes last, so it can add fields that only some responses need, such as the assignee's
 * request.
 */
const respond = (shiftRequestId: string, response: string, more = {}) => {
  const answer = { responderId: '3101', shiftRequestId, response, ...more };
  return statusOf(`POST hrm/shiftRequest/respond/${shiftRequestId}`, answer);
};
/**
 * Gives the `success` of the body and not the status, so a refused request shows as false.
 */
const askFor = async (
  requesterId: string,
  shiftId: string,
  requestType: ShiftRequestType,
  shiftType: RequestedShiftType = 'SHIFT',
) => {
  const request = { requesterId, shiftId, shiftType, requestType, requestNote: '' };
  return (await send(`POST hrm/shiftRequest/person/${requesterId}`, request)).body.success;
};

it('gives a shift that somebody asks to drop to a colleague who asks for it', async () => {
  const [{ id: shiftId }] = await shiftsOf(aisha);
  expect(await askFor(priya, shiftId, 'CAN_WORK')).toBe(true);
  const { requests } = (await pending()).find((group) => group.shiftId === shiftId)!;
  // Priya's request was made last and so stands at the end of the group, after any earlier one
  // about the same shift.
  const { id } = requests.at(-1)!;
  // This response does not suit the request. It must leave it unanswered, as the next line still
  // answers the same id.
  expect(await respond(id, 'FORCE_WORK')).toBe(400);
  expect(await respond(id, 'REASSIGN_SHIFT', { assigneeShiftRequestId: id })).toBe(200);
  expect((await shiftsOf(priya)).map((shift) => shift.id)).toContain(shiftId);
  // A request is answered once; a second answer is a conflict, even a different one.
  expect(await respond(id, 'DECLINE_REQUEST')).toBe(409);
  // The shift is Priya's by now, so Aisha can no longer ask to drop it.
  expect(await askFor(aisha, shiftId, 'CANNOT_WORK')).toBe(false);
});

it('closes the other requests about an open shift that has found somebody', async () => {
  // More than one request is needed, or there would be no other one to close.
  const { shiftId, requests } = (await pending()).find(
    (group) => group.shiftType === 'OPEN_SHIFT' && group.requests.length > 1,
  )!;
  const { id } = requests.find(({ status }) => status === 'PENDING')!;
  expect(await respond(id, 'ASSIGN_OPEN_SHIFT')).toBe(200);
  // The whole group is gone, although only one of its requests was answered.
  expect((await pending()).map((group) => group.shiftId)).not.toContain(shiftId);
  expect(await askFor(priya, shiftId, 'CAN_WORK', 'OPEN_SHIFT')).toBe(false);
});

it('opens or deletes a dropped shift, also when its manager does so in the roster', async () => {
  // Compares the type too, because a shift and an open shift can have the same id.
  const isAsked = async (shiftId: string) =>
    (await pending()).find((group) => group.shiftType === 'SHIFT' && group.shiftId === shiftId);
  const openShifts = async () => (await roster()).openShifts[today]!.length;
  const before = await openShifts();

  const [{ id }] = await shiftsOf(priya);
  expect(await askFor(priya, id, 'PREFER_NOT_WORK')).toBe(true);
  const { requests } = (await isAsked(id))!;
  expect(await respond(requests[0].id, 'CREATE_OPEN_SHIFT')).toBe(200);
  // Priya's only shift of the day has left her and become an open one, so her list is empty and
  // the other count is up by one.
  expect([await shiftsOf(priya), await openShifts()]).toEqual([[], before + 1]);

  const [{ id: other }] = await shiftsOf(aisha);
  // Aisha's shift has a request from the start; this has to hold for its disappearance below to
  // mean something.
  expect(await isAsked(other)).toBeDefined();
  await send(`DELETE hrm/rosterEditor/shift/${other}`);
  // Deleting the shift in the roster also settles the request, with no call to respond to it.
  expect(await isAsked(other)).toBeUndefined();
});

it('makes an approved request an absence, which can be removed', async () => {
  const { token: waiter } = await signIn('staff@harbour.test');
  const request = { startDate: today, endDate: day(1), reason: '', absenceTypeId: '78001' };
  const path = `hrm/absences/personRequests/${priya}`;
  // The end lies before the start, which is refused before the valid request is sent.
  expect(await statusOf(`POST ${path}`, { ...request, endDate: day(-1) }, waiter)).toBe(400);
  expect(await statusOf(`POST ${path}`, request, waiter)).toBe(200);
  // Takes the last upcoming request to be the one just made.
  const { id } = (await send(`GET ${path}/upcoming`, undefined, waiter)).body.at(-1);
  // Gives the ids of today's request and of today's absence, each undefined if there is none.
  const absences = async () => {
    const url = `GET hrm/rosterEditor/shifts/person/${priya}?start=${today}&end=${today}`;
    const [days] = (await send(url)).body.employees;
    return [days.absenceRequests[today]?.id, days.absences[today]?.id];
  };
  expect(await absences()).toEqual([id, undefined]);
  const answer = { ...request, requestId: id, approved: true, message: 'Fine' };
  const approve = (by = token) =>
    statusOf(`PUT hrm/absences/absenceRequestResponse/${id}`, answer, by);
  // The calls in the array run one after the other: staff may not approve, the manager may, and a
  // second approval is a conflict.
  expect([await approve(waiter), await approve(), await approve()]).toEqual([403, 200, 409]);
  // The absence takes over the id of its request, which is why the deletion below can use it.
  expect(await absences()).toEqual([id, id]);
  await send(`DELETE hrm/absences/absence/${id}`);
  // Removing the absence takes the request off the roster as well.
  expect(await absences()).toEqual([undefined, undefined]);
});

it('confirms the worked times of a day, also of a shift that nobody had planned', async () => {
  const date = day(-1);
  // The closing time is sent as 23:5, without a leading zero; the server has to read it as 23:05.
  const load = async (): Promise<RosterEON> =>
    (await send(`GET hrm/endOfNight/${quayside}?date=${date}&closingTime=23:5&eonType=FULL`)).body;
  const proposal = (eon: RosterEON, personId: string): RosterEONShift =>
    eon.entries.find(({ person }) => person.id === personId)!.shifts[0];
  const eon = await load();
  expect(eon.closingTime.display24).toBe('23:05');
  // These people cover the four sources of a proposed time. Only where there is none is the text
  // empty and the manager asked to act.
  const proposals = ['3101', priya, '3106', aisha, '3108'].map((id) => {
    const { confirmTimeSource, confirmTime24, requiresAction } = proposal(eon, id);
    return [confirmTimeSource, confirmTime24, requiresAction];
  });
  expect(proposals).toEqual([
    ['ROSTERED', '9:00-17:30', false],
    ['RULES', '11:00-19:00', false],
    ['CLOCKED', '8:31-19:20', false],
    ['NONE', '', true],
    ['RULES', '18:00-1:00', false],
  ]);

  // Picks the first person who may work in some section, as the first section is used below.
  const [{ id: personId, allowedSections }] = eon.notRostered.filter(
    (person) => person.allowedSections.length,
  );
  // Typed loosely on purpose: a dot for a colon, and "pm" after the end only. It must be read as
  // 9:00 AM to 5:30 PM, not as 9 in the evening.
  const query = new URLSearchParams({
    shiftText: '9 - 5.30 pm',
    rosterSectionId: allowedSections[0].id,
  });
  const added = await send(`POST hrm/endOfNight/createMissing/${personId}?${query}`, {});
  const [{ shift, confirmTime12 }] = added.body.entries[0].shifts;
  expect(confirmTime12).toBe('9:00 AM - 5:30 PM');

  // The shift exists only since the call above, so its id has to be taken from that answer.
  const result = { personId, shiftId: shift.id, rosterSectionId: allowedSections[0].id };
  // Gives the body, because a time that cannot be read is reported there, through `saved` and
  // `errors`.
  const save = async (shiftText: string) =>
    (
      await send(`POST hrm/endOfNight/${quayside}`, {
        companyId: quayside,
        date,
        results: [{ ...result, shiftText, breaks: '45', handUsed: true }],
      })
    ).body;
  expect(await save('late')).toMatchObject({ saved: false, errors: [expect.any(String)] });
  expect(await save('9:00 AM - 6:00 PM')).toEqual({ saved: true, errors: [] });
  // Loads the day again to show that the result was kept: 6:00 PM comes back as 18:00, and the
  // breaks sent as the text "45" as a number.
  expect(proposal(await load(), personId)).toMatchObject({
    confirmTime24: '9:00-18:00',
    confirmTimeAutoBreaks: 45,
    shift: { eonConfirmed: true },
  });
});

it('takes the shifts of a department, or those that have begun until closing', async () => {
  const [kitchen] = server.world.departments.filter(({ companyId }) => companyId === quayside);
  // Gives the number of entries, or the messages if loading failed, so both outcomes can be
  // compared in one line.
  const people = async (closingTime: string, eonType: string, eonTypeOption = '') => {
    const query = new URLSearchParams({ date: day(-1), closingTime, eonType, eonTypeOption });
    const { body } = await send(`GET hrm/endOfNight/${quayside}?${query}`);
    return body.hasLoadError ? body.loadErrors : body.entries.length;
  };
  const all = await people('0:30', 'FULL');
  // Closing at 0:30 means the night after the day, not its first half hour: all shifts have begun
  // by then, as many as without a limit.
  expect(await people('0:30', 'TIME')).toBe(all);
  const chefs = await people('9:0', 'DEPARTMENT', kitchen.id);
  expect(chefs).toBeLessThan(all);
  // At 9:00 some of the department's shifts have not begun, so the two conditions together leave
  // fewer than the department alone.
  expect(await people('9:0', 'DEPARTMENT_TIME', kitchen.id)).toBeLessThan(chefs);
  // The department is left out here, and the answer is a single message that mentions it.
  expect(await people('9:0', 'DEPARTMENT')).toEqual([expect.stringContaining('department')]);
});

it('reads typed times and breaks', async () => {
  // Gives "refused", or the times in 24 hours, the breaks and the length in minutes.
  const check = async (path: string, typed: object) => {
    const { body } = await send(`POST hrm/endOfNight/${path}`, { employeeId: priya, ...typed });
    return body.hasError ? 'refused' : [body.times24, body.breaks, body.duration.allMinutes];
  };
  // An end before the start falls on the next day: from 22:00 to 2:00 is 4 hours, 240 minutes.
  expect(await check('validateShift', { shiftText: '10pm-2' })).toEqual(['22:00-2:00', 0, 240]);
  expect(await check('validateShift', { shiftText: '9:00-25:00' })).toBe('refused');
  const times = { shiftText: '9:00-17:30' };
  // From 9:00 to 17:30 is 510 minutes; less the breaks of 45 that leaves 465.
  expect(await check('checkShift', { ...times, breaks: '45' })).toEqual(['9:00-17:30', 45, 465]);
  expect(await check('checkShift', { ...times, breaks: 'half an hour' })).toBe('refused');
});
