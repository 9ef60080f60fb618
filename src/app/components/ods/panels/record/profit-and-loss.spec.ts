/*
 * Checks the statement as lines of text: `statement` runs `profitAndLoss` and joins each row's
 * label, amount and percentage, so one expectation covers the order of the rows, their wording and
 * their rounding. The cases spread shared sample figures into a day and vary the options. They
 * cover the sales part, the comparison with last year, costs that are 0 or missing, and a day
 * without a summary.
 */
import type { MainODS } from '../../summary-context';
import { figureText } from '../report-columns';
import { profitAndLoss } from './profit-and-loss';

const words = { cost: 'COG:', postingGroups: ['Food', 'Beverage'], wages: 'Wages' };
const costs = { hideEmptyFields: true };
const sales = {
  salesGrossTotal: 1200,
  salesTaxTotal: 200,
  salesNetTotal: 1000,
  modificationDiscounts: 20,
  modificationComps: 0,
  modificationPromos: 5,
  profitGrossTotal: 700,
  profitGrossPercent: 0.7,
  profitOperatingTotal: 700,
};
/** Costs of 0, which don't show. */
const free = {
  cos1Total: 0,
  cos2Total: 0,
  cos3Total: 0,
  cosOtherTotal: 0,
  cosTotal: 0,
  labourWageTotal: 0,
  labourWageTotalSalaried: 0,
  staffMealsValue: 0,
  wasteTotal: 0,
  stockMissingTotal: 0,
  cardProcessingCharge: 0,
  fixedOverheads: 0,
};

/** The rows as they are read. */
function statement(day: MainODS, options: Record<string, boolean>): string[] {
  // Empty texts drop out before the joining, so a row without figures reads as its bare label.
  return profitAndLoss(day, options, words).map(({ label, amount, percent }) =>
    [label.replace('\u00a0', ' '), figureText(amount, 2), percent].filter(Boolean).join(' '),
  );
}

describe('the daily profit and loss', () => {
  it('leads from the total sales to the net sales, with the deductions that there were', () => {
    const options = { ...costs, showPreGrossDeductions: true };
    // Comps are 0 in the sample, so no line is expected for them.
    const deductions = ['Less:', 'Discounts 20.00', 'Promotions 5.00'];
    const profit = 'Gross Profit 700.00 70.0%';
    const day = { ...sales, ...free };
    // 1,225 is the gross 1,200 plus 20 and 5 of deductions; the US style below starts from the net
    // 1,000 and gets 1,025.
    expect(statement(day, options)).toEqual([
      'Total Sales 1,225.00',
      ...deductions,
      'Gross Sales 1,200.00',
      'Tax 200.00',
      'Net Sales 1,000.00',
      profit,
    ]);
    expect(statement(day, { ...options, showUSStyleGross: true })).toEqual([
      'Total Sales 1,025.00',
      ...deductions,
      'Net Sales 1,000.00',
      profit,
    ]);
    expect(statement(day, {})).toEqual([
      'Gross Sales 1,200.00',
      'Tax 200.00',
      'Net Sales 1,000.00',
      profit,
    ]);
  });

  // Net sales are 1,000. A variance of 100 puts last year at 900, and one of -50 puts it at 1,050;
  // only the rise gets a sign added.
  it.each([
    [100, 0.1111, 1.1111, '900.00 +11.11%', '900.00 111.11%'],
    [-50, -0.0476, 0.9524, '1,050.00 -4.76%', '1,050.00 95.24%'],
  ])('compares with last year: %d', (amount, percent, index, change, indexed) => {
    const lastYear = {
      salesVarianceLyAmount: amount,
      salesVarianceLyPercent: percent,
      salesIndexLyPercent: index,
    };
    const rows = (showLYNetSalesIndex: boolean) =>
      statement({ ...sales, ...lastYear }, { showLYNetSales: true, showLYNetSalesIndex });
    expect(rows(false)).toContain(`(Compared to Last Year) ${change}`);
    expect(rows(true)).toContain(`(Compared to Last Year) ${indexed}`);
  });

  it('leaves out costs of 0, but not what the record lacks', () => {
    const known = { cos2Total: 50, cos2Percent: 0.05, fixedOverheads: 185 };
    // These three are taken out of the day, so they are missing rather than 0.
    const { cosTotal, wasteTotal, staffMealsValue, ...others } = free;
    const day = { ...sales, ...others, ...known, profitOperatingTotal: 465 };
    // The first three rows are gross sales, tax and net sales. Fixed overheads have no percentage
    // in the record: 185 / 1,000 gives 18.5%.
    expect(statement(day, { ...costs, showLabourCostSplit: true }).slice(3)).toEqual([
      'COG: Beverage 50.00 5.0%',
      'COG: Total',
      'Gross Profit 700.00 70.0%',
      'Variable Wages 0.00 0.0%',
      'Staff Meals 0.00 0.0%',
      'Wastage (Scrap)',
      'Fixed Overheads 185.00 18.5%',
      'Operating Profit 465.00',
    ]);
  });

  it('has no figures without a summary', () => {
    const rows = statement({ invalid: true }, { ...costs, showPreGrossDeductions: true });
    expect(rows).toContain('Wages Cost');
    // A missing wage cost would otherwise read 0.00, so this also proves that the figures are
    // removed.
    expect(rows.filter((row) => /\d/.test(row))).toEqual([]);
  });
});
