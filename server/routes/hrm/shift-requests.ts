/*
 * Lets staff ask to drop a shift or to take one, and lets managers answer them. Requests lie
 * singly in `hrm.shiftRequests` and point to a shift by type and id; they are grouped by shift
 * whenever they are read. A request starts as PENDING, and an answer first makes its change to the
 * roster, if it has one, and then sets the status. `settleRequests` then closes what is still
 * pending about the same shift, and other routes that change the roster can call it too.
 */
import type {
  ClosedShiftRequestGroup,
  RequestedShift,
  RequestedShiftType,
  ShiftRequest,
  ShiftRequestAnswer,
  ShiftRequestGroup,
} from '../../../src/common/hrm/shift-request-records';
import { sectionsOf } from '../../sample/hrm/duties';
import type { OpenShiftRecord, ShiftRequestRecord } from '../../sample/hrm/hrm';
import { shiftText } from '../../sample/hrm/shift-times';
import { today } from '../../sample/hrm/weeks';
import type { Person } from '../../sample/people';
import type { World } from '../../sample/world';
import { Refusal, type Call, type Service } from '../../service';
import { assign, isPublished, known, openUp, reassign, removeShift } from './roster-changes';
import { isKept, isVisible, spanOf } from './shift-answers';
import { managedOutlet, ownStaff } from '../staff-access';
import { sentDay } from '../sent-day';

/**
 * `isDrop` takes everything but CAN_WORK for a wish to drop the shift, so new requests have to be
 * held to this list.
 */
const REQUEST_TYPES = ['CANNOT_WORK', 'PREFER_NOT_WORK', 'CAN_WORK'];

/**
 * The id alone does not name a shift: the type says which of the two lists it is looked up in.
 */
type Asked = Pick<ShiftRequestRecord, 'shiftType' | 'shiftId'>;

/** What staff ask about shifts, and the answers of their managers. */
export function shiftRequestRoutes(service: Service): void {
  // One pending request is enough to bring the whole group, including its answered and cancelled
  // requests. Wishes to drop the shift come before offers to work it.
  service.get('hrm/shiftRequest/pending/:outletId', (call) =>
    requestedShifts(call)
      .filter(({ requests }) => requests.some(isPending))
      .map(({ asked, requests }): ShiftRequestGroup => ({
        ...requestedShift(call.world, asked),
        requests: [
          ...requests.filter(isDrop),
          ...requests.filter((request) => !isDrop(request)),
        ].map((request) => requestAnswer(call.world, request)),
      })),
  );

  service.get('hrm/shiftRequest/closed/:outletId', (call) =>
    requestedShifts(call).flatMap(({ asked, requests }): ClosedShiftRequestGroup[] => {
      // Pending and cancelled requests are left out here, so a shift with nothing else gives no
      // group.
      const closed = requests.filter(
        ({ status }) => status === 'APPROVED' || status === 'REJECTED',
      );
      if (!closed.length) return [];
      // New requests are pushed at the end of the list, so the last match is the latest one.
      // Earlier ones go to `otherRequests`.
      const original = closed.findLast(isDrop);
      const chosen = closed.findLast(
        (request) => !isDrop(request) && request.status === 'APPROVED',
      );
      const answer = (request?: ShiftRequestRecord) =>
        request ? requestAnswer(call.world, request) : null;
      return [
        {
          shiftType: asked.shiftType,
          originalRequest: answer(original),
          otherRequests: closed
            .filter((request) => request !== original && request !== chosen)
            .map((request) => requestAnswer(call.world, request)),
          chosenRequest: answer(chosen),
        },
      ];
    }),
  );

  service.post('hrm/shiftRequest/respond/:id', (call) => {
    const request = knownRequest(call);
    if (call.id('shiftRequestId') !== request.id) throw new Refusal(400, 'Which request?');
    call.id('responderId');
    // The outlet is taken from the shift, not from what was sent, and is checked before the state
    // of the request is told.
    managedOutlet(call, shiftOf(call.world, request).companyId);
    if (!isPending(request)) throw new Refusal(409, 'This request is closed.');
    const answer = answers[call.text('response') as ShiftRequestAnswer];
    if (!answer) throw new Refusal(400, 'There is no such answer.');
    answer(call, request);
  });

  service.get('hrm/shiftRequest/person/:personId', (call) => {
    const { id } = ownStaff(call, call.param('personId'));
    return call.world.hrm.shiftRequests
      .filter(({ requesterId }) => requesterId === id)
      .map((request) => requestAnswer(call.world, request));
  });

  // One that comes twice is kept twice.
  service.post('hrm/shiftRequest/person/:personId', (call) => {
    const person = ownStaff(call, call.param('personId'));
    const { shiftType, shiftId, requestType, requestNote } = call.body;
    if (call.id('requesterId') !== person.id) throw new Refusal(400, 'Who asks?');
    if (!REQUEST_TYPES.includes(requestType)) throw new Refusal(400, 'What is asked?');
    // The record is built before it is known whether it will be kept, because the tests below work
    // on a request.
    const request: ShiftRequestRecord = {
      id: call.world.newId(),
      shiftType,
      shiftId,
      requesterId: person.id,
      requestType,
      status: 'PENDING',
      requesterNote: requestNote || null,
    };
    // A drop has to be about the person's own shift, and an offer about one that `availableShifts`
    // would list. Otherwise nothing is stored and the answer is `success: false`, not an error.
    const isOpen = isDrop(request)
      ? isOwnShift(call.world, request, person)
      : availableShifts(call.world, person).some((asked) => isAbout(asked)(request));
    if (isOpen) call.world.hrm.shiftRequests.push(request);
    return { success: isOpen };
  });

  service.get('hrm/shiftRequest/myAvailableShifts', (call) =>
    availableShifts(call.world, call.person).map((asked) => requestedShift(call.world, asked)),
  );

  service.get('hrm/shiftRequest/shiftDetails/:type/:id', (call) => {
    const shiftType = call.param('type') as RequestedShiftType;
    return requestedShift(call.world, { shiftType, shiftId: call.param('id') });
  });

  service.put('hrm/shiftRequest/:id/cancel', (call) => {
    const request = knownRequest(call);
    ownStaff(call, request.requesterId);
    // An approved request may already have changed the roster, and setting its status back would
    // not undo that.
    if (request.status === 'APPROVED') throw new Refusal(409, 'This request is approved.');
    request.status = 'CANCELLED';
  });
}

