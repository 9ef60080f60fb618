/*
 * Runs the parts that newEntries makes for one cash-up, from values typed into a line or a till to
 * the lists that items() gives. The sources are real OutletSource objects with made-up requests:
 * the tills answer when a test resolves their promise, the other lists are empty. Lines and counts
 * are signals, so a test enters values and at once reads totals, marks and items from the same
 * objects. Tests that need till lines or cash tills call tillsCome first.
 */
import { TestBed } from '@angular/core/testing';
import { later } from '../../../../../testing/fake-server';
import { OutletSource } from '../outlet-source';
import { type CashUpEntries, newEntries } from './cash-up-entries';
import type { EntryLines } from './entry-lines';

const bar = { id: '1', description: 'Bar', internalId: '01' };
const terminal = { id: '2', description: 'Card Terminal', isCreditCard: true };
const visa = { id: '5', description: 'Visa' };
const NOW = new Date(2027, 0, 2, 0, 30).getTime();

/** Enters values into a line by their names. */
function fill<Item extends { total: number }>(
  lines: EntryLines<Item>,
  index: number,
  values: Partial<Record<keyof Item, unknown>>,
): void {
  for (const field of lines.fields) {
    // The line is looked up anew for each field. enter() puts a changed copy in its place, built
    // from the values of the line it is given, so a line kept from before the loop would drop the
    // field entered just before.
    if (field.name in values) lines.enter(lines.lines()[index], field, values[field.name]);
  }
}

