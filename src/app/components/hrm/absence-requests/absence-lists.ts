/*
 * Loads and looks up the absence requests and absence types of the selected outlet. `load` has to
 * run first: until then the lookups find nothing. After an answer it runs again, so that `has` can
 * tell from fresh lists whether the service recorded it.
 */
import { inject, Injectable } from '@angular/core';
import type {
  AbsenceRequest,
  AbsenceRequestResponse,
  AbsenceType,
} from '../../../../common/hrm/absence-records';
import { AbsenceService } from '../../../../common/hrm/absence.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { OutletAbsences } from '../outlet-absences';
import { SchedulingOutlet } from '../scheduling-outlet';

/** The absence requests of the scheduling outlet. */
@Injectable()
export class AbsenceLists {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly absences = inject(AbsenceService);
  private readonly ofOutlet = inject(OutletAbsences);
  private readonly work = inject(ScreenWork);

  /**
   * The same list object that `OutletAbsences` holds, not a copy. Loading it here also changes
   * what its other readers see.
   */
  readonly upcoming = this.ofOutlet.upcoming;
  readonly past = new LoadedList<AbsenceRequest>();
  /** Also those that nobody can choose any more: old requests have them. */
  readonly types = new LoadedList<AbsenceType>();

  async load(): Promise<void> {
    // Read once, so that the key of the lists and the request for their entries name the same
    // outlet even if the selection changes meanwhile.
    const outletId = this.outlet.selectedCompanyId();
    await this.work.cover(() =>
      Promise.all([
        this.ofOutlet.loadUpcoming(),
        this.past.load(outletId, () => this.absences.getCompanyAbsenceRequests(outletId, 'past')),
        this.types.load(outletId, () => this.absences.getCompanyAbsenceTypes(outletId)),
      ]),
    );
  }

  typeOf({ absenceTypeId }: AbsenceRequest): AbsenceType | undefined {
    // Undefined as long as the types are not loaded, and also for a type the outlet's list does
    // not contain.
    return this.types.entries()?.find(({ id }) => id === absenceTypeId);
  }

  /** The service has the manager's answer, as far as is known. */
  has(answer: AbsenceRequestResponse): boolean {
    const status = answer.approved ? 'APPROVED' : 'REJECTED';
    // Both lists are searched, and one that is not loaded counts as empty. The id, status, type
    // and both dates must agree, so an approval with other dates is no match. The message is not
    // compared.
    return [this.upcoming, this.past]
      .flatMap((list) => list.entries() ?? [])
      .some(
        (request) =>
          request.id === answer.requestId &&
          request.status === status &&
          request.absenceTypeId === answer.absenceTypeId &&
          request.startDate === answer.startDate &&
          request.endDate === answer.endDate,
      );
  }
}
