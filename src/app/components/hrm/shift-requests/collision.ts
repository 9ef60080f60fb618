import type { EmployeeShifts } from '../../../../common/hrm/roster-records';
import { isVisible } from '../roster-rules';

export type Collision = 'absence' | 'shift';

/** What keeps somebody from another shift on that day, whatever the hours. An absence comes before a shift. */
export function collisionOn(
  date: string,
  { employees: [person] }: EmployeeShifts,
): Collision | null {
  if (!person) return null;
  if (person.absences[date] || person.unavailable[date] != null) return 'absence';
  const shifts = Object.values(person.shifts).flatMap((ofDay) => ofDay ?? []);
  return shifts.some((shift) => shift.shiftDate === date && isVisible(shift)) ? 'shift' : null;
}
