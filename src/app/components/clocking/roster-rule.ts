import { IsNumeric } from '../../core/format/is-numeric';

/** How an outlet holds its staff to the roster at the first clock-in of the day. */
export interface RosterRule {
  enforceEarlyClockIn: boolean;
  enforceLateClockIn: boolean;
  /** Minutes, as the service has them. */
  graceClockInPeriod?: unknown;
}

export type RosterVerdict = 'allowed' | 'no shift today' | 'outside the grace period';

const USUAL_GRACE = 10;
const MINUTE = 60_000;

/** Whether the person may clock in now, by the rostered start of today. */
export function judgeClockIn(
  rule: RosterRule,
  start: number | string | null | undefined,
  now: number,
): RosterVerdict {
  const due = Number(start ?? 0);
  if (!due) return 'no shift today';
  const minutes = rule.graceClockInPeriod;
  const grace = (IsNumeric(minutes) ? Number(minutes) : USUAL_GRACE) * MINUTE;
  const isLate = now > due;
  const isEnforced = isLate ? rule.enforceLateClockIn : rule.enforceEarlyClockIn;
  return isEnforced && Math.abs(due - now) > grace ? 'outside the grace period' : 'allowed';
}
