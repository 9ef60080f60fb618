import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { CodedOption, Country } from './employee-records';

export interface Currency {
  id: string;
  /** Such as "GBP". */
  abbreviation: string;
}

/** Lists that are the same for everybody. */
@Injectable({ providedIn: 'root' })
export class UtilityService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getCountries(): Promise<Country[]> {
    return this.http.getList(this.api.getUrl('utility/countries'));
  }

  getCurrencies(): Promise<Currency[]> {
    return this.http.getList(this.api.getUrl('utility/currencies'));
  }

  getCompanyTypes(): Promise<CodedOption[]> {
    return this.http.getList(this.api.getUrl('utility/companyTypes'));
  }
}
