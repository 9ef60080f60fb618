/*
 * Checks what is sent for a count in the local copy, depending on whether it is new, still listed
 * by the service, or a waste count. All cases share one header and four lines, each line standing
 * for a different reason to be sent or left out, and change only the fields they are about.
 */
import type { StockTake, StockTakeLine } from '../../../../domain/inventory/stock-take-tables';
import { type CountToSend, countDocument, linesLeftOut } from './count-document';

/**
 * Flags are texts here, as in the local tables. The document turns beforeTrading into a boolean,
 * while forceFullCount and wasteEntry go out as they are.
 */
const count = {
  id: '900',
  corporateId: '1',
  companyId: '2',
  typeId: '5',
  countDate: '03/05/2021',
  description: 'an older text',
  status: '1',
  userId: '77',
  counterName: 'Ann',
  beforeTrading: 'true',
  forceFullCount: 'false',
  note: 'in a hurry',
  isNewCount: 'false',
  locationsComplete: 1,
  wasteEntry: 'false',
  countedDateTime: '',
  countedDateTimeString: '',
} satisfies StockTake;

const line = (id: string, more: Partial<StockTakeLine> = {}) =>
  ({
    id,
    stockTakeId: '900',
    locationId: 'bar',
    productId: `p${id}`,
    productCode: '00123',
    stockUnitId: 'u1',
    caseCountQuantity: null,
    packCountQuantity: null,
    unitCountQuantity: null,
    edited: 'true',
    newProduct: 'true',
    ...more,
  }) as StockTakeLine;

/**
 * In turn: counted as zero, counted but without a stock unit, without a product, and not counted
 * but complete.
 */
const lines = [
  line('a', { unitCountQuantity: 0, caseCountSize: '' }),
  line('b', { stockUnitId: '', caseCountQuantity: 2.5 }),
  line('c', { productId: '' }),
  line('d', { productCode: '123' }),
];
/**
 * The first argument changes the header, the second replaces whole inputs such as isListed.
 */
const send = (change: Partial<StockTake>, more: Partial<CountToSend> = {}) =>
  countDocument({
    count: { ...count, ...change },
    lines,
    typeName: 'Food',
    isListed: true,
    ...more,
  });

describe('the document of a count', () => {
  it('updates a submitted count that the service still has', () => {
    const { countLines, ...header } = send({});
    // The description is made anew from the type name and the date, so the older text is gone.
    expect(header).toEqual({
      id: '900',
      corporateId: '1',
      companyId: '2',
      typeId: '5',
      description: 'Food Mar 5, 2021',
      status: '1',
      userId: '77',
      counterName: 'Ann',
      countDate: '2021-03-05',
      beforeTrading: true,
      forceFullCount: 'false',
      note: 'in a hurry',
      wasteEntry: 'false',
      countedDateTime: null,
      countedDateTimeString: '',
    });
    // A stock count sends line d although it is not counted; b lacks its stock unit and c its
    // product.
    expect(countLines.map(({ id, stockTakeId }) => [id, stockTakeId])).toEqual([
      ['a', '900'],
      ['d', '900'],
    ]);
    // Zero is a counted quantity and must stay 0, whereas an empty size becomes null.
    expect(countLines[0]).toMatchObject({
      productCode: '00123',
      caseCountSize: null,
      unitCountQuantity: 0,
      edited: 'true',
    });
    expect(countLines[0]).not.toHaveProperty('newProduct');
    // A code turns into a number only where nothing is lost: '123' does, '00123' keeps its zeros
    // as text.
    expect(countLines[1].productCode).toBe(123);
  });

  it('sends it as a new one when the service has lost it; lines that are left out leave gaps', () => {
    const document = send({}, { isListed: false });
    expect(document).not.toHaveProperty('id');
    expect(document).toMatchObject({ status: null, counterName: null, note: null });
    // Lines are numbered by their place among all four: a gets 21 and d gets 24, while 22 and 23
    // stay unused for b and c. The count itself takes the next number, 25.
    expect(document.countLines.map(({ id, stockTakeId }) => [id, stockTakeId])).toEqual([
      ['21', '25'],
      ['24', '25'],
    ]);
  });

  it('gives a new count no id, but keeps those of its lines', () => {
    const document = send({
      isNewCount: 'true',
      countedDateTime: '1614940200000',
      countedDateTimeString: '2021-03-05T10:30:00',
    });
    expect(document).not.toHaveProperty('id');
    // The stored instant is a text and goes out as a number. Unlike a count the service has lost,
    // a new one keeps its status.
    expect(document).toMatchObject({
      status: '1',
      countedDateTime: 1614940200000,
      countedDateTimeString: '2021-03-05T10:30:00',
    });
    expect(document.countLines.map(({ id }) => id)).toEqual(['a', 'd']);
  });

  it('sends of a waste count the counted lines, whatever they lack', () => {
    const document = send({ wasteEntry: 'true' }, { isListed: false });
    // Here being counted is what matters: b goes along without a stock unit, and d drops out.
    expect(document.countLines.map(({ id }) => id)).toEqual(['a', 'b']);
  });
});

it('names the counted lines that a stock count has to leave out', () => {
  // Line c is left out too, but nothing was counted on it, so it is not named.
  expect(linesLeftOut({ count, lines }).map(({ id }) => id)).toEqual(['b']);
  expect(linesLeftOut({ count: { ...count, wasteEntry: 'true' }, lines })).toEqual([]);
});
