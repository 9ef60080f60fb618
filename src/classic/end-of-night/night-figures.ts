import type { ConfirmedShift } from '../../app/components/hrm/end-of-night/confirmed-shift';

const COUNTED: Record<string, (shift: ConfirmedShift) => boolean> = {
  TOTAL: () => true,
  ROSTERED: ({ source }) => source === 'ROSTERED',
  CLOCKED: ({ source }) => source === 'CLOCKED',
  RULES: ({ source }) => source === 'RULES',
  HAND: ({ source }) => source === 'HAND',
  SICK: ({ status }) => status === 'Sick',
  NOSHOW: ({ status }) => status === 'No Show',
  CANCELLED: ({ status }) => status === 'Cancelled',
};

/** How many shifts of a night are of the type; none are of one that is not known. No screen shows it. */
export function countType(shifts: readonly ConfirmedShift[], type: string): number {
  return shifts.filter(COUNTED[type] ?? (() => false)).length;
}

/** What was worked in all, such as "1:30"; who was sick or absent adds nothing. No screen shows it. */
export function getTotalDuration(shifts: readonly ConfirmedShift[]): string {
  const worked = shifts.filter(({ status }) => !status);
  const minutes = worked.reduce((total, shift) => total + minutesIn(shift.confirmed.duration), 0);
  return `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;
}

/** Of a duration such as "8:20"; a shift whose times nobody has set has none. */
function minutesIn(duration: string): number {
  const [hours = 0, minutes = 0] = duration.split(':').map(Number);
  return hours * 60 + minutes || 0;
}
