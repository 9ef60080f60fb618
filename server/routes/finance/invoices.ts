/*
 * Lists an outlet's purchase and sale invoices and sums them up by status or by partner.
 * `invoicesOf` picks the headers of one outlet and type, and `entryOf` gives each its status from
 * the partner and the due date; the lists and both summaries build on these two, so they agree
 * with each other. Nothing is written here: a new invoice is only a draft, and an added line is
 * merely checked.
 */
import dayjs from 'dayjs';
import type { InvoiceSummary, PartnerStatement } from '../../../src/common/banking/banking-records';
import type { InvoiceEntry } from '../../../src/common/transactions/invoices.service';
import {
  type Transaction,
  type TransactionHeader,
  TRANSACTION_TYPE,
} from '../../../src/common/transactions/transaction-records';
import { emptyHeader } from '../../sample/purchasing/orders';
import { SALE_INVOICE, soldLine } from '../../sample/sale-invoices';
import { Refusal, type Call, type Service } from '../../service';
import { managedOutlet } from '../staff-access';

/**
 * Translates the type in a request to the one on transaction headers. A type without an entry is
 * refused in `invoicesOf`, and the summary goes through the keys in this order.
 */
const invoiceTypes: Record<string, string> = {
  ACCOUNTS_PAYABLE: TRANSACTION_TYPE.invoice,
  ACCOUNTS_RECEIVABLE: SALE_INVOICE,
};
/**
 * The keys must equal the statuses that `entryOf` gives, or the summary misses those invoices.
 */
const statuses = { OVERDUE: 'Overdue', DUE: 'Due', RECURRING: 'Recurring' };
/** They come every month. */
const recurring = ['Old Custom House Wines', 'Lifeboat Station'];

/** What the outlets owe and are owed. "transaction/detail" gives an invoice whole. */
export function invoiceRoutes(service: Service): void {
  service.get('TransactionServiceManager/invoices/list', (call): InvoiceEntry[] => {
    // 0 stands for every partner.
    const partnerId = call.query('partnerCompanyId').replace(/^0$/, '');
    return invoicesOf(call, call.query('type'))
      .filter(({ partnerCompanyId }) => !partnerId || partnerCompanyId === partnerId)
      .map(entryOf);
  });

  service.get('FinancialServiceManager/invoices/summary', (call) =>
    Object.keys(invoiceTypes).flatMap((itemType): InvoiceSummary[] => {
      const invoices = invoicesOf(call, itemType).map(entryOf);
      // An empty array vanishes in `flatMap`, so a status without invoices gets no row. Two
      // overdue payables, one recurring and none due make two rows.
      return Object.entries(statuses).flatMap(([itemStatus, itemDescription]) => {
        const own = invoices.filter(({ transactionStatus }) => transactionStatus === itemStatus);
        const numberOfItems = own.length;
        const itemTotal = netTotalOf(own);
        return numberOfItems
          ? { itemType, itemStatus, itemDescription, numberOfItems, itemTotal }
          : [];
      });
    }),
  );

  service.get('FinancialServiceManager/statements/summary', (call): PartnerStatement[] => {
    const invoices = invoicesOf(call, call.query('type'));
    // The set keeps one id per partner, in the order of first appearance. Since each id comes from
    // an invoice, `own` has at least one entry and `own[0]` exists.
    return [...new Set(invoices.map(({ partnerCompanyId }) => partnerCompanyId))].map((id) => {
      const own = invoices.filter(({ partnerCompanyId }) => partnerCompanyId === id).map(entryOf);
      // `balanceDue` includes these. A recurring invoice past its date counts there but not as
      // overdue, because its status is RECURRING.
      const overdue = own.filter(({ transactionStatus }) => transactionStatus === 'OVERDUE');
      return {
        partnerCompanyId: id,
        partnerCompanyName: own[0].partnerName,
        balanceDue: netTotalOf(own),
        balanceOverdue: netTotalOf(overdue),
      };
    });
  });

  service.get('TransactionServiceManager/transaction/invoice/new', (call): Transaction => {
    const isSale = call.query('type') === 'SALE';
    // The request names only the partner; the outlet of the draft is the one that the partner
    // belongs to.
    const partner = partnerOf(call, call.query('partnerCompanyId'));
    return {
      transactionHeader: {
        ...emptyHeader({ ...partner, code: '' }, partner.outletId),
        typeId: isSale ? SALE_INVOICE : TRANSACTION_TYPE.invoice,
        transactionDate: dayjs().format('YYYY-MM-DD'),
        dueDate: dayjs().add(30, 'day').format('YYYY-MM-DD'),
        ourRef: 'New',
      },
      transactionLines: [soldLine([isSale ? 'Catering' : 'Goods', 0, 0], '0', 0)],
    };
  });

  service.post('TransactionServiceManager/transaction/line/add', (call) => {
    if (call.query('action') !== 'post') throw new Refusal(400, 'Only "post" is known.');
    call.text('description');
    // Written as a negation because NaN fails every comparison: a text like "abc" is refused here,
    // whereas `< 0` would let it through. A price of 0 passes.
    if (!(Number(call.body['price']) >= 0)) throw new Refusal(400, 'This is no price.');
  });

  service.get('InventoryWebService/partners/customers', (call) => {
    const outlet = managedOutlet(call, call.query('ownerCompanyId'));
    return call.world.cash.customers
      .filter(({ ownerCompanyId, disontinued }) => ownerCompanyId === outlet.id && !disontinued)
      .map(({ id, name }) => ({ id, name }));
  });
}

