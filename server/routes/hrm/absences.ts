/*
 * Takes requests for absence through their life: asked for, then cancelled by the person, or
 * approved or rejected by a manager, and deleted once approved. One list, absenceRequests, holds
 * requests and approved absences alike, told apart by status and cancelledByEmployee. Each route
 * first settles whose data it touches, with ownStaff for a person and managedOutlet for an outlet.
 * The lists share requestsOf, which swaps the person's id for a short employee record.
 */
import type { AbsenceRequest } from '../../../src/common/hrm/absence-records';
import type { AbsenceRequestRecord } from '../../sample/hrm/hrm';
import { today } from '../../sample/hrm/weeks';
import type { World } from '../../sample/world';
import { Refusal, type Call, type Service } from '../../service';
import { managedOutlet, ownStaff } from '../staff-access';
import { sentDay } from '../sent-day';

/** What staff ask for when they want to be away, and the absences that their managers approve. */
export function absenceRoutes(service: Service): void {
  service.get('hrm/absences/type/company/:outletId', (call) => {
    call.outlet(call.param('outletId'));
    return call.world.hrm.absenceTypes;
  });

  // Each key of periods becomes the last part of two paths, one for an outlet and one for a
  // person. A further key there adds both routes.
  for (const [period, isOfPeriod] of Object.entries(periods)) {
    service.get(`hrm/absences/companyAbsenceRequests/:outletId/${period}`, (call) =>
      outletRequests(call, call.param('outletId'), isOfPeriod),
    );
    service.get(`hrm/absences/personRequests/:personId/${period}`, (call) =>
      personRequests(call, isOfPeriod),
    );
  }
  service.get('hrm/absences/companyAbsenceRequests', (call) =>
    outletRequests(call, call.query('companyId')),
  );
  service.get('hrm/absences/personRequests/:personId', (call) => personRequests(call));

  // One that comes twice is kept twice.
  service.post('hrm/absences/personRequests/:personId', (call) => {
    const { id: personId } = ownStaff(call, call.param('personId'));
    call.world.hrm.absenceRequests.push({
      id: call.world.newId(),
      personId,
      ...sentAbsence(call),
      reason: call.body['reason'] || null,
      status: 'PENDING',
      cancelledByEmployee: false,
      approvalMessage: null,
    });
  });

  service.put('hrm/absences/employeeAbsenceRequest/:personId/request/:id/cancel', (call) => {
    const { id: personId } = ownStaff(call, call.param('personId'));
    const request = knownRequest(call);
    if (request.personId !== personId) throw new Refusal(403, 'This is not your request.');
    // Cancelling leaves the status at PENDING and sets only the flag, so whoever asks whether a
    // request is still open must look at both, as the manager's answer does.
    if (request.status !== 'PENDING') throw new Refusal(409, 'This request is answered.');
    request.cancelledByEmployee = true;
  });

  service.put('hrm/absences/absenceRequestResponse/:id', (call) => {
    const request = knownRequest(call);
    // The right to answer follows from the outlet the person belongs to now, as the request stores
    // none.
    managedOutlet(call, call.world.person(request.personId)!.employee.companyId);
    if (call.id('requestId') !== request.id) throw new Refusal(400, 'Which request?');
    if (request.status !== 'PENDING' || request.cancelledByEmployee) {
      throw new Refusal(409, 'This request is closed.');
    }
    // The manager may change dates and type while answering, and a rejection needs valid ones as
    // well. sentAbsence runs before anything is assigned, so a refusal there leaves the request as
    // it was. Any value of approved other than true rejects.
    Object.assign(request, sentAbsence(call), {
      status: call.body['approved'] === true ? 'APPROVED' : 'REJECTED',
      approvalMessage: call.body['message'] || null,
    });
  });

  service.delete('hrm/absences/absence/:id', (call) => {
    const absence = knownRequest(call);
    managedOutlet(call, call.world.person(absence.personId)!.employee.companyId);
    if (absence.status !== 'APPROVED') throw new Refusal(404, 'There is no such absence.');
    const { hrm } = call.world;
    // This puts a new array in place of the old one, so a reference to the former list goes stale.
    hrm.absenceRequests = hrm.absenceRequests.filter((other) => other !== absence);
  });
}

/**
 * Only the end counts: an absence that began last week and ends today is still upcoming, and
 * tomorrow it is past. The two tests complement each other, so a request falls into exactly one of
 * them.
 */
const periods = {
  upcoming: ({ endDate }: AbsenceRequestRecord) => endDate >= today(),
  past: ({ endDate }: AbsenceRequestRecord) => endDate < today(),
};

type RequestTest = (request: AbsenceRequestRecord) => boolean;

function outletRequests(call: Call, outletId: string, isOfPeriod: RequestTest = () => true) {
  const { id } = managedOutlet(call, outletId);
  const isStaff = ({ personId }: AbsenceRequestRecord) =>
    call.world.person(personId)!.employee.companyId === id;
  return requestsOf(call.world, (request) => isStaff(request) && isOfPeriod(request));
}

function personRequests(call: Call, isOfPeriod: RequestTest = () => true) {
  const { id } = ownStaff(call, call.param('personId'));
  return requestsOf(call.world, (request) => request.personId === id && isOfPeriod(request));
}

function requestsOf(world: World, isAsked: RequestTest): AbsenceRequest[] {
  // The person must still exist in the world, or reading the employee fails.
  return world.hrm.absenceRequests.filter(isAsked).map(({ personId, ...request }) => {
    const { id, displayName: knownAs, firstName, lastName } = world.person(personId)!.employee;
    return { ...request, employee: { id, knownAs, firstName, lastName } };
  });
}

function sentAbsence(call: Call) {
  const startDate = sentDay(call.body['startDate']);
  const endDate = sentDay(call.body['endDate']);
  // Equal days pass and make an absence of one day.
  if (endDate < startDate) throw new Refusal(400, 'The absence ends before it begins.');
  const absenceTypeId = call.id('absenceTypeId');
  if (!call.world.hrm.absenceTypes.some(({ id }) => id === absenceTypeId)) {
    throw new Refusal(400, 'There is no such type of absence.');
  }
  return { startDate, endDate, absenceTypeId };
}

/**
 * Finds a request of any person in any status, so the caller has to check rights and status
 * itself.
 */
function knownRequest(call: Call): AbsenceRequestRecord {
  const request = call.world.hrm.absenceRequests.find(({ id }) => id === call.param('id'));
  if (!request) throw new Refusal(404, 'There is no such request.');
  return request;
}
