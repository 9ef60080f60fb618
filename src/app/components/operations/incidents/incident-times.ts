/** The "HH:mm" of a text in any of the forms in which times have come: "14:30", "2.30 PM", "9". Null without one. */
export function timeIn(text: string | null | undefined): string | null {
  const lower = (text ?? '').toLowerCase();
  const half = ['am', 'pm'].find((name) => lower.includes(name));
  const [hours, minutes = '0'] = (half ? lower.replace(half, '') : lower).split(
    lower.includes('.') ? '.' : ':',
  );
  const [hour, minute] = [parseInt(hours, 10), parseInt(minutes, 10)];
  if (isNaN(hour) || isNaN(minute)) return null;
  return [amPmTo24Hours(hour, half), minute].map((part) => String(part).padStart(2, '0')).join(':');
}

function amPmTo24Hours(hour: number, half: string | undefined): number {
  if (half === 'pm' && hour < 12) return hour + 12;
  return half === 'am' && hour === 12 ? 0 : hour;
}