describe('what is entered in a cash-up', () => {
  let entries: CashUpEntries;
  let tills: OutletSource<(typeof bar | typeof terminal)[]>;
  let answer = later<(typeof bar | typeof terminal)[]>();

  beforeEach(async () => {
    answer = later();
    const source = () =>
      new OutletSource(
        '',
        () => '7',
        async () => [],
      );
    TestBed.runInInjectionContext(() => {
      tills = new OutletSource(
        'The tills',
        () => '7',
        () => answer.promise,
      );
      // The clock is fixed at NOW, so the date of a new deposit line can be compared exactly.
      entries = newEntries(
        {
          posSiteItems: tills,
          creditCardTypes: source(),
          accountCustomers: source(),
          payoutCategories: source(),
        },
        () => NOW,
      );
    });
  });

  // Resolves before it reads. A read() begun earlier waits for the same promise, so it is answered
  // as well.
  const tillsCome = () => {
    answer.resolve([bar, terminal]);
    return tills.read();
  };

  describe('as cash', () => {
    beforeEach(tillsCome);

    // Notes of 20.5 set the coins to 0; coins of -0.5 then bring the total to 20. An emptied field
    // stays null, because the defaults in enter() replace undefined alone. The touched till is
    // therefore still sent, with a total of 0, though hasEntries() is false.
    it('makes the other field of a till 0, and sends what was emptied', () => {
      const { cash } = entries;
      expect(cash.tills()).toHaveLength(1);
      expect(cash.items()).toEqual([]);
      cash.enter(bar, 'notes', 20.5);
      expect(cash.items()).toEqual([{ terminal: bar, notes: 20.5, coins: 0, total: 20.5 }]);
      cash.enter(bar, 'coins', -0.5);
      expect([cash.notes(), cash.coins(), cash.total()]).toEqual([20.5, -0.5, 20]);
      expect(cash.hasEntries()).toBe(true);
      cash.enter(bar, 'notes', null);
      cash.enter(bar, 'coins', null);
      expect(cash.items()).toEqual([{ terminal: bar, notes: null, coins: null, total: 0 }]);
      expect(cash.hasEntries()).toBe(false);
    });

    it('stops at what is no amount', () => {
      entries.cash.enter(bar, 'notes', 10);
      entries.cash.enter(bar, 'coins', NaN);
      expect(entries.cash.items()).toBeNull();
      expect(entries.cash.total()).toBe(10);
    });
  });

  it('keeps an added line when the tills come after it', async () => {
    const { credit } = entries;
    credit.add();
    fill(credit, 0, { terminal: bar, total: 5, type: visa });
    // Not awaited, so the tills are loading with no record yet. Credit waits for its till lines;
    // payouts have no till lines to wait for.
    void tills.read();
    expect([credit.isWaiting(), entries.payouts.isWaiting()]).toEqual([true, false]);
    await tillsCome();
    expect(credit.isWaiting()).toBe(false);
    fill(credit, 0, { total: 0, type: visa });
    expect(credit.lines().map(({ till }) => till?.description)).toEqual([
      'Bar',
      'Card Terminal',
      undefined,
    ]);
    // Card Terminal has no total and is left out, while Bar's 0 counts. The batch nobody entered
    // is 0 in Bar's own line and null in the added one.
    expect(credit.items()).toEqual([
      { terminal: bar, total: 0, type: visa, batch: 0 },
      { terminal: bar, total: 5, type: visa, batch: null },
    ]);
    // Read anew, the tills take nothing with them.
    await tills.read();
    expect(credit.total()).toBe(5);
  });

  it('marks a card line only when the step is to be left, and a cheque while it is typed', async () => {
    await tillsCome();
    const marks = (lines: EntryLines<never>) => lines.lines().map(({ isMarked }) => isMarked);
    const [credit, cheque] = [entries.credit, entries.cheque] as unknown as EntryLines<never>[];
    fill(entries.credit, 1, { total: 9 });
    expect(marks(credit)).toEqual([false, false]);
    // items() does the marking here: the second line has a total of 9 but no type. Bar's line has
    // no total, so it stays unmarked.
    expect(entries.credit.items()).toBeNull();
    expect(marks(credit)).toEqual([false, true]);

    fill(entries.cheque, 0, { number: 42 });
    expect(marks(cheque)).toEqual([true, false]);
    fill(entries.cheque, 0, { number: null });
    expect(marks(cheque)).toEqual([false, false]);
    // Without an amount it does not count, whatever else it says.
    fill(entries.cheque, 0, { number: 42, name: 'Ann' });
    expect(entries.cheque.items()).toEqual([]);
    expect(marks(cheque)).toEqual([false, false]);
  });

  // NaN counts as an entered total but never as a complete one, so it gives null, as blank details
  // do. Without a total the line is skipped and the list is empty; a total of 0 is taken.
  it.each([
    [{ total: 10.5 }, null],
    [{ total: NaN, details: 'Milk', category: visa, terminal: bar }, null],
    [{ total: 10.5, details: ' ', category: visa, terminal: bar }, null],
    [{ details: 'Milk' }, []],
    [
      { total: 0, details: 'Milk', category: visa, terminal: bar },
      [{ total: 0, details: 'Milk', category: visa, terminal: bar }],
    ],
  ])('takes a payout of %j as %j', (values, items) => {
    fill(entries.payouts, 0, values);
    expect(entries.payouts.items()).toEqual(items);
  });

  it('dates a deposit with the moment of its line, and counts nothing else as entered', () => {
    // The deposit line already holds its date, but hasEntries() passes over fields of kind "day".
    expect(Object.values(entries).some((part) => part.hasEntries())).toBe(false);
    fill(entries.depositIn, 0, { terminal: bar, total: 0.1, details: 'Wedding' });
    entries.depositIn.add();
    fill(entries.depositIn, 1, { total: 0.2 });
    expect(entries.depositIn.total()).toBe(0.3);
    // With its total emptied the second line no longer counts, so its missing terminal and details
    // do not stop items().
    fill(entries.depositIn, 1, { total: null });
    expect(entries.depositIn.items()).toEqual([
      { terminal: bar, total: 0.1, details: 'Wedding', date: NOW },
    ]);
    expect(entries.depositIn.hasEntries()).toBe(true);
  });
});
