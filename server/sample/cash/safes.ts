/*
 * Supplies the sample safes with their rules, floats and prepared deposits, and the notes and
 * coins of three currencies. The records refer to their outlet by company id, and the rules are
 * keyed by it. The lists are made anew at each call and are meant to be changed by those who hold
 * them, while the rules and the money table are single objects shared by all callers.
 */
import type {
  Denomination,
  DrawerFloat,
  SafeAction,
  SafeConfig,
  SafeLodgement,
} from '../../../src/common/cash/safe-records';
import { HARBOUR, PRAIRIE } from '../corporates';

/**
 * An outlet may have several; a cash-out closes into the first one listed for it.
 */
export interface StoredSafe {
  id: string;
  companyId: string;
  name: string;
  /** What it should hold, prepared deposits left out. */
  balance: number;
}

/** What was done with a safe. */
export interface SafeMovement {
  id: string;
  safeId: string;
  /** As it was posted; "END_OF_DAY" comes from a cash-out. */
  type: SafeAction | 'END_OF_DAY';
  body: Record<string, unknown>;
  time: number;
}

/** How an outlet works with its safes; what it leaves out is off. */
export type SafeRules = Partial<SafeConfig> & { allowedTransactionTypes: SafeAction[] };

export interface Safes {
  safes: StoredSafe[];
  /**
   * By outlet id. An outlet may be missing, as the lighthouse is in the samples, so a lookup can
   * give undefined.
   */
  rules: Record<string, SafeRules>;
  floats: (DrawerFloat & { companyId: string })[];
  lodgements: (SafeLodgement & { companyId: string })[];
  /** Those that have gone to the bank. */
  banked: string[];
  movements: SafeMovement[];
}

const everyAction: SafeAction[] = [
  'SAFE_COUNT',
  'RECEIVE_CHANGE',
  'SAFE_LODGEMENT',
  'SAFE_LODGEMENT_REMOVAL',
  'SAFE_PAYOUT',
];

const rules: Safes['rules'] = {
  // Everything is confirmed, by PIN.
  [HARBOUR.quayside]: {
    allowedTransactionTypes: everyAction,
    authUserByPin: true,
    maxVarianceCount: 2,
    showExpectedSafeBalance: true,
    showCashEquivalentCount: true,
    showFloatBalance: true,
    doCountFloatBalance: true,
    showWaitingForBank: true,
    showWitness: true,
    showSummary: true,
  },
  [HARBOUR.bakery]: { allowedTransactionTypes: ['SAFE_COUNT', 'SAFE_PAYOUT'], authUserByPin: true },
  // By password.
  [PRAIRIE.downtown]: {
    allowedTransactionTypes: everyAction,
    authUserByPin: false,
    maxVarianceCount: 1,
    showFloatBalance: true,
    showWaitingForBank: true,
    showWitness: true,
    showSummary: true,
  },
  [PRAIRIE.lakeview]: {
    allowedTransactionTypes: everyAction,
    authUserByPin: false,
    showSummary: true,
  },
};

/**
 * The order of the safes matters: the cash book takes an outlet's first, so the days of the
 * quayside are closed into the Office Safe and not the Bar Safe.
 */
export function sampleSafes(): Safes {
  const safe = (id: number, companyId: string, name: string, balance: number) => ({
    id: String(id),
    companyId,
    name,
    balance,
  });
  const float = (id: number, companyId: string, name: string, lastBalance: number) => ({
    id: String(id),
    companyId,
    name,
    lastBalance,
  });
  // The id is also the visible number: 86221 becomes "D86221". A null bag number stands for a
  // deposit without one.
  const lodgement = (id: number, companyId: string, amount: number, bagNumber: string | null) => ({
    id: String(id),
    companyId,
    lodgementNumber: `D${id}`,
    amount,
    bagNumber,
    type: 'CASH',
    note: '',
  });
  return {
    safes: [
      safe(86_201, HARBOUR.quayside, 'Office Safe', 1250),
      safe(86_202, HARBOUR.quayside, 'Bar Safe', 300),
      safe(86_203, HARBOUR.bakery, 'Shop Safe', 180.5),
      safe(86_204, PRAIRIE.downtown, 'Back Office Safe', 2000),
      safe(86_205, PRAIRIE.lakeview, 'Safe', 800),
    ],
    rules,
    floats: [
      float(86_211, HARBOUR.quayside, 'Bar Float', 150),
      float(86_212, HARBOUR.quayside, 'Terrace Float', 100),
      float(86_213, PRAIRIE.downtown, 'Front Float', 200),
      float(86_214, PRAIRIE.downtown, 'Drive-Through Float', 0),
    ],
    lodgements: [
      lodgement(86_221, HARBOUR.quayside, 640, 'B-1107'),
      lodgement(86_222, HARBOUR.quayside, 412.5, null),
      lodgement(86_223, PRAIRIE.downtown, 925, 'B-2001'),
    ],
    banked: [],
    movements: [],
  };
}

/**
 * The third value is what a full bag is worth, not how many pieces it holds: 20 for the £2 coin
 * means ten coins. Leaving it out is what makes a piece a note.
 */
type Piece = [display: string, value: number, bagValue?: number];

const money: Record<string, Piece[]> = {
  GBP: [
    ['£50', 50],
    ['£20', 20],
    ['£10', 10],
    ['£5', 5],
    ['£2', 2, 20],
    ['£1', 1, 20],
    ['50p', 0.5, 10],
    ['20p', 0.2, 10],
    ['10p', 0.1, 5],
    ['5p', 0.05, 5],
    ['2p', 0.02, 1],
    ['1p', 0.01, 1],
  ],
  EUR: [
    ['€100', 100],
    ['€50', 50],
    ['€20', 20],
    ['€10', 10],
    ['€5', 5],
    ['€2', 2, 50],
    ['€1', 1, 25],
    ['50c', 0.5, 20],
    ['20c', 0.2, 8],
    ['10c', 0.1, 4],
    ['5c', 0.05, 2.5],
    ['2c', 0.02, 1],
    ['1c', 0.01, 0.5],
  ],
  USD: [
    ['$100', 100],
    ['$50', 50],
    ['$20', 20],
    ['$10', 10],
    ['$5', 5],
    ['$1', 1],
    ['Quarter', 0.25, 10],
    ['Dime', 0.1, 5],
    ['Nickel', 0.05, 2],
    ['Penny', 0.01, 0.5],
  ],
};

/**
 * Takes one of the three codes above; another has no list and throws. Ids follow the position and
 * start again for each currency, so 86301 is £50 in one and €100 in another: an id means nothing
 * without its currency, and a piece put in the middle shifts those after it. $1 has no bag value
 * and so becomes a note with `bagValue` 0, while a quarter is a coin with 10.
 */
export function denominationsOf(currencyCode: string): Denomination[] {
  return money[currencyCode].map(([display, value, bagValue], index) => ({
    id: String(86_301 + index),
    display,
    value,
    bagValue: bagValue ?? 0,
    note: bagValue === undefined,
  }));
}

export const changeSources = [
  { id: '86401', name: 'Bank' },
  { id: '86402', name: 'Change Machine' },
];

export const safePayoutCategories = [
  { id: '86411', name: 'Petty Cash' },
  { id: '86412', name: 'Supplier' },
  { id: '86413', name: 'Wages' },
];
