/** The days of the week as tasks name them, written one after the other. */
export const WEEK_DAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;

export const EVERY_DAY = WEEK_DAYS.join('');

/** The valid days of a task with one day switched on or off. */
export function withDaySwitched(validDays: string, day: string): string {
  return validDays.includes(day) ? validDays.replace(day, '') : validDays + day;
}
