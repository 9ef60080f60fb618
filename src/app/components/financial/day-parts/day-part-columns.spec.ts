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

  it('all show where an outlet divides its day at other hours', () => {
    const parts = [
      part('Morning', 1, '5-12'),
      part('Lunch', 2, '12-17'),
      part('Dinner', 3, '17-4'),
    ];
    expect(grossOf([{ description: 'Mains', parts }])).toEqual([[1, 2, 3]]);
  });
});
