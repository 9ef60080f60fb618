/*
 * Turns the summary of a day into the labelled rows of a profit and loss statement.
 * `profitAndLoss` puts up to four parts together in a fixed order: sales, cost of sales, gross
 * profit and the other costs. Small helpers make each row, format its percentage and drop it when
 * its amount is 0. Amounts stay numbers for the caller to format, while percentages leave here as
 * finished text.
 */
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import type { MainODS } from '../../summary-context';
import { totalSalesBeforeDiscounts, totalSalesUSStyle } from '../../summary-figures';
import { percentText } from '../report-columns';

export interface PLRow {
  label: string;
  amount?: number | null;
  percent?: string;
  look?: 'strong' | 'quiet';
  /** Begins a part of the statement. */
  begins?: boolean;
}

/** What the outlet calls things. */
export interface PLWords {
  /** "COS:" or "COG:" */
  cost: string;
  /**
   * Matched by position to the first three cost of sales totals.
   */
  postingGroups: readonly (string | null)[];
  wages: string;
}

type Amount = number | null | undefined;
type Options = DashboardPanel['options'];

/** From the sales of a day down to its profit. Costs of 0 are left out, but not those that the record lacks. */
export function profitAndLoss(day: MainODS, options: Options, words: PLWords): PLRow[] {
  // This option decides whether the cost parts appear at all, not just whether zeros are hidden.
  const showsCosts = options['hideEmptyFields'];
  const parts = [
    salesRows(day, options),
    showsCosts ? costOfSalesRows(day, words) : [],
    [strong(row('Gross Profit', day.profitGrossTotal, day.profitGrossPercent))],
    showsCosts ? otherCostRows(day, options, words) : [],
  ];
  // The mark is set after rows of 0 have gone, so it falls on the first row that is left; a part
  // without rows gets none.
  const rows = parts.flatMap((part) => part.map((row, place) => ({ ...row, begins: place === 0 })));
  // An invalid day keeps its labels and looks but loses all figures, even the zeros filled in for
  // missing costs.
  return day.invalid ? rows.map(({ amount, percent, ...empty }) => empty) : rows;
}

function salesRows(day: MainODS, options: Options): PLRow[] {
  const isUSStyle = options['showUSStyleGross'];
  const total = isUSStyle ? totalSalesUSStyle(day) : totalSalesBeforeDiscounts(day);
  // Missing discounts count as 0 and leave no row, whereas missing comps or promotions keep a row
  // without an amount.
  const deductions = [
    unlessZero(row('Discounts', day.modificationDiscounts ?? 0)),
    unlessZero(row('Comps', day.modificationComps)),
    unlessZero(row('Promotions', day.modificationPromos)),
  ].flat();
  return [
    ...(options['showPreGrossDeductions']
      ? [
          strong(row('Total Sales', total)),
          strong({ label: 'Less:' }),
          ...(options['hideEmptyFields'] ? deductions : []),
        ]
      : []),
    ...(isUSStyle
      ? []
      : [strong(row('Gross Sales', day.salesGrossTotal)), row('Tax', day.salesTaxTotal)]),
    strong(row('Net Sales', day.salesNetTotal)),
    ...(options['showLYNetSales'] ? [lastYearRow(day, options)] : []),
  ];
}

function lastYearRow(day: MainODS, options: Options): PLRow {
  // NaN carries a missing variance through the subtraction, so last year's sales come out blank
  // instead of equal to this year's.
  const variance = day.salesVarianceLyAmount ?? NaN;
  const change = fractionText(day.salesVarianceLyPercent, 2);
  // Only a rise needs its sign added, as a negative number brings its own: 0.1111 becomes
  // "+11.11%".
  const signed = change && variance > 0 ? `+${change}` : change;
  return {
    label: '(Compared to Last Year)',
    amount: (day.salesNetTotal ?? NaN) - variance,
    percent: options['showLYNetSalesIndex'] ? fractionText(day.salesIndexLyPercent, 2) : signed,
    look: 'quiet',
  };
}

function costOfSalesRows(day: MainODS, { cost, postingGroups }: PLWords): PLRow[] {
  // Missing or null names become empty labels, so the totals still line up with their positions;
  // names after the third are not used.
  const [first = '', second = '', third = ''] = postingGroups.map((name) => name ?? '');
  const rows = [
    row(first, day.cos1Total, day.cos1Percent),
    row(second, day.cos2Total, day.cos2Percent),
    row(third, day.cos3Total, day.cos3Percent),
    row('Other', day.cosOtherTotal, day.cosOtherPercent),
    strong(row('Total', day.cosTotal, day.cosPercent)),
  ];
  // The no-break space keeps the prefix on one line with the name, as in "COG: Beverage".
  return rows.flatMap(unlessZero).map((row) => ({ ...row, label: `${cost}\u00a0${row.label}` }));
}

function otherCostRows(day: MainODS, options: Options, { wages }: PLWords): PLRow[] {
  // The base for costs that come without a fraction: 185 of 1,000 is 0.185. If net sales are
  // missing or 0, the quotient is not finite and the percentage stays blank.
  const net = day.salesNetTotal ?? NaN;
  /** What the record lacks shows as 0 here. */
  const cost = (label: string, amount: Amount, fraction = (amount ?? 0) / net) =>
    amount === 0 ? [] : row(label, amount ?? 0, fraction);
  // Equal profits mean that nothing came off after the gross profit, so the second profit row is
  // left out.
  const hasOtherProfit = day.profitOperatingTotal !== day.profitGrossTotal;
  return [
    options['showLabourCostSplit']
      ? [
          cost(`Variable ${wages}`, day.labourWageTotalHourly),
          cost(`Fixed ${wages}`, day.labourWageTotalSalaried),
        ].flat()
      : cost(`${wages} Cost`, day.labourWageTotal),
    cost('Staff Meals', day.staffMealsValue, day.staffMealsPercent ?? 0),
    unlessZero(row('Wastage (Scrap)', day.wasteTotal, day.wastePercent)),
    unlessZero(row('Missing', day.stockMissingTotal, day.stockMissingPercent)),
    cost('Card Charges', day.cardProcessingCharge),
    cost('Fixed Overheads', day.fixedOverheads),
    hasOtherProfit
      ? strong(row('Operating Profit', day.profitOperatingTotal, day.profitOperatingPercent))
      : [],
  ].flat();
}

function row(label: string, amount: Amount, fraction?: number | null): PLRow {
  return { label, amount, percent: fractionText(fraction, 1) };
}

function strong(row: PLRow): PLRow {
  return { ...row, look: 'strong' };
}

/**
 * Strictly 0: a null or undefined amount keeps its row.
 */
function unlessZero(row: PLRow): PLRow[] {
  return row.amount === 0 ? [] : [row];
}

/**
 * Takes 0.7 for 70%. A missing fraction becomes NaN and ends as empty text; without that, null
 * times 100 would give 0.
 */
function fractionText(fraction: Amount, decimals: number): string {
  return percentText((fraction ?? NaN) * 100, decimals);
}
