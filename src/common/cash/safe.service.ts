/*
 * Builds every address from the outlet's id, followed by a safe's id or a fixed word, and hands on
 * only the body of each reply, which may be null. The variance check sends the count as a query
 * parameter, while a booking posts the whole transaction to the safe's own address.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { SafeConfig, SafeSummary, SafeTransaction, VarianceCheck } from './safe-records';

/** The safes of the outlets. */
@Injectable({ providedIn: 'root' })
export class SafeService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getConfig(companyId: string): Promise<SafeConfig | null> {
    return (await this.http.get<SafeConfig | null>(this.url(companyId, 'config'))).data;
  }

  /** How a count differs from what the safe should hold. */
  async checkVariance(
    companyId: string,
    safeId: string,
    count: number,
  ): Promise<VarianceCheck | null> {
    const url = this.url(companyId, safeId, 'checkVariance');
    return (await this.http.get<VarianceCheck | null>(url, { params: { count } })).data;
  }

  /** Sent again it is booked again. */
  async post(
    companyId: string,
    safeId: string,
    transaction: SafeTransaction,
  ): Promise<SafeSummary | null> {
    return (await this.http.post<SafeSummary | null>(this.url(companyId, safeId), transaction))
      .data;
  }

  private url(...segments: string[]): string {
    // Segments are encoded one by one before joining, so an id "a/b" becomes "a%2Fb" and stays one
    // segment.
    return this.api.getUrl(`safe/transaction/${segments.map(encodeURIComponent).join('/')}`);
  }
}
