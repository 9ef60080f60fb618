import type {
  ShiftRequest,
  ShiftRequestGroup,
  ShiftRequestStatus,
} from '../common/hrm/shift-request-records';
import { MONDAY } from './roster';

const shift = {
  section: { description: 'Dining Room' },
  job: null,
  shiftText: { time24Hr: '9:00-17:00', time12Hr: '9:00 AM - 5:00 PM', toClose: false },
};

/** Somebody, named by the id of the request, wants shift 1. */
export function pickup(
  id: string,
  status: ShiftRequestStatus = 'PENDING',
  more: Partial<ShiftRequest> = {},
): ShiftRequest {
  return {
    ...shift,
    id,
    shiftId: '1',
    shiftType: 'SHIFT',
    requestType: 'CAN_WORK',
    status,
    date: MONDAY,
    requesterEmployee: { id: `3${id}`, firstName: `Ann${id}`, lastName: 'Lee' },
    requesterNote: null,
    ...more,
  };
}

export function drop(id: string, status?: ShiftRequestStatus): ShiftRequest {
  return pickup(id, status, { requestType: 'CANNOT_WORK' });
}

export function shiftRequests(
  requests: ShiftRequest[],
  more: Partial<ShiftRequestGroup> = {},
): ShiftRequestGroup {
  return { ...shift, shiftId: '1', shiftType: 'SHIFT', shiftDate: MONDAY, requests, ...more };
}
