import dayjs, { type Dayjs } from 'dayjs';
import { HARBOUR } from '../corporates';
import type { Person } from '../people';
import { sampleChecks, type SoldCheck } from './checks';

/** The hour at which a new business day begins. */
const DAY_BEGINS = 5;
/** Its tills are being replaced: people work, but nothing is sold. */
const WITHOUT_SALES_TODAY = HARBOUR.bakery;

/**
 * What the outlets have sold. Each day is one list of checks, and every report is reckoned from it, so that a figure is
 * the same wherever it stands.
 */
export class SalesBook {
  private readonly days = new Map<string, SoldCheck[]>();
  /**
   * How far today has come, in minutes since midnight. It stands still while the server runs, and is never earlier than
   * half past two: there is something to see at any time of the day. At night everything is over.
   */
  readonly now: number;
  /** When the daily summaries were reckoned anew, by outlet and day. */
  readonly regenerated = new Map<string, number>();

  constructor(
    private readonly people: readonly Person[],
    start: Dayjs,
  ) {
    const hour = start.hour() + (start.hour() < DAY_BEGINS ? 24 : 0);
    this.now = Math.max(hour * 60 + start.minute(), 14 * 60 + 30);
  }

  /** The running business day, "yyyy-MM-dd". */
  get today(): string {
    const now = dayjs();
    return now.subtract(now.hour() < DAY_BEGINS ? 1 : 0, 'day').format('YYYY-MM-DD');
  }

  /** Those that are closed by now. */
  checks(outletId: string, date: string): SoldCheck[] {
    if (date > this.today) return [];
    const key = `${outletId} ${date}`;
    const whole = this.days.get(key) ?? sampleChecks(outletId, date, this.serversOf(outletId));
    this.days.set(key, whole);
    if (date < this.today) return whole;
    return outletId === WITHOUT_SALES_TODAY ? [] : whole.filter(({ closed }) => closed <= this.now);
  }

  private serversOf(outletId: string): SoldCheck['server'][] {
    const staff = this.people.filter(
      ({ employee, account }) =>
        employee.companyId === outletId &&
        !account?.disabled &&
        /Waiter|Bar|Server|Shop|Manager/.test(employee.job),
    );
    return staff.map(({ employee }, index) => ({
      name: index % 4 === 3 ? null : employee.displayName,
      number: String(employee['staffNumber']),
    }));
  }
}
