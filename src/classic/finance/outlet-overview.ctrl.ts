/*
 * Loads the sales day and the check summary of one outlet on creation, and works out sales, wages
 * and comparisons for the summaries it is handed. The loaded day decides which kind of figure is
 * read from them, so results are 0 or empty until it has arrived. Stepping to another date goes
 * through navigation and leaves these signals alone.
 */
import { inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import dayjs from 'dayjs/esm';
import { calendarDay, Clock } from '../../app/core/clock';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { exact } from '../../app/core/format/amounts';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { currentDOB } from '../../app/domain/sales/current-dob';
import { salesFigure, wageFigure } from '../../app/domain/sales/figure-types';
import { getDifference } from '../../app/domain/sales/ratios';
import type { Outlet } from '../../common/outlet';
import { AllowedCompanies } from '../../common/resources';
import type { CheckSummary } from '../../common/sales/check-records';
import { SalesAndWagesService } from '../../common/sales/sales-and-wages.service';
import type {
  ComparedSales,
  SalesDay,
  SalesFigures,
  WageFigures,
} from '../../common/sales/sales-day-records';
import { SalesReportingService } from '../../common/sales/sales-reporting.service';

/** What can be compared: a day, an hour or a section. */
export interface OverviewSummary extends ComparedSales {
  wages?: WageFigures | null;
  /**
   * Taken as the wages when there are no wages by type.
   */
  costBase?: number | null;
  forecastDifference?: number;
  forecastDifferencePercent?: number;
  /** Null without sales. */
  laborPercent?: number | null;
}

/** An earlier overview of an outlet's day. No screen shows it any more. */
@Injectable()
export class OutletOverviewCtrl {
  private readonly days = inject(SalesAndWagesService);
  private readonly reports = inject(SalesReportingService);
  private readonly outlets = inject(AllowedCompanies);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);
  private readonly params = inject(CURRENT_SCREEN).params as { outletId: string; date: string };

  readonly company = signal<Outlet | null>(null);
  /** Null while it loads. */
  readonly salesSummary = signal<SalesDay | null>(null);
  readonly salesDiscountData = signal<CheckSummary | null>(null);
  /**
   * Shared by both loads; it stays empty as long as neither has failed.
   */
  readonly error = signal('');

  constructor() {
    const { outletId, date } = this.params;
    // An outlet that cannot be read leaves the company null without an error, as no figure depends
    // on it.
    this.outlets.get({ id: outletId }).then(
      (outlet) => this.company.set(outlet),
      () => undefined,
    );
    // The two loads run side by side, so a failure of one does not keep the other from being
    // stored.
    void this.load(this.days.getDay(outletId, date), (day) => this.salesSummary.set(day));
    void this.load(this.reports.getCheckSummary(outletId, date), (checks) =>
      this.salesDiscountData.set(checks),
    );
  }

  getSales(source?: SalesFigures | null): number {
    const day = this.salesSummary();
    // With || an empty type falls back on NET as well, not only a missing one.
    return day ? salesFigure(source, day.defaultSalesDataType || 'NET') : 0;
  }

  getWages(summary?: OverviewSummary | null): number {
    const day = this.salesSummary();
    if (!day || !summary) return 0;
    // Wages by type come first; the cost base counts only without them, and 0 when both are
    // absent.
    if (!summary.wages) return summary.costBase ?? 0;
    return wageFigure(summary.wages, day.defaultRosterDataType || 'BASE_COST');
  }

  /** Sales against the forecast, in per cent. */
  updateSalesComparison(summary: OverviewSummary): number {
    const compared = getDifference(
      this.getSales(summary.sales),
      this.getSales(summary.forecastSales),
    );
    // The results are also written into the summary that was passed in, so the caller's object
    // changes. Sales of 110 against a forecast of 100 give 10 per cent.
    summary.forecastDifference = compared.difference;
    return (summary.forecastDifferencePercent = compared.differencePercent);
  }

  updateLaborComparison(summary: OverviewSummary): number | null {
    const sales = this.getSales(summary.sales);
    // Sales of 0 give null instead of a division by zero. Wages of 33 on sales of 110 give 30.
    return (summary.laborPercent = sales ? exact((this.getWages(summary) / sales) * 100) : null);
  }

  /**
   * The day can lag behind the calendar: at four in the morning of 1 March it is still 28
   * February.
   */
  currentDOB(): string {
    return currentDOB(this.clock);
  }

  canIncrement(): boolean {
    // Compares text, so both sides need the form "yyyy-MM-dd".
    return this.params.date !== this.currentDOB();
  }

  decrementDate(): void {
    this.moveDate(-1);
  }

  incrementDate(): void {
    if (this.canIncrement()) this.moveDate(1);
  }

  goTo(outletId: string, date: string): void {
    void this.states.go('tab.outletOverview', { outletId, date });
  }

  goToHourly(): void {
    // Hands on the day that is already loaded, or null while it is still loading.
    void this.states.go('tab.outletHourly', { salesSummary: this.salesSummary() });
  }

  goToLiveSales(): void {
    void this.states.go('tab.live-sales');
  }

  private moveDate(days: number): void {
    const { outletId, date } = this.params;
    // Adds calendar days, not spans of 24 hours, so a step from 2027-02-28 leads to 2027-03-01 and
    // a change of the clocks does not shift it.
    this.goTo(outletId, calendarDay(dayjs(date).add(days, 'day').toDate()));
  }

  /**
   * A failed answer ends in the error signal and not in a rejection, which is why the constructor
   * can start a load without waiting for it.
   */
  private async load<T>(answer: Promise<T>, store: (value: T) => void): Promise<void> {
    const hide = this.dialogs.showLoading();
    try {
      store(await answer);
    } catch {
      this.error.set('Cannot Load data');
    } finally {
      // Runs after success and failure alike; otherwise a failed load would leave its loading
      // display open.
      hide();
    }
  }
}
