import type {
  Transaction,
  TransactionLine,
} from '../../../../../../common/transactions/transaction-records';
import { exact, moneyIn } from '../../../../../core/format/amounts';
import { type ResidualLine, writtenOffAfterClosing } from '../../../outstanding-quantities';
import { netAmount } from '../order-figures';
import type { OrderHeader, OrderLine } from '../order-records';
import { hasNewTemperature, isReceived } from './receipt-checks';

/** An order with everything that its document is made of. */
export interface OrderToSend {
  header: OrderHeader;
  /** The whole copy, whatever the screen shows of it. */
  lines: readonly OrderLine[];
  /** Taken out on the device, while the service still has them. */
  removedLines: readonly OrderLine[];
  /** What is no longer waited for. */
  closed: readonly ResidualLine<OrderLine>[];
  userId: string | null;
}

/** The whole order as the service takes it; null when nothing is ordered. */
export function orderToSend(order: OrderToSend): Transaction | null {
  const { lines, removedLines, closed, userId } = order;
  const kept = lines.filter((line) => line.quantityOrdered > 0 || isReceived(line));
  if (!kept.length) return null;
  const deleted = [...lines.filter((line) => line.id && !kept.includes(line)), ...removedLines];
  const transactionLines = kept.map((line) => ({
    ...sentLine(line),
    ...closing(closed.find((its) => its.line.localId === line.localId)),
    dirtyLine: true,
    ...(line.unitCostPrice > 0 && { netAmount: netAmount(line) }),
  }));
  const { localId: _localId, id, ...header } = order.header;
  return {
    transactionHeader: {
      ...header,
      partnerNetTransactionTotal: amountOf(header.partnerNetTransactionTotal),
      partnerTaxTransactionTotal: amountOf(header.partnerTaxTransactionTotal),
      ...(id && { id }),
      ...('refundReason' in header && { refundReason: null }),
      netTotal: netTotal(transactionLines),
      userId,
      hasDirtyLines: true,
      hasDeletedLines: deleted.length > 0 || header.hasDeletedLines,
      hasNewLines: [...kept, ...deleted].some(({ newLine }) => newLine) || header.hasNewLines,
    },
    transactionLines,
    ...(deleted.length && { deletedTransactionLines: deleted.map(sentLine) }),
  };
}

/** Of a total that may have been typed. */
function amountOf(total: number | string | null | undefined) {
  return typeof total === 'string' ? moneyIn(total) : total;
}

function sentLine(line: OrderLine): TransactionLine {
  const { localId: _localId, tempCompliant: _taken, haccpTemperatureCheck: check, ...sent } = line;
  return {
    ...sent,
    salesMode: line.salesMode ? 1 : 0,
    deliveryTemperatureLimitId: line.deliveryTemperatureLimitId || null,
    caseSize: line.caseSize || null,
    packSize: line.packSize || null,
    taxAmount: line.taxAmount || null,
    taxCode: line.taxCode || null,
    taxGroupId: line.taxGroupId || null,
    unitSellPrice: line.unitSellPrice || null,
    uomString: line.uomString || null,
    ...(check && hasNewTemperature(line) && { haccpTemperatureCheck: withoutJudgement(check) }),
  };
}

function withoutJudgement(check: NonNullable<OrderLine['haccpTemperatureCheck']>) {
  const { compliant: _compliant, ...sent } = check;
  return sent;
}

function closing(residual: ResidualLine<OrderLine> | undefined): Partial<TransactionLine> {
  return residual ? { quantityWrittenOff: writtenOffAfterClosing(residual), delivered: true } : {};
}

function netTotal(lines: readonly TransactionLine[]): number {
  const priced = lines.filter(({ unitCostPrice }) => unitCostPrice > 0);
  return exact(priced.reduce((sum, line) => sum + line.netAmount, 0));
}
