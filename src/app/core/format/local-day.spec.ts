import { isCalendarDay } from './local-day';

it.each([
  ['2024-02-29', true],
  ['2026-02-29', false],
  ['2026-13-01', false],
  ['2026-3-1', false],
  ['0026-03-01', false],
  ['1899-12-31', false],
  ['1900-01-01', true],
  ['2026-03-01&companyId=2', false],
  ['', false],
  [undefined, false],
])('takes %j for a day: %s', (text, isDay) => {
  expect(isCalendarDay(text)).toBe(isDay);
});
