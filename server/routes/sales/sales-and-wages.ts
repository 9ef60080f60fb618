/*
 * Puts sales and wage costs side by side for a day, a week or a free range of days. Each route
 * first settles its dates, then reads checks and labour day by day and keys the results by date.
 * The overviews compare the outlets of the person asking, while the detailed answer covers one
 * outlet with its shifts and staff. Wages are taken over whole shifts, so shifts still to be
 * worked count in full.
 */
import dayjs from 'dayjs';
import type {
  DetailedOutlet,
  OutletsOverview,
} from '../../../src/common/sales/sales-range-records';
import { OUTLET_TYPE } from '../../sample/corporates';
import { daysFrom, weekStart } from '../../sample/hrm/weeks';
import { Refusal, type Call, type Service } from '../../service';
import { departmentsOf } from '../hrm/rosters';
import { labourOf, wagesBetween, workedShift } from './labour';
import { salesDay, salesFigures, typesOf } from './sales-day';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** Sales beside wages, of a day and of longer times. */
export function salesAndWagesRoutes(service: Service): void {
  const day = 'hrm/salesAndWages/:outletId/:date';
  // One handler serves the day itself and its two comparisons. Whole weeks keep the weekday the
  // same, which is why the previous year is 52 weeks back.
  for (const [path, weeks] of [
    [day, 0],
    [`${day}/prevWeek`, 1],
    [`${day}/prevYear`, 52],
  ] as const) {
    service.get(path, (call) => {
      const outlet = managedOutlet(call, call.param('outletId'));
      const date = dayjs(sentDay(call.param('date'))).subtract(weeks, 'week');
      return salesDay(call.world, outlet, date.format('YYYY-MM-DD'));
    });
  }

  service.get('hrm/salesAndWages/weekOverview', (call) => {
    // An omitted date means the current day of the sales data. The week begins as it does for the
    // person's home outlet.
    const date = call.query('date') ? sentDay(call.query('date')) : call.world.sales.today;
    return overview(call, daysFrom(weekStart(call.world.homeOf(call.person), date)));
  });
  service.get('hrm/salesAndWages/rangeOverview', (call) => overview(call, sentRange(call)));

  service.get('hrm/salesAndWages/detailedOutlet/:outletId', (call): DetailedOutlet => {
    const outlet = managedOutlet(call, call.param('outletId'));
    const dates = sentRange(call);
    // Infinity asks for each shift's full cost. The lists stay in the order of the dates, because
    // dateToShifts pairs them by index further down.
    const shifts = dates.map((date) =>
      labourOf(call.world, outlet.id, date).map((labour) => ({
        ...workedShift(labour, Infinity),
        shiftDate: date,
      })),
    );
    // Someone with several shifts in the range is listed once.
    const staff = new Set(shifts.flat().map(({ personId }) => personId));
    return {
      ...rangeOf(dates),
      ...typesOf(outlet),
      employees: [...staff].map((id) => {
        const { firstName, lastName } = call.world.person(id)!.employee;
        return { id, firstName, lastName };
      }),
      departments: departmentsOf(call.world, outlet.id).map((department) => ({
        ...department,
        rosterSections: department.rosterSections.map((section) => ({ ...section })),
      })),
      dateToShifts: Object.fromEntries(dates.map((date, index) => [date, shifts[index]])),
      dateToSales: Object.fromEntries(
        dates.map((date) => [date, salesFigures(call.world.sales.checks(outlet.id, date))]),
      ),
    };
  });
}

function overview(call: Call, dates: string[]): OutletsOverview {
  const { world, person } = call;
  const outlets = person.outletIds
    .map((id) => world.outlet(id)!)
    .filter(({ typeId }) => typeId === OUTLET_TYPE.outlet);
  // Types come from the first outlet; a person without any falls back on the company they are
  // employed by.
  return {
    ...rangeOf(dates),
    ...typesOf(managedOutlet(call, outlets[0]?.id ?? person.employee.companyId)),
    companies: outlets.map(({ id, name }) => {
      // One entry per date, in the same order as the labour below, so that byDate can use one
      // index for both.
      const checks = dates.map((date) => world.sales.checks(id, date));
      const labour = dates.map((date) => labourOf(world, id, date));
      const byDate = <T>(value: (index: number) => T) =>
        Object.fromEntries(dates.map((date, index) => [date, value(index)]));
      // Totals are reckoned from all checks and shifts of the range together, not from the daily
      // results. Only the first five dates have a budget, so expect later ones to be absent.
      return {
        company: { id, name },
        sales: byDate((index) => salesFigures(checks[index])),
        wageCosts: byDate((index) => wagesBetween(labour[index], 0, Infinity)),
        totalSales: salesFigures(checks.flat()),
        totalWages: wagesBetween(labour.flat(), 0, Infinity),
        budget: Object.fromEntries(
          dates.slice(0, 5).map((date) => [date, { wages: 300, netSales: 1000 }]),
        ),
        defaultWagePercentAlert: 35,
        defaultWagePercentWarn: 30,
      };
    }),
  };
}

function rangeOf(dates: string[]) {
  // Needs at least one date, which sentRange ensures by refusing ranges of less than a day.
  return { dates, startDate: dates[0], endDate: dates.at(-1)! };
}

function sentRange(call: Call): string[] {
  const [start, end] = [sentDay(call.query('startDate')), sentDay(call.query('endDate'))];
  // Counts both ends, so a Monday to the following Sunday is 7 days. The limit matters because
  // every day is reckoned for each outlet in the overview.
  const days = dayjs(end).diff(start, 'day') + 1;
  if (days < 1 || days > 62) throw new Refusal(400, 'The range has no days, or too many.');
  return daysFrom(start, days);
}
