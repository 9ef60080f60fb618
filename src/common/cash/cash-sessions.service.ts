import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import { sentAsText } from '../record-json';
import type { CashConfig, CashierSession, NewCashierSession } from './cash-session-records';

/** The drawers of the outlets: who works at them, and what they should hold. */
@Injectable({ providedIn: 'root' })
export class CashSessionsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getConfig(companyId: string): Promise<CashConfig | null> {
    const url = this.url(`config/${encodeURIComponent(companyId)}`);
    return (await this.http.get<CashConfig | null>(url)).data;
  }

  /** What an open session should hold, by the payments that were read last. */
  async getExpectedBalance(sessionId: string): Promise<number | null> {
    const url = this.url(`sessions/${encodeURIComponent(sessionId)}/expectedBalance`);
    const { data } = await this.http.get<{ expectedBalance?: number | null } | null>(url);
    return data?.expectedBalance ?? null;
  }

  /** An outlet's cashier sessions of a day, "yyyy-MM-dd": open and closed ones. */
  getCashierSessions(companyId: string, date: string): Promise<CashierSession[]> {
    const params = { companyId, date };
    return this.http.getList(this.url('cashierSessions/company'), { params });
  }

  /** Sent again it is opened again: look for its person and `openTime` among those of the day first. */
  async startCashierSession(session: NewCashierSession): Promise<void> {
    const { companyId, personId, posSiteFloatId } = session;
    const ids = sentAsText({ companyId, personId, posSiteFloatId });
    await this.http.post(this.url('cashierSession'), { ...session, ...ids });
  }

  /** The session with the time at which it is about to end. Nothing has ended yet. */
  async prepareClose(sessionId: string): Promise<CashierSession | null> {
    const params = { id: sessionId };
    const url = this.url('cashierSession/prepareClose');
    return (await this.http.get<CashierSession | null>(url, { params })).data;
  }

  /** Takes what `prepareClose` gave. */
  async endCashierSession(prepared: CashierSession, closeBalance: number | null): Promise<void> {
    await this.http.post(this.url('cashierSession'), { ...prepared, closed: true, closeBalance });
  }

  private url(path: string): string {
    return this.api.getUrl(`cash/${path}`);
  }
}
