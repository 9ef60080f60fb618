import type { ShiftDuration, ShiftText, ShiftTime } from '../../../src/common/hrm/roster-records';

/** Minutes since the midnight with which the shift's day began. */
export interface ShiftSpan {
  start: number;
  /** Beyond 24 hours for a shift that ends on the next day. */
  end: number;
  toClose: boolean;
}

const DAY = 24 * 60;
/** When the outlets close. */
const CLOSING = 23 * 60;

const TIME = String.raw`(\d{1,2})(?:[:.]?(\d\d))?\s*(?:([ap])m?)?`;
const SHIFT_TEXT = new RegExp(String.raw`^\s*${TIME}\s*-\s*(?:${TIME}|cl)\s*$`, 'i');

/** "9:00-17:30", "9:00-CL" or as people type it, such as "9 - 5.30 pm"; null when it is none. */
export function readShiftText(text: string): ShiftSpan | null {
  const parts = SHIFT_TEXT.exec(text);
  if (!parts) return null;
  const toClose = parts[4] === undefined;
  const start = minutesOf(parts[1], parts[2], parts[3]);
  const end = toClose ? CLOSING : minutesOf(parts[4], parts[5], parts[6]);
  if (start === null || end === null) return null;
  return { start, end: end < start ? end + DAY : end, toClose };
}

function minutesOf(hours: string, minutes = '0', half?: string): number | null {
  let hour = Number(hours);
  if (hour > (half ? 12 : 23) || Number(minutes) > 59) return null;
  if (half) hour = (hour % 12) + (half.toLowerCase() === 'p' ? 12 : 0);
  return hour * 60 + Number(minutes);
}

export function shiftTime(minutes: number): ShiftTime {
  const hour24 = Math.floor(minutes / 60) % 24;
  const minute = minutes % 60;
  const rest = String(minute).padStart(2, '0');
  return {
    hour24,
    minute,
    display12: `${hour24 % 12 || 12}:${rest} ${hour24 < 12 ? 'AM' : 'PM'}`,
    display24: `${String(hour24).padStart(2, '0')}:${rest}`,
  };
}

export function shiftDuration(allMinutes: number): ShiftDuration {
  const rest = String(allMinutes % 60).padStart(2, '0');
  return { hours: allMinutes / 60, allMinutes, display: `${Math.floor(allMinutes / 60)}:${rest}` };
}

export function shiftText({ start, end, toClose }: ShiftSpan): ShiftText {
  const [from, to] = [shiftTime(start), shiftTime(end)];
  const short = ({ hour24, display24 }: ShiftTime) => `${hour24}${display24.slice(2)}`;
  return {
    time24Hr: `${short(from)}-${toClose ? 'CL' : short(to)}`,
    time12Hr: `${from.display12} - ${toClose ? 'CL' : to.display12}`,
    toClose,
  };
}

/** The unpaid break that belongs to a shift of that length. */
export function breakMinutes(minutes: number): number {
  return minutes > 6 * 60 ? 30 : 0;
}