function invoicesOf(call: Call, type: string): (TransactionHeader & { id: string })[] {
  const outlet = managedOutlet(call, call.query('companyId'));
  const typeId = invoiceTypes[type];
  if (!typeId) throw new Refusal(400, 'Which invoices?');
  return call.world.transactions
    .map(({ transactionHeader }) => transactionHeader)
    .filter((header) => header.outletId === outlet.id && header.typeId === typeId);
}

function netTotalOf(invoices: readonly InvoiceEntry[]): number {
  // Adds whole pence, as sums of fractions drift: 0.1 and 0.2 become 10 + 20 = 30, so 0.3 and not
  // 0.30000000000000004. A missing total counts as 0.
  const pence = invoices.reduce((sum, { netTotal }) => sum + Math.round((netTotal ?? 0) * 100), 0);
  return pence / 100;
}

function entryOf(header: TransactionHeader & { id: string }): InvoiceEntry {
  const due = dayjs(header.dueDate);
  // Compares days, not moments: an invoice due today is still due, and one due yesterday is
  // overdue.
  const isOverdue = due.isBefore(dayjs(), 'day');
  // A recurring partner outweighs the date, so such an invoice never becomes overdue. The numeric
  // month sorts across years: 15 March 2024 gives 202400 + 2 + 1 = 202403.
  return {
    id: header.id,
    partnerName: header.partnerName,
    netTotal: header.netTotal,
    dueDate: header.dueDate,
    sendStatus: header.sent ? 'Sent' : 'Not sent',
    transactionStatus: recurring.includes(header.partnerName)
      ? 'RECURRING'
      : isOverdue
        ? 'OVERDUE'
        : 'DUE',
    dueMonthYearNumeric: due.year() * 100 + due.month() + 1,
  };
}

/** A supplier or a customer of one of the signed-in person's outlets. */
function partnerOf(call: Call, id: string): { id: string; name: string; outletId: string } {
  const { suppliers, cash } = call.world;
  const supplier = suppliers.find((its) => its.id === id);
  const customer = cash.customers.find((its) => its.id === id);
  // A supplier comes before a customer with the same id, here as well as for the name.
  const outletId = supplier?.companyId ?? customer?.ownerCompanyId;
  if (!outletId) throw new Refusal(400, 'There is no such partner.');
  return { id, name: (supplier ?? customer)!.name, outletId: managedOutlet(call, outletId).id };
}
