import type { EmployeeShifts, Shift } from '../../../../common/hrm/roster-records';
import { isVisible } from '../roster-rules';

/** The shifts of one person. Who is lent to another outlet has only those there. */
export function rosteredShifts({ employees: [person] }: EmployeeShifts): Shift[] {
  if (!person) return [];
  const [loaned, own] = [person.loanedShifts, person.shifts].map((shifts) =>
    Object.values(shifts)
      .flatMap((ofDay) => ofDay ?? [])
      .filter(isVisible),
  );
  return loaned.length ? loaned : own;
}

/** Those on days for which the person asks to be absent. */
export function collidingShifts(days: EmployeeShifts): Shift[] {
  const absenceDays = days.employees[0]?.absenceRequests ?? {};
  return rosteredShifts(days).filter(({ shiftDate }) => shiftDate in absenceDays);
}

export function shiftsWithin(
  shifts: readonly Shift[],
  { startDate, endDate }: { startDate: string; endDate: string },
): Shift[] {
  return shifts.filter(({ shiftDate }) => startDate <= shiftDate && shiftDate <= endDate);
}

/** "Dining Room | Waiter, 09:00 - 17:30" */
export function shiftLine({ section, job, startTime, endTime }: Shift): string {
  const place = [section?.name, job?.name].filter(Boolean).join(' | ');
  return [place, `${startTime.display24} - ${endTime.display24}`].filter(Boolean).join(', ');
}
