import type { TemperatureLimit } from '../../../../common/haccp/haccp-records';
import type { BodyCheck } from '../../../domain/haccp/body-check-sql.service';
import type { ComplianceAction } from '../../../domain/haccp/haccp-tables';
import { limitDecision, type LimitDecision } from '../../../domain/haccp/limit-decision';

/** A check that has just been taken. */
export interface TakenCheck {
  employeeId: string;
  employeeName: string;
  limitId: string;
  companyId: string;
  actionId: string | null;
  actionDescription: string;
  temperature: number;
  note: string;
  /** Epoch milliseconds. */
  created: number;
  compliant: boolean;
}

export type Judgement = LimitDecision & {
  /** Empty when the compliance action is not known. */
  actionDescription: string;
};

/**
 * Judges a body temperature. A band whose action is not known gives way to the next one. Null when a reading that the
 * limit does not allow would pass for that reason alone.
 */
export function judgementOf(
  reading: number,
  limit: TemperatureLimit,
  actions: readonly ComplianceAction[],
): Judgement | null {
  const actionWith = (id: string | null) => actions.find((action) => action.id === id);
  const decision = limitDecision(reading, limit, (id) => !!actionWith(id));
  const isCompliant = decision.band === null;
  if (isCompliant && limitDecision(reading, limit, () => true).band) return null;
  return { ...decision, actionDescription: actionWith(decision.actionId)?.description ?? '' };
}

/** The first check of each person, all customers being one; a check that names nobody stands for itself. */
export function firstOfEach(checks: readonly BodyCheck[]): BodyCheck[] {
  const seen = new Set<string>();
  return checks.filter(({ employeeId }) => {
    if (!employeeId) return true;
    const isFirst = !seen.has(employeeId);
    seen.add(employeeId);
    return isFirst;
  });
}
