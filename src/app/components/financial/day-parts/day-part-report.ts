import { inject } from '@angular/core';
import type { DayPartRow } from '../../../../common/sales/sales-report-records';
import { SalesReportingService } from '../../../../common/sales/sales-reporting.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { isCalendarDay } from '../../../core/format/local-day';

/** One outlet's sales on a day, which comes from an address and may be none. */
export class DayPartReport {
  private readonly client = inject(SalesReportingService);

  readonly rows = new LoadedList<DayPartRow>();
  readonly isRealDay: boolean;

  constructor(
    private readonly companyId: string,
    private readonly date: string,
    private readonly maxCategoryId?: string,
  ) {
    this.isRealDay = isCalendarDay(date);
    if (this.isRealDay) this.load();
  }

  load(): void {
    const { companyId, date, maxCategoryId } = this;
    void this.rows.load('', () => this.client.getDayPartData(companyId, date, { maxCategoryId }));
  }
}
