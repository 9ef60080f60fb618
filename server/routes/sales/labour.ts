import dayjs from 'dayjs';
import type { WageFigures, WorkedShift } from '../../../src/common/sales/sales-day-records';
import type { ShiftRecord } from '../../sample/hrm/hrm';
import {
  breakMinutes,
  readShiftText,
  shiftTime,
  type ShiftSpan,
} from '../../sample/hrm/shift-times';
import { salaried } from '../../sample/people';
import type { World } from '../../sample/world';
import { isKept } from '../hrm/shift-answers';

/** The hours of a business day, counted from the midnight before it. */
export const FIRST_HOUR = 4;
export const LAST_HOUR = 27;

/** Pence an hour, for those who have no hourly rate. */
const SALARY = 1850;
const OVERTIME_AFTER = 8 * 60;

/** A shift as it costs money: who worked it, and when. */
export interface Labour {
  shift: ShiftRecord;
  span: ShiftSpan;
  /** Pence an hour. */
  rate: number;
  isSalaried: boolean;
}

/** The shifts of a day. The rosters go back two weeks; before them, every week was like the first. */
export function labourOf(world: World, outletId: string, date: string): Labour[] {
  return shiftsOn(world, outletId, date).map((shift) => {
    const { confirmed, personId, rosterSectionId } = shift;
    const span = readShiftText(confirmed?.confirmTimesText || shift.shiftText)!;
    const person = world.person(personId)!;
    const rates = world.staffRecords.payRates
      .filter((rate) => rate.personId === personId && rate.effectiveDate <= date)
      .sort((a, b) => a.effectiveDate.localeCompare(b.effectiveDate));
    const own = rates.findLast((rate) => rate.rosterSectionId === rosterSectionId) ?? rates.at(-1);
    const isSalaried = person.employee.payType.code === salaried.code;
    return { shift, span, isSalaried, rate: own ? Math.round(own.rate * 100) : SALARY };
  });
}

function shiftsOn(world: World, outletId: string, date: string): ShiftRecord[] {
  const own = world.hrm.shifts.filter((shift) => shift.companyId === outletId && isKept(shift));
  const first = own.map(({ shiftDate }) => shiftDate).sort()[0];
  if (!first) return [];
  const weeks = date < first ? Math.ceil(dayjs(first).diff(date, 'day') / 7) : 0;
  const rostered = dayjs(date).add(weeks, 'week').format('YYYY-MM-DD');
  const shifts = own.filter(({ shiftDate }) => shiftDate === rostered);
  return weeks ? shifts.map((shift) => ({ ...shift, shiftDate: date })) : shifts;
}

/** Minutes since midnight, as far as they lie in the shift. */
function workedUntil({ shift, span }: Labour, time: number): { gross: number; net: number } {
  if (shift.wasCancelled || shift.confirmed?.noShow || shift.confirmed?.sick) {
    return { gross: 0, net: 0 };
  }
  const whole = span.end - span.start;
  const gross = Math.min(Math.max(time - span.start, 0), whole);
  return { gross, net: (gross * (whole - breakMinutes(whole))) / whole };
}

/** Pence that the shift has cost by then. */
function costUntil(labour: Labour, time: number) {
  const { net } = workedUntil(labour, time);
  const part = (amount: number, ratio: number) => Math.round(amount * ratio);
  const base = Math.round((net * labour.rate) / 60);
  const holiday = part(base, 0.1207);
  return {
    costBase: base,
    costNationalInsurance: part(base, 0.138),
    costHolidayAccrual: holiday,
    costHolidayAccrualNationalInsurance: part(holiday, 0.138),
    costOT: Math.round((Math.max(0, net - OVERTIME_AFTER) * labour.rate) / 60),
    costDT: 0,
  };
}

type Costs = ReturnType<typeof costUntil>;

/** What the wage types count of a cost. */
const wageTypes: Record<string, (costs: Costs) => number> = {
  BASE_COST: ({ costBase }) => costBase,
  BASE_WITH_NATIONAL_INSURANCE: ({ costBase, costNationalInsurance }) =>
    costBase + costNationalInsurance,
  BASE_WITH_HOLIDAY_ACCRUAL: ({ costBase, costHolidayAccrual }) => costBase + costHolidayAccrual,
  TOTAL_COST: (costs) =>
    costs.costBase +
    costs.costNationalInsurance +
    costs.costHolidayAccrual +
    costs.costHolidayAccrualNationalInsurance,
  BASIC_COST: ({ costBase, costOT, costDT }) => costBase - costOT - costDT,
};

/** What was worked between two times costs what it had cost by the second less that by the first. */
export function wagesBetween(labour: readonly Labour[], from: number, until: number): WageFigures {
  const sums = Object.entries(wageTypes).map(([type, count]) => {
    const pence = labour.reduce(
      (sum, its) => sum + count(costUntil(its, until)) - count(costUntil(its, from)),
      0,
    );
    return [type, pence / 100];
  });
  return { dataTypes: Object.fromEntries(sums) };
}

/** In decimal hours. */
export function hoursBetween(labour: readonly Labour[], from: number, until: number): number {
  const minutes = labour.reduce(
    (sum, its) => sum + workedUntil(its, until).net - workedUntil(its, from).net,
    0,
  );
  return Math.round((minutes / 60) * 100) / 100;
}

export function isWorkedBetween(labour: Labour, from: number, until: number): boolean {
  return workedUntil(labour, until).gross > workedUntil(labour, from).gross;
}

/** The shift with what it has cost by then. */
export function workedShift(labour: Labour, time: number): WorkedShift & { id: string } {
  const { id, personId, rosterSectionId, jobId, hiddenShift, wasCancelled, confirmed } =
    labour.shift;
  const { start, end } = labour.span;
  const { gross, net } = workedUntil(labour, time);
  const inPence = Object.entries(costUntil(labour, time));
  return {
    id,
    personId,
    rosterSectionId,
    jobId,
    hiddenShift,
    grossDuration: { hours: Math.floor(gross / 60), minutes: gross % 60 },
    netDuration: { decimal: Math.round((net / 60) * 100) / 100 },
    startTime: { orderableTime: start, display12: shiftTime(start).display12 },
    endTime: { orderableTime: end, display12: shiftTime(end).display12 },
    ...Object.fromEntries(inPence.map(([part, pence]) => [part, pence / 100])),
    eonConfirmed: confirmed !== null,
    wasCancelled: wasCancelled || (confirmed?.cancelled ?? false),
    wasNoShow: confirmed?.noShow ?? false,
    wasSick: confirmed?.sick ?? false,
  };
}
