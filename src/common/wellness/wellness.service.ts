import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type {
  PersonWellness,
  WellnessAnswers,
  WellnessCheck,
  WellnessResult,
} from './wellness-records';

/** The questionnaire of an outlet, and how its staff answered it. */
@Injectable({ providedIn: 'root' })
export class WellnessService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Everybody's clock status and checks of today. */
  async outletClockStatusWithWellnessCheckToday(companyId: string): Promise<PersonWellness[]> {
    const path = `hrm/clocking/companyClockWellnessStatus/today/${encodeURIComponent(companyId)}`;
    const { data } = await this.http.get<{ personClockStatus?: PersonWellness[] | null } | null>(
      this.api.getUrl(path),
    );
    return data?.personClockStatus ?? [];
  }

  /** Null for an outlet without a questionnaire. */
  async getWellnessCheckByCompany(companyId: string): Promise<WellnessCheck | null> {
    const path = `wellness/check/lastActive/company/${encodeURIComponent(companyId)}`;
    const { data } = await this.http.get<Partial<WellnessCheck> | null>(this.api.getUrl(path));
    return data?.wellnessCheckItems ? (data as WellnessCheck) : null;
  }

  /** The service judges the answers. */
  async validateAnswers(answers: WellnessAnswers): Promise<WellnessResult> {
    const url = this.api.getUrl('wellness/check/validate-answers');
    return (await this.http.post<WellnessResult | null>(url, answers)).data ?? {};
  }
}
