import type { ShiftText } from './roster-records';

export type RequestedShiftType = 'SHIFT' | 'OPEN_SHIFT';

/** The first two ask to drop an own shift, the last one to work an open shift or one that a colleague asked to drop. */
export type ShiftRequestType = 'CANNOT_WORK' | 'PREFER_NOT_WORK' | 'CAN_WORK';

export type ShiftRequestStatus = 'PENDING' | 'APPROVED' | 'REJECTED' | 'CANCELLED';

export type ShiftRequestAnswer =
  /** Gives the open shift to who asked for it. */
  | 'ASSIGN_OPEN_SHIFT'
  /** Approves the drop; the shift goes to who asked for it. */
  | 'REASSIGN_SHIFT'
  /** Approves the drop; the shift becomes an open one. */
  | 'CREATE_OPEN_SHIFT'
  /** Approves the drop; the shift is deleted. */
  | 'CANCEL_SHIFT'
  /** Refuses the drop. */
  | 'FORCE_WORK'
  | 'DECLINE_REQUEST';

export interface ShiftRequest {
  id: string;
  /** Of a shift or of an open shift, as `shiftType` says. */
  shiftId: string;
  shiftType: RequestedShiftType;
  requestType: ShiftRequestType;
  status: ShiftRequestStatus;
  date: string;
  requesterEmployee: { id: string; firstName: string; lastName: string };
  requesterNote: string | null;
  section: { description: string };
  job: { description: string } | null;
  shiftText: ShiftText;
}

/** A shift or open shift that people ask about. */
export interface RequestedShift {
  shiftId: string;
  shiftType: RequestedShiftType;
  shiftDate: string;
  section: { description: string };
  job: { description: string } | null;
  shiftText: ShiftText;
}

export interface ShiftRequestGroup extends RequestedShift {
  requests: ShiftRequest[];
}

export interface ClosedShiftRequestGroup {
  shiftType: RequestedShiftType;
  originalRequest: ShiftRequest | null;
  otherRequests: ShiftRequest[];
  chosenRequest: ShiftRequest | null;
}

export interface ShiftRequestResponse {
  /** The manager who answers. */
  responderId: string;
  shiftRequestId: string;
  response: ShiftRequestAnswer;
  /** The request whose person gets the shift. */
  assigneeShiftRequestId?: string;
}

export interface NewShiftRequest {
  requesterId: string;
  shiftId: string;
  shiftType: RequestedShiftType;
  requestType: ShiftRequestType;
  requestNote: string;
}

export interface ShiftRequestCancellation {
  shiftRequestId: string;
  note: string;
}
