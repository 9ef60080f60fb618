/*
 * Turns a small table of written-off goods into stored transactions, one for each row, with a line
 * for each product in it. The table holds names and relative days only: customers come from the
 * cash data and products from the stock, both matched by exact name, so a renamed record there
 * must be renamed here too. Headers and lines start from shared defaults and are then overridden.
 */
import type { Dayjs } from 'dayjs';
import { TRANSACTION_TYPE } from '../../src/common/transactions/transaction-records';
import { HARBOUR, PRAIRIE } from './corporates';
import type { Cash } from './cash/tills';
import { emptyHeader, type StoredTransaction } from './purchasing/orders';
import { documentLine, reckonDocument } from './purchasing/supplier-documents';
import type { Stock } from './stock';

/** Days are counted from today. */
const samples: [outletId: string, type: string, day: number, products: Record<string, number>][] = [
  [HARBOUR.quayside, 'Spoilage', -1, { Sardines: 1.2, 'Mussels, rope grown': 2 }],
  [HARBOUR.quayside, 'Spoilage', -5, { Whitebait: 0.8 }],
  [HARBOUR.quayside, 'Staff Meals', -2, { 'Haddock fillet': 1.5 }],
  [HARBOUR.lighthouse, 'Out of Date', -1, { 'Whole milk 2 l': 3 }],
  [PRAIRIE.downtown, 'Spoilage', -1, { 'Haddock fillet': 2.5 }],
];

/** What the outlets have written off. */
export function sampleAdjustments(stock: Stock, cash: Cash, now: Dayjs): StoredTransaction[] {
  return samples.map(([outletId, type, day, products], index) => {
    const customer = cash.customers.find(
      ({ ownerCompanyId, name }) => ownerCompanyId === outletId && name === type,
    )!;
    // Ids follow the order of the rows, from 86001 to 86005, so a row put in the middle renumbers
    // those after it.
    const id = String(86_001 + index);
    const adjustment: StoredTransaction = {
      transactionHeader: {
        ...emptyHeader({ ...customer, code: '' }, outletId),
        id,
        typeId: TRANSACTION_TYPE.wasteAdjustment,
        transactionDate: now.add(day, 'day').format('YYYY-MM-DD'),
        ourRef: `WA${id}`,
        yourRef: type,
      },
      transactionLines: Object.entries(products).map(([name, quantityOut], place) => {
        // Quayside and Downtown both write off a "Haddock fillet", so the name alone does not
        // settle which corporate's product is meant.
        const product = [...stock.products.values()].find(
          ({ description, corporateId }) =>
            description === name &&
            corporateId === (outletId === PRAIRIE.downtown ? PRAIRIE : HARBOUR).headOffice,
        )!;
        // The defaults are spread first so that the fields below win. The second line of 86001
        // gets the id 860010002.
        return {
          ...documentLine(product, outletId),
          id: id + String(place + 1).padStart(4, '0'),
          transactionId: id,
          transactionUnitDescription: product.unitDescription,
          unitCostPrice: product.unitCost,
          quantityOut,
        };
      }),
    };
    // Needs the finished lines. Its return value is not used, so what it works out has to land in
    // the adjustment itself.
    reckonDocument(adjustment);
    return adjustment;
  });
}
