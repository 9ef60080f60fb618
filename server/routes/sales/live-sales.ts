/*
 * Answers what outlets have taken so far today, either page by page for the outlets of the person
 * asking or for a single one. Both routes read the checks of the sales data's own current day and
 * condense them in liveSalesOf, so their figures agree.
 */
import type { LiveSales, LiveSalesPage } from '../../../src/common/sales/live-sales-records';
import { OUTLET_TYPE } from '../../sample/corporates';
import { takenOff, type SoldCheck } from '../../sample/sales/checks';
import { Refusal, type Call, type Service } from '../../service';
import { closingTime } from './checks';
import { salesFigures } from './sales-day';
import { managedOutlet } from '../staff-access';

/** Whatever page size is asked for, so that a few outlets make several pages. */
const PAGE_SIZE = 2;

/** What the outlets have taken today. */
export function liveSalesRoutes(service: Service): void {
  service.get('salesReporting/v2/liveSales/all', (call): LiveSalesPage => {
    const page = Number(call.query('page'));
    // Written as a negation so that NaN, from a page that is no number, is refused too; "page < 1"
    // would let it through.
    if (!(page >= 1)) throw new Refusal(400, 'The first page is 1.');
    // Filtered before slicing, so other types of outlet leave no gaps in a page. Page 2 takes
    // indexes 2 and 3, and a page past the end is empty.
    const outlets = call.person.outletIds
      .map((id) => managedOutlet(call, id))
      .filter(({ typeId }) => typeId === OUTLET_TYPE.outlet)
      .slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE);
    return {
      results: outlets.map(({ id, name }) => {
        const checks = todaysChecks(call, id);
        return {
          outlet: { id, name },
          liveSales: checks.length ? liveSalesOf(checks) : null,
          saleTime: checks.length ? closingTime(checks.at(-1)!) : null,
        };
      }),
    };
  });

  service.get('salesReporting/liveSales/:outletId', (call) => {
    const { id } = managedOutlet(call, call.param('outletId'));
    // Unlike the list, which has null for an outlet without checks, this always answers with
    // figures.
    return liveSalesOf(todaysChecks(call, id));
  });
}

function todaysChecks({ world: { sales } }: Call, outletId: string): SoldCheck[] {
  return sales.checks(outletId, sales.today);
}

function liveSalesOf(checks: SoldCheck[]): LiveSales {
  const { netSales, grossSales, salesAdjustments } = salesFigures(checks);
  const comps = checks.reduce((sum, { items }) => sum + takenOff(items, 'COMP'), 0) / 100;
  // Rounded because subtracting decimals leaves a residue: 12.1 - 11 gives 1.0999999999999996, not
  // 1.1.
  const tax = Math.round((grossSales! - netSales!) * 100) / 100;
  return { netSales, grossSales, salesAdjustments, tax, comps };
}
