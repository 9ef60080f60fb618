import type {
  ComparedSales,
  SalesDay,
  SalesFigures,
  SalesHour,
  WageFigures,
  WorkedShift,
} from '../../../common/sales/sales-day-records';
import { exact, totalOf } from '../../core/format/amounts';
import { salesFigure, shiftCost, typesOf, wageFigure } from './figure-types';
import { type Difference, getDifference, getPercent, getSPLHByFigures } from './ratios';

/** A day, one of its hours, or sales figures themselves. */
export type SalesSource = ComparedSales | SalesFigures | null | undefined;
export type WageSource =
  { wages?: WageFigures | null; costBase?: number | null } | null | undefined;
type DayOrHour = SalesDay | SalesHour;

/** The figures of one day as the outlet reads them. What a record lacks counts as 0. */
export class DayFigures {
  constructor(
    readonly day: SalesDay,
    private readonly types = typesOf(day),
  ) {}

  getSales(source: SalesSource): number {
    return exact(salesFigure(figuresIn(source), this.types.sales));
  }

  /** Of a shift, which has no `wages`, its basic cost. */
  getWages(source: WageSource): number {
    return source?.wages ? wageFigure(source.wages, this.types.wages) : (source?.costBase ?? 0);
  }

  /** As the service reckons them; `getOverheadWages` adds up hidden shifts. */
  getWagesOverhead(): number {
    return wageFigure(this.day.wagesOverhead, this.types.wages);
  }

  getOverheadWages(): number {
    const hidden = this.shifts.filter(({ hiddenShift }) => hiddenShift);
    return totalOf(hidden.map((shift) => this.getShiftCost(shift)));
  }

  getShiftCost(shift: WorkedShift): number {
    return exact(shiftCost(shift, this.types.wages));
  }

  /** An hour that has not begun counts with its forecast. */
  getWagePercent(source: DayOrHour): number {
    const isFuture = 'futureHour' in source && source.futureHour;
    const sales = this.getSales(isFuture ? source.forecastSales : source.sales);
    return sales > 0 && sales < 0.01 ? 100 : getPercent(this.getWages(source), sales);
  }

  getPercentOfTotalWages(amount: number): number {
    const wages = this.getWages(this.day);
    return amount === 0 || wages === 0 ? 0 : (amount / wages) * 100;
  }

  getWagePercentOfTotal(source: DayOrHour): number {
    return this.getPercentOfTotalWages(this.getWages(source));
  }

  /** An hour that has not begun has its actual sales here, not the forecast. */
  getSPLH(source: DayOrHour): number {
    return getSPLHByFigures(this.getSales(source), this.getDuration(source));
  }

  getDuration(source: DayOrHour | null | undefined): number {
    return source?.durationWorked ?? 0;
  }

  getTransactionCount(source: SalesSource = this.day): number {
    return figuresIn(source)?.transactionCount ?? 0;
  }

  getTicketAverage(source: SalesSource = this.day): number {
    const count = this.getTransactionCount(source);
    return count === 0 ? 0 : this.getSales(source) / count;
  }

  /** People, not shifts: those who worked any time at all, but for hidden shifts. */
  countStaff(): number {
    const worked = this.shifts.filter(({ hiddenShift, grossDuration }) => {
      const { hours, minutes } = grossDuration ?? {};
      return !hiddenShift && hours != null && minutes != null && (hours > 0 || minutes > 0);
    });
    return new Set(worked.map(({ personId }) => personId)).size;
  }

  /** The differences that the day's own answer tells, whatever is compared with it otherwise. */
  forecastDifference(source: ComparedSales): Difference {
    return this.differenceFrom(source, source.forecastSales);
  }
  previousWeekDifference(source: ComparedSales): Difference {
    return this.differenceFrom(source, source.previousWeekSales);
  }
  previousYearDifference(source: ComparedSales): Difference {
    return this.differenceFrom(source, source.previousYearSales);
  }

  get hours(): readonly SalesHour[] {
    return this.day.hours ?? [];
  }

  get shifts(): readonly WorkedShift[] {
    return this.day.shifts ?? [];
  }

  private differenceFrom(source: ComparedSales, other: SalesSource): Difference {
    return getDifference(this.getSales(source.sales), this.getSales(other));
  }
}

function figuresIn(source: SalesSource): SalesFigures | null | undefined {
  return source && 'sales' in source && source.sales ? source.sales : (source as SalesFigures);
}
