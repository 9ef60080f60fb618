import { numberIn } from '../../core/database/rows';
import { moneyIn } from '../../core/format/amounts';

/** Tips as people type them; null when they are no amount. */
export function tipAmountIn(text: string): number | null {
  return numberIn(moneyIn(text));
}
