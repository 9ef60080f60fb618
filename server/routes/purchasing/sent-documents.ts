/*
 * Saves the documents exchanged with suppliers and between outlets, sends credit notes and
 * approves what has to be booked. Saving builds the whole document from the stored and the sent
 * one, reckons it and only then hands it to keep. Approval posts a document and may create a
 * second one from it through follow. Once a document is posted it can be neither saved nor
 * approved again.
 */
import {
  type TransactionLine,
  TRANSACTION_TYPE,
} from '../../../src/common/transactions/transaction-records';
import { emptyHeader, type StoredTransaction } from '../../sample/purchasing/orders';
import {
  bookedQuantity,
  documentLine,
  isTaxLine,
  post,
  reckonDocument,
  taxLine,
} from '../../sample/purchasing/supplier-documents';
import { Refusal, type Call } from '../../service';
import { mayDo } from '../permissions';
import {
  accepted,
  amount,
  keep,
  refused,
  savedHeader,
  savedLines,
  sentTransaction,
  withOwnIds,
} from './transaction-saving';
import { partnerOf } from './suppliers';

const { creditNote, delivery, transferIn, transferOut } = TRANSACTION_TYPE;

/** Stores a delivery, an invoice, a return, a credit note or a transfer. */
export function saveDocument(call: Call, before: StoredTransaction | undefined) {
  const sent = sentTransaction(call);
  const { typeId, partnerCompanyId, outletId } = sent.transactionHeader;
  // The table names, for each type, the field of a line whose quantity counts. A type that it
  // lacks cannot be saved here.
  const booked = bookedQuantity[typeId];
  if (!booked) throw new Refusal(400, 'This is no kind of document.');
  if (before?.posted) return refused('This document has been approved.');
  const partner = partnerOf(call, partnerCompanyId, outletId);
  // A stored document keeps its header as the base. A new one starts from an empty header with ids
  // of its own, and its type is set before those ids are given.
  const known =
    before?.transactionHeader ??
    withOwnIds(call, { ...emptyHeader(partner, outletId), typeId }, 'D');
  const document: StoredTransaction = {
    transactionHeader: savedHeader(known, sent.transactionHeader),
    transactionLines: savedLines(call, before, sent, (line, its) => ({
      ...savedLine(call, outletId, line, its),
      transactionId: known.id,
    })),
  };
  // One line with a quantity in the field that counts for this type is enough. The test stands
  // before keep, so a document without quantities is not handed on for storing.
  if (!document.transactionLines.some((line) => line[booked])) {
    return { result: 'FAIL', message: 'There are no quantities.' };
  }
  // This needs the finished lines, and must run before keep so that the reckoned document is the
  // one stored.
  reckonDocument(document);
  return keep(call, before, document);
}

function savedLine(
  call: Call,
  outletId: string,
  sent: TransactionLine,
  before: TransactionLine | undefined,
): TransactionLine {
  // A tax line names no product, so it has to return before the product is looked up. Of what was
  // sent only the amount is taken.
  if (isTaxLine(sent)) return { ...(before ?? taxLine(0)), taxAmount: amount(sent, 'taxAmount') };
  const product = call.world.stock.products.get(sent.productId);
  // An unknown product has no corporate and fails the same comparison as one of another corporate.
  if (product?.corporateId !== call.outlet(outletId).corporateId) {
    throw new Refusal(400, 'A line names no product.');
  }
  const { transactionUnitId, transactionUnitDescription } = sent;
  // A temperature check that is not sent again is kept from the stored line. It keeps its id too,
  // and gets a new one only if it has none.
  const check = sent.haccpTemperatureCheck ?? before?.haccpTemperatureCheck;
  // The stored line, or a fresh one for the product, is the base, so any field not named below is
  // ignored when it is sent.
  return {
    ...(before ?? documentLine(product, outletId)),
    transactionUnitId,
    transactionUnitDescription,
    stockUnitsPerTransactionUnit: amount(sent, 'stockUnitsPerTransactionUnit'),
    unitCostPrice: amount(sent, 'unitCostPrice'),
    quantityIn: amount(sent, 'quantityIn'),
    quantityOut: amount(sent, 'quantityOut'),
    haccpTemperatureCheck: check ? { ...check, id: check['id'] ?? call.world.newId() } : null,
  };
}

export function sendCreditNote(document: StoredTransaction) {
  const { transactionHeader: header } = document;
  if (header.typeId !== creditNote) return refused('This document is not sent to anybody.');
  // The mark set below makes sending a one-time step.
  if (header.sent) return refused('This credit note has been sent before.');
  header.sent = true;
  return accepted(document);
}

/** Books a document for good, and makes what follows from it. */
export function approveDocument(call: Call, document: StoredTransaction) {
  const { transactionHeader: header } = document;
  // This throws, so the checks below can stand one after another without a return, and nothing is
  // booked once one of them fails.
  const refuse = (reason: string) => {
    throw new Refusal(409, reason, { result: 'FAIL', payload: reason });
  };
  const approvable: string[] = [delivery, TRANSACTION_TYPE.return, transferIn, transferOut];
  if (!approvable.includes(header.typeId)) refuse('This document needs no approval.');
  // This must come before post and follow, or a second approval would create a second credit note
  // or transfer.
  if (document.posted) refuse('This document has been approved before.');
  // The permission is asked for deliveries alone; returns and transfers pass without it.
  if (header.typeId === delivery && !mayDo(call.person, 'INVOICE_GRN')) {
    refuse('You may not approve deliveries.');
  }
  post(document);
  if (header.typeId === TRANSACTION_TYPE.return) {
    follow(call, document, { typeId: creditNote });
  } else if (header.typeId === transferOut) {
    const sender = call.world.outlet(header.outletId)!;
    // The two sides change places. If outlet A sends goods to outlet B, the new document belongs
    // to B and names A as its partner.
    follow(call, document, {
      typeId: transferIn,
      outletId: header.partnerCompanyId,
      partnerCompanyId: sender.id,
      partnerName: sender.name,
      partnerCode: sender.code,
    });
  }
  return accepted(document);
}

/** A return becomes a credit note, and what one outlet gives away arrives in another. */
function follow(
  call: Call,
  { transactionHeader, transactionLines }: StoredTransaction,
  changes: Partial<StoredTransaction['transactionHeader']>,
): void {
  // The copy gets ids of its own and starts as neither delivered nor sent. The changes come last,
  // so that their type and outlet win over the copied ones.
  const header = withOwnIds(
    call,
    { ...transactionHeader, delivered: false, sent: false, ...changes },
    'D',
  );
  // For an arriving transfer the quantities change sides: 5 out becomes 5 in and 0 out. A credit
  // note keeps the quantities of its return.
  const arrives = header.typeId === transferIn;
  // The new document is stored without a posted mark, so the receiving outlet's transfer has to be
  // approved by a call of its own.
  call.world.transactions.push({
    transactionHeader: header,
    transactionLines: transactionLines.map((line) => ({
      ...line,
      id: call.world.newId(),
      transactionId: header.id,
      ...(arrives && { quantityIn: line.quantityOut, quantityOut: 0 }),
    })),
  });
}
