import { inject, Injectable } from '@angular/core';
import { forgetWithPerson } from '../../../common/http/default-headers';
import { ServerHttp } from '../../../common/http/server-http';
import type { DailySummary, Regeneration } from '../../../common/ods/daily-summary-records';
import { DailySummaryService } from '../../../common/ods/daily-summary.service';
import type { Outlet } from '../../../common/outlet';

/** The daily summaries that were read in this run, until one is made anew or another person works. */
@Injectable({ providedIn: 'root' })
export class ODSService {
  private readonly client = inject(DailySummaryService);
  private readonly http = inject(ServerHttp);
  private requests = new Map<string, Promise<unknown>>();
  private data = new Map<string, DailySummary>();

  constructor() {
    forgetWithPerson(() => this.resetCache());
  }

  /** Reads the days of the outlets for `getODS`. Equal calls share one load, unless it fails. */
  loadAllODS(
    companyList: readonly Pick<Outlet, 'id'>[],
    startDate: string,
    endDate: string,
  ): Promise<unknown> {
    const ids = companyList.map(({ id }) => id);
    const request = [startDate, endDate, ...ids].join();
    const known = this.requests.get(request);
    if (known) return known;
    const { requests } = this;
    const load = Promise.all(ids.map((id) => this.loadODS(id, startDate, endDate)));
    requests.set(request, load);
    load.catch(() => requests.delete(request));
    return load;
  }

  getODS(companyId: string, date: string): DailySummary | undefined {
    return this.data.get(keyOf(companyId, date));
  }

  resetCache(): void {
    this.requests = new Map();
    this.data = new Map();
  }

  /** Has the service make the summary of a day anew; null when it does not answer. */
  async regenerate(companyId: string, date: string): Promise<Regeneration | null> {
    const answer = await this.client.regenerate(companyId, date).catch(() => null);
    // Other reports of the day may have been read meanwhile.
    this.http.forgetCached();
    // Without an answer it may have been made all the same.
    if (!answer || answer.success) this.resetCache();
    return answer;
  }

  private async loadODS(companyId: string, startDate: string, endDate: string): Promise<void> {
    const { data } = this;
    const records = await this.client.getSummaries(companyId, startDate, endDate);
    if (data !== this.data) throw new Error('Out of date');
    for (const record of records) data.set(keyOf(companyId, record.businessDate), record);
  }
}

function keyOf(companyId: string, date: string | undefined): string {
  return `${companyId} ${date}`;
}
