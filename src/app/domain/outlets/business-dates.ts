import { inject, Injectable } from '@angular/core';
import { CompanyDatesService } from '../../../common/company-dates/company-dates.service';
import { inTime } from '../../core/async/in-time';
import { Clock } from '../../core/clock';

/** The day to which an outlet's work belongs, "yyyy-MM-dd". */
@Injectable({ providedIn: 'root' })
export class BusinessDates {
  private readonly service = inject(CompanyDatesService);
  private readonly clock = inject(Clock);

  /** Null when the service does not tell in time: for work that must not go to another day. */
  told(companyId: string): Promise<string | null> {
    return inTime(this.service.getCurrentBusinessDate(companyId)).catch(() => null);
  }

  /** For tasks, which nobody finds again on another day: the device's date only when the service does not tell at all. */
  async of(companyId: string): Promise<string> {
    return (await this.toldLate(companyId)) ?? this.clock.today();
  }

  /**
   * Null when the service does not tell, however long that takes. It is asked once more where the answer is lost or late,
   * and the first date that comes counts.
   */
  async toldLate(companyId: string): Promise<string | null> {
    const ask = async () =>
      (await this.service.getCurrentBusinessDate(companyId)) ??
      Promise.reject(new Error('No date'));
    const first = ask();
    const soon = await inTime(first).catch(() => null);
    return soon ?? Promise.any([first, ask()]).catch(() => null);
  }
}
