import dayjs from 'dayjs';
import type {
  Transaction,
  TransactionHeader,
  TransactionLine,
} from '../../../src/common/transactions/transaction-records';
import type { StoredTransaction } from '../../sample/purchasing/orders';
import { Refusal, type Call } from '../../service';
import { storedTransaction } from './transactions';
import { mayDo } from '../permissions';

/** What the body holds: a whole transaction. */
export function sentTransaction({ body }: Call): Transaction {
  if (!body['transactionHeader'] || !body['transactionLines']?.length) {
    throw new Refusal(400, 'The header or the lines are missing.');
  }
  return body as Transaction;
}

export function transactionToChange(call: Call, id: string): StoredTransaction {
  mustMayChange(call);
  return storedTransaction(call, id);
}

export function mustMayChange({ person }: Call): void {
  if (!mayDo(person, 'CAN_EDIT_TRANSACTIONS')) throw new Refusal(403, 'You may not change orders.');
}

/** A new one of its outlet. */
export function withOwnIds(call: Call, header: TransactionHeader, reference: string) {
  const id = call.world.newId();
  const transactionDate = dayjs().format('YYYY-MM-DD');
  const ourRef = reference + id;
  return { ...header, id, ourRef, transactionDate, originatingTransactionId: id };
}

/** With what people fill in; the rest of a header is the service's own. */
export function savedHeader(
  before: StoredTransaction['transactionHeader'],
  sent: TransactionHeader,
) {
  const days = [sent.dueDate, sent.transactionDate].filter(Boolean);
  if (days.some((day) => dayjs(day).format('YYYY-MM-DD') !== day)) {
    throw new Refusal(400, 'A date is no date.');
  }
  return {
    ...before,
    dueDate: sent.dueDate || null,
    transactionDate: sent.transactionDate || before.transactionDate,
    transactionNote: sent.transactionNote || null,
    yourRef: sent.yourRef || null,
    altRef: sent.altRef || null,
    partnerNetTransactionTotal: sent.partnerNetTransactionTotal ?? null,
    partnerTaxTransactionTotal: sent.partnerTaxTransactionTotal ?? null,
    refundReason: sent['refundReason'] ?? null,
  };
}

/** The lines sent take the place of those stored under the same ids; others stay, unless they are deleted. */
export function savedLines(
  call: Call,
  before: StoredTransaction | undefined,
  sent: Transaction,
  save: (line: TransactionLine, before?: TransactionLine) => TransactionLine,
): TransactionLine[] {
  const lines = new Map(before?.transactionLines.map((line) => [line.id, line]));
  for (const { id } of sent.deletedTransactionLines ?? []) lines.delete(id);
  for (const line of sent.transactionLines) {
    const known = lines.get(line.id);
    const id = known?.id ?? call.world.newId();
    lines.set(id, { ...save(line, known), id });
  }
  return [...lines.values()];
}

/** Of a field that a device may send as text, or empty. */
export function amount(line: TransactionLine, field: keyof TransactionLine & string): number {
  const value = Number(line[field] ?? 0);
  if (!(value >= 0)) throw new Refusal(400, `"${field}" is no quantity.`);
  return value;
}

export function keep(
  { world: { transactions } }: Call,
  before: StoredTransaction | undefined,
  transaction: StoredTransaction,
) {
  if (before) transactions[transactions.indexOf(before)] = transaction;
  else transactions.push(transaction);
  return accepted(transaction);
}

export function accepted({ transactionHeader }: StoredTransaction) {
  return { result: 'SUCCESS', payload: transactionHeader.id };
}

/** A refusal with a success status: the body alone tells. */
export function refused(reason: string) {
  return { result: 'FAILED', payload: reason };
}
