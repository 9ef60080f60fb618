import { inject, Injectable } from '@angular/core';
import type { AbsenceRequest, NewAbsenceRequest } from '../../../common/hrm/absence-records';
import { AbsenceService } from '../../../common/hrm/absence.service';
import { isRefusal } from '../../core/server/refusal';

/** A request of the form that may have come through, though nobody has said so. */
interface Try {
  personId: string;
  request: NewAbsenceRequest;
  /** What the person had asked for before, never taken for this try, however alike. */
  before: readonly AbsenceRequest[];
}

/**
 * Asks for the absence of a form, for oneself or for somebody else. The answer to an earlier try may have been lost:
 * what the service has of it is looked for before the request is sent again.
 */
@Injectable()
export class NewAbsence {
  private readonly client = inject(AbsenceService);
  private earlier: Try | null = null;
  private underWay: Promise<unknown> = Promise.resolve();

  /** The headers are those that the request alone carries. */
  request(
    personId: string,
    request: NewAbsenceRequest,
    headers?: Record<string, string>,
  ): Promise<void> {
    const next = () => this.send(personId, request, headers);
    // The second one of a double tap finds what the first has sent.
    const sending = this.underWay.then(next, next);
    this.underWay = sending;
    return sending;
  }

  private async send(
    personId: string,
    request: NewAbsenceRequest,
    headers?: Record<string, string>,
  ): Promise<void> {
    const { earlier } = this;
    const stored = earlier && (await this.find(earlier));
    if (stored && earlier.personId === personId && isSame(stored, request)) return;
    if (stored) await this.client.cancelRequest(earlier.personId, stored.id);
    const before = await this.knownOf(personId);
    this.earlier = before && { personId, request, before };
    await this.client.requestAbsence(personId, request, headers);
  }

  private async find({ personId, request, before }: Try): Promise<AbsenceRequest | undefined> {
    const requests = await this.requestsOf(personId);
    return requests.find(
      (stored) =>
        stored.status === 'PENDING' &&
        !stored.cancelledByEmployee &&
        isSame(stored, request) &&
        !before.some(({ id }) => id === stored.id),
    );
  }

  /** Null when the service does not tell: that keeps nobody from asking. */
  private async knownOf(personId: string): Promise<AbsenceRequest[] | null> {
    try {
      return await this.requestsOf(personId);
    } catch (failure) {
      if (isRefusal(failure)) return null;
      throw failure;
    }
  }

  private async requestsOf(personId: string): Promise<AbsenceRequest[]> {
    const requests = await Promise.all([
      this.client.getPersonRequests(personId, 'upcoming'),
      this.client.getPersonRequests(personId, 'past'),
    ]);
    return requests.flat();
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
