import { SQLDateParser } from '../../../../../core/format/sql-date-parser';

const WEEKDAYS = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];

/** Whether a supplier comes on a "yyyy-MM-dd" day. One without delivery days comes on any. */
export function isDeliveryDay(day: string, deliveryDays: readonly string[]): boolean {
  return (
    !deliveryDays.length || deliveryDays.includes(WEEKDAYS[SQLDateParser.getDate(day).getDay()])
  );
}
