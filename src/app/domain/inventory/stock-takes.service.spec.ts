/*
 * Runs the store of counts against an in-memory database with a clock that stands still, so that
 * ids made from the time can be foretold. Most tests copy in a small count, change it through the
 * store and read it back. Many writes are not awaited: they rely on the database running calls in
 * the order they were made, so that a later awaited read sees them. The expected lists are
 * therefore sensitive to the order of the statements.
 */
import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { Clock } from '../../core/clock';
import type { ReceivedCount } from './copy-count';
import { StockTakes } from './stock-takes.service';

const NOW = 1_700_000_000_000;

/**
 * A new count has no id and must be given one; the other kind arrives as 900. Changes replace
 * whole fields, so lines passed in take the place of all three. Wine lies in both locations, which
 * gives the sums by product something to add up.
 */
function received(isNewCount: boolean, changes: Partial<ReceivedCount> = {}): ReceivedCount {
  return {
    header: {
      id: isNewCount ? null : '900',
      corporateId: '1',
      companyId: '2',
      typeId: '5',
      countDate: '03/25/2024',
      isNewCount,
      wasteEntry: false,
    },
    locations: [
      { id: 'cellar', companyId: 2, code: 'C', name: 'Cellar' },
      { id: 'bar', companyId: 2, code: 'B', name: 'Bar' },
    ],
    lines: [
      { id: 'l1', locationId: 'cellar', productId: 'wine', productDescription: 'wine' },
      { id: 'l2', locationId: 'bar', productId: 'wine', productDescription: 'wine' },
      { id: 'l3', locationId: 'bar', productId: 'gin', productDescription: 'Gin' },
    ],
    ...changes,
  };
}

