import { convertTimeFormat, percentage, shiftHours } from './display-texts';
import { groupBy } from './group-by';

describe('display texts', () => {
  it.each([
    [5_400_000, '01 hrs : 30 mins'],
    [25 * 3_600_000, '01 hrs : 00 mins'],
    [0, '00 hrs : 00 mins'],
  ])('shows a length of %d ms as %s', (duration, expected) => {
    expect(shiftHours(duration)).toBe(expected);
  });

  it.each([
    ['13:45', '1:45PM'],
    ['00:05', '12:05AM'],
    ['12:00', '12:00PM'],
    ['09:30:15', '9:30:15AM'],
    ['9:30', '9:30'],
    ['24:00', '24:00'],
    [null, ''],
  ])('shows the time %s as %s', (time, expected) => {
    expect(convertTimeFormat(time)).toBe(expected);
  });

  it.each([
    [0.12345, 2, '12.35%'],
    [1.005, 0, '101%'],
    [12.5, 0, '1,250%'],
    [-0.5, 1, '-50.0%'],
    [-0.005, 0, '-1%'],
    [-0.0004, 1, '0.0%'],
    [0.123456, undefined, '12.346%'],
    [0.17, undefined, '17%'],
    [null, 0, '0%'],
    ['none', 0, '%'],
    [undefined, 0, '%'],
  ])('shows the fraction %s with %s decimals as %s', (fraction, decimals, expected) => {
    expect(percentage(fraction, decimals)).toBe(expected);
  });

  it('groups items in their order', () => {
    const [one, two, three] = [
      { month: 'a', id: 1 },
      { month: 'b', id: 2 },
      { month: 'a', id: 3 },
    ];
    expect(groupBy([one, two, three], 'month')).toEqual({ a: [one, three], b: [two] });
    expect(groupBy(undefined, 'month')).toBeUndefined();
  });
});
