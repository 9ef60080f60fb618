/*
 * Runs the store of local transaction copies against an in-memory database and checks what its
 * statements leave in the tables. The tests write through the service and read back through it, so
 * the expectations cover the stored form of a value as well as the choice of rows. Some tests
 * await only their reads and not the writes before them, which rests on statements running in the
 * order of their calls. The groups go from headers and lines to whole transactions, where several
 * tables must change together or not at all, and end with the ids that name the copies.
 */
import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { memoryDatabase } from '../../../testing/memory-database';
import { lineLocalId, transactionLocalId } from '../../core/database/local-ids';
import { SqliteService } from '../../core/database/sqlite.service';
import { createStatement } from '../../core/database/tables';
import { SupplierMgmtService } from './supplier-mgmt.service';

/**
 * Has no `id`, so a copy made of it counts as new and can get another local id. Tests spread an
 * `id` in where the server is to know the transaction.
 */
const order = { outletId: 7, partnerCompanyId: '55', typeId: 16 };

let store: SupplierMgmtService;
let sqlite: SqliteService;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [memoryDatabase(), ...fakePlatform()] });
  store = TestBed.inject(SupplierMgmtService);
  sqlite = TestBed.inject(SqliteService);
  // Not awaited: the tables only have to be there when the first statement of a test runs.
  // `product_location` is not among them; the test that needs it makes it.
  void store.createTransactionHeaderTable();
  void store.createTransactionLineTable();
  void store.createTransactionDeletedLineTable();
  void store.createTransactionHaccpCheckTable();
});

describe('headers of local copies', () => {
  it('shows each write to the read issued after it', async () => {
    void store.addTransactionHeader('a', { ...order, dueDate: '2024-05-01', taxTotal: 0 });
    // Holds the promise, not the rows. Two updates are issued before it is awaited, and still it
    // must show the first date; a write that overtook it would give 2024-05-02 here.
    const added = store.getTransactionByType('7', '16');
    void store.updateDueDate('2024-05-02', 'a');
    void store.updateRefundReason({ id: 'damaged' }, 'a');
    const changed = store.getTransactionById(7, 'a');
    void store.deleteTransactionHeader('a');
    const left = store.getInProgressTransactions();

    // A tax total of 0 is held as empty text, like the text fields that were not given, while a
    // missing server id stays null.
    expect(await added).toMatchObject([
      { dueDate: '2024-05-01', taxTotal: '', yourRef: '', refundReason: '', id: null },
    ]);
    expect(await changed).toMatchObject([
      { dueDate: '2024-05-02', refundReason: '{"id":"damaged"}' },
    ]);
    expect(await left).toEqual([]);
  });

  it('gives a new transaction another id when its own is taken, and copies one of the server once', async () => {
    const first = { ...order, id: 900, transactionNote: 'first' };
    expect(await store.addTransactionHeader('900', first)).toBe('900');
    // Because the header has an `id`, `insertHeader` keeps the local id as given, and the unique
    // column refuses it the second time.
    await expect(store.addTransactionHeader('900', first)).rejects.toThrow('UNIQUE');

    // Both ask for the same local id before either is stored. Looking for a free id and inserting
    // must be one step in the database, or both could find '0055123' free.
    const ids = await Promise.all([
      store.addTransactionHeader('0055123', order),
      store.addTransactionHeader('0055123', order),
    ]);
    expect(new Set(ids).size).toBe(2);
    expect((await store.getTransactionHeaders(7)).map(({ localId }) => localId)).toEqual([
      '900',
      ...ids,
    ]);
    expect(await store.checkExistingOrderForSupplier(7, 55, 900)).toHaveLength(1);
    // Two copies without a server id are held by now, yet null finds neither: it does not stand
    // for a missing id.
    expect(await store.checkExistingOrderForSupplier(7, 55, null)).toEqual([]);
  });

  it('rewrites an edited header but for its ids, and no other copy', async () => {
    const origin = { ...order, originatingTransactionId: '3' };
    await store.addTransactionHeader('a', { ...origin, id: 'a', transactionNote: 'old' });
    await store.addTransactionHeader('b', { ...origin, transactionNote: 'other' });
    const [held] = await store.getInProgressOrders('a');
    // `id` and `originatingTransactionId` are not among the fields that an edit writes, so 'new'
    // and '4' must not arrive. The date differs from adding: there a missing one becomes empty
    // text, here null stays null.
    await store.updateTransactionHeader('a', {
      ...held,
      id: 'new',
      originatingTransactionId: '4',
      refundReason: '{"id":"none"}',
      transactionDate: null,
      netTotal: 12.75,
    });
    expect(await store.getTransactionHeaders('7')).toMatchObject([
      {
        id: 'a',
        originatingTransactionId: '3',
        refundReason: '{"id":"none"}',
        transactionDate: null,
        netTotal: 12.75,
      },
      { transactionNote: 'other', netTotal: null },
    ]);
  });
});

