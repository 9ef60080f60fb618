/*
 * Builds the sample kinds of count and the counts made under them, dated backwards from the `now`
 * that the caller passes. `sampleCounts` looks up the type of each row of its table by id, so the
 * list it gets must hold every type named there. Headers are made at once, but lines are worked
 * out from the stock on first read. Their quantities come from a seeded function, so the same
 * stock and table give the same numbers on every run.
 */
import dayjs, { type Dayjs } from 'dayjs';
import type { CountHeader, CountLine, CountType } from '../../src/common/inventory/count-records';
import { HARBOUR, PRAIRIE } from './corporates';
import { linesToCount } from '../count-lines';
import type { Stock } from './stock';

export interface CountTypeRecord extends CountType {
  corporateId: string;
  /** Of waste, in place of stock. */
  waste: boolean;
  /** Every line must be counted. */
  forceFullCount: boolean;
  /** The products that it covers; every one without. */
  categories?: string[];
}

/**
 * The id of the person who counted is in `userId`, while the name is in the header; `companyId`
 * there is the outlet.
 */
export interface CountRecord {
  header: CountHeader & { companyId: string };
  userId: string;
  note: string;
  lines: CountLine[];
  /** What the device called the count that it sent. */
  localId?: string;
}

/**
 * The bar count covers all of these. The wine audit picks those that end in "Wine", here the last
 * three, so a renamed category can drop out of it.
 */
const drinks = [
  ...['Soft Drinks', 'Bottled Beer & Cider', 'Draught', 'Spirits'],
  ...['White & Rosé Wine', 'Red Wine', 'Sparkling & Dessert Wine'],
];

export function sampleCountTypes(): CountTypeRecord[] {
  // Fills in the defaults of an ordinary stock count. `more` is spread last, so whatever it names
  // wins.
  const type = (
    corporate: { headOffice: string },
    countTypeId: string,
    description: string,
    more: Partial<CountTypeRecord> = {},
  ): CountTypeRecord => ({
    countTypeId,
    description,
    lineCheck: false,
    corporateId: corporate.headOffice,
    waste: false,
    forceFullCount: false,
    ...more,
  });
  return [
    type(HARBOUR, '2101', 'Weekly Stock Count'),
    type(HARBOUR, '2102', 'Bar Count', { categories: drinks }),
    type(HARBOUR, '2103', 'Line Check', {
      lineCheck: true,
      categories: ['Fish', 'Shellfish', 'Meat', 'Poultry', 'Cheese & Deli'],
    }),
    type(HARBOUR, '2104', 'Wine Audit', {
      forceFullCount: true,
      categories: drinks.filter((category) => category.endsWith('Wine')),
    }),
    type(HARBOUR, '2201', 'Waste', { waste: true }),
    type(HARBOUR, '2202', 'Staff Meals', { waste: true }),
    type(PRAIRIE, '2301', 'Weekly Stock Count'),
    type(PRAIRIE, '2302', 'Shift Count', { lineCheck: true, categories: ['Meat', 'Poultry'] }),
    type(PRAIRIE, '2401', 'Waste', { waste: true }),
  ];
}

interface Sample {
  outlet: string;
  type: string;
  counter: [userId: string, name: string];
  /**
   * Whole days back from `now`.
   */
  daysAgo: number;
  beforeTrading?: boolean;
  /** Of a timed count. */
  time?: string;
}

const nora: Sample['counter'] = ['3101', 'Nora Keane'];
const marek: Sample['counter'] = ['3104', 'Marek Nowak'];
const tom: Sample['counter'] = ['3201', 'Tom Ashby'];
const hannah: Sample['counter'] = ['3301', 'Hannah Boyle'];
const luis: Sample['counter'] = ['4102', 'Luis Romero'];

const { quayside, lighthouse, bakery } = HARBOUR;
/**
 * The position of a row sets its id: the first count is 8001 and the last 8018. The id also seeds
 * the quantities, so a row inserted in the middle renumbers the counts after it and changes their
 * amounts.
 */
const samples: Sample[] = [
  { outlet: quayside, type: '2101', counter: nora, daysAgo: 1, beforeTrading: true },
  { outlet: quayside, type: '2101', counter: nora, daysAgo: 8 },
  { outlet: quayside, type: '2101', counter: marek, daysAgo: 15 },
  { outlet: quayside, type: '2101', counter: nora, daysAgo: 22 },
  { outlet: quayside, type: '2102', counter: nora, daysAgo: 3 },
  { outlet: quayside, type: '2103', counter: marek, daysAgo: 1, time: '17:15' },
  { outlet: quayside, type: '2103', counter: marek, daysAgo: 1, time: '10:30' },
  { outlet: quayside, type: '2103', counter: marek, daysAgo: 9 },
  { outlet: quayside, type: '2201', counter: marek, daysAgo: 1 },
  { outlet: quayside, type: '2201', counter: marek, daysAgo: 4 },
  { outlet: lighthouse, type: '2101', counter: tom, daysAgo: 6 },
  { outlet: lighthouse, type: '2101', counter: tom, daysAgo: 13, beforeTrading: true },
  { outlet: lighthouse, type: '2103', counter: tom, daysAgo: 2 },
  // From before the outlet went back to one count a day.
  { outlet: lighthouse, type: '2103', counter: tom, daysAgo: 12, time: '15:00' },
  { outlet: bakery, type: '2101', counter: hannah, daysAgo: 2 },
  { outlet: bakery, type: '2101', counter: hannah, daysAgo: 9 },
  { outlet: PRAIRIE.downtown, type: '2301', counter: luis, daysAgo: 1, beforeTrading: true },
  { outlet: PRAIRIE.downtown, type: '2301', counter: luis, daysAgo: 8 },
];

