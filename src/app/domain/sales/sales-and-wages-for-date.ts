import { computed, inject, Injectable, linkedSignal, signal } from '@angular/core';
import type { Department, RosterSection } from '../../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import { RosterSectionsService } from '../../../common/hrm/roster-sections.service';
import { forgetWithPerson } from '../../../common/http/default-headers';
import type { Check, CheckDetail, CheckSummary } from '../../../common/sales/check-records';
import { SalesAndWagesService } from '../../../common/sales/sales-and-wages.service';
import type { SalesDay } from '../../../common/sales/sales-day-records';
import type {
  CategorySales,
  DayPartRow,
  Discount,
} from '../../../common/sales/sales-report-records';
import { SalesReportingService } from '../../../common/sales/sales-reporting.service';
import { LatestRun } from '../../core/async/latest-run';
import { LoadedList } from '../../core/async/loaded-list';
import { LoadedRecord } from '../../core/async/loaded-record';
import { WindowSize } from '../../core/frame/window-size';
import { type ComparisonOption, comparisonOptions, DayComparison } from './day-comparison';
import { DayFigures } from './day-figures';
import { typesOf } from './figure-types';
import { dayPartSummaries, departmentSummaries, sectionSummaries } from './labour-summaries';

/** How the load of a day ended. An overtaken one has changed nothing. */
export type DayLoad = 'loaded' | 'failed' | 'overtaken';

/**
 * One outlet on one business date: its sales and wages, what they are compared with, and what lies behind them. Each
 * part tells for itself whether it loads or has failed, and is null until it is known. All of it goes when another
 * outlet or date is asked for, and when another person works.
 *
 * Everybody provides their own, `providers: [SalesAndWagesForDate]`: two that share one would show each other's outlet.
 */
@Injectable()
export class SalesAndWagesForDate {
  private readonly client = inject(SalesAndWagesService);
  private readonly reports = inject(SalesReportingService);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly rosterSections = inject(RosterSectionsService);
  private readonly window = inject(WindowSize);
  private readonly dayLoads = new LatestRun();

  readonly companyId = signal<string | null>(null);
  /** "yyyy-MM-dd" */
  readonly date = signal<string | null>(null);

  readonly salesAndWagesForDate = new LoadedRecord<SalesDay>();
  readonly previousWeekData = new LoadedRecord<SalesDay>();
  readonly previousYearData = new LoadedRecord<SalesDay>();
  readonly departments = new LoadedList<Department>();
  readonly sections = new LoadedList<RosterSection>();
  readonly checkSummary = new LoadedRecord<CheckSummary>();
  readonly checksData = new LoadedList<Check>();
  readonly checkDetail = new LoadedRecord<CheckDetail>();
  readonly salesDataByCategory = new LoadedList<CategorySales>();
  readonly categorySalesDetails = new LoadedList<DayPartRow>();
  readonly discountsData = new LoadedList<Discount>();

  /** The check and the category whose details were asked for last. */
  readonly check = signal<Check | null>(null);
  readonly category = signal<CategorySales | null>(null);

  private readonly types = linkedSignal(() => {
    const day = this.salesAndWagesForDate.record();
    return day && typesOf(day);
  });
  /** The day with everything that is reckoned from it. */
  readonly figures = computed(() => {
    const day = this.salesAndWagesForDate.record();
    return day && new DayFigures(day, this.types()!);
  });

  readonly comparisonOptions = comparisonOptions;
  /** The choice stays when the outlet or the date changes. */
  readonly comparisonType = signal(comparisonOptions.find(({ code }) => code === 'PREV_WEEK')!);
  /** The other day that is compared; null for the forecast. */
  readonly comparisonDay = computed(() => {
    const { code, hasDate } = this.comparisonType();
    if (!hasDate) return null;
    return code === 'PREV_WEEK' ? this.previousWeekData : this.previousYearData;
  });
  readonly comparison = computed(() => {
    const [figures, other] = [this.figures(), this.comparisonDay()];
    if (!figures || (other && !other.record())) return null;
    return new DayComparison(figures, this.comparisonType(), other?.record());
  });

  readonly dayPartSummaries = computed(() => {
    const figures = this.figures();
    return figures && dayPartSummaries(figures);
  });
  readonly departmentSummaries = computed(() => {
    const [figures, departments] = [this.figures(), this.departments.entries()];
    return figures && departments && departmentSummaries(figures, departments);
  });
  readonly sectionSummaries = computed(() => {
    const [figures, sections] = [this.figures(), this.sections.entries()];
    return figures && sections && sectionSummaries(figures, sections);
  });

  /** For amounts and hours, and for wage percentages. */
  readonly decimalPlaces = computed(() => (this.window.width() < 1400 ? 0 : 2));
  readonly wpDecimalPlaces = computed(() => (this.window.width() < 1400 ? 1 : 2));

  constructor() {
    forgetWithPerson(() => this.clear());
  }

