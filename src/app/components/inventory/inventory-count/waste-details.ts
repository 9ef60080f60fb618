import type { WasteCount } from '../../../../common/inventory/count-records';
import { convertToTrueDate } from '../../../core/format/locale-dates';

/** What the service's list tells of a submitted waste count, in one line. */
export function wasteDetails(
  locale: string | null,
  { transactionDate, netTotal, userFirstName, ourRef }: WasteCount,
): string {
  const parts = [
    transactionDate && convertToTrueDate(locale, transactionDate),
    (netTotal ?? null) !== null && `Net Total: ${netTotal}`,
    userFirstName && `Recorded by ${userFirstName}`,
    ourRef && `Sys Ref: ${ourRef}`,
  ];
  return parts.filter(Boolean).join(' | ');
}