/**
 * The placements are copied here because lines are read later; without the copy, a placement added
 * in the meantime would turn up in an old count. The copy is shallow, so the rest of the stock is
 * shared with the caller.
 */
export function sampleCounts(stock: Stock, types: CountTypeRecord[], now: Dayjs): CountRecord[] {
  // What is placed later was not there to be counted.
  const stockThen = { ...stock, placements: [...stock.placements] };
  return samples.map(({ outlet, counter, daysAgo, time, ...sample }, index) => {
    // A type id that is missing from `types` would throw a few lines below, where its fields are
    // read.
    const type = types.find(({ countTypeId }) => countTypeId === sample.type)!;
    const id = String(8001 + index);
    const day = now.subtract(daysAgo, 'day');
    // It has no zone, so dayjs reads it as local time. Without a time, both counted fields of the
    // header stay null.
    const counted = time ? `${day.format('YYYY-MM-DD')}T${time}:00` : null;
    // Written when they are first read: some counts have thousands.
    let lines: CountLine[] | undefined;
    return {
      header: {
        id,
        corporateId: type.corporateId,
        companyId: outlet,
        typeId: type.countTypeId,
        countDate: [day.year(), day.month() + 1, day.date()],
        description: `${type.description} ${day.format('MMM D, YYYY')}`,
        status: countStatus(day, now),
        beforeTrading: sample.beforeTrading ?? false,
        countedDateTime: counted ? dayjs(counted).valueOf() : null,
        countedDateTimeString: counted,
        counterName: counter[1],
        forceFullCount: type.forceFullCount,
        wasteEntry: type.waste,
      },
      userId: counter[0],
      note: '',
      // The first read builds the lines and keeps them, so later reads return the same array and
      // changes made in it last. There is no setter: lines can be changed in place but not
      // replaced. Copying a record with a spread also reads them.
      get lines() {
        return (lines ??= countedLines(stockThen, type, outlet, id));
      },
    };
  });
}

/** 2, locked, once the books of the day are closed: after three weeks. */
export function countStatus(countDate: Dayjs, today: Dayjs): 1 | 2 {
  // `diff` drops part days, so a count of 21 days ago is still 1 and one of 22 days ago is 2.
  return today.diff(countDate, 'day') > 21 ? 2 : 1;
}

function countedLines(
  stock: Stock,
  type: CountTypeRecord,
  outletId: string,
  countId: string,
): CountLine[] {
  const lines = linesToCount(stock, type, outletId);
  // Waste keeps one line in 37, from the sixth on: indexes 5, 42, 79. The index of the `map`
  // starts again at 0, so the line ids of a count have no gaps: 800900001, 800900002.
  return (type.waste ? lines.filter((_, index) => index % 37 === 5) : lines).map((line, index) => {
    // A whole number from 0 to `most`. `kind` gives the case, pack and unit amounts of a line
    // different seeds, and the step of three keeps the next line clear of them.
    const amount = (most: number, kind: number) =>
      Math.floor(chance(Number(countId) + index * 3 + kind) * (most + 1));
    // At most 1 for waste and 5 for stock. Goods in kg get tenths on top: 3 units and a 7 make
    // 3.7.
    const units = amount(type.waste ? 1 : 5, 2);
    return {
      ...line,
      id: countId + String(index + 1).padStart(5, '0'),
      stockTakeId: countId,
      caseCountQuantity: Number(line.caseCountSize) > 1 && !type.waste ? amount(2, 0) : null,
      packCountQuantity: Number(line.packCountSize) > 1 && !type.waste ? amount(3, 1) : null,
      unitCountQuantity: line.unitDescription === 'kg' ? units + amount(9, 3) / 10 : units,
      edited: true,
    };
  });
}

/** From 0 to 1, the same for the same seed. */
function chance(seed: number): number {
  // Scaling up the sine leaves a fraction that looks random. Taking away the floor keeps it
  // positive below zero too: -3.25 gives 0.75.
  const noise = Math.sin(seed) * 10000;
  return noise - Math.floor(noise);
}
