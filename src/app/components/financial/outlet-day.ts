import { inject, Injectable, linkedSignal } from '@angular/core';
import dayjs from 'dayjs/esm';
import { calendarDay, Clock } from '../../core/clock';
import { listen } from '../../core/event-bus';
import { currentDOB } from '../../domain/sales/current-dob';
import { type DayLoad, SalesAndWagesForDate } from '../../domain/sales/sales-and-wages-for-date';

/** The outlet and the day that live sales opens. Every screen behind it shows this one day, whichever it is by now. */
@Injectable({ providedIn: 'root' })
export class OutletDay extends SalesAndWagesForDate {
  private readonly clock = inject(Clock);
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

  constructor() {
    super();
    listen('app-resume-event', () => this.keepUp());
  }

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

  /** What was read while the day still ran would pass for the whole of it on the next morning. */
  private keepUp(): void {
    const [date, check, hours] = [this.date(), this.check(), this.figures()?.hours ?? []];
    const wasRunning = hours.some(({ inProgress, futureHour }) => inProgress || futureHour);
    if (!date || !wasRunning || date >= currentDOB(this.clock)) return;
    // As if it were another day: everything of it goes, and the screen on show asks for its part again.
    this.date.set(null);
    this.moveTo(date);
    if (check) void this.loadCheckDetail(check);
  }
}
