/*
 * Asks for the clocking exceptions of one outlet on one day, with a limit that the caller sets.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import { slashDate } from '../slash-date';

/** Somebody who did not clock as they should. */
export interface ClockingException {
  name: string;
  error: string;
}

@Injectable({ providedIn: 'root' })
export class RosterReportingService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getClockingExceptions(
    companyId: string,
    date: string,
    maxResults: QueryValue,
  ): Promise<ClockingException[]> {
    // The day is converted by `slashDate` first, so callers pass it in the form which that
    // function takes, not already converted.
    const params = { date: slashDate(date), companyId, maxResults };
    const url = this.api.getUrl('hrm/roster/reporting/clockingExceptionsForDate');
    return this.http.getList(url, { cache: true, params });
  }
}
