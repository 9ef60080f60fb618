/*
 * Supplies the sample tills, card terminals and account customers of the outlets, along with
 * payout categories and card types. Two helpers turn short lists of names into records, deriving
 * ids, numbers and flags from the position or the spelling of a name. Each call builds new
 * records.
 */
import type { CustomerCompany, PosSiteItem } from '../../../src/common/cash/cash-records';
import type { CreditCardType, PayoutCategory } from '../../../src/common/cash/cash-sheet-records';
import { HARBOUR, PRAIRIE } from '../corporates';

export interface Cash {
  tills: (PosSiteItem & { companyId: string })[];
  customers: (CustomerCompany & { ownerCompanyId: string })[];
  /**
   * Neither these nor the card types name an outlet; they are the same for all.
   */
  payoutCategories: PayoutCategory[];
  cardTypes: readonly CreditCardType[];
}

/**
 * Each outlet has a block of ten ids in either list. An eleventh name would run into the ids of
 * the next block.
 */
export function sampleCash(): Cash {
  return {
    tills: [
      ...tills(85_001, HARBOUR.quayside, ['Bar', 'Dining Room', 'Terrace'], ['Card Terminal']),
      ...tills(85_011, HARBOUR.lighthouse, ['Counter'], ['Counter Card Reader']),
      ...tills(85_021, HARBOUR.bakery, ['Shop'], []),
      ...tills(85_031, PRAIRIE.downtown, ['Front', 'Drive-Through'], ['Card Terminal 1']),
      ...tills(85_041, PRAIRIE.lakeview, ['Front'], ['Card Terminal 1']),
    ],
    customers: [
      ...customers(85_101, HARBOUR.quayside, [
        'Cash Customer',
        'Harbour Festival Committee',
        '-Regatta Club',
        '-Old Pier Theatre',
        'Staff Meals',
        'Town Hall Catering',
        'Spoilage',
        'Breakages',
      ]),
      ...customers(85_111, HARBOUR.lighthouse, [
        'Cash Customer',
        'Lifeboat Station',
        'Out of Date',
      ]),
      ...customers(85_121, HARBOUR.bakery, ['Cash Customer', 'Food Bank', 'Staff Meals']),
      ...customers(85_131, PRAIRIE.downtown, [
        'Cash Customer',
        'City Library',
        'Employee Meals',
        'Spoilage',
      ]),
      ...customers(85_141, PRAIRIE.lakeview, ['Cash Customer', '-Lakeview Marina', 'Dropped']),
    ],
    payoutCategories: ['Cleaning', 'Fresh Produce', 'Taxis', 'Window Cleaner'].map(
      (name, index) => ({ id: String(85_201 + index), name }),
    ),
    cardTypes: ['Visa', 'Mastercard', 'American Express'].map((description, index) => ({
      id: String(85_301 + index),
      description,
    })),
  };
}

/** Tills first, card terminals after them; the numbers of the tills begin at "01". */
function tills(firstId: number, companyId: string, drawers: string[], terminals: string[]) {
  // The quayside has three drawers, so its fourth entry, the terminal, gets id 85004, number "04"
  // and `isCreditCard` true. The numbers begin again at each outlet: only the id tells the till
  // "01" of one from that of another.
  return [...drawers, ...terminals].map((description, index) => ({
    id: String(firstId + index),
    companyId,
    description,
    internalId: String(index + 1).padStart(2, '0'),
    isCreditCard: index >= drawers.length,
  }));
}

/** A "-" marks those who are no longer served. */
function customers(firstId: number, ownerCompanyId: string, names: string[]) {
  // "-Regatta Club" is third, so it becomes "Regatta Club" with id 85103, account AC85103 and
  // `disontinued` true. Only a leading dash is cut off.
  return names.map((name, index) => ({
    id: String(firstId + index),
    ownerCompanyId,
    name: name.replace(/^-/, ''),
    disontinued: name.startsWith('-'),
    accountNumber: `AC${firstId + index}`,
    paymentDays: 30,
  }));
}
