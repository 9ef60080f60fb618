import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { NewPayRate, PayRate } from './employee-records';

/** What somebody is paid in each section, and since when. Who may not know is refused with status 403. */
@Injectable({ providedIn: 'root' })
export class PayRatesService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getPayRates(personId: string): Promise<PayRate[]> {
    return this.http.getList(this.api.getUrl(`hrm/payRate/person/${encodeURIComponent(personId)}`));
  }

  /** One that is sent twice is stored twice. */
  async addPayRate(payRate: NewPayRate): Promise<void> {
    await this.http.post(this.api.getUrl('hrm/payRate'), payRate);
  }
}
