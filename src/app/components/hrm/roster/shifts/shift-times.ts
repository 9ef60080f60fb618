import { momentFormat } from '../../../../core/format/locale-dates';

/** "9:05 AM" from "09:05"; empty for no time. */
export function clockText(time: string): string {
  return time && momentFormat(`2000-01-01T${time}`, 'h:mm A');
}

/** Milliseconds between two times of the same day, such as "09:05"; null unless the end is the later one. */
export function lengthBetween(start: string, end: string): number | null {
  const [from, to] = [start, end].map((time) => Date.parse(`2000-01-01T${time}Z`));
  return to > from ? to - from : null;
}
