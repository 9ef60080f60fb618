/*
 * Takes in changes to stored transactions and hands each to the code for its type. The type
 * decides the way: purchase orders go to the order functions, other types mostly to those for
 * supplier documents, while production plans and waste adjustments have savers of their own.
 * Routes that touch a stored transaction fetch it through transactionToChange, which checks the
 * person's right to edit before it looks the transaction up. Deletion is handled here directly, on
 * the lists of the world that the call carries.
 */
import { TRANSACTION_TYPE } from '../../../src/common/transactions/transaction-records';
import { reckonOrder, type StoredTransaction } from '../../sample/purchasing/orders';
import { bookedQuantity, reckonDocument } from '../../sample/purchasing/supplier-documents';
import { Refusal, type Service } from '../../service';
import { savePlan } from '../production-plans';
import { approveDocument, saveDocument, sendCreditNote } from './sent-documents';
import { dispatch, saveOrder, sendOrder } from './sent-orders';
import { saveAdjustment } from './waste-adjustments';
import {
  accepted,
  mustMayChange,
  refused,
  sentTransaction,
  transactionToChange,
} from './transaction-saving';

/** Orders and supplier documents go the same ways. */
export function sentTransactionRoutes(service: Service): void {
  service.post('transaction/accept', (call) => {
    const { id, typeId, yourRef } = sentTransaction(call).transactionHeader;
    // Needed here as well, because a new transaction has no id and so never passes through
    // transactionToChange.
    mustMayChange(call);
    const before = id ? transactionToChange(call, id) : undefined;
    // The type sent picks the saver below, so a differing type would run a stored order through
    // the document saver, or the reverse.
    if (before && before.transactionHeader.typeId !== typeId) {
      throw new Refusal(400, 'A transaction keeps its type.');
    }
    // The reference is demanded only when the request asks for the check with a number other than
    // zero; a missing or unreadable number skips it.
    if (Number(call.query('typeIdForChecking')) && !yourRef) {
      return { result: 'FAIL', message: 'Please enter the reference of the supplier.' };
    }
    return isOrder(typeId) ? saveOrder(call, before) : saveDocument(call, before);
  });

  service.post('TransactionServiceManager/transaction', (call) => {
    if (call.query('productionPlanning') === 'true') return savePlan(call);
    // A body without a header ends up in dispatch, which refuses it with a 400, instead of failing
    // here on the destructuring.
    const { typeId } = call.body['transactionHeader'] ?? {};
    return typeId === TRANSACTION_TYPE.wasteAdjustment ? saveAdjustment(call) : dispatch(call);
  });

  service.put('TransactionServiceManager/transaction/send/:id', (call) => {
    const transaction = transactionToChange(call, call.param('id'));
    return isOrder(transaction.transactionHeader.typeId)
      ? sendOrder(call, transaction)
      : sendCreditNote(transaction);
  });

  service.put('TransactionServiceManager/transaction/approve', (call) =>
    approveDocument(call, transactionToChange(call, call.query('transactionId'))),
  );

  service.delete('TransactionServiceManager/transaction/:id', (call) => {
    const { counts } = call.world;
    // Waste entries are kept among the counts and not among the transactions, so they are looked
    // for first. The test of wasteEntry keeps an ordinary count from being deleted by its id.
    const waste = counts.find(({ header }) => header.wasteEntry && header.id === call.param('id'));
    if (waste) {
      mustMayChange(call);
      // Called for its check alone: the entry's outlet has to be one that the person may use.
      call.outlet(waste.header.companyId);
      counts.splice(counts.indexOf(waste), 1);
      return { result: 'SUCCESS', payload: waste.header.id };
    }
    const transaction = transactionToChange(call, call.param('id'));
    const { sent, delivered } = transaction.transactionHeader;
    if (sent) return refused('This has been sent to the supplier.');
    if (transaction.posted || delivered) return refused('This has been approved.');
    call.world.transactions.splice(call.world.transactions.indexOf(transaction), 1);
    return accepted(transaction);
  });

  service.delete('TransactionServiceManager/transaction/line/delete', (call) => {
    const transaction = transactionToChange(call, call.query('transactionId'));
    const { transactionLines: lines } = transaction;
    const line = lines.find(({ id }) => id === call.query('transactionLineId'));
    if (!line) return refused('This line is gone already.');
    if (line.quantityDelivered > 0) return refused('This product has been delivered.');
    // Changes the stored array itself, so the reckoning that follows covers only the lines that
    // remain.
    lines.splice(lines.indexOf(line), 1);
    reckon(transaction);
    return accepted(transaction);
  });
}

function isOrder(typeId: string): boolean {
  return typeId === TRANSACTION_TYPE.purchaseOrder;
}

/**
 * A type with an entry in bookedQuantity is reckoned as a supplier document, and one without as an
 * order.
 */
function reckon(transaction: StoredTransaction): void {
  if (bookedQuantity[transaction.transactionHeader.typeId]) reckonDocument(transaction);
  else reckonOrder(transaction);
}
