import { inject, Injectable } from '@angular/core';
import { CompanyDatesService } from '../../../common/company-dates/company-dates.service';
import { inTime } from '../../core/async/in-time';
import { Clock } from '../../core/clock';

/** The day to which an outlet's work belongs, "yyyy-MM-dd". */
@Injectable({ providedIn: 'root' })
export class BusinessDates {
  private readonly service = inject(CompanyDatesService);
  private readonly clock = inject(Clock);

  /** The device's date when the service does not tell, or not in time: somebody waits. */
  async of(companyId: string): Promise<string> {
    return (await this.told(companyId)) ?? this.clock.today();
  }

  /** Null when the service does not tell in time: for work that must not go to another day. */
  told(companyId: string): Promise<string | null> {
    return inTime(this.service.getCurrentBusinessDate(companyId)).catch(() => null);
  }
}
