/*
 * Builds the parts in which a cash-up keeps what is entered: a CashCount, a Confirmation, and an
 * EntryLines for each list of lines. The lists differ in their fields, in where their choices come
 * from, and in whether their lines come from the tills or are added. The tills' source is shared
 * by the cash count, the terminal choices and the till lines, so one load serves them all. Each
 * part keeps its own entries and is asked for them separately.
 */
import type { PosSiteItem } from '../../../../../common/cash/cash-records';
import type {
  ChequeItem,
  CreditCardItem,
  DepositInItem,
  InvoiceItem,
  LodgementItem,
  PayoutItem,
  SheetItem,
} from '../../../../../common/cash/cash-sheet-records';
import type { OutletSource } from '../outlet-source';
import { CashCount } from './cash-count';
import { Confirmation } from './confirmation';
import { type Choice, EntryLines } from './entry-lines';

/** What the lines of a cash-up are chosen from. */
export interface LineSources {
  posSiteItems: OutletSource<readonly PosSiteItem[]>;
  creditCardTypes: OutletSource<readonly Choice[]>;
  accountCustomers: OutletSource<readonly Choice[]>;
  payoutCategories: OutletSource<readonly Choice[]>;
}

/**
 * Follows from what newEntries returns, so a part added there is in the type at once.
 */
export type CashUpEntries = ReturnType<typeof newEntries>;

/** Everything that is entered in one cash-up, a part for each step. */
export function newEntries(sources: LineSources, now: () => number) {
  const { posSiteItems } = sources;
  // "as const" keeps name and kind as literal types; as plain strings they would not fit LineField
  // when the object is spread or listed below.
  const terminal = {
    name: 'terminal',
    label: 'Terminal',
    kind: 'choice',
    from: posSiteItems,
    text: 'description',
  } as const;

  // The field names become the keys of the items, since EntryLines builds each item from its
  // fields and casts the result. A field left out here is missing from the item without a type
  // error. Credit and cheque take a line for each till, card terminals included, which the cash
  // count filters out.
  return {
    cash: new CashCount(posSiteItems.record),

    credit: new EntryLines<CreditCardItem>(
      [
        { ...terminal, canBeCleared: true },
        TOTAL,
        { name: 'batch', label: 'Batch', kind: 'number', isOptional: true },
        {
          name: 'type',
          label: 'Type',
          kind: 'choice',
          from: sources.creditCardTypes,
          text: 'description',
        },
      ],
      { tills: posSiteItems },
    ),

    cheque: new EntryLines<ChequeItem>(
      [
        { ...terminal, label: 'Drawer' },
        { ...TOTAL, label: 'Amount' },
        { name: 'number', label: 'Number', kind: 'number' },
        { name: 'name', label: 'Name', kind: 'text' },
      ],
      { tills: posSiteItems, marksWhileTyping: true },
    ),

    accounts: new EntryLines<InvoiceItem>(
      [
        terminal,
        TOTAL,
        DETAILS,
        {
          name: 'account',
          label: 'Account',
          kind: 'choice',
          from: sources.accountCustomers,
          text: 'name',
        },
      ],
      ONE_LINE,
    ),

    payouts: new EntryLines<PayoutItem>(
      [
        terminal,
        TOTAL,
        DETAILS,
        {
          name: 'category',
          label: 'Category',
          kind: 'choice',
          from: sources.payoutCategories,
          text: 'name',
        },
      ],
      ONE_LINE,
    ),

    depositIn: new EntryLines<DepositInItem>(
      [terminal, TOTAL, DETAILS, { name: 'date', label: 'Select Date', kind: 'day' }],
      { ...ONE_LINE, blank: () => ({ date: now() }) },
    ),

    depositOut: new EntryLines<SheetItem>([terminal, TOTAL, DETAILS], ONE_LINE),

    lodgments: new EntryLines<LodgementItem>(
      [
        terminal,
        { name: 'bag', label: 'Bag #', kind: 'text' },
        { name: 'lodgementNumber', label: 'Lodgement', kind: 'text' },
        DETAILS,
        TOTAL,
      ],
      ONE_LINE,
    ),

    confirmation: new Confirmation(),
  };
}

/**
 * These constants stand below the function that uses them. That works because its body reads them
 * when it is called; a call while this module is still loading would throw.
 */
const TOTAL = { name: 'total', label: 'Total', kind: 'amount' } as const;
const DETAILS = { name: 'details', label: 'Details', kind: 'text' } as const;
/**
 * One object for several lists, which do no more than read it. Deposits spread it to add their own
 * blank.
 */
const ONE_LINE = { startsWithLine: true, marksWhileTyping: true };
