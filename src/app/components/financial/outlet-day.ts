import { Injectable, linkedSignal } from '@angular/core';
import dayjs from 'dayjs/esm';
import { calendarDay } from '../../core/clock';
import { type DayLoad, SalesAndWagesForDate } from '../../domain/sales/sales-and-wages-for-date';

/** The outlet and the day that live sales opens. Every screen behind it shows this one day, whichever it is by now. */
@Injectable({ providedIn: 'root' })
export class OutletDay extends SalesAndWagesForDate {
  private readonly nameRead = linkedSignal<{ companyId: string | null; name?: string }, string>({
    source: () => ({
      companyId: this.companyId(),
      name: this.salesAndWagesForDate.record()?.company.name,
    }),
    computation: ({ companyId, name }, before) =>
      name ?? (before?.source.companyId === companyId ? before.value : ''),
  });
  /** Stays while another day of the outlet loads. */
  readonly outletName = this.nameRead.asReadonly();

  /** Each outlet is first compared with the week before. */
  open(companyId: string, date: string): Promise<DayLoad> {
    this.nextComparison(this.comparisonOptions.find(({ code }) => code === 'PREV_WEEK')!);
    return this.loadData(companyId, date);
  }

  /** Another day of the outlet, or the same one again. */
  moveTo(date = this.date()): void {
    const companyId = this.companyId();
    if (companyId && date) void this.loadData(companyId, date);
  }

  moveBy(days: number): void {
    this.moveTo(calendarDay(dayjs(this.date()).add(days, 'day').toDate()));
  }
}
