/*
 * Divides the business day into parts and finds the one an hour belongs to.
 */
import type { DayPart } from '../../../src/common/sales/sales-day-records';

/** With the hours, from the first on, that belong to each. */
export const dayParts: readonly (DayPart & { from: number; until: number; hours: string })[] = [
  { id: '87501', description: 'Breakfast', from: 5, until: 12, hours: '5-12' },
  { id: '87502', description: 'Lunch', from: 12, until: 16, hours: '12-16' },
  { id: '87503', description: 'Dinner', from: 16, until: 28, hours: '16-4' },
];

export function dayPartAt(hour: number): (typeof dayParts)[number] | undefined {
  // Hours after midnight count on from 24: 25 is Dinner, but 1 finds nothing.
  return dayParts.find(({ from, until }) => from <= hour && hour < until);
}
