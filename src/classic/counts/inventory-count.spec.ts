/*
 * Checks the count in memory at two levels. The first group builds it directly from a record and
 * compares its tallies, sums and the body made for the server. The second drives the entry
 * controller on a test screen with a fake server, from loading to a repeated save. Both start from
 * the same small record of three locations, to which each test adds its own lines.
 */
import type { CountLine } from '../../common/inventory/count-records';
import { status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import { type EarlierCount, InventoryCount, type Quantity } from './inventory-count';
import { InventoryCountEditCtrl } from './inventory-count-edit.ctrl';

/**
 * A fixed moment in epoch milliseconds, which makes the note and the fallback date predictable.
 */
const BEGUN = 1_800_000_000_000;
const COUNTS = 'InventoryWebService/inventory/count';

/**
 * Figures left out stay undefined, which makes the line an uncounted one.
 */
const line = (productId: string, locationId: string, cases?: Quantity, units?: Quantity) =>
  ({
    productId,
    locationId,
    productCode: `P${productId}`,
    productDescription: `Product ${productId}`,
    caseCountSize: 1,
    caseCountQuantity: cases,
    unitCountQuantity: units,
  }) as CountLine;

const record = (more: Partial<EarlierCount> = {}): EarlierCount => ({
  id: '9',
  typeId: '4',
  countDate: [2027, 1, 3],
  status: 0,
  beforeTrading: true,
  forceFullCount: false,
  locations: [
    { id: '1', code: 'B', name: 'Bar' },
    { id: '2', code: 'E', name: 'Empty' },
    { id: '3', code: 'C', name: 'Cellar' },
  ],
  countLines: [],
  ...more,
});

const places = (count: InventoryCount) =>
  count.getLocations().map((location) => location.getLocationNameAndCountStatus());

describe('a count in memory', () => {
  it('puts the products of a new one where the outlet keeps them', async () => {
    // Storing fails for each line, which must leave the count itself usable.
    const store = { addStockTakeLine: vi.fn(async () => Promise.reject(new Error('full'))) };
    const told = vi.spyOn(console, 'error').mockReturnValue();
    const template = { ...line('5', ''), stockTakeId: '77' };
    // Product 5 is kept in three places, one of them unknown to the record. "not covered" has no
    // template and is passed over, while product 6 has a template but no place and so appears in
    // the totals alone.
    const productLocations = [
      { locationId: '3', productId: '5' },
      { locationId: '3', productId: 'not covered' },
      { locationId: '1', productId: '5' },
      { locationId: 'closed', productId: '5' },
    ];
    const countLines = [template, line('6', '')];
    const count = new InventoryCount(record({ countLines, productLocations }), true, BEGUN, store);
    // "Empty" has no lines and is gone, and "closed" shows up without a name.
    expect(places(count)).toEqual([
      'Bar     [0/1]',
      'Cellar     [0/1]',
      '     [0/1]',
      '[Overall Totals]     [0/2]',
    ]);
    expect(count.getOverallCountStatus()).toBe('0 of 3 Locations Complete');
    // The lines are stored without anybody waiting for them, so the errors arrive after the
    // constructor has returned.
    await vi.waitFor(() => expect(told).toHaveBeenCalledTimes(3));
    const sent = count.getInventoryCountForServer();
    // The order is that of the record's locations, not of productLocations, and the template's 77
    // has given way to 0.
    expect(sent.countLines.map((one) => [one.locationId, one.stockTakeId])).toEqual([
      ['1', '0'],
      ['3', '0'],
      ['closed', '0'],
    ]);
  });

  it('adds up a product over its locations, and knows a count of 0 from none', () => {
    // Cases are 1 + 3 and units 2 + 0.1, as null and the empty string add nothing. Location 0
    // bears the id of the totals, yet must remain a place of its own.
    const countLines = [line('5', '3', 1, 2), line('5', '1', 3, ''), line('5', '0', null, 0.1)];
    const count = new InventoryCount(record({ countLines }), false, BEGUN);
    const totals = count.locationTotalCount.getCountLineForProduct('5')!;
    const figures = () => [totals.caseCountQuantity, totals.unitCountQuantity];
    expect(figures()).toEqual([4, 2.1]);
    expect(count.isComplete()).toBe(true);

    const inBar = count.getLocation('1')!.getCountLines()[0];
    inBar.unitCountQuantityGetterSetter('0.2');
    // Units are now 2 + 0.2 + 0.1, and must come out as 2.3 without a floating-point remainder.
    expect(figures()).toEqual([4, 2.3]);
    inBar.caseCountQuantityGetterSetter('');
    inBar.unitCountQuantityGetterSetter('');
    // Emptying both fields takes the bar out of the sums and reopens it, but the line remains
    // marked as edited.
    expect([...figures(), inBar.edited, count.isComplete()]).toEqual([1, 2.1, true, false]);
    expect(count.getOverallCountStatus()).toBe('2 of 3 Locations Complete');
    inBar.unitCountQuantityGetterSetter(0);
    expect(count.isComplete()).toBe(true);
  });

  it('is of the day on which it is opened when it has none', () => {
    const count = new InventoryCount(record({ countDate: null }), false, BEGUN);
    expect(count.getInventoryCountForServer().countDate).toBe(
      new Date(BEGUN).toLocaleDateString('sv'),
    );
  });

  it('is sent without the totals, with a note that grows', () => {
    const note = 'Fridge was open. ';
    // The unknown field must not reach the server.
    const countLines = [{ ...line('5', '3', 1, 2), unknown: 'x' }];
    const count = new InventoryCount(record({ countLines, note }), false, BEGUN);
    // The 3 counts the locations of the record, including the two that are dropped for having no
    // lines.
    const begun = `${note}Editing Exsting Count Started at ${BEGUN} Local Time\nPocessing locations:3`;
    const listing = '\n Adding Line:P5 - cases:1 - units:2\n Returning Total Lines:1';
    // Called once beforehand, so the note below must hold the listing twice.
    count.getInventoryCountForServer();
    const sent = JSON.parse(JSON.stringify(count.getInventoryCountForServer())) as object;
    expect(sent).toEqual({
      id: '9',
      typeId: '4',
      status: 0,
      countDate: '2027-01-03',
      beforeTrading: true,
      countLines: [line('5', '3', 1, 2)],
      note: begun + listing + listing,
    });
  });
});

describe('the entry of a count in memory', () => {
  async function open(params: object, answer: EarlierCount) {
    const screen = new TestScreen({ ...params });
    // An existing count is read from the plain path, a new one from "/new".
    const path = 'stateName' in params && params.stateName === 'inventoryCountEdit' ? '' : '/new';
    screen.server.on(`GET ${COUNTS}${path}`, answer);
    const editor = screen.control(InventoryCountEditCtrl);
    await editor.load();
    return { screen, editor, count: editor.inventoryCount! };
  }
  const isNew = { stateName: 'inventoryCountListView', id: '4' };
  const twoPlaces = record({
    countLines: [line('5', ''), line('6', '')],
    productLocations: ['5', '6'].map((productId) => ({ locationId: '1', productId })),
  });

  it('sends only what is complete, in the order of the shelf, and once', async () => {
    const { screen, editor, count } = await open(isNew, twoPlaces);
    editor.locationSelected(count.getLocation('1')!);
    expect(editor.custom).toBe(true);
    const [first, second] = editor.inventoryCountLines;
    first.unitCountQuantityGetterSetter(1);
    await editor.saveCount();
    expect(screen.dialogs.shown.at(-1)?.text).toBe(
      'Please complete all locations before submitting',
    );

    second.unitCountQuantityGetterSetter(2);
    // The list is the location's own, so the move also changes the order in which the lines are
    // sent. The PUT has no answer here and fails, and the new order must survive that.
    await editor.moveItem(second, 1, 0);
    expect(screen.dialogs.shown.at(-1)?.text).toBe('PUT(update) failed!');

    const posted: EarlierCount[] = [];
    // The first POST arrives but its answer is lost. The list then offers ten counts of another
    // day and two of the right day, of which only 87 carries the note that was sent.
    screen.server
      .on(`POST ${COUNTS}`, ({ body }: { body: EarlierCount }) => {
        posted.push(body);
        // The answer to the first one is lost.
        return posted.length > 1 ? { result: 'SUCCESS' } : Promise.reject(new Error('lost'));
      })
      .on(`GET ${COUNTS}/list`, [
        ...Array.from({ length: 10 }, (_, place) => ({ id: `${place}`, countDate: [2027, 1, 4] })),
        { id: '88', countDate: [2027, 1, 3] },
        { id: '87', countDate: [2027, 1, 3] },
      ])
      .on(`GET ${COUNTS}`, ({ query }: { query: { countId: string } }) =>
        record({ id: query.countId, note: query.countId === '87' ? posted[0].note : 'Another' }),
      );
    // The second call comes while the first is under way, and must not post again.
    await Promise.all([editor.saveCount(), editor.saveCount()]);
    expect(screen.dialogs.shown.at(-1)?.text).toBe('POST(add) failed!');
    expect(posted.map(({ countLines }) => countLines.map((one) => one.productId))).toEqual([
      ['6', '5'],
    ]);
    await editor.saveCount();
    // The retry finds 87 by its note and sends that id instead of 9, so the count is not stored
    // twice.
    expect(posted.map(({ id }) => id)).toEqual(['9', '87']);
    expect(screen.goBack).toHaveBeenCalledOnce();
  });

  it('shows the totals without letting anybody change them', async () => {
    const existing = record({ countLines: [line('5', '1', 1)] });
    const { editor, count } = await open({ stateName: 'inventoryCountEdit', id: '9' }, existing);
    // Choosing the totals leaves custom off; a real location turns it on.
    editor.locationSelected(count.locationTotalCount);
    expect(editor.custom).toBe(false);
    expect(editor.inventoryCountLines[0].caseCountQuantity).toBe(1);
  });

  it('stays empty when the count cannot be read', async () => {
    // The cast only satisfies the type of the helper: a failure status takes the place of a
    // record.
    const failing = status(500) as unknown as EarlierCount;
    expect((await open(isNew, failing)).count).toBeNull();
  });
});
