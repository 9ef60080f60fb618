/*
 * Holds one loaded overview of all outlets, for a week or a free range, and derives the figures
 * from it. Loading replaces the record and then takes over its end date, from which the week steps
 * go on. The getters read the record's figure types, and the totals also the name filter, at each
 * call, so they follow the signals without being stored. Wage shares are finally judged against
 * the budget of the day or the outlet's own limits.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { LoadedRecord } from '../../app/core/async/loaded-record';
import { totalOf } from '../../app/core/format/amounts';
import { WindowSize } from '../../app/core/frame/window-size';
import { salesFigure, typesOf, wageFigure } from '../../app/domain/sales/figure-types';
import { getPercent } from '../../app/domain/sales/ratios';
import { forgetWithPerson } from '../../common/http/default-headers';
import { SalesAndWagesService } from '../../common/sales/sales-and-wages.service';
import type { OutletOverview, OutletsOverview } from '../../common/sales/sales-range-records';
import { type ItemsPerPage, itemsPerPageOptions, passesFilter, weeksAfter } from './range-overview';

export type WagePercentStatus = 'NO_SALES' | 'ALERT' | 'WARN' | 'OK';

/** By how much a day may stay below its budget until it is a warning, in per cent. */
const WARN_BELOW_BUDGET = 5;

/**
 * Sales and wages of all outlets over a week or another range. A figure without a day is that of the whole range. No
 * screen shows them.
 */
@Injectable({ providedIn: 'root' })
export class SalesAndWagesForRange {
  private readonly client = inject(SalesAndWagesService);
  private readonly window = inject(WindowSize);

  readonly salesAndWagesData = new LoadedRecord<OutletsOverview>();
  readonly rangeView = signal(false);
  /** "yyyy-MM-dd"; while a week loads, the day by which it was asked for. */
  readonly endDate = signal<string | null>(null);
  /**
   * Comes from the record alone, so unlike the end date it is null while a load is under way.
   */
  readonly startDate = computed(() => this.salesAndWagesData.record()?.startDate ?? null);

  readonly view = signal('TRAFFIC');
  readonly companyNameFilter = signal('');
  readonly itemsPerPageOptions = itemsPerPageOptions;
  readonly itemsPerPage = signal<ItemsPerPage>(itemsPerPageOptions[0]);

  /**
   * Below a width of 700, figures lose their decimals and dates take the short format.
   */
  readonly smallScreen = computed(() => this.window.width() < 700);
  readonly decimalPlaces = computed(() => (this.smallScreen() ? 0 : 2));
  readonly dateFormat = computed(() => (this.smallScreen() ? 'shortDate' : 'MMM d'));

  /**
   * Which kind of sales and wages to read is set once for the whole record, not for each outlet.
   */
  private readonly types = computed(() => typesOf(this.salesAndWagesData.record() ?? {}));

  constructor() {
    forgetWithPerson(() => {
      // Both go together: with the end date left behind, a week step would still start from the
      // forgotten record.
      this.salesAndWagesData.clear();
      this.endDate.set(null);
    });
  }

  /** The week of the day; without one, the week that the service chooses. One that is there is not loaded again. */
  async loadWeekData(date?: string): Promise<boolean> {
    const isThere = !this.rangeView() && this.salesAndWagesData.record() !== null;
    // In range view this does not apply, even when the range ends on the same day, since its
    // record is not a week.
    if (isThere && (!date || date === this.endDate())) return true;
    this.rangeView.set(false);
    // Set before the answer arrives, so two quick steps from 12 March ask for 19 and then 26
    // March. Without a date the old value stays until the record brings its own.
    if (date) this.endDate.set(date);
    return this.load(`week of ${date}`, () => this.client.getWeekOverview(date));
  }

  loadRangeData(start: string, end: string): Promise<boolean> {
    this.rangeView.set(true);
    // The end date is left alone until the answer brings it.
    return this.load(`${start} to ${end}`, () => this.client.getRangeOverview(start, end));
  }

  incrementWeek(): void {
    this.changeWeek(1);
  }

  decrementWeek(): void {
    this.changeWeek(-1);
  }

  changeWeek(weekChange: number): void {
    const end = this.endDate();
    // Without an end date there is nothing to step from, and the call does nothing.
    if (end) void this.loadWeekData(weeksAfter(end, weekChange));
  }

  getWages(outlet: OutletOverview, dateKey: string): number {
    return wageFigure(outlet.wageCosts[dateKey], this.types().wages);
  }