describe('StockTakes', () => {
  let store: StockTakes;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [memoryDatabase(), { provide: Clock, useValue: { now: () => NOW } }],
    });
    store = TestBed.inject(StockTakes);
    void store.createStockTakeTable();
    void store.createStockTakeLineTable();
    void store.createLocationTable();
  });

  const ids = async (rows: Promise<{ id: string | null }[]>) => (await rows).map(({ id }) => id);

  describe('copying a count', () => {
    it('fills in what the server leaves out and passes over what cannot be counted', async () => {
      const [wine] = received(false).lines;
      // Two of the five survive. One has no product and one no id, and the last repeats l1, so its
      // 9 is dropped and the 0 of the first stays.
      const lines = [
        { ...wine, productCode: '00123', caseCountQuantity: '', unitCountQuantity: 0 },
        { ...wine, id: 'l2', stockUnitSize: 0, packCountSize: 6, itemOrder: 3, edited: true },
        { ...wine, id: 'l3', productId: '' },
        { ...wine, id: undefined },
        { ...wine, unitCountQuantity: 9 },
      ];
      const id = await store.copyCount(received(false, { lines }));

      expect(id).toBe('900');
      expect(await store.getStockTake(id)).toMatchObject([
        { countedDateTime: '', countedDateTimeString: '', isNewCount: 'false', note: null },
      ]);
      // Empty quantities become null while 0 is kept, but a size of 0 becomes 1, as l2 shows.
      expect(await store.getAllCountLines(id)).toEqual([
        {
          id: 'l1',
          stockTakeId: '900',
          locationId: 'cellar',
          locationName: 'none',
          productId: 'wine',
          productCategory: '',
          productCode: '00123',
          productDescription: 'wine',
          itemOrder: 0,
          caseDescription: '',
          caseCountSize: null,
          caseCountQuantity: null,
          packDescription: '',
          packCountSize: 1,
          packCountQuantity: null,
          unitDescription: '',
          unitCountQuantity: 0,
          stockUnitId: '',
          stockUnitSize: 1,
          productCostPrice: '',
          edited: '',
          newProduct: 'false',
        },
        expect.objectContaining({ id: 'l2', stockUnitSize: 1, packCountSize: 6, edited: 'true' }),
      ]);
    });

    it('gives counts begun in the same millisecond ids of their own, down to their lines', async () => {
      // Both copies are started before either is awaited, so the second has to find the first
      // one's ids taken.
      const copies = [store.copyCount(received(true)), store.copyCount(received(true))];
      const counts = await ids(store.getInProgressCounts());
      expect(counts).toEqual([String(NOW), String(NOW + 1)]);
      expect(await Promise.all(copies)).toEqual(counts);
      // The first copy's three lines take NOW to NOW + 2. The second finds that range in use and
      // moves on by its own three lines, to NOW + 3.
      expect(await ids(store.getAllCountLines(counts[1]!))).toEqual(
        [3, 4, 5].map((more) => String(NOW + more)),
      );
    });

    it("replaces the outlet's locations but keeps its overall totals, which a submitted count brings", async () => {
      await store.addLocation({ id: 'old', companyId: 2, code: 'O', name: 'Old' });
      await store.addLocation({ id: 'far', companyId: 3, code: 'F', name: 'Far' });
      // The overall totals start out with outlet 3, which shows below whose copy moves them.
      await store.addOverallTotalsLocation('0', 3, 'OVERALL TOTALS', 'OVERALL TOTALS');
      // Each location comes twice; the repeats must be skipped, not fail the copy.
      const twice = received(true).locations.concat(received(true).locations);

      await store.copyCount(received(true, { locations: twice }));
      expect(await ids(store.getLocations('2'))).toEqual(['cellar', 'bar']);
      // A new count for outlet 2 clears that outlet's rows only, so the totals stay with outlet 3.
      expect(await ids(store.getLocations('3'))).toEqual(['far', '0']);

      // A submitted count removes the single totals row wherever it is and stores it for its own
      // outlet, so outlet 3 is left with 'far'.
      await store.copyCount(received(false));
      expect(await ids(store.getLocations('2'))).toEqual(['cellar', 'bar', '0']);
      expect(await ids(store.getLocationsExceptOverallTotals('2'))).toEqual(['cellar', 'bar']);
      expect(await ids(store.getLocations('3'))).toEqual(['far']);

      await store.copyCount(received(true));
      // The totals now belong to outlet 2. The copy reads them before clearing the outlet and adds
      // them after the locations, hence their place at the end.
      expect(await ids(store.getLocations('2'))).toEqual(['cellar', 'bar', '0']);
    });

    it('never touches a copy that is being counted', async () => {
      await store.copyCount(received(false));
      await store.updateCountLine('7', null, null, 'l1');
      await store.updateLocationTotal('cellar', 1);
      // The header is inserted first and fails on the id 900, before any location or line is
      // touched. That is why the 7 and the total of 1 are still there.
      await expect(store.copyCount(received(false))).rejects.toThrow('UNIQUE');
      expect(await store.getCountedWasteCountLines('900')).toMatchObject([
        { id: 'l1', caseCountQuantity: 7, edited: 'true' },
      ]);
      expect(await store.getLocation('cellar')).toMatchObject([{ totalItems: 1 }]);
    });

    it('can copy a count again after a removal that was cut short', async () => {
      await store.copyCount(received(false));
      // Stands for the interrupted removal. The header must be gone, or the next copy would fail
      // on its id; lines left behind are cleared by the copy itself.
      await store.deleteLocalCount('900');
      await store.copyCount(received(false));
      expect(await ids(store.getAllCountLines('900'))).toEqual(['l1', 'l2', 'l3']);
      await store.removeCount('900');
      expect(await store.getInProgressCounts()).toEqual([]);
      expect(await store.getTotalStockTakeLineCount()).toEqual([{ 'COUNT(*)': 0 }]);
    });
  });

  it('takes a line as counted when it has any quantity, 0 included', async () => {
    await store.copyCount(received(false));
    // The 0 is the pack quantity, the third argument, and is enough to make the line counted.
    void store.updateCountLine('', '', 0, 'l1');
    void store.updateCountLine('', null, '', 'l2');
    // This read and the next are queued before the last update, so they must still see l2 as not
    // counted.
    const counted = store.getCountedWasteCountLines('900');
    const notCounted = store.getNonCountedItemsForLocation('900', 'bar');
    void store.updateCountLine(null, 2.5, null, 'l2');

    expect(await ids(counted)).toEqual(['l1']);
    expect(await notCounted).toEqual([
      { id: 'l2', productDescription: 'wine' },
      { id: 'l3', productDescription: 'Gin' },
    ]);
    // By now l2 has its 2.5, so l1 and l2 are counted and l3 is not.
    expect(await store.getLinesCounted('900')).toEqual([{ allLinesCounted: 2 }]);
    expect(await store.getLinesNotCounted('900')).toEqual([{ allLinesNotCounted: 1 }]);
    expect(await store.getTotalCountedItemsForLocation('900', 'bar')).toEqual([
      { countedItems: 1 },
    ]);
  });

  it('lists lines by location and order, -1 standing for all locations as a number only', async () => {
    // Compared as text, 10 would come before 2 and 9; the expected order 2, 9, 10 shows that
    // itemOrder sorts as a number.
    const lines = received(false).lines.map((line, i) => ({ ...line, itemOrder: [10, 9, 2][i] }));
    await store.copyCount(received(false, { lines }));
    // A second count in the same locations, whose lines must not turn up in the lists of 900.
    await store.copyCount(received(true));
    // The id l1 is taken, so the line becomes l11. It shares the itemOrder 10 with l1 and follows
    // it by rowid.
    await store.addNewStockTakeLine({ ...lines[0], stockTakeId: '900', newProduct: true });

    const all = store.allLocationsId;
    expect(await ids(store.getCountLinesByShelfOrder('900', all))).toEqual([
      'l3',
      'l2',
      'l1',
      'l11',
    ]);
    expect(await ids(store.getCountLinesByShelfOrder('900', 'bar'))).toEqual(['l3', 'l2']);
    expect(await ids(store.getCountLinesByShelfOrder('900', '-1'))).toEqual([]);
    // Gin comes first, then the three wine lines in the order they were stored.
    const byName = ['l3', 'l1', 'l2', 'l11'];
    expect(await ids(store.getCountLinesByAlphabeticalOrder('900'))).toEqual(byName);
    expect(await ids(store.getCountLinesByAlphabeticalOrder('900', all))).toEqual(byName);
    // Here the added line leads, although it was stored last.
    expect(await ids(store.getAllCountLinesByShelfOrder('900', 'cellar'))).toEqual(['l11', 'l1']);
  });

  it('sums a product over its counted lines', async () => {
    await store.copyCount(received(false));
    void store.updateCountLine(1, 0.1, null, 'l1');
    // The empty case quantity adds nothing to the 1 of the other line.
    void store.updateCountLine('', 0.2, null, 'l2');
    const wine = { caseCountQuantity: 1, unitCountQuantity: 0.3, packCountQuantity: null };
    // Gin has no quantity yet, so wine is the only row. No line has a pack quantity, so that sum
    // is null and not 0.
    expect(await store.getOverallTotalsCountLinesByShelfOrder('900')).toMatchObject([wine]);
    void store.updateCountLine(null, 4, null, 'l3');
    expect(await store.getOverallTotalsCountLinesByAlphabetically('900')).toMatchObject([
      { productDescription: 'Gin', unitCountQuantity: 4 },
      wine,
    ]);
  });

  it('knows the complete locations of a count', async () => {
    await store.copyCount(received(false));
    const complete = async () => (await store.getLocationCountStatus('900'))[0].locationsComplete;
    // The locations have no figures yet, and missing figures do not count as equal.
    expect(await complete()).toBe(0);
    for (const { id, totalItems } of await store.getTotalItemsByLocation('900')) {
      void store.updateLocationTotal(id!, totalItems);
      // Each location gets 1 as counted: the cellar has one line and is complete, the bar has two
      // and is not.
      void store.updateLocationCountedTotal(id!, 1);
    }
    // Equal figures on the overall totals must not add a complete location, since no line lies
    // there.
    void store.updateLocationTotal('0', 0);
    void store.updateLocationCountedTotal('0', 0);
    expect(await complete()).toBe(1);
    expect(await ids(store.getLocationsLocal(2, '900'))).toEqual(['cellar', 'bar']);

    await store.updateCountLine(1, null, null, 'l1');
    // With the locations gone, the one counted line is still reported, in a row without id and
    // name.
    await store.deleteLocations(2);
    expect(await store.getTotalCountedItemsByLocation('900')).toEqual([
      { id: null, name: null, countedItems: 1 },
    ]);
  });

  it('deletes the locations it is asked to and no others', async () => {
    const stored = async () => [...(await store.getLocations(2)), ...(await store.getLocations(3))];
    await store.addLocation({ id: 'a', companyId: '2', code: 'A', name: 'A' });
    await store.addLocation({ id: 'b', companyId: '3', code: 'B', name: 'B' });
    await store.addOverallTotalsLocation('0', 3, 'OVERALL TOTALS', 'OVERALL TOTALS');
    await store.deleteLocalCountLocations('2');
    // An undefined passed explicitly is still an argument, so nothing is deleted.
    await store.deleteLocalCountLocations(undefined);
    expect(await ids(stored())).toEqual(['a', 'b', '0']);
    // The totals row belongs to outlet 3 and yet goes with outlet 2.
    await store.deleteLocationsAndOverallTotal('2');
    expect(await ids(stored())).toEqual(['b']);
    await store.deleteLocalCountLocations();
    expect(await stored()).toEqual([]);
  });

  it('finds and changes the counts in progress', async () => {
    const { header } = received(false);
    // The three differ by outlet, type and waste entry, so that each filter below picks out a
    // different set. Their numeric ids come back as text.
    await store.addStockTake({ ...header, id: 1, userId: 77 });
    await store.addStockTake({ ...header, id: 2, companyId: '3', wasteEntry: true });
    await store.addStockTake({ ...header, id: 3, companyId: '3', typeId: '6' });

    // This method takes the outlet before the type, the next one the type before an optional
    // outlet.
    expect(await ids(store.getLocalCounts(2, 5))).toEqual(['1']);
    expect(await ids(store.getLocalCount('5'))).toEqual(['1', '2']);
    expect(await ids(store.getLocalCount('5', '3'))).toEqual(['2']);
    expect(await ids(store.checkIfLocalCount())).toEqual(['1', '3']);
    expect(await ids(store.checkIfLocalWasteCount())).toEqual(['2']);
    expect(await ids(store.checkIfLocalWasteCount('2'))).toEqual([]);

    void store.updateCountDate('03/26/2024', 1);
    void store.updateCountTime(NOW, '2024-03-26T06:30:00', 1);
    void store.updateBeforeTrading(true, 1);
    void store.updateStockTakeTotal(4, 1);
    // Queued between the two time updates, so it must show the first time, while the read after
    // them shows the cleared one.
    const timed = store.getStockTake(1);
    void store.updateCountTime('', '', 1);
    expect(await timed).toMatchObject([
      {
        userId: '77',
        countDate: '03/26/2024',
        countedDateTime: String(NOW),
        countedDateTimeString: '2024-03-26T06:30:00',
        beforeTrading: 'true',
        locationsComplete: 4,
      },
    ]);
    expect(await store.getStockTake(1)).toMatchObject([{ countedDateTime: '' }]);
    // The flag comes back as the text 'false', which is truthy in JavaScript, so a plain condition
    // on it would be wrong.
    expect(await store.getCount(1)).toEqual([{ isNewCount: 'false' }]);
  });
});
