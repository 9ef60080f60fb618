import { computed, inject, Injectable } from '@angular/core';
import type { AbsenceRequest } from '../../../common/hrm/absence-records';
import { AbsenceService } from '../../../common/hrm/absence.service';
import { LoadedList } from '../../core/async/loaded-list';
import { SchedulingOutlet } from './scheduling-outlet';

/** The coming absences of the scheduling outlet's staff: the roster counts those that wait for an answer. */
@Injectable({ providedIn: 'root' })
export class OutletAbsences {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly absences = inject(AbsenceService);

  /** Requests in every state, withdrawn ones included. */
  readonly upcoming = new LoadedList<AbsenceRequest>();
  readonly rosterEditorNumberOfAbsences = computed(() => {
    const ids = pendingAbsences(this.upcoming.entries() ?? []).map(({ id }) => id);
    // Without an id, nobody can answer.
    return new Set(ids.filter(Boolean)).size;
  });

  /** False when they could not be loaded. */
  loadUpcoming(): Promise<boolean> {
    const outletId = this.outlet.selectedCompanyId();
    return this.upcoming.load(outletId, () =>
      this.absences.getCompanyAbsenceRequests(outletId, 'upcoming'),
    );
  }
}

function pendingAbsences(requests: readonly AbsenceRequest[]): AbsenceRequest[] {
  return requests.filter(
    ({ status, cancelledByEmployee }) => status === 'PENDING' && !cancelledByEmployee,
  );
}
