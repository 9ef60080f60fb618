import type { LabelProduct } from '../../../../common/printing/label-products';
import type { PrintedLabel } from '../../../../common/printing/printed-label.service';
import { calendarDay } from '../../../core/clock';
import type { Label } from '../label-text';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

/**
 * Until when a product is good that is labelled now: hours and minutes of its shelf life later. An outlet that rounds
 * has it end at the midnight before, unless the product's life counts in minutes.
 */
export function expiryOfProduct(
  { shelfLife, shelfLifeMinutes }: Pick<LabelProduct, 'shelfLife' | 'shelfLifeMinutes'>,
  now: number,
  roundsExpiry: boolean,
): number {
  const life = Math.max(0, shelfLife ?? 0) * HOUR + Math.max(0, shelfLifeMinutes ?? 0) * MINUTE;
  const countsMinutes = shelfLifeMinutes !== null && shelfLifeMinutes !== undefined;
  return roundsExpiry && !countsMinutes
    ? new Date(now + life).setHours(0, 0, 0, 0)
    : Math.round(now + life);
}

/** What the service keeps of a label. */
export function labelTrace(
  { product, printedAt, expiresAt, batchNumber, labelNumber }: Label & { product: LabelProduct },
  ids: Pick<PrintedLabel, 'userID' | 'companyID' | 'corporateID'>,
): PrintedLabel {
  return {
    ...ids,
    productID: product.id,
    printed: calendarDay(new Date(printedAt)),
    expired: calendarDay(new Date(expiresAt)),
    canceled: 0,
    batchNr: batchNumber,
    labelNr: labelNumber ?? 0,
  };
}
