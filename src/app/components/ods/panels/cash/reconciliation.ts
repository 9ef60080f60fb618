/*
 * Builds the fixed list of amounts that a reader compares: sales and reductions from the day's
 * record, then payments looked up by their type. No difference is worked out here; the signs in
 * the labels show the direction, and the amounts are not negated to match. Null or undefined means
 * unknown, as opposed to 0.
 */
import type { PaymentBreakdown } from '../../../../../common/cash/payments.service';
import { totalOf } from '../../../../core/format/amounts';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import type { MainODS } from '../../summary-context';
import { totalSalesBeforeDiscounts } from '../../summary-figures';

export interface ReconciledAmount {
  label: string;
  amount?: number | null;
}

/**
 * Sales, what was taken off them, and how the rest was paid, for the reader to compare. While the payments are not known
 * they have no amounts.
 */
export function reconciledAmounts(
  record: MainODS,
  payments: readonly PaymentBreakdown[] | null,
  options: DashboardPanel['options'],
): ReconciledAmount[] {
  // The last payment wins if a type is repeated.
  const paid = (type: string) => payments?.findLast(({ paymentType }) => paymentType === type);
  const getValueFromBreakdown = (type: string) => {
    // Unknown payments give null, whereas known payments without this type go on to a sum of 0.
    if (!payments) return null;
    const { amount, tipsAmount, serviceChargeAmount } = paid(type) ?? {};
    // Tips and service charges come off unless an option keeps them in: 500 with tips of 20 and a
    // charge of 30 gives 450, or 480 with includeSC.
    const tips = options['includeTips'] ? 0 : -(tipsAmount ?? 0);
    const serviceCharge = options['includeSC'] ? 0 : -(serviceChargeAmount ?? 0);
    return totalOf([amount, tips, serviceCharge]);
  };
  const cash = paid('CASH');
  // Discounts missing from a valid record count as 0, but comps and promos are passed on as they
  // are. Without a cash payment the last row has an empty label and no amount.
  return [
    { label: 'Sales (Before Discounts)', amount: totalSalesBeforeDiscounts(record) },
    { label: '- Discounts', amount: record.modificationDiscounts ?? (record.invalid ? null : 0) },
    { label: '- Comps', amount: record.modificationComps },
    { label: '- Promo', amount: record.modificationPromos },
    { label: '- Cards', amount: getValueFromBreakdown('CREDIT_CARD') },
    { label: '- Paid Outs', amount: getValueFromBreakdown('PAY_OUT') },
    { label: '+ Paid Ins', amount: getValueFromBreakdown('CASH_IN') },
    { label: '- Gift Cards Total', amount: getValueFromBreakdown('VOUCHER') },
    { label: '+ Gift Cards Sold', amount: getValueFromBreakdown('VOUCHER_SOLD') },
    { label: '+ Tips Paid from Safe', amount: getValueFromBreakdown('unknown') },
    // With its tips and service charge, whatever the options.
    { label: cash?.display ?? '', amount: cash?.amount },
  ];
}
