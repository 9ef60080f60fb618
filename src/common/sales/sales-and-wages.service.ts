import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type RequestOptions, ServerHttp } from '../http/server-http';
import type { SalesDay } from './sales-day-records';
import type { DetailedOutlet, OutletsOverview } from './sales-range-records';

/** What the outlets sell and what their staff cost. Days are "yyyy-MM-dd"; an empty answer is null. */
@Injectable({ providedIn: 'root' })
export class SalesAndWagesService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getDay(
    companyId: string,
    date: string,
    options: Pick<RequestOptions, 'cache'> = {},
  ): Promise<SalesDay | null> {
    return this.read([companyId, date], options);
  }

  /** The same weekday one week earlier. */
  getPreviousWeek(companyId: string, date: string): Promise<SalesDay | null> {
    return this.read([companyId, date, 'prevWeek']);
  }

  /** The same weekday one year earlier. */
  getPreviousYear(companyId: string, date: string): Promise<SalesDay | null> {
    return this.read([companyId, date, 'prevYear']);
  }

  /** The week of the day; without one, the week that the service chooses. */
  getWeekOverview(date?: string): Promise<OutletsOverview | null> {
    return this.read(['weekOverview'], { params: { date } });
  }

  getRangeOverview(startDate: string, endDate: string): Promise<OutletsOverview | null> {
    return this.read(['rangeOverview'], { params: { startDate, endDate } });
  }

  getDetailedOutlet(
    companyId: string,
    startDate: string,
    endDate: string,
  ): Promise<DetailedOutlet | null> {
    // The service wants the slash before the query.
    return this.read(['detailedOutlet', companyId, ''], { params: { startDate, endDate } });
  }

  private async read<T>(segments: string[], options: RequestOptions = {}): Promise<T | null> {
    const path = ['hrm/salesAndWages', ...segments.map(encodeURIComponent)].join('/');
    return (await this.http.get<T | null>(this.api.getUrl(path), options)).data;
  }
}