  /** Loads the day with its comparisons and the outlet's departments; its promise waits for the day alone. */
  loadData(companyId: string, date: string): Promise<DayLoad> {
    this.turnTo(companyId, date);
    void this.loadComparisons();
    void this.loadDepartments();
    return this.loadDay(companyId, date, false);
  }

  /** Loads the day alone; a cached answer will do. */
  loadDataForODS(companyId: string, date: string): Promise<DayLoad> {
    this.turnTo(companyId, date);
    return this.loadDay(companyId, date, true);
  }

  async loadComparisons(): Promise<void> {
    await Promise.all([
      this.ofDay(this.previousWeekData, (...day) => this.client.getPreviousWeek(...day)),
      this.ofDay(this.previousYearData, (...day) => this.client.getPreviousYear(...day)),
    ]);
  }

  /** The lists give false when they could not be loaded and are still wanted. */
  loadDepartments(): Promise<boolean> {
    return this.ofOutlet(this.departments, (id) => this.rosters.getDepartmentSectionMap(id));
  }

  loadSections(): Promise<boolean> {
    return this.ofOutlet(this.sections, (id) => this.rosterSections.getCompanySections(id));
  }

  loadCheckSummary(): Promise<boolean> {
    return this.ofDay(this.checkSummary, (...day) => this.reports.getCheckSummary(...day));
  }

  loadChecksData(): Promise<boolean> {
    return this.ofDay(this.checksData, (...day) => this.reports.getChecks(...day));
  }

  loadCheckDetail(check: Check): Promise<boolean> {
    this.check.set(check);
    const owner = `${check.posReadId} ${check.checkNumber}`;
    return this.checkDetail.load(owner, () => this.reports.getCheck(check));
  }

  getSalesByCategory(): Promise<boolean> {
    return this.ofDay(this.salesDataByCategory, (...day) =>
      this.reports.getSalesByCategory(...day),
    );
  }

  /** What was sold of the category on the day. */
  getCategoryDetails(category: CategorySales): Promise<boolean> {
    this.category.set(category);
    const { categoryId: maxCategoryId } = category;
    return this.ofDay(
      this.categorySalesDetails,
      (...day) => this.reports.getDayPartData(...day, { maxCategoryId }),
      maxCategoryId,
    );
  }

  getDiscountsData(): Promise<boolean> {
    return this.ofDay(this.discountsData, (companyId, date) =>
      this.reports.getDiscounts(companyId, date, date, 'ALL'),
    );
  }

  nextComparison(option: ComparisonOption): void {
    if (comparisonOptions.includes(option)) this.comparisonType.set(option);
  }

  prevComparison(): void {
    const place = comparisonOptions.indexOf(this.comparisonType());
    this.comparisonType.set(comparisonOptions.at(place - 1)!);
  }

  /** Until the day is loaded again. */
  updateSalesDataType(sales: string): void {
    this.types.update((types) => types && { ...types, sales });
  }

  updateWagesDataType(wages: string): void {
    this.types.update((types) => types && { ...types, wages });
  }

  private clear(): void {
    this.dayLoads.cancel();
    this.turnTo(null, null);
  }

  /** Whatever belongs to another outlet or day goes at once. */
  private turnTo(companyId: string | null, date: string | null): void {
    const isOtherOutlet = companyId !== this.companyId();
    if (isOtherOutlet) {
      for (const list of [this.departments, this.sections]) list.clear();
      this.category.set(null);
    }
    if (isOtherOutlet || date !== this.date()) {
      for (const part of [
        this.salesAndWagesForDate,
        this.previousWeekData,
        this.previousYearData,
        this.checkSummary,
        this.checksData,
        this.checkDetail,
        this.salesDataByCategory,
        this.categorySalesDetails,
        this.discountsData,
      ]) {
        part.clear();
      }
      this.check.set(null);
    }
    this.companyId.set(companyId);
    this.date.set(date);
  }

  private async loadDay(companyId: string, date: string, cache: boolean): Promise<DayLoad> {
    const isLatest = this.dayLoads.start();
    const isLoaded = await this.ofDay(this.salesAndWagesForDate, () =>
      this.client.getDay(companyId, date, { cache }),
    );
    if (!isLatest()) return 'overtaken';
    return isLoaded ? 'loaded' : 'failed';
  }

  private async ofOutlet<T>(
    list: LoadedList<T>,
    request: (companyId: string) => Promise<T[]>,
  ): Promise<boolean> {
    const companyId = this.companyId();
    return companyId === null || list.load(companyId, () => request(companyId));
  }

  private async ofDay<T>(
    part: LoadedRecord<T>,
    request: (companyId: string, date: string) => Promise<T | null>,
    owner = '',
  ): Promise<boolean> {
    const [companyId, date] = [this.companyId(), this.date()];
    if (companyId === null || date === null) return true;
    return part.load(`${companyId} ${date} ${owner}`, () => request(companyId, date));
  }
}
