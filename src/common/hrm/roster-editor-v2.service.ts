/*
 * Reads and changes the rosters of outlets: weeks, locks, publication, shifts and open shifts.
 * Addresses come from `url`, and reads that give a list go through `list`, which turns a null
 * answer into an empty one. Rosters and the shifts of persons are also completed by the functions
 * of roster-gaps, so that screens find no missing lists or times. The changes return nothing and
 * no roster is kept here, so a caller must read the roster again to see what a change did.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import { wholeDays, wholeEmployee, wholeRoster } from './roster-gaps';
import type {
  Department,
  EmployeeShifts,
  Job,
  NewOpenShift,
  NewRoster,
  NewShift,
  NextRosterWeek,
  OpenShift,
  Roster,
  RosterDay,
  RosterEmployee,
  RosterSection,
  Shift,
  ShiftChange,
  ShiftReassignment,
  StaffMember,
} from './roster-records';

/** The rosters of the outlets. Days are "yyyy-MM-dd", and any day stands for its week. */
@Injectable({ providedIn: 'root' })
export class RosterEditorV2Service {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** A week without a roster gives one without an id. */
  async getRoster(companyId: string, date: string): Promise<Roster | null> {
    const url = this.url('roster', companyId);
    const { data } = await this.http.get<Roster | null>(url, { params: { date } });
    // A null answer skips `wholeRoster`, which could not take it apart, and reaches the caller as
    // null.
    return data && wholeRoster(data);
  }

  /** The seven days of the week, with their locks. */
  getDays(companyId: string, date: string): Promise<RosterDay[]> {
    return this.list(this.url('days', companyId), { date });
  }

  async isPublished(companyId: string, date: string): Promise<boolean> {
    const url = this.url('roster', companyId, 'isPublished');
    const { data } = await this.http.get<{ success: boolean } | null>(url, { params: { date } });
    // Anything but a literal true, a null answer included, counts as not published.
    return data?.success === true;
  }

  async getNextNewRoster(companyId: string): Promise<NextRosterWeek | null> {
    // "nextNew" stands before the outlet here, while `getRoster` and `isPublished` have the outlet
    // right after "roster".
    const url = this.url('roster', 'nextNew', companyId);
    return (await this.http.get<NextRosterWeek | null>(url)).data;
  }

  async createRoster(roster: NewRoster): Promise<void> {
    await this.http.post(this.url('roster'), roster);
  }

  async publishRoster(rosterId: string, changesOnly: boolean): Promise<void> {
    const url = this.url('roster', 'publish', rosterId);
    // The flag is sent twice, in the body and in the query, with the same value.
    await this.http.post(url, { changesOnly }, { params: { changesOnly } });
  }

  async lockDate(companyId: string, date: string): Promise<void> {
    await this.http.put(this.url('lockDate', companyId, date), undefined);
  }

  async unlockDate(companyId: string, date: string): Promise<void> {
    await this.http.put(this.url('unlockDate', companyId, date), undefined);
  }

  async getDepartmentSectionMap(companyId: string): Promise<Department[]> {
    const map = await this.list<Department>(this.url('departmentSectionMap', companyId));
    // Copies each department rather than changing the answer, and gives one without sections an
    // empty list to loop over.
    return map.map((one) => ({ ...one, rosterSections: one.rosterSections ?? [] }));
  }

  /** The sections that the person may work in. */
  getWorkableSections(personId: string): Promise<RosterSection[]> {
    return this.list(this.url('workableSections', personId));
  }

  getWorkableJobs(personId: string): Promise<Job[]> {
    return this.list(this.url('workableJobs', personId));
  }

  /** Those who are told about a publication, if they have an e-mail address. */
  getOutletStaff(companyId: string): Promise<StaffMember[]> {
    // This address lies outside the prefix that `url` adds, so it is built directly; `list` takes
    // any finished address.
    return this.list(this.api.getUrl('HRMServicesManager/outlet/staff/'), { companyId });
  }

  async addShift(shift: NewShift): Promise<void> {
    // The empty segment makes the path end in a slash: "shift" and "" join to "shift/". The fields
    // of the shift travel in the query, and the body is an empty object.
    await this.http.post(this.url('shift', ''), {}, { params: { ...shift } });
  }

  async assignOpenShift(openShiftId: string, employeeId: string): Promise<void> {
    const params = { employeeId, openShiftId };
    // Posts to the same path as `addShift`. What differs is the query, which names an existing
    // open shift instead of describing a new one by text and day.
    await this.http.post(this.url('shift', ''), {}, { params });
  }

  async updateShift(shiftId: string, change: ShiftChange): Promise<void> {
    // As with a new shift, the change travels in the query; the PUT itself has no body.
    await this.http.put(this.url('shift', shiftId), undefined, { params: { ...change } });
  }

  async reassignShift(reassignment: ShiftReassignment): Promise<void> {
    await this.http.post(this.url('shift', 'reassign'), reassignment);
  }

  /** The superseded editor sends the shift along. */
  async deleteShift(shiftId: string, shift?: Shift): Promise<void> {
    // Without `shift` the body is undefined; the id in the path names what to delete.
    await this.http.delete(this.url('shift', shiftId), { body: shift });
  }

  /** The shift loses its person and becomes an open one. */
  async convertToOpenShift(shiftId: string): Promise<void> {
    await this.http.put(this.url('openShift', 'convert', shiftId), undefined);
  }

  async addOpenShift(openShift: NewOpenShift): Promise<void> {
    await this.http.post(this.url('openShift'), openShift);
  }

  async deleteOpenShift(openShiftId: string, openShift?: OpenShift): Promise<void> {
    await this.http.delete(this.url('openShift', openShiftId), { body: openShift });
  }

  /** The published shifts of the person whose login token the request carries. */
  async getMyShifts(start: string, end: string): Promise<RosterEmployee | null> {
    const url = this.url('shifts', 'myShifts');
    const params = { start, end };
    const { data } = await this.http.get<{ employees?: RosterEmployee[] } | null>(url, { params });
    // The answer wraps the person in a list, of which the first entry is taken. A null answer, a
    // missing list and an empty one all give null.
    const employee = data?.employees?.[0];
    return employee ? wholeEmployee(employee) : null;
  }

  /** Everything that stands on the person's days; `start` and `end` are among them. */
  async getEmployeeShifts(
    personId: string,
    { start, end, date }: { start?: string; end?: string; date?: string },
  ): Promise<EmployeeShifts> {
    const url = this.url('shifts', 'person', personId);
    const params = { start, end, date };
    const { data } = await this.http.get<EmployeeShifts | null>(url, { params });
    // Spreading null adds nothing, so a null answer still gives an object, with an empty
    // `employees`. `wholeDays` is used because these records also hold loaned shifts, unavailable
    // days and absence requests, which `wholeEmployee` does not fill.
    return { ...data, employees: (data?.employees ?? []).map(wholeDays) };
  }

  private async list<T>(url: string, params?: Record<string, QueryValue>): Promise<T[]> {
    // Only a null or undefined answer is replaced. The rows are returned as they came, so a method
    // whose rows may have gaps has to fill them itself.
    return (await this.http.get<T[] | null>(url, { params })).data ?? [];
  }

  private url(...segments: string[]): string {
    // Encoding comes before the join, so a slash inside an id cannot split the path. Empty
    // segments are kept, which the shift calls rely on.
    return this.api.getUrl(['hrm/rosterEditor', ...segments.map(encodeURIComponent)].join('/'));
  }
}
