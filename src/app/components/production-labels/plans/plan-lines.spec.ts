/*
 * Follows a plan's lines through three steps: a planned quantity brings in its ingredients,
 * ingredients are added up for display, and the plan gets its amounts before it is saved. Lines
 * are built with just the fields that a case needs and compared as short strings such as "cod 1.5
 * kg", so an expected list shows order, unit and rounding together.
 */
import type {
  PlanLine,
  ProductionPlan,
} from '../../../../common/transactions/production-plan-records';
import { planToSave, summedIngredients, withPlannedQuantity } from './plan-lines';

const line = (productId: string, more: Partial<PlanLine>) => ({ productId, ...more }) as PlanLine;
const suggested = (productId: string, quantity: number, transactionUnitDescription = 'kg') =>
  line(productId, { quantity, transactionUnitDescription });
/**
 * A null quantity joins as nothing and is trimmed away, so a line with null reads "hidden" while
 * one with zero reads "pie 0".
 */
const brief = (lines: readonly PlanLine[]) =>
  lines.map(({ productId, quantityOut, transactionUnitDescription = '' }) =>
    [productId, quantityOut, transactionUnitDescription].join(' ').trim(),
  );

describe('a planned quantity', () => {
  const pie = line('pie', { quantityOut: 0 });
  const soup = line('soup', { quantityOut: 0, quantityIn: 1 });
  const hidden = line('hidden', { quantityOut: null });
  const unrelated = line('cod', { quantityOut: 9 });
  const lines = [
    pie,
    soup,
    hidden,
    unrelated,
    line('old', { quantityOut: 7, relatedProductId: 'pie' }),
    line('stock', { quantityOut: 2, relatedProductId: 'soup' }),
  ];
  // All but "old", which the pie had brought in; "stock" belongs to the soup and stays.
  const kept = ['pie 0', 'soup 0', 'hidden', 'cod 9', 'stock 2'];

  it.each<[number, PlanLine[], string[]]>([
    [3, [suggested('cod', 0.5), suggested('leek', 2)], ['cod 1.5 kg', 'leek 6 kg']],
    [3, [suggested('cod', 0.1)], ['cod 0.3 kg']],
    [2.5, [suggested('cod', 0.2)], ['cod 0.5 kg']],
    // It would stand among what is to be made.
    [3, [suggested('garnish', 0)], []],
    [0, [], []],
  ])('of %d takes its own ingredients in place of those before', (quantity, takes, expected) => {
    // The line to change is found by identity, not by productId, so pie has to be the very object
    // that stands in the lines.
    const planned = withPlannedQuantity(lines, pie, quantity, takes);
    expect(brief(planned)).toEqual([...kept, ...expected]);
    expect(planned.slice(0, 3)).toEqual([{ ...pie, quantityIn: quantity }, soup, hidden]);
    expect(planned.slice(5).every(({ relatedProductId }) => relatedProductId === 'pie')).toBe(true);
    // Again with the lines that it brought in.
    const again = withPlannedQuantity(planned, planned[0], 1, [suggested('cod', 1)]);
    // By now the pie's line is a copy, hence planned[0] above. The former cod and leek are gone,
    // and 1 × 1 kg is all that is added.
    expect(brief(again)).toEqual([...kept, 'cod 1 kg']);
  });
});

it('adds up an ingredient in one unit alone, and leaves the lines as they are', () => {
  const out = (productId: string, quantityOut: number, transactionUnitDescription: string) =>
    line(productId, { quantityOut, transactionUnitDescription });
  const lines = [
    out('cod', 500, 'g'),
    out('cod', 2, 'kg'),
    out('leek', 0.1, 'kg'),
    out('leek', 0.2, 'kg'),
    out('pie', 0, 'kg'),
    out('cod', 50, 'g'),
  ];
  const before = structuredClone(lines);
  // 500 g and 50 g meet in the place of the first, 2 kg stay apart because the unit is part of the
  // key, and the pie's zero makes it no ingredient.
  expect(brief(summedIngredients(lines))).toEqual(['cod 550 g', 'cod 2 kg', 'leek 0.3 kg']);
  expect(lines).toEqual(before);
});

it('saves every line with its amount, and with nothing that only the device knows of a temperature', () => {
  const plan = {
    transactionHeader: { id: '1', netTotal: 5 },
    transactionLines: [
      line('pie', { unitCostPrice: 2.5, quantityIn: 4 }),
      line('soup', { unitCostPrice: 0.1, quantityIn: 3 }),
      line('hidden', { quantityIn: 4 }),
      line('cod', {
        unitCostPrice: 3,
        haccpTemperatureCheck: { temperature: 4, compliant: true },
      }),
    ],
  } as ProductionPlan;
  // JSON drops fields that are undefined, which is how "compliant" stays out of what is sent.
  const sent = JSON.parse(JSON.stringify(planToSave(plan, '77'))) as ProductionPlan;
  expect(sent.transactionHeader).toEqual({
    id: '1',
    netTotal: 10.3,
    userId: '77',
    hasDirtyLines: true,
  });
  // 2.5 × 4 and 0.1 × 3; a missing price or planned quantity counts as 0. Their sum, 10.3,
  // replaces the former total of 5.
  expect(sent.transactionLines.map(({ netAmount }) => netAmount)).toEqual([10, 0.3, 0, 0]);
  expect(sent.transactionLines.every(({ dirtyLine }) => dirtyLine)).toBe(true);
  expect(sent.transactionLines[3].haccpTemperatureCheck).toEqual({ temperature: 4 });
});
