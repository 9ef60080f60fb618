import type { OutletRecord } from '../../sample/corporates';
import type { SoldCheck } from '../../sample/sales/checks';
import { Refusal, type Call } from '../../service';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** The outlet and day of a report, and the checks from which it is reckoned. */
export interface ReportedDay {
  outlet: OutletRecord;
  date: string;
  checks: SoldCheck[];
}

export function reportedDay(call: Call, outletId: string, date: string): ReportedDay {
  const outlet = managedOutlet(call, outletId);
  return { outlet, date, checks: call.world.sales.checks(outlet.id, date) };
}

/** Of reports that take them as `companyId` and `date`, a "dd/MM/yyyy" day. */
export function queriedDay(call: Call): ReportedDay {
  return reportedDay(call, call.query('companyId'), sentSlashDay(call.query('date')));
}

export function sentSlashDay(text: string): string {
  if (!/^\d\d\/\d\d\/\d{4}$/.test(text)) throw new Refusal(400, 'The date is not "dd/MM/yyyy".');
  return sentDay(text.split('/').reverse().join('-'));
}

/** As many as the report asks for; all without a number. */
export function firstOf<T>(call: Call, entries: T[], name = 'maxResults'): T[] {
  const text = call.query(name);
  if (text && !/^\d+$/.test(text)) throw new Refusal(400, `"${name}" is no number.`);
  return text ? entries.slice(0, Number(text)) : entries;
}