  getSales(outlet: OutletOverview, dateKey: string): number {
    return salesFigure(outlet.sales[dateKey], this.types().sales);
  }

  /**
   * Reads the total that came with the outlet; it does not add up the days.
   */
  getTotalWagesForOutlet(outlet: OutletOverview): number {
    return wageFigure(outlet.totalWages, this.types().wages);
  }

  getTotalSalesForOutlet(outlet: OutletOverview): number {
    return salesFigure(outlet.totalSales, this.types().sales);
  }

  getTotalWages(dateKey?: string): number {
    // An empty day key counts as none and gives the total of the range.
    return this.total((outlet) =>
      dateKey ? this.getWages(outlet, dateKey) : this.getTotalWagesForOutlet(outlet),
    );
  }

  getTotalSales(dateKey?: string): number {
    return this.total((outlet) =>
      dateKey ? this.getSales(outlet, dateKey) : this.getTotalSalesForOutlet(outlet),
    );
  }

  getSalesVsWagePercent(outlet: OutletOverview, dateKey: string): number {
    return getPercent(this.getWages(outlet, dateKey), this.getSales(outlet, dateKey));
  }

  getTotalSalesVsWagePercentForOutlet(outlet: OutletOverview): number {
    return getPercent(this.getTotalWagesForOutlet(outlet), this.getTotalSalesForOutlet(outlet));
  }

  getTotalSalesVsWagePercent(dateKey?: string): number {
    // Divides the sums and does not average the outlets' shares. Wages of 100 on 1000 and 50 on
    // 100 make 150 on 1100, about 13.6 per cent, where the average of the shares would be 30.
    return getPercent(this.getTotalWages(dateKey), this.getTotalSales(dateKey));
  }

  /** Null for a day without a budget. */
  getBudgetWagePercent(outlet: OutletOverview, dateKey: string): number | null {
    const { wages, netSales } = outlet.budget?.[dateKey] ?? {};
    // A budget of 0 for wages or sales counts as none, which also avoids a division by zero. Wages
    // of 300 on sales of 1000 give 30.
    return wages && netSales ? (wages / netSales) * 100 : null;
  }

  getWagePercentAlertValue(outlet: OutletOverview, dateKey: string): number {
    return this.getBudgetWagePercent(outlet, dateKey) ?? outlet.defaultWagePercentAlert;
  }

  getWagePercentWarnValue(outlet: OutletOverview, dateKey: string): number {
    const budget = this.getBudgetWagePercent(outlet, dateKey);
    // Only a budget is lowered: 30 per cent warns from 25, while the outlet's own limit is used as
    // it is.
    return budget === null ? outlet.defaultWagePercentWarn : budget - WARN_BELOW_BUDGET;
  }

  getWagePercentStatus(outlet: OutletOverview, dateKey: string): WagePercentStatus {
    // Has to come first, because wages have no meaningful share of sales that are 0.
    if (this.getSales(outlet, dateKey) === 0) return 'NO_SALES';
    const percent = this.getSalesVsWagePercent(outlet, dateKey);
    // Both limits are inclusive. The alert is tested before the warning, since with a budget a
    // share that reaches the alert has passed the warning too.
    if (percent >= this.getWagePercentAlertValue(outlet, dateKey)) return 'ALERT';
    return percent >= this.getWagePercentWarnValue(outlet, dateKey) ? 'WARN' : 'OK';
  }

  filterFunction({ company }: Pick<OutletOverview, 'company'>): boolean {
    return passesFilter(company.name, this.companyNameFilter());
  }

  /**
   * Only outlets that pass the name filter count. Without a record the list is empty and the sum
   * is 0.
   */
  private total(figure: (outlet: OutletOverview) => number): number {
    const outlets = this.salesAndWagesData.record()?.companies ?? [];
    return totalOf(outlets.filter((outlet) => this.filterFunction(outlet)).map(figure));
  }

  private async load(
    range: string,
    request: () => Promise<OutletsOverview | null>,
  ): Promise<boolean> {
    const isLoaded = await this.salesAndWagesData.load(range, request);
    // Reads what is held now, not the answer to this request, as a newer load may have taken its
    // place. With no record, the day that was asked for stays, so stepping can go on from it.
    const { endDate } = this.salesAndWagesData.record() ?? {};
    if (endDate) this.endDate.set(endDate);
    return isLoaded;
  }
}
