/*
 * Picks amounts out of sales, wage and shift records by the type that an outlet reads them in.
 * typesOf takes the two type names from a day's answer, and the other functions are handed one of
 * them with each call, so that the same records can be read again by another type. Amounts that a
 * record lacks count as 0.
 */
import type {
  SalesFigures,
  WageFigures,
  WorkedShift,
} from '../../../common/sales/sales-day-records';

/** By which of its figures an outlet reads its sales and wages. */
export interface FigureTypes {
  /** "NET", "GROSS" or "NET_PLUS_AJDUSTMENTS", spelled as the service does; any other reads as "NET". */
  sales: string;
  /** "BASE_COST" among others. */
  wages: string;
}

interface TypedAnswer {
  defaultSalesDataType?: string | null;
  defaultRosterDataType?: string | null;
}

export function typesOf(answer: TypedAnswer): FigureTypes {
  // An empty type gets the default too, hence || and not ??.
  return {
    sales: answer.defaultSalesDataType || 'NET',
    wages: answer.defaultRosterDataType || 'BASE_WITH_NATIONAL_INSURANCE',
  };
}

export function salesFigure(figures: SalesFigures | null | undefined, type: string): number {
  const { netSales, grossSales, salesAdjustments } = figures ?? {};
  if (type === 'GROSS') return grossSales ?? 0;
  if (type === 'NET_PLUS_AJDUSTMENTS') return (netSales ?? 0) + (salesAdjustments ?? 0);
  return netSales ?? 0;
}

export function wageFigure(wages: WageFigures | null | undefined, type: string): number {
  return wages?.dataTypes?.[type] ?? 0;
}

export function shiftCost(shift: WorkedShift, type: string): number {
  const base = shift.costBase ?? 0;
  const insurance = shift.costNationalInsurance ?? 0;
  const holiday = shift.costHolidayAccrual ?? 0;
  switch (type) {
    case 'BASE_COST':
      return base;
    case 'BASE_WITH_HOLIDAY_ACCRUAL':
      return base + holiday;
    case 'TOTAL_COST':
      return base + insurance + holiday + (shift.costHolidayAccrualNationalInsurance ?? 0);
    case 'BASIC_COST':
      return base - (shift.costOT ?? 0) - (shift.costDT ?? 0);
    // Unknown types end here as well, whereas wageFigure gives 0 for a type it does not find. Base
    // 50, insurance 4 and holiday 6 make 54.
    default:
      return base + insurance;
  }
}