describe('lines of a local copy', () => {
  // The local id doubles as the name of the line in the expected lists. A third argument puts the
  // line into another copy.
  const add = (localId: string, line: object, transactionId = 'copy') =>
    store.addTransactionLine(localId, { transactionId, ...line });
  const ids = (lines: { localId: string }[]) => lines.map(({ localId }) => localId).join(' ');

  // The expected orders follow from the places inserted below. Over all shelves a product counts
  // at its lowest number: egg at 0, as 'first' is no number, Salt at 3, rice at 9 out of 9 and 11,
  // oil at 10 out of 10 and 12; `none` has no place and leads. Compared as text, '10' would put
  // oil before rice. By name, the line without a description leads, and the capital of Salt goes
  // before small letters.
  it.each([
    ['as stored', () => store.getTransactionLinesByTransaction('copy'), 'oil rice none Salt egg'],
    [
      'by name',
      () => store.getTransactionLinesByAlphabeticalOrder('copy'),
      'none Salt egg oil rice',
    ],
    [
      'on all shelves',
      () => store.getAllTransactionLinesByShelfOrder('copy'),
      'none egg Salt rice oil',
    ],
    [
      'on the shelves of a location',
      () => store.getTransactionLinesByShelfOrder(1, 'copy'),
      'egg rice oil',
    ],
    [
      'of a location by name',
      () => store.getTransactionLinesByLocationAndAlphaOrder(1, 'copy'),
      'egg oil rice',
    ],
  ])('lists them %s', async (_, list, expected) => {
    await sqlite.executeSql(createStatement('product_location'));
    await sqlite.insertMany(
      'product_location',
      ['id', 'companyId', 'productId', 'locationId', 'itemOrder'],
      [
        [1, 7, 'oil', '1', '10'],
        [2, 7, 'rice', '1', '9'],
        [3, 7, 'rice', '1', '11'],
        [4, 7, 'egg', '1', 'first'],
        [5, 7, 'Salt', '2', '3'],
        [6, 7, 'oil', '2', '12'],
      ],
    );
    for (const name of ['oil', 'rice', 'none', 'Salt', 'egg']) {
      const description = name === 'none' ? null : name;
      await add(name, { productId: name, lineItemDescription: description, batchCode: 'B1' });
    }
    // Shares its product, and so its places, with a line of the copy. It would turn up in the
    // lists if a query forgot to ask for the transaction.
    await add('elsewhere', { productId: 'oil' }, 'another copy');

    const lines = await list();
    expect(ids(lines)).toBe(expected);
    expect(lines[0]).toMatchObject({ transactionId: 'copy', batchCode: 'B1', lineDate: '' });
    // Counts the line's own columns: what the joins with the places bring along must not get into
    // the rows.
    expect(Object.keys(lines[0])).toHaveLength(41);
    // Rice has two places in this location and still comes once, beside oil and egg. The location
    // id works as text here and as a number above.
    expect(await store.getTransactionLinesByLocation('1', 'copy')).toHaveLength(3);
  });

  it('takes an ordered or received quantity, or one never entered, for an ordered line', async () => {
    await add('ordered', { quantityOrdered: 0.5 });
    await add('received', { quantityOrdered: 0, quantityReceived: '2' });
    await add('empty', { quantityOrdered: '' });
    // Must stay out: '0' has to compare as a number, since text ranks above numbers in SQLite, and
    // a comparison with null is not true. The same ranking lets `empty` in.
    await add('zero', { quantityOrdered: '0', quantityReceived: null });
    expect(ids(await store.getOrderedTransactionLines('copy'))).toBe('ordered received empty');
  });

  it('changes only the line meant, and of an edited line only what the editor shows', async () => {
    const line = {
      productId: 1,
      parLevel: 4,
      lineDate: '2024-05-01',
      haccpTemperatureCheck: { id: 1 },
    };
    void add('a', line);
    void add('b', line);
    void store.updateProductOrderedLine(2.5, 1, 'copy', 'a');
    // Line 'a' is not of product 2, so this 9 must reach no row and the 2.5 must stay.
    void store.updateProductOrderedLine(9, 2, 'copy', 'a');
    void store.updateSplitPackBoolean(true, 1.25, '6 x 1 kg', 6, '1', 'copy', 'a');
    const changed = store.getTransactionLine('1', 'copy', 'a');
    // The record lacks `quantityOrdered`, which an edit writes, so 2.5 turns to null. `parLevel`,
    // `lineDate` and `salesMode` are not written by an edit and keep their values.
    void store.updateTransactionLine('a', { productId: 1, transactionId: 'copy', packSize: 3 });
    const edited = store.getTransactionLinesByTransaction('copy');

    expect(await changed).toMatchObject([
      { quantityOrdered: 2.5, salesMode: 'true', unitCostPrice: 1.25, haccpTemperatureCheck: null },
    ]);
    expect(await edited).toMatchObject([
      {
        quantityOrdered: null,
        packSize: 3,
        parLevel: 4,
        lineDate: '2024-05-01',
        salesMode: 'true',
      },
      { localId: 'b', quantityOrdered: null, packSize: null },
    ]);
  });

  it('imports a whole list with all its fields, or nothing of it', async () => {
    const check = { id: 5, temperature: 3.5 };
    const lines = [
      { localId: 'a', transactionId: 'copy', weighedDelivery: 1, haccpTemperatureCheck: check },
      { localId: 'b', transactionId: 'copy', preferred: null, uomString: "chef's" },
    ];
    await store.importTransactionLines(lines);
    // 'c' alone would fit; the repeated 'a' after it must take it out again. The read below proves
    // that, since `toMatchObject` also compares the length of arrays.
    await expect(
      store.importTransactionLines([{ localId: 'c', transactionId: 'copy' }, lines[0]]),
    ).rejects.toThrow('UNIQUE');
    // An absent `preferred` becomes 'false', while one given as null becomes empty text.
    expect(await store.getTransactionLinesByTransaction('copy')).toMatchObject([
      { weighedDelivery: 1, preferred: 'false', haccpTemperatureCheck: JSON.stringify(check) },
      { weighedDelivery: '', preferred: '', haccpTemperatureCheck: '', uomString: "chef's" },
    ]);
  });

  it('keeps removed lines and delivery temperatures until the copy is removed', async () => {
    await store.addDeletedTransactionLine('9', { id: 9, transactionId: 'copy', batchCode: 'B1' });
    await store.addTransactionHaccpCheck('1', { transactionID: 'copy', transactionLineId: 9 });
    await store.updateTransactionHaccpCheck('1', {
      transactionID: 'copy',
      transactionLineId: 9,
      temperature: -2.5,
    });
    expect(await store.getDeletedTransactionLinesByTransaction('copy')).toMatchObject([
      { id: '9' },
    ]);
    expect(await store.getHaccpCheckByTransactionLine('9')).toMatchObject([
      { localId: '1', id: '', temperature: -2.5 },
    ]);

    await store.deleteAllDeletedLinesForTransaction('copy');
    await store.deleteAllHaccpChecksForTransaction('copy');
    expect(await store.getDeletedTransactionLinesByTransaction('copy')).toEqual([]);
    expect(await store.getHaccpCheckByTransactionLine('9')).toEqual([]);
  });
});

