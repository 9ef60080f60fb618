/*
 * Holds two lists for the selected outlet and day, the requests still waiting and the closed ones,
 * and looks up the status of a single request in them. load has to run again when the outlet or
 * the day changes; statusOf only reads what the lists hold at that moment.
 */
import { inject, Injectable } from '@angular/core';
import type {
  ClosedShiftRequestGroup,
  ShiftRequest,
  ShiftRequestGroup,
  ShiftRequestStatus,
} from '../../../../common/hrm/shift-request-records';
import { ShiftRequestService } from '../../../../common/hrm/shift-request.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { RosterWeek } from '../roster-week';
import { SchedulingOutlet } from '../scheduling-outlet';

/** What staff ask about the shifts of the roster's selected day. */
@Injectable()
export class DayRequests {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly week = inject(RosterWeek);
  private readonly requests = inject(ShiftRequestService);
  private readonly dialogs = inject(Dialogs);

  readonly pending = new LoadedList<ShiftRequestGroup>();
  readonly closed = new LoadedList<ClosedShiftRequestGroup>();

  async load(): Promise<void> {
    const [outletId, date] = [this.outlet.selectedCompanyId(), this.week.selectedDate()];
    // Ties the entries of both lists to the outlet and day they were asked for.
    const owner = `${outletId} ${date}`;
    const hideLoading = this.dialogs.showLoading();
    await Promise.all([
      this.pending.load(owner, () => this.requests.getPending(outletId, date, date)),
      this.closed.load(owner, () => this.requests.getClosed(outletId, date, date)),
    ]);
    hideLoading();
  }

  /** As far as is known; nothing of one that was withdrawn last. */
  statusOf({ id }: ShiftRequest): ShiftRequestStatus | undefined {
    const closed = (this.closed.entries() ?? []).flatMap(
      ({ originalRequest, otherRequests, chosenRequest }) => [
        originalRequest,
        ...otherRequests,
        chosenRequest,
      ],
    );
    const pending = (this.pending.entries() ?? []).flatMap(({ requests }) => requests);
    // Closed requests come first, so they win if a request is in both lists. A group may lack a
    // chosen request, hence the optional access.
    return [...closed, ...pending].find((request) => request?.id === id)?.status;
  }
}
