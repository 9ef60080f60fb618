import { getTotal, inColumns } from './day-part-columns';

const part = (description: string, gross: number, hours?: string) => ({
  description,
  gross,
  tax: 0.1,
  hours,
});
const grossOf = (rows: Parameters<typeof inColumns>[0]) =>
  inColumns(rows).map(({ columns }) => columns.map((its) => its?.gross));

describe('day parts', () => {
  it('stand in their column though a category lacks the first, and there may be more of them', () => {
    const rows = [
      { description: 'Mains', parts: [part('Lunch', 5), part('Dinner', 8)] },
      {
        description: 'Drinks',
        parts: [part('Morning', 1), part('Lunch', 2), part('Dinner', 3), part('Night', 4)],
      },
      { description: 'Gifts', parts: [] },
    ];
    expect(grossOf(rows)).toEqual([
      [undefined, 5, 8],
      [1, 2, 3],
      [undefined, undefined, undefined],
    ]);
    expect(rows.map(({ parts }) => getTotal(parts))).toEqual([12.8, 9.6, 0]);
  });

  it('stand under their own hours on a day without a morning', () => {
    const rows = [{ description: 'Mains', parts: [part('Dinner', 8, '16-4')] }];
    expect(grossOf(rows)).toEqual([[undefined, undefined, 8]]);
  });

  it('stand in their column though one lacks its name, and a category all of its parts', () => {
    const nameless = { ...part('', 1, '5-12'), description: null };
    const rows = [
      { parts: [nameless, part('Lunch', 2, '12-16')] },
      { parts: [part('Morning', 3, '5-12'), part('Dinner', 4, '16-4')] },
      { parts: null },
    ];
    expect(grossOf(rows)).toEqual([
      [1, 2, undefined],
      [3, undefined, 4],
      [undefined, undefined, undefined],
    ]);
    expect(rows.map(({ parts }) => getTotal(parts))).toEqual([2.8, 6.8, 0]);
  });

  it('all show where an outlet divides its day at other hours', () => {
    const parts = [
      part('Morning', 1, '5-12'),
      part('Lunch', 2, '12-17'),
      part('Dinner', 3, '17-4'),
    ];
    expect(grossOf([{ description: 'Mains', parts }])).toEqual([[1, 2, 3]]);
  });
});