describe('a transaction with its lines', () => {
  // The foreign `transactionId` must give way to the local id of the copy, or the lines would not
  // be found under it. The second default line has no `id` and needs a local id made for it.
  const received = (header: object = {}, lines: object[] = [{ id: '1' }, { productId: '7' }]) => ({
    transactionHeader: { ...order, ...header },
    transactionLines: lines.map((line) => ({ ...line, transactionId: 'of the server' })),
  });
  const copies = async () =>
    (await store.getInProgressTransactions()).map(({ localId }) => localId);

  it('is copied in the place of another, whole or not at all', async () => {
    const first = await store.copyTransaction(received());
    expect(await store.getTransactionLinesByTransaction(first)).toMatchObject([
      { id: '1', localId: '1', tempCompliant: '' },
      { id: '', productId: '7', salesMode: 'false' },
    ]);
    // Both lines take the local id '2'. By then the first copy has been deleted in the same
    // database transaction, so the failure has to bring it back with its two lines.
    await expect(
      store.copyTransaction(received({}, [{ id: '2' }, { id: '2' }]), first),
    ).rejects.toThrow('UNIQUE');
    expect(await copies()).toEqual([first]);
    expect(await store.getTransactionLinesByTransaction(first)).toHaveLength(2);

    // Its line '1' takes the same local id as the one in the first copy, so it fits only because
    // the old copy is deleted before the new one is inserted.
    const second = await store.copyTransaction(received({ id: '900' }), first);
    expect(await copies()).toEqual([second]);
    expect(second).toBe('900');
    await expect(store.copyTransaction(received({ id: '900' }, []))).rejects.toThrow('UNIQUE');
  });

  it('goes with its lines and those that were removed from it', async () => {
    await store.copyTransaction(received({ id: '900' }));
    // `true` says that the server still has the line, so it moves to the removed lines and gives
    // the removal below something to clear there.
    await store.removeTransactionLine('1', true);
    expect(await store.getDeletedTransactionLinesByTransaction('900')).toHaveLength(1);
    await store.removeTransaction('900');
    expect(await copies()).toEqual([]);
    expect(await store.getTransactionLinesByTransaction('900')).toEqual([]);
    expect(await store.getDeletedTransactionLinesByTransaction('900')).toEqual([]);
  });
});

it('makes local ids of the server id, or of supplier and time', () => {
  expect(transactionLocalId({ id: 12, partnerCompanyId: '770055' }, 1)).toBe('12');
  // The last four digits of the supplier, then the last eight of the time read as a number: 770055
  // gives 0055, and 00000123 shrinks to 123.
  expect(transactionLocalId({ partnerCompanyId: '770055' }, 1528300000123)).toBe('0055123');
  // An empty id counts as none, and a supplier id shorter than four digits is not padded.
  expect(transactionLocalId({ id: '', partnerCompanyId: 55 }, 1528312345678)).toBe('5512345678');
  expect(lineLocalId({ id: 12 }, 1)).toBe('12');
  expect(lineLocalId({}, 1528312345678)).toMatch(/^\d{8,13}$/);
});
