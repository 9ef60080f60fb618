/*
 * Reads staff absences and sends requests, answers, cancellations and deletions to the server.
 * Each public method builds its address with `url`; the reads then go through `list`, so their
 * callers get an array even when the answer holds none. The writes resolve to nothing, so a caller
 * sees their effect only by reading again. No records are kept here between calls.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import type {
  AbsenceRequest,
  AbsenceRequestResponse,
  AbsenceType,
  NewAbsenceRequest,
} from './absence-records';

/** An absence that ends today or later is upcoming. */
export type AbsencePeriod = 'upcoming' | 'past';

/** The absences of staff, and what they ask for. */
@Injectable({ providedIn: 'root' })
export class AbsenceService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getCompanyAbsenceTypes(companyId: string): Promise<AbsenceType[]> {
    return this.list(this.url('type', 'company', companyId));
  }

  getCompanyAbsenceRequests(companyId: string, period: AbsencePeriod): Promise<AbsenceRequest[]> {
    return this.list(this.url('companyAbsenceRequests', companyId, period));
  }

  getPersonRequests(personId: string, period: AbsencePeriod): Promise<AbsenceRequest[]> {
    return this.list(this.url('personRequests', personId, period));
  }

  /** Past and coming ones. */
  getAllCompanyRequests(companyId: string): Promise<AbsenceRequest[]> {
    // The outlet goes into the query here, whereas the call with a period has it in the path.
    return this.list(this.url('companyAbsenceRequests'), { companyId });
  }

  /** Past and coming ones. */
  getAllPersonRequests(personId: string): Promise<AbsenceRequest[]> {
    return this.list(this.url('personRequests', personId));
  }

  async respond(response: AbsenceRequestResponse): Promise<void> {
    await this.http.put(this.url('absenceRequestResponse', response.requestId), response);
  }

  /** Removes an approved absence. */
  async deleteAbsence(absenceId: string): Promise<void> {
    await this.http.delete(this.url('absence', absenceId));
  }

  async requestAbsence(
    personId: string,
    request: NewAbsenceRequest,
    headers?: Record<string, string>,
  ): Promise<void> {
    await this.http.post(this.url('personRequests', personId), request, { headers });
  }

  async cancelRequest(personId: string, requestId: string): Promise<void> {
    const url = this.url('employeeAbsenceRequest', personId, 'request', requestId, 'cancel');
    // The path already names the person, the request and the action, so the PUT has no body.
    await this.http.put(url, undefined);
  }

  /** An answer that is no list counts as an empty one. */
  private async list<T>(url: string, params?: Record<string, QueryValue>): Promise<T[]> {
    const { data } = await this.http.get<unknown>(url, { params });
    // Null, an object or text would break a caller's loop. The items are not checked: the cast
    // only informs the compiler.
    return Array.isArray(data) ? (data as T[]) : [];
  }

  private url(...segments: string[]): string {
    // Each segment is encoded before the join, so an id "a/b" stays one segment, "a%2Fb". The
    // prefix is left out because its own slash must survive.
    return this.api.getUrl(['hrm/absences', ...segments.map(encodeURIComponent)].join('/'));
  }
}
