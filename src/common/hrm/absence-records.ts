export interface AbsenceType {
  id: string;
  description: string;
  validHourly: boolean;
  validSalaried: boolean;
}

export interface AbsenceRequest {
  id: string;
  /** Some requests come without one. */
  employee?: { id: string; knownAs: string; firstName?: string; lastName?: string } | null;
  startDate: string;
  endDate: string;
  absenceTypeId: string;
  reason: string | null;
  status: 'PENDING' | 'APPROVED' | 'REJECTED';
  /** Withdrawn requests stay in the answers of the service. */
  cancelledByEmployee: boolean;
  /** The manager's note on the answer. */
  approvalMessage: string | null;
}

export interface NewAbsenceRequest {
  startDate: string;
  endDate: string;
  reason: string;
  absenceTypeId: string;
}

export interface AbsenceRequestResponse {
  requestId: string;
  approved: boolean;
  absenceTypeId: string;
  startDate: string;
  endDate: string;
  /** The manager's note. */
  message: string;
}
