import type { CheckPayment } from '../../../../../common/sales/check-records';
import { totalOf } from '../../../../core/format/amounts';
import { formatPayment } from '../../../../domain/sales/check-sums';

const WAYS: Record<string, { icon: string; caption: string }> = {
  CREDIT_CARD: { icon: 'card-outline', caption: 'Card' },
  CASH: { icon: 'cash-outline', caption: 'Cash' },
  VOUCHER: { icon: 'gift-outline', caption: 'Voucher' },
  DEPOSIT_REDEMPTION: { icon: 'card-outline', caption: 'Deposit' },
};
const DELIVERY_SERVICES: Record<string, string> = { '2005': 'Deliveroo', '2003': 'Flipdish' };

/** How a check was paid; what only moves revenue is no payment. */
export function paidBy(payments: readonly CheckPayment[] | null | undefined) {
  return formatPayment(payments ?? [])
    .filter(({ paymentType }) => paymentType !== 'REVENUE_ITEM')
    .map((payment) => ({
      ...wayOf(payment),
      tips: payment.tipsAmount ?? 0,
      withoutTips: totalOf([payment.amount, -(payment.tipsAmount ?? 0)]),
    }));
}

function wayOf(payment: ReturnType<typeof formatPayment>[number]) {
  const { paymentType, paymentSubType, paymentDetailDisplay } = payment;
  const way = WAYS[paymentType ?? ''];
  if (way) return way;
  const service = paymentType === 'OTHER' && DELIVERY_SERVICES[paymentSubType ?? ''];
  if (service) return { icon: '', caption: service };
  return { icon: 'star-outline', caption: paymentDetailDisplay ?? '' };
}
