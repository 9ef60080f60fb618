import { isTrue, numberIn } from '../../../../../core/database/rows';
import type { DocumentLine } from '../document-records';

type MarkedLine = Pick<
  DocumentLine,
  'deliveryTemperatureLimitId' | 'tempCompliant' | 'haccpTemperatureCheck'
>;

/** What a line tells of the temperature at which the product came. */
export interface TemperatureMark {
  state: 'missing' | 'unjudged' | 'compliant' | 'nonCompliant';
  /** Can be tapped to enter a temperature. */
  isButton: boolean;
}

/** Null for products that need not be measured. */
export function temperatureMark(
  { deliveryTemperatureLimitId, tempCompliant, haccpTemperatureCheck: check }: MarkedLine,
  takesTemperatures: boolean,
): TemperatureMark | null {
  if (!deliveryTemperatureLimitId) return null;
  // What the service has of an earlier submission stays.
  const isButton = takesTemperatures && !check?.['id'];
  if (tempCompliant === 'false') return { state: 'nonCompliant', isButton };
  if (isTrue(tempCompliant)) return { state: 'compliant', isButton };
  const isMeasured = numberIn(check?.temperature) !== null && tempCompliant !== 'open';
  if (isButton) return { state: isMeasured ? 'unjudged' : 'missing', isButton };
  return check ? null : { state: 'missing', isButton };
}
