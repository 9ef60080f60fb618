import { inject, Injectable } from '@angular/core';
import type { AbsenceRequest, NewAbsenceRequest } from '../../../../../common/hrm/absence-records';
import { AbsenceService } from '../../../../../common/hrm/absence.service';
import { isRefusal } from '../../../../core/server/send-once';

/**
 * Asks for the absence of a form. The answer to an earlier try may have been lost: what the service has of it is looked
 * for before the request is sent again.
 */
@Injectable()
export class NewAbsence {
  private readonly client = inject(AbsenceService);
  private earlier: NewAbsenceRequest | null = null;

  async request(personId: string, request: NewAbsenceRequest): Promise<void> {
    const stored = this.earlier && (await this.find(personId, this.earlier));
    if (stored && isSame(stored, request)) return;
    if (stored) await this.client.cancelRequest(personId, stored.id);
    this.earlier = request;
    try {
      await this.client.requestAbsence(personId, request);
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
