/*
 * Carries shift requests between staff, managers and the server: staff create and cancel them,
 * managers read and answer them. Reads of several records go through `list` and then
 * `wholeRequest`, which fills a missing shift text or section; for groups this happens on the
 * group and on the requests inside it. No requests are kept here, so lists must be read again
 * after an answer or a cancellation.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import { wholeRequest } from './roster-gaps';
import type {
  ClosedShiftRequestGroup,
  NewShiftRequest,
  RequestedShift,
  RequestedShiftType,
  ShiftRequest,
  ShiftRequestCancellation,
  ShiftRequestGroup,
  ShiftRequestResponse,
} from './shift-request-records';

/** What staff ask about shifts: to drop one, or to take one. */
@Injectable({ providedIn: 'root' })
export class ShiftRequestService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** The shifts from `start` to `end`, both days included, on which a request waits for its answer. */
  async getPending(companyId: string, start: string, end: string): Promise<ShiftRequestGroup[]> {
    const url = this.url('pending', companyId);
    const groups = await this.list<ShiftRequestGroup>(url, { start, end });
    // The group names the shift itself and each request repeats it, so both levels are completed.
    // `requests` follows the spread in order to replace the raw list.
    return groups.map((group) => ({
      ...wholeRequest(group),
      requests: (group.requests ?? []).map(wholeRequest),
    }));
  }

  async getClosed(
    companyId: string,
    start: string,
    end: string,
  ): Promise<ClosedShiftRequestGroup[]> {
    const url = this.url('closed', companyId);
    const groups = await this.list<ClosedShiftRequestGroup>(url, { start, end });
    // A closed group has no shift text of its own, so only its requests are completed. An absent
    // original or chosen request stays null: `&&` keeps it from `wholeRequest`, which would fail
    // on it.
    return groups.map((group) => ({
      ...group,
      originalRequest: group.originalRequest && wholeRequest(group.originalRequest),
      otherRequests: (group.otherRequests ?? []).map(wholeRequest),
      chosenRequest: group.chosenRequest && wholeRequest(group.chosenRequest),
    }));
  }

  async respond(response: ShiftRequestResponse): Promise<void> {
    // The whole response is the body, and its request id also forms the path, so the two agree.
    await this.http.post(this.url('respond', response.shiftRequestId), response);
  }

  async getOfPerson(personId: string): Promise<ShiftRequest[]> {
    return (await this.list<ShiftRequest>(this.url('person', personId))).map(wholeRequest);
  }

  /** False when the requests on that shift are already closed. */
  async create(request: NewShiftRequest): Promise<boolean> {
    const url = this.url('person', request.requesterId);
    const { data } = await this.http.post<{ success: boolean } | null>(url, request);
    // A null answer counts as false too, so false does not prove that the requests were closed. A
    // failed call is not caught here.
    return data?.success === true;
  }

  /** What the person of the login token may ask to work. */
  async getMyAvailableShifts(): Promise<RequestedShift[]> {
    return (await this.list<RequestedShift>(this.url('myAvailableShifts'))).map(wholeRequest);
  }

  async getShiftDetails(type: RequestedShiftType, shiftId: string): Promise<RequestedShift | null> {
    const url = this.url('shiftDetails', type, shiftId);
    const { data } = await this.http.get<RequestedShift | null>(url);
    // Null is handed back as it is, so callers must handle a shift without details.
    return data && wholeRequest(data);
  }

  async cancel(cancellation: ShiftRequestCancellation): Promise<void> {
    // The id comes before the action here, while `respond` has the action first.
    await this.http.put(this.url(cancellation.shiftRequestId, 'cancel'), cancellation);
  }

  private async list<T>(url: string, params?: Record<string, QueryValue>): Promise<T[]> {
    // Gives an empty list for a null answer, so the `map` calls above can run without a check.
    return (await this.http.get<T[] | null>(url, { params })).data ?? [];
  }

  private url(...segments: string[]): string {
    // Each segment is encoded on its own, so only the slashes of the join and the prefix divide
    // the path.
    return this.api.getUrl(['hrm/shiftRequest', ...segments.map(encodeURIComponent)].join('/'));
  }
}
