import {
  convertLocalDateToUserLocale,
  convertToTrueDate,
  momentFormat,
  userLocaleDate,
  userLocaleDateShort,
} from './locale-dates';
import { SQLDateParser } from './sql-date-parser';

const zones = [
  { zone: 'Pacific/Auckland', minutesBehindUtc: -780 },
  { zone: 'Europe/London', minutesBehindUtc: 0 },
  { zone: 'America/Los_Angeles', minutesBehindUtc: 480 },
];

describe.each(zones)('dates in $zone', ({ zone, minutesBehindUtc }) => {
  const zoneBefore = process.env['TZ'];

  beforeEach(() => {
    process.env['TZ'] = zone;
    // Without this the cases could all run in the zone of the machine and prove nothing.
    expect(new Date(2018, 11, 19).getTimezoneOffset()).toBe(minutesBehindUtc);
  });
  afterEach(() => {
    if (zoneBefore === undefined) delete process.env['TZ'];
    else process.env['TZ'] = zoneBefore;
  });

  // The last two are days on which clocks change in one of the zones.
  it.each(['2018-12-19', '2018-01-01', '2020-02-29', '2018-03-25', '2018-11-04'])(
    'keeps the day %s through every form',
    (day) => {
      const parts = day.split('-').map(Number);
      const shown = `${day.slice(5).replace('-', '/')}/${day.slice(0, 4)}`;
      const date = SQLDateParser.getDate(day);
      expect([date.getHours(), date.getMinutes()]).toEqual([0, 0]);
      expect(SQLDateParser.convertCountDate(parts)).toEqual(date);
      expect(SQLDateParser.formatDate(date)).toBe(day);
      expect(SQLDateParser.formatDate(day)).toBe(day);
      expect(SQLDateParser.getDateLocale(null, day)).toBe(shown);
      expect(convertLocalDateToUserLocale(null, parts)).toBe(shown);
      expect(userLocaleDate(null, day)).toBe(shown);
      expect(convertToTrueDate(null, parts)).toBe(shown);
      expect(convertToTrueDate(null, day)).toBe(shown);
    },
  );

  it.each([
    ['2018-12-19T07:08', [7, 8, 0]],
    ['2018-12-19T07:08:09.500Z', [7, 8, 9]],
    ['2018-12-19T23:30:09+02:00', [23, 30, 9]],
    ['2018-12-19', [0, 0, 0]],
  ])('reads %s as local time', (text, [hours, minutes, seconds]) => {
    expect(SQLDateParser.getDateTime(text)).toEqual(
      new Date(2018, 11, 19, hours, minutes, seconds),
    );
  });

  it('gives the local day of a moment late in the evening', () => {
    const evening = new Date(2018, 11, 19, 23, 30);
    for (const value of [evening, evening.getTime(), `${evening.getTime()}`, '2018-12-19T23:30']) {
      expect(SQLDateParser.formatDate(value)).toBe('2018-12-19');
    }
    expect(SQLDateParser.formatDate(evening.toISOString())).toBe('2018-12-19');
  });

  it('shows the UTC day of an instant', () => {
    const instant = Date.UTC(2018, 0, 9, 0, 5);
    expect(convertToTrueDate(null, instant, 'L LT')).toBe('01/09/2018 12:05 AM');
  });
});

describe('dates in words', () => {
  const evening = new Date(2018, 11, 19, 21, 5);

  it.each([
    [null, undefined, '12/19/2018'],
    [null, '', '12/19/2018'],
    [null, 'L LT', '12/19/2018 9:05 PM'],
    [null, 'hh:mm A', '09:05 PM'],
    [null, 'll', 'Dec 19, 2018'],
    ['en_us', 'L', '12/19/2018'],
    ['en_gb', 'L LT', '19/12/2018 21:05'],
    ['en_za', 'L', '19/12/2018'],
    ['en_ph', 'L', '12/19/2018'],
    ['de_de', 'll', '19. Dez. 2018'],
    ['es-mx', 'L', '19/12/2018'],
    ['sv_se', 'L', '2018-12-19'],
    ['zh-hans-cn', 'L', '2018/12/19'],
    ['xx_yy', 'L', '12/19/2018'],
  ])('writes for %s in the pattern %s: %s', (locale, pattern, expected) => {
    expect(userLocaleDate(locale, evening, pattern)).toBe(expected);
  });

  it('keeps to the fixed pattern whatever locale was shown before', () => {
    userLocaleDate('de_at', evening, 'L');
    expect(momentFormat(evening, 'dddd, MMMM D h:mmA')).toBe('Wednesday, December 19 9:05PM');
  });

  it.each([
    [null, 2018, '12/19'],
    ['de', 2018, '19.12.'],
    ['sv', 2018, '12-19'],
    [null, 2019, '12/19/2018'],
  ])('leaves out the current year for %s in %s: %s', (locale, year, expected) => {
    expect(userLocaleDateShort(locale, year, evening)).toBe(expected);
  });

  it.each([
    ['14:05:00', 'h:mm A', '2:05 PM'],
    ['09:05', 'HH:mm', '09:05'],
    ['14:05:00', 'MM/DD/YYYY @ h:mmA', '14:05:00'],
    [String(evening.getTime()), 'MM/DD/YYYY @ h:mmA', '12/19/2018 @ 9:05PM'],
    ['20181219', 'MM/DD/YYYY', '12/19/2018'],
  ])('shows %s in the pattern %s as %s', (value, pattern, expected) => {
    expect(momentFormat(value, pattern)).toBe(expected);
  });

  it('has no years but those that it is told', () => {
    expect(SQLDateParser.getDate('0006-12-15').getFullYear()).toBe(6);
    expect(SQLDateParser.getDateTime('0006-12-15T07:08').getFullYear()).toBe(6);
    expect(SQLDateParser.formatDate('0006-12-15')).toBe('0006-12-15');
  });

  it('tells what is no date', () => {
    expect(SQLDateParser.getDate('2018-12-19T07:08').getTime()).toBeNaN();
    expect(SQLDateParser.formatDate(null)).toBeNull();
    expect(SQLDateParser.formatDate('soon')).toBe('soon');
    expect(userLocaleDate(null, 'soon')).toBe('soon');
    expect(convertToTrueDate(null, 'soon')).toBe('soon');
    expect(userLocaleDate(null, new Date(NaN))).toBe('');
    expect(userLocaleDate(null, undefined)).toBe('');
  });
});
