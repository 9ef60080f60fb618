import { inject, Injectable } from '@angular/core';
import type { AbsenceRequest, NewAbsenceRequest } from '../../../common/hrm/absence-records';
import { AbsenceService } from '../../../common/hrm/absence.service';
import { isRefusal } from '../../core/server/send-once';

/**
 * Asks for the absence of a form, for oneself or for somebody else. The answer to an earlier try may have been lost:
 * what the service has of it is looked for before the request is sent again.
 */
@Injectable()
export class NewAbsence {
  private readonly client = inject(AbsenceService);
  private earlier: { personId: string; request: NewAbsenceRequest } | null = null;

  /** The headers are those that the request alone carries. */
  async request(
    personId: string,
    request: NewAbsenceRequest,
    headers?: Record<string, string>,
  ): Promise<void> {
    const { earlier } = this;
    const stored = earlier && (await this.find(earlier.personId, earlier.request));
    if (stored && earlier.personId === personId && isSame(stored, request)) return;
    if (stored) await this.client.cancelRequest(earlier.personId, stored.id);
    this.earlier = { personId, request };
    try {
      await this.client.requestAbsence(personId, request, headers);
    } catch (failure) {
      // Then one that is the same was there before.
      if (isRefusal(failure)) this.earlier = null;
      throw failure;
    }
  }

  private async find(
    personId: string,
    earlier: NewAbsenceRequest,
  ): Promise<AbsenceRequest | undefined> {
    const requests = await Promise.all([
      this.client.getPersonRequests(personId, 'upcoming'),
      this.client.getPersonRequests(personId, 'past'),
    ]);
    return requests
      .flat()
      .find(
        (stored) =>
          stored.status === 'PENDING' && !stored.cancelledByEmployee && isSame(stored, earlier),
      );
  }
}

function isSame(stored: AbsenceRequest, request: NewAbsenceRequest): boolean {
  return (
    stored.startDate === request.startDate &&
    stored.endDate === request.endDate &&
    stored.absenceTypeId === request.absenceTypeId &&
    (stored.reason ?? '').trim() === request.reason.trim()
  );
}
