/** A length of time in milliseconds as "01 hrs : 30 mins"; whole days don't count. */
export function shiftHours(duration: number): string {
  const minutes = Math.trunc(duration / 60_000);
  const two = (n: number) => String(n).padStart(2, '0');
  return `${two(Math.trunc(minutes / 60) % 24)} hrs : ${two(minutes % 60)} mins`;
}

/** "13:45" as "1:45PM"; a text that is no 24-hour time comes back as it is. */
export function convertTimeFormat(value: string | number | null | undefined): string {
  const text = String(value ?? '');
  const [, hours, rest] = /^([01]\d|2[0-3])(:[0-5]\d(?::[0-5]\d)?)$/.exec(text) ?? [];
  if (!hours) return text;
  return `${Number(hours) % 12 || 12}${rest}${Number(hours) < 12 ? 'AM' : 'PM'}`;
}

/** A fraction as a percentage: 0.17 is "17%". Without `decimals` it has as many as it needs, at most three. */
export function percentage(value: number | string | null | undefined, decimals?: number): string {
  const fraction = value === undefined ? NaN : Number(value);
  if (isNaN(fraction)) return '%';
  const text = fraction.toLocaleString('en-US', {
    style: 'percent',
    minimumFractionDigits: decimals ?? 0,
    maximumFractionDigits: decimals ?? 3,
  });
  // What rounds to nothing is not negative.
  return text.replace(/^-(?=[0.]+%$)/, '');
}
