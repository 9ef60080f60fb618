import { numberIn } from '../../core/database/rows';

type Band = 'low' | 'high' | 'mid';

/** A row of `temp_limits`, or the record as the service sends it. Null and empty mean "not set", 0 does not. */
export type TemperatureLimit = {
  readonly [
    Name in
      | `${Band}_limit`
      | `${Band}Limit`
      | `${Band}_corrective_action`
      | `${Band}CorrectiveAction`
      | 'compliance_action'
      | 'complianceAction'
  ]?: number | string | null;
};

/** The band that a reading has reached and the limit that says so; neither when the reading is compliant. */
export type LimitDecision = ({ band: Band; limit: number } | { band: null; limit: null }) & {
  /** The corrective action, or the compliance action of a compliant reading; null when the limit names none. */
  actionId: string | null;
};

/**
 * Judges a reading in the unit of the limit. A band stands even without its action, which is then for the caller to
 * report; with `isKnown` a band whose action is missing or unknown is passed over.
 */
export function limitDecision(
  reading: number,
  limit: TemperatureLimit,
  isKnown?: (actionId: string) => boolean,
): LimitDecision {
  for (const band of ['low', 'high', 'mid'] as const) {
    const value = numberIn(limit[`${band}_limit`] ?? limit[`${band}Limit`]);
    if (value === null || (band === 'low' ? reading > value : reading < value)) continue;
    const actionId = idIn(limit[`${band}_corrective_action`] ?? limit[`${band}CorrectiveAction`]);
    if (isKnown && !(actionId && isKnown(actionId))) continue;
    return { band, limit: value, actionId };
  }
  const actionId = idIn(limit.compliance_action ?? limit.complianceAction);
  return { band: null, limit: null, actionId };
}

/** The service may send these ids as numbers, and their fields' names don't tell that they hold ids. */
function idIn(action: number | string | null | undefined): string | null {
  return String(action ?? '') || null;
}
