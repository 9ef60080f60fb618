import type { SalesDay, SalesFigures, SalesHour } from '../../../common/sales/sales-day-records';
import { totalOf } from '../../core/format/amounts';
import type { DayFigures } from './day-figures';
import { type Difference, getDifference, getSPLHByFigures } from './ratios';

export interface ComparisonOption {
  code: 'TREND' | 'PREV_WEEK' | 'PREV_YEAR';
  display: string;
  supportsWages: boolean;
  supportsSales: boolean;
  /** It is another day, which is read for itself. */
  hasDate: boolean;
}

export const comparisonOptions: readonly ComparisonOption[] = [
  {
    code: 'TREND',
    display: 'Trend',
    supportsWages: false,
    supportsSales: true,
    hasDate: false,
  },
  {
    code: 'PREV_WEEK',
    display: 'Prev Week',
    supportsWages: true,
    supportsSales: true,
    hasDate: true,
  },
  {
    code: 'PREV_YEAR',
    display: 'Prev Year',
    supportsWages: true,
    supportsSales: true,
    hasDate: true,
  },
];

type DayOrHour = SalesDay | SalesHour;

/** A day beside another one, or beside its forecast, read by the day's own types. */
export class DayComparison {
  constructor(
    private readonly figures: DayFigures,
    readonly option: ComparisonOption,
    /** None for the forecast, which the day carries itself. */
    private readonly other: SalesDay | null = null,
  ) {}

  /** "yyyy-MM-dd" */
  getComparisonDate(): string | null {
    return this.other?.date ?? null;
  }

  /** What stands against the day, or against one of its hours. */
  getComparisonData(
    source: DayOrHour = this.figures.day,
  ): DayOrHour | SalesFigures | null | undefined {
    if (!this.option.hasDate) return source.forecastSales;
    if (!('hour' in source)) return this.other;
    return this.other?.hours?.find(({ hour }) => hour === source.hour);
  }

  getComparisonSales(source?: DayOrHour): number {
    return this.figures.getSales(this.getComparisonData(source));
  }

  /** A forecast has none. */
  getComparisonWages(source?: DayOrHour): number {
    return this.option.supportsWages
      ? this.figures.getWages(this.getComparisonData(source) as DayOrHour)
      : 0;
  }

  getComparisonSPLH(source: DayOrHour = this.figures.day): number {
    const worked = this.option.supportsWages ? this.getComparisonData(source) : source;
    const hours = this.figures.getDuration(worked as DayOrHour);
    return getSPLHByFigures(this.getComparisonSales(source), hours);
  }

  getComparisonSalesDifference(source: DayOrHour): Difference {
    return getDifference(this.figures.getSales(source), this.getComparisonSales(source));
  }

  getComparisonWagesDifference(source: DayOrHour): Difference {
    return getDifference(this.figures.getWages(source), this.getComparisonWages(source));
  }

  /** Over the hours that have begun: a day that still runs is not held against a whole one. */
  getDayComparisonSales(): number {
    return totalOf(this.begunHours().map((hour) => this.getComparisonSales(hour)));
  }

  getDayComparisonWages(): number {
    return totalOf(this.begunHours().map((hour) => this.getComparisonWages(hour)));
  }

  getDayComparisonSalesDifference(): Difference {
    return getDifference(this.figures.getSales(this.figures.day), this.getDayComparisonSales());
  }

  private begunHours(): SalesHour[] {
    return this.figures.hours.filter(({ futureHour }) => !futureHour);
  }
}
