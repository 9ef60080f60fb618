/*
 * Answers the request for a blank waste adjustment and turns a sent one into a stored transaction.
 * Both paths take a new header from newHeader, which ties the adjustment type to the outlet. The
 * blank is not stored, so a save without an id builds its header afresh, while one with an id
 * starts from the transaction it changes. The save refuses bad input first, then assembles header
 * and lines, has the whole reckoned and hands old and new to keep.
 */
import dayjs from 'dayjs';
import {
  TRANSACTION_TYPE,
  type Transaction,
} from '../../../src/common/transactions/transaction-records';
import { emptyHeader, type StoredTransaction } from '../../sample/purchasing/orders';
import { documentLine, reckonDocument } from '../../sample/purchasing/supplier-documents';
import { Refusal, type Call, type Service } from '../../service';
import { productOf } from '../products';
import {
  amount,
  keep,
  mustMayChange,
  refused,
  savedHeader,
  savedLines,
  transactionToChange,
  withOwnIds,
} from './transaction-saving';

const typeId = TRANSACTION_TYPE.wasteAdjustment;

/** What outlets write off. Adjustments are listed, read and deleted like other transactions. */
export function wasteAdjustmentRoutes(service: Service): void {
  // The service does not store it.
  service.get('TransactionServiceManager/transaction/new', (call) => {
    if (call.query('transactionTypeId') !== typeId) throw new Refusal(400, 'Of which type?');
    const outlet = call.outlet(call.query('companyId'));
    const header = newHeader(call, call.query('partnerCompanyId'), outlet.id);
    const today = dayjs().format('YYYY-MM-DD');
    return {
      transactionHeader: { ...header, transactionDate: today, dueDate: today },
      transactionLines: [],
    };
  });
}

export function saveAdjustment(call: Call) {
  const sent = call.body as Transaction;
  const { id, partnerCompanyId, outletId, yourRef } = sent.transactionHeader;
  if (!Array.isArray(sent.transactionLines)) throw new Refusal(400, 'The lines are missing.');
  mustMayChange(call);
  if (!yourRef) return refused('The reference is missing.');
  const before = id ? transactionToChange(call, id) : undefined;
  // A new adjustment needs at least one line, but a change to an existing one may arrive with an
  // empty list.
  if (!before && !sent.transactionLines.length) return refused('There are no products.');
  const known =
    before?.transactionHeader ??
    withOwnIds(call, newHeader(call, partnerCompanyId, call.outlet(outletId).id), 'WA');
  const adjustment: StoredTransaction = {
    transactionHeader: savedHeader(known, sent.transactionHeader),
    transactionLines: savedLines(call, before, sent, (line, its) => {
      // A quantity of 0 is refused like a missing one, because both are falsy.
      if (!amount(line, 'quantityOut')) throw new Refusal(400, 'A line has no quantity.');
      // An earlier line is the base when there is one, so its other fields survive; the product is
      // looked up only for lines without one.
      return {
        ...(its ?? documentLine(productOf(call, line.productId), outletId)),
        transactionId: known.id,
        transactionUnitId: line.transactionUnitId,
        transactionUnitDescription: line.transactionUnitDescription,
        unitCostPrice: amount(line, 'unitCostPrice'),
        quantityOut: amount(line, 'quantityOut'),
      };
    }),
  };
  reckonDocument(adjustment);
  return keep(call, before, adjustment);
}

/** The partner is a customer of the outlet: what it writes off to. */
function newHeader(call: Call, partnerId: string, outletId: string) {
  // Id and owner must both match, so another outlet's customer ends in the 404 too.
  const type = call.world.cash.customers.find(
    ({ id, ownerCompanyId }) => id === partnerId && ownerCompanyId === outletId,
  );
  if (!type) throw new Refusal(404, 'The outlet has no such adjustment type.');
  return { ...emptyHeader({ ...type, code: '' }, outletId), typeId };
}
