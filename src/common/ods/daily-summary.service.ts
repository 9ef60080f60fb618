import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { DailySummary, Regeneration } from './daily-summary-records';

/** Milliseconds: the service reckons the whole day anew. */
const REGENERATION = 60_000;

/** The daily summaries that the service keeps of the outlets. Days are "yyyy-MM-dd". */
@Injectable({ providedIn: 'root' })
export class DailySummaryService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** A day without a summary is absent. */
  getSummaries(companyId: string, startDate: string, endDate: string): Promise<DailySummary[]> {
    const params = { startDate, endDate, companyId };
    return this.http.getList(this.api.getUrl('ods/getByCompanyForRange'), { params });
  }

  async regenerate(companyId: string, date: string): Promise<Regeneration | null> {
    const options = { params: { companyId, date }, timeout: REGENERATION };
    const url = this.api.getUrl('ods/regenerate');
    return (await this.http.get<Regeneration | null>(url, options)).data;
  }

  /** What the outlet calls the first three groups of its costs. */
  getPostingGroupNames(companyId: string): Promise<string[]> {
    const options = { params: { companyId }, cache: true };
    return this.http.getList(this.api.getUrl('ods/cosPostingGroupNames'), options);
  }
}
