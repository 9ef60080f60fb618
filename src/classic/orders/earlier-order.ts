import type { StateService } from '@uirouter/core';
import type { Transaction, TransactionLine } from '../../common/transactions/transaction-records';
import { totalOf } from '../../app/core/format/amounts';
import { SQLDateParser } from '../../app/core/format/sql-date-parser';

/**
 * Whether people are asked "Save anyway?": the order is due on another day than today. No screen uses this or what
 * follows: the present orders have rules of their own.
 */
export function isDueOnAnotherDay({ transactionHeader }: Transaction, today: string): boolean {
  return SQLDateParser.formatDate(transactionHeader.dueDate) !== today;
}

/** An order as it is sent: without what nobody ordered, and with what the rest costs. */
export function orderToSend(order: Transaction): Transaction {
  const header = order.transactionHeader;
  const ordered = order.transactionLines.filter(({ quantityOrdered }) => !!Number(quantityOrdered));
  const costs = ordered.map((line) => Math.max(line.unitCostPrice || 0, 0) * line.quantityOrdered);
  return {
    ...order,
    transactionHeader: {
      ...header,
      dueDate: SQLDateParser.formatDate(header.dueDate),
      netTotal: totalOf(costs),
    },
    transactionLines: ordered,
  };
}

/** Everything has come that was ordered. */
export function receiveAll(order: Transaction): Transaction {
  return { ...order, transactionLines: order.transactionLines.map(received) };
}

/** Everything leaves that was ordered, and nothing is to follow. */
export function dispatchAll(order: Transaction): Transaction {
  const transactionHeader = { ...order.transactionHeader, delivered: true };
  return { ...receiveAll(order), transactionHeader };
}

/** An order that the service has not stored has none yet. */
export function gotoAttachments({ transactionHeader: { id } }: Transaction, states: StateService) {
  if (!id) return;
  void states.go('tab.objectattachments', { objectType: 'TRANSACTION', objectId: id });
}

function received(line: TransactionLine): TransactionLine {
  return { ...line, quantityReceived: line.quantityOrdered };
}
