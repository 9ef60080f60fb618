/*
 * Loads the worked times of a business day, adds shifts that were not rostered and submits the
 * confirmed results. Loaded and added entries both pass through `wholeEntry`, so they have the
 * same shape and can stand in one list. Nothing but the departments is asked for with caching, and
 * whoever calls must hold on to the loaded document.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type {
  AddedMissingShift,
  EndOfNightQuery,
  EndOfNightSaved,
  MissingShift,
  RosterEON,
  RosterEONEntry,
  WSRosterEONResult,
} from './end-of-night-records';
import { wholeShift } from './roster-gaps';
import type { Department } from './roster-records';

/** After closing, a manager confirms the times that were worked. */
@Injectable({ providedIn: 'root' })
export class EndOfNightService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Read once for each outlet. */
  async loadDepartments(companyId: string): Promise<Department[]> {
    const url = this.api.getUrl(
      `hrm/rosterEditor/departmentSectionMap/${encodeURIComponent(companyId)}`,
    );
    return (await this.http.get<Department[] | null>(url, { cache: true })).data ?? [];
  }

  async loadEon(companyId: string, query: EndOfNightQuery): Promise<RosterEON> {
    const url = this.url(companyId);
    const document = await this.http.getRecord<RosterEON>(url, { params: { ...query } });
    // The defaults follow the spread, so they win over a null in the document. A missing closing
    // time becomes the one asked for: a query with "23:00" gives `display24` "23:00".
    return {
      ...document,
      company: document.company ?? { name: '' },
      closingTime: document.closingTime ?? { display24: query.closingTime },
      entries: (document.entries ?? []).map(wholeEntry),
      notRostered: document.notRostered ?? [],
    };
  }

  /** Adds a shift that was worked but not rostered. */
  async addMissingShift({
    employee,
    shiftText,
    section,
  }: MissingShift): Promise<AddedMissingShift | null> {
    // The id is encoded and appended apart, because `url` takes one segment and would turn the
    // slash between them into "%2F".
    const url = `${this.url('createMissing')}/${encodeURIComponent(employee.id)}`;
    const params = { shiftText, rosterSectionId: section.id };
    const { data } = await this.http.post<AddedMissingShift | null>(url, {}, { params });
    // A null answer is passed on as null, so callers must check for it before they read
    // `hasError`.
    return data && { ...data, entries: (data.entries ?? []).map(wholeEntry) };
  }

  async submitEON(companyId: string, results: WSRosterEONResult): Promise<EndOfNightSaved | null> {
    return (await this.http.post<EndOfNightSaved | null>(this.url(companyId), results)).data;
  }

  private url(segment: string): string {
    return this.api.getUrl(`hrm/endOfNight/${encodeURIComponent(segment)}`);
  }
}

/** What an older record lacks is empty. */
function wholeEntry(entry: RosterEONEntry): RosterEONEntry {
  // A null or absent `shift` stays so, as it marks times without a rostered shift; `&&` stops
  // before `wholeShift` would take it apart. No day is passed, so a shift that lacks its date gets
  // an empty one.
  return {
    ...entry,
    allowedSections: entry.allowedSections ?? [],
    shifts: (entry.shifts ?? []).map((one) => ({
      ...one,
      shift: one.shift && wholeShift(one.shift),
      matchedEvents: one.matchedEvents ?? [],
    })),
  };
}