type Answer = (call: Call, request: ShiftRequestRecord) => void;

/** What each answer does. Only a shift that has found somebody closes the other requests about it. */
const answers: Record<ShiftRequestAnswer, Answer> = {
  ASSIGN_OPEN_SHIFT(call, request) {
    expectThat(request.shiftType === 'OPEN_SHIFT' && !isDrop(request));
    assign(call, known(call.world.hrm.openShifts, request.shiftId), request.requesterId);
    // This has to come before settling: a request still pending would be treated there as a lost
    // offer and become REJECTED.
    request.status = 'APPROVED';
    settleRequests(call.world, request.shiftType, request.shiftId);
  },
  REASSIGN_SHIFT(call, request) {
    const { shiftRequests, shifts } = call.world.hrm;
    // The request being answered is the offer of the person who takes the shift, not the wish to
    // drop it, and the body has to name it again.
    expectThat(!isDrop(request) && call.body['assigneeShiftRequestId'] === request.id);
    // An offer alone does not take a shift from its owner; a drop of the same shift must still be
    // pending.
    if (!shiftRequests.filter(isAbout(request)).filter(isPending).some(isDrop)) {
      throw new Refusal(409, 'Nobody asks to drop this shift.');
    }
    reassign(call, known(shifts, request.shiftId), request.requesterId);
    request.status = 'APPROVED';
    // If A asks to drop a shift and B and C offer to work it, approving B's offer approves A's
    // drop and rejects C's offer.
    settleRequests(call.world, request.shiftType, request.shiftId);
  },
  CREATE_OPEN_SHIFT(call, request) {
    expectThat(isDrop(request));
    openUp(call, known(call.world.hrm.shifts, request.shiftId));
    request.status = 'APPROVED';
  },
  CANCEL_SHIFT(call, request) {
    expectThat(isDrop(request));
    removeShift(call, known(call.world.hrm.shifts, request.shiftId));
    request.status = 'APPROVED';
  },
  FORCE_WORK(_, request) {
    // The drop is refused and the roster stays as it is. Unlike DECLINE_REQUEST, this does not fit
    // an offer.
    expectThat(isDrop(request));
    request.status = 'REJECTED';
  },
  DECLINE_REQUEST(_, request) {
    request.status = 'REJECTED';
  },
};

function expectThat(fits: boolean): void {
  if (!fits) throw new Refusal(400, 'This is no answer to the request.');
}

/** Once the shift has somebody else, or is gone, nobody has to answer what was asked about it. */
export function settleRequests(
  { hrm }: World,
  shiftType: RequestedShiftType,
  shiftId: string,
): void {
  for (const request of hrm.shiftRequests.filter(isAbout({ shiftType, shiftId }))) {
    // Requests that were answered or cancelled keep their status, among them the one just approved
    // by the caller.
    if (!isPending(request)) continue;
    // Whoever wanted to be rid of the shift has got that, while those who offered to work it can
    // no longer have it.
    request.status = isDrop(request) ? 'APPROVED' : 'REJECTED';
  }
}

