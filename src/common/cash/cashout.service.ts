import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import { idAsReceived } from '../record-json';
import type { DayPart } from '../sales/sales-day-records';
import type {
  CashoutEdit,
  CashoutRequest,
  CheckoutDay,
  EposMatch,
  SavedCashout,
  UnmatchedEpos,
} from './checkout-records';

/** The staff's cash at the end of a day. Days are "yyyy-MM-dd". */
@Injectable({ providedIn: 'root' })
export class CashoutService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getDayParts(companyId: string): Promise<DayPart[]> {
    return this.http.getList(this.api.getUrl(`dayParts/${encodeURIComponent(companyId)}`));
  }

  /** A locked day can be corrected, not checked out. */
  async isLocked(companyId: string, date: string): Promise<boolean> {
    const url = this.url('locked', companyId, date);
    return (await this.http.get<{ success?: unknown } | null>(url)).data?.success === true;
  }

  async getDay(companyId: string, date: string): Promise<CheckoutDay | null> {
    const url = this.url('cashout', companyId);
    return (await this.http.get<CheckoutDay | null>(url, { params: { date } })).data;
  }

  /** Sent again it is booked again: ask `getDay` for the sessions first, or `isLocked` after a close of the day. */
  async saveCashout(companyId: string, date: string, request: CashoutRequest): Promise<void> {
    await this.http.post(this.url('cashout', companyId), request, { params: { date } });
  }

  /** Drops the sessions of a day that were not checked out; the next poll brings them again. */
  async discardOpenSessions(companyId: string, date: string): Promise<void> {
    await this.http.delete(this.url('openSessions', companyId), { params: { date } });
  }

  async getUnmatched(companyId: string, date: string): Promise<UnmatchedEpos | null> {
    const url = this.url('cashout', companyId, 'unmatched');
    return (await this.http.get<UnmatchedEpos | null>(url, { params: { date } })).data;
  }

  /** Says whose the ids are. */
  async matchEposIds(
    companyId: string,
    date: string,
    matches: readonly EposMatch[],
  ): Promise<void> {
    const pairs = matches.map(({ entry, employee }) => ({
      eposId: idAsReceived(entry, 'eposId'),
      personId: idAsReceived(employee, 'id'),
    }));
    await this.http.put(this.url('cashout', companyId, 'unmatched'), pairs, { params: { date } });
  }

  getCashouts(companyId: string, date: string): Promise<SavedCashout[]> {
    return this.http.getList(this.url('cashoutDetails', companyId, date));
  }

  /** False when the service refuses the correction: it answers `null` then. Any other answer, an empty one too, is a yes. */
  async editCashout(cashoutId: string, edit: CashoutEdit): Promise<boolean> {
    const reply = await this.http.put(this.url('cashout', 'edit', cashoutId), edit);
    return reply.isEmpty || reply.data !== null;
  }

  private url(...segments: string[]): string {
    return this.api.getUrl(`cash/${segments.map(encodeURIComponent).join('/')}`);
  }
}
