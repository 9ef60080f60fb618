import { numberIn } from '../../../../../core/database/rows';
import type { PopupOptions } from '../../../../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../../../../core/dialogs/name-as-markup';
import { moneyFault } from '../../../../../core/format/amounts';
import { enterValidTemperature } from '../../../delivery-check';
import { outstandingQuantity } from '../../../outstanding-quantities';
import { type OrderHeader, type OrderLine, PARTNER_TOTALS } from '../order-records';

/** Something of the line has come in this delivery. */
export function isReceived({ quantityReceived }: Pick<OrderLine, 'quantityReceived'>): boolean {
  return (quantityReceived ?? 0) > 0;
}

/** A temperature was taken and checked at this delivery; the line may also carry the check of an earlier one. */
export function hasNewTemperature({ tempCompliant, haccpTemperatureCheck }: OrderLine): boolean {
  return String(tempCompliant ?? '') !== '' && !!haccpTemperatureCheck;
}

/** What has to be done about the temperature before the line can be received; null when nothing has. */
export function temperatureReminder(line: OrderLine): PopupOptions | null {
  if (!line.deliveryTemperatureLimitId || !isReceived(line)) return null;
  if (!hasNewTemperature(line)) return enterTemperature(line);
  const hasFigure = numberIn(line.haccpTemperatureCheck?.temperature) !== null;
  return hasFigure ? null : enterValidTemperature(line);
}

export function enterTemperature({ lineItemDescription }: OrderLine): PopupOptions {
  return {
    icon: 'alert',
    title: 'Action Required',
    markup: `Please enter the temperature on <b>${nameAsMarkup(lineItemDescription)}</b> product that requires HACCP temp checks before receiving it.`,
  };
}

/** The totals of the partner's document that were typed as no amount, by their labels. */
export function unclearTotals(
  header: Pick<OrderHeader, (typeof PARTNER_TOTALS)[number]['field']>,
): string[] {
  return PARTNER_TOTALS.filter(({ field }) => moneyFault(String(header[field] ?? ''))).map(
    ({ label }) => label,
  );
}

export function exceedsExpectation(line: OrderLine): boolean {
  const received = line.quantityReceived ?? 0;
  return received < 0 || received > outstandingQuantity(line);
}
