import type { Clock } from '../../core/clock';

/** The device's hour at which a new business day of live sales begins. */
const DAY_BEGINS = 5;

/** The running business day of the sales screens, "yyyy-MM-dd". */
export function currentDOB(clock: Clock): string {
  return clock.today(new Date(clock.now()).getHours() < DAY_BEGINS ? -1 : 0);
}