/** The shifts of the asked days that somebody has asked about, with their requests. */
function requestedShifts(call: Call): { asked: Asked; requests: ShiftRequestRecord[] }[] {
  const { id: outletId } = managedOutlet(call, call.param('outletId'));
  const [start, end] = [sentDay(call.query('start')), sentDay(call.query('end'))];
  const { shiftRequests } = call.world.hrm;
  // The first request about a shift stands for its group: a later one finds an earlier place than
  // its own and is dropped. This gives one entry for each shift, in the order in which they were
  // first asked about.
  return shiftRequests
    .filter((request, place) => shiftRequests.findIndex(isAbout(request)) === place)
    .filter((request) => {
      // `shiftOf` throws when the record is gone, which would fail the whole list. Deleted shifts
      // therefore have to stay in their list, marked by `deletedTime`.
      const { companyId, shiftDate } = shiftOf(call.world, request);
      return companyId === outletId && start <= shiftDate && shiftDate <= end;
    })
    .map((asked) => ({ asked, requests: shiftRequests.filter(isAbout(asked)) }));
}

/** What somebody may ask to work: open shifts, and those that colleagues ask to drop. */
function availableShifts(world: World, person: Person): Asked[] {
  const { hrm, rosterSections } = world;
  const sectionIds = sectionsOf(person, rosterSections).map(({ id }) => id);
  // Used for open and dropped shifts alike: not deleted, today or later, in one of the person's
  // sections, and already published.
  const fits = (shift: OpenShiftRecord) =>
    isKept(shift) &&
    shift.shiftDate >= today() &&
    sectionIds.includes(shift.rosterSectionId) &&
    isPublished(world, shift);
  // A colleague's shift is on offer only while the wish to drop it is pending; once that is
  // answered or cancelled, the shift leaves this list.
  const dropped = hrm.shifts.filter(
    ({ id, personId }) =>
      personId !== person.id &&
      hrm.shiftRequests
        .filter(isAbout({ shiftType: 'SHIFT', shiftId: id }))
        .some((request) => isDrop(request) && isPending(request)),
  );
  return [
    ...hrm.openShifts.filter(fits).map(({ id }) => asked('OPEN_SHIFT', id)),
    ...dropped.filter(fits).map(({ id }) => asked('SHIFT', id)),
  ];
}

function asked(shiftType: RequestedShiftType, shiftId: string): Asked {
  return { shiftType, shiftId };
}

function isOwnShift({ hrm }: World, { shiftType, shiftId }: Asked, { id }: Person): boolean {
  const shift = hrm.shifts.find((other) => other.id === shiftId);
  // The lookup covers `hrm.shifts` alone, so the type is tested as well. An unknown id gives
  // undefined and ends as false.
  return shiftType === 'SHIFT' && shift?.personId === id && isKept(shift) && isVisible(shift);
}

function requestAnswer(world: World, request: ShiftRequestRecord): ShiftRequest {
  const { requesterId, ...fields } = request;
  // The assertion needs each requester to remain among the people of the world, even after
  // leaving.
  const { id, firstName, lastName } = world.person(requesterId)!.employee;
  const { shiftDate: date, section, job, shiftText } = requestedShift(world, request);
  return {
    ...fields,
    date,
    requesterEmployee: { id, firstName, lastName },
    section,
    job,
    shiftText,
  };
}

function requestedShift(world: World, asked: Asked): RequestedShift {
  const shift = shiftOf(world, asked);
  // Gives null for an id that is null or unknown. That is allowed for a job, whereas the section
  // below is taken to exist.
  const described = (records: { id: string; description: string }[], id: string | null) => {
    const record = records.find((other) => other.id === id);
    return record ? { description: record.description } : null;
  };
  return {
    shiftId: asked.shiftId,
    shiftType: asked.shiftType,
    shiftDate: shift.shiftDate,
    section: described(world.rosterSections, shift.rosterSectionId)!,
    job: described(world.jobs, shift.jobId),
    shiftText: shiftText(spanOf(shift)),
  };
}

/** Also one that has been deleted since. */
function shiftOf({ hrm }: World, { shiftType, shiftId }: Asked): OpenShiftRecord {
  const shifts = shiftType === 'OPEN_SHIFT' ? hrm.openShifts : hrm.shifts;
  const shift = shifts.find(({ id }) => id === shiftId);
  if (!shift) throw new Refusal(404, 'There is no such shift.');
  return shift;
}

function knownRequest(call: Call): ShiftRequestRecord {
  const request = call.world.hrm.shiftRequests.find(({ id }) => id === call.param('id'));
  if (!request) throw new Refusal(404, 'There is no such request.');
  return request;
}

function isAbout({ shiftType, shiftId }: Asked) {
  // Returns a test for `filter`, `some` and `findIndex`. Requests can be passed on both sides,
  // since they carry the two fields themselves.
  return (other: Asked) => other.shiftType === shiftType && other.shiftId === shiftId;
}

function isDrop({ requestType }: ShiftRequestRecord): boolean {
  return requestType !== 'CAN_WORK';
}

function isPending({ status }: ShiftRequestRecord): boolean {
  return status === 'PENDING';
}
