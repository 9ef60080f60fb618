import type {
  RequestedShift,
  ShiftRequest,
  ShiftRequestAnswer,
  ShiftRequestResponse,
} from '../../../../common/hrm/shift-request-records';
import { idAs } from '../../../../common/record-json';
import { isPending } from './request-lists';

export interface Answer extends Pick<ShiftRequestResponse, 'assigneeShiftRequestId'> {
  request: ShiftRequest;
  response: ShiftRequestAnswer;
}

type Requests = readonly ShiftRequest[];

export function isDrop({ requestType }: ShiftRequest): boolean {
  return requestType !== 'CAN_WORK';
}

/** Who waits to be taken off the shift. */
export function dropPendingRequest(requests: Requests): ShiftRequest[] {
  return requests.filter((request) => isPending(request) && isDrop(request));
}

/** Who waits to get the shift. */
export function canWorkPendingRequest(requests: Requests): ShiftRequest[] {
  return requests.filter((request) => isPending(request) && !isDrop(request));
}

/** Nobody can take a shift that its owner does not, or no longer, ask to drop. */
export function canBeApproved({ shiftType }: RequestedShift, request: ShiftRequest): boolean {
  return isDrop(request) || shiftType === 'OPEN_SHIFT';
}

/** The owner stays on the shift; who wants it does not get it. */
export function refusal(request: ShiftRequest): Answer {
  return { request, response: isDrop(request) ? 'FORCE_WORK' : 'DECLINE_REQUEST' };
}

export function isRejection({ response }: Answer): boolean {
  return response === 'FORCE_WORK' || response === 'DECLINE_REQUEST';
}

// What the answers to several requests about a shift consist of; nothing while they can't be given.

/** The drop is approved with it. */
export function reassignShift(requests: Requests, chosen: ShiftRequest | undefined): Answer[] {
  if (!chosen || !dropPendingRequest(requests).length) return [];
  return [
    { request: chosen, response: 'REASSIGN_SHIFT', ...idAs('assigneeShiftRequestId', chosen) },
  ];
}

/** Nobody who wants the shift gets it with the drop: they can ask for the open one. */
export function createAnOpenShift(requests: Requests): Answer[] {
  const [drop] = dropPendingRequest(requests);
  if (!drop) return [];
  const candidates = requests.filter((request) => !isDrop(request));
  return [{ request: drop, response: 'CREATE_OPEN_SHIFT' }, ...candidates.map(refusal)];
}

export function assignSelected(chosen: ShiftRequest | undefined): Answer[] {
  return chosen ? [{ request: chosen, response: 'ASSIGN_OPEN_SHIFT' }] : [];
}

/** Withdrawn requests are answered too. */
export function declineAll(requests: Requests): Answer[] {
  return requests.map(refusal);
}
