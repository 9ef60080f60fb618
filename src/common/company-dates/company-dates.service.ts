import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** The calendar of the outlets, whose business day ends after midnight. */
@Injectable({ providedIn: 'root' })
export class CompanyDatesService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** The outlet's business date, "yyyy-MM-dd"; null when the answer holds none. */
  async getCurrentBusinessDate(companyId: string): Promise<string | null> {
    const path = `companyDates/currentBusinessDate/${encodeURIComponent(companyId)}`;
    const { data } = await this.http.get<unknown>(this.api.getUrl(path));
    return /^\s*(\d{4}-\d\d-\d\d)/.exec(String(data))?.[1] ?? null;
  }

  /** The seven days of the outlet's week to which a day belongs; all are "yyyy-MM-dd". */
  getWeekDates(companyId: string, date: string): Promise<string[]> {
    const url = this.api.getUrl('companyDates/sqlDatesInWeekFromDate');
    return this.http.getList(url, { cache: true, params: { date, companyId } });
  }
}
