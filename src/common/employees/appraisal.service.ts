import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { ServerHttp } from '../http/server-http';
import type {
  Appraisal,
  AppraisalItem,
  LoadedAppraisal,
  SavedAppraisal,
} from './appraisal-records';

/** The appraisals of staff. Each operation gives the records themselves. */
@Injectable({ providedIn: 'root' })
export class AppraisalService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getAllByEmployeeId(personId: string): Promise<Appraisal[]> {
    return this.http.getList(this.url('person', personId));
  }

  /** What an outlet appraises its staff on, with the items of its corporate if wanted. */
  getItemsByCompanyId(companyId: string, includeCorporate: boolean): Promise<AppraisalItem[]> {
    return this.http.getList(this.url('items', companyId), { params: { includeCorporate } });
  }

  /** How well somebody can do. */
  getLevels(): Promise<DescribedRecord[]> {
    return this.http.getList(this.url('levels'));
  }

  /** Null when the answer is empty. */
  async getAppraisalById(appraisalId: string): Promise<LoadedAppraisal | null> {
    return (await this.http.get<LoadedAppraisal | null>(this.url(appraisalId))).data;
  }

  /** Changes the appraisal that the id names. One without an id is stored anew, as often as it is sent. */
  async postAppraisal(appraisal: SavedAppraisal): Promise<void> {
    await this.http.post(this.url(), appraisal);
  }

  async deleteAppraisalById(appraisalId: string): Promise<void> {
    await this.http.delete(this.url(appraisalId));
  }

  private url(...segments: string[]): string {
    return this.api.getUrl(['hrm/appraisals', ...segments.map(encodeURIComponent)].join('/'));
  }
}
