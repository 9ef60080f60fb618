import type {
  DeliveryTemperatureCheck,
  Transaction,
  TransactionLine,
} from '../../../../../../common/transactions/transaction-records';
import { moneyIn } from '../../../../../core/format/amounts';
import { type DocumentHeader, type DocumentLine, isTaxLine, NO_REASON } from '../document-records';
import { isBooked } from './submission-checks';

export interface DocumentToSend {
  header: DocumentHeader;
  lines: readonly DocumentLine[];
  /** Taken out on the device, while the service still has them. */
  removedLines: readonly DocumentLine[];
}

/** The document as the service takes it: what only the device knows stays here, and so do products that nothing is booked of. */
export function documentToSend({ header, lines, removedLines }: DocumentToSend): Transaction {
  const { localId: _localId, refundReason, ...sent } = header;
  const booked = lines.filter((line) => isBooked(line) || isTaxLine(line));
  return {
    transactionHeader: {
      ...sent,
      partnerNetTransactionTotal: moneyIn(header.partnerNetTransactionTotal),
      partnerTaxTransactionTotal: moneyIn(header.partnerTaxTransactionTotal),
      refundReason: refundReason.id === NO_REASON.id ? null : refundReason,
      hasNewLines: booked.some(({ newLine }) => newLine),
      hasDeletedLines: removedLines.length > 0,
    },
    transactionLines: booked.map(sentLine),
    deletedTransactionLines: removedLines.map(sentLine),
  };
}

/** Products that stayed at home: the service lists none of them when it tells what it has of the document. */
export function unsentLines(
  lines: readonly DocumentLine[],
  { transactionLines: stored }: Transaction,
): DocumentLine[] {
  const ids = new Set(stored.map(({ id }) => id));
  return lines
    .filter((line) => !isBooked(line) && !isTaxLine(line) && !(line.id && ids.has(line.id)))
    .map((line) => ({ ...line, id: null, newLine: true }));
}

function sentLine(line: DocumentLine): TransactionLine {
  const { localId: _localId, tempCompliant: _status, haccpTemperatureCheck: check, ...sent } = line;
  return { ...sent, haccpTemperatureCheck: check && sentCheck(check) };
}

function sentCheck(check: DeliveryTemperatureCheck): DeliveryTemperatureCheck {
  const { localId: _localId, transactionLineId: _lineId, id, ...sent } = check;
  return { ...sent, ...(!!id && { id }) };
}
