import type { Dayjs } from 'dayjs';
import type { TransactionLine } from '../../src/common/transactions/transaction-records';
import type { Cash } from './cash/tills';
import { HARBOUR, PRAIRIE } from './corporates';
import { emptyHeader, type StoredTransaction } from './purchasing/orders';
import { taxLine } from './purchasing/supplier-documents';

export const SALE_INVOICE = '1';

type Sold = [description: string, quantity: number, price: number];
/** Days are counted from today. */
type Sample = [outletId: string, customer: string, day: number, due: number, ...sold: Sold[]];

const samples: Sample[] = [
  [
    HARBOUR.quayside,
    'Harbour Festival Committee',
    -20,
    10,
    ['Buffet', 40, 28.5],
    ['Staff, per hour', 12, 22],
  ],
  [HARBOUR.quayside, 'Town Hall Catering', -45, -15, ['Sandwich Platter', 6, 34]],
  [HARBOUR.lighthouse, 'Lifeboat Station', -3, 27, ['Coffee and Cake', 15, 6.5]],
  [PRAIRIE.downtown, 'City Library', -8, 22, ['Boxed Lunch', 25, 14]],
];

export function sampleSaleInvoices({ customers }: Cash, now: Dayjs): StoredTransaction[] {
  return samples.map(([outletId, name, day, due, ...sold], index) => {
    const customer = customers.find((its) => its.ownerCompanyId === outletId && its.name === name)!;
    const id = String(89_701 + index);
    const lines = sold.map((row, place) => soldLine(row, id, place));
    const netTotal = lines.reduce((sum, { netAmount }) => sum + netAmount, 0);
    return {
      transactionHeader: {
        ...emptyHeader({ id: customer.id, name, code: `C${customer.id}` }, outletId),
        id,
        typeId: SALE_INVOICE,
        transactionDate: now.add(day, 'day').format('YYYY-MM-DD'),
        dueDate: now.add(due, 'day').format('YYYY-MM-DD'),
        ourRef: `S${id}`,
        sent: day < -5,
        netTotal,
        taxTotal: Math.round(netTotal * 20) / 100,
      },
      transactionLines: lines,
    };
  });
}

export function soldLine(
  [description, quantityOut, price]: Sold,
  id: string,
  place: number,
): TransactionLine {
  return {
    ...taxLine(0),
    id: id + String(place + 1).padStart(4, '0'),
    transactionId: id,
    transactionLineTypeId: '1',
    lineItemDescription: description,
    quantityOut,
    unitSellPrice: price,
    netAmount: Math.round(quantityOut * price * 100) / 100,
  };
}
