import type { HACCPService } from '../../domain/haccp/haccp.service';
import { limitDecision, type LimitDecision } from '../../domain/haccp/limit-decision';

/** What a reading means, with the limit that says so and what has to be done. The action may not be on the device. */
export type Judgement = LimitDecision & { tempLimitId: string; action: string | null | undefined };

/** Null without a limit. */
export async function judge(
  store: HACCPService,
  temperature: number,
  limitId: string | null | undefined,
): Promise<Judgement | null> {
  const [limit] = limitId ? await store.getTempLimit(limitId) : [];
  if (!limit) return null;
  const decision = limitDecision(temperature, limit);
  const [action] = await store.getComplianceAction(decision.actionId);
  return { ...decision, tempLimitId: limit.id, action: action?.description };
}
