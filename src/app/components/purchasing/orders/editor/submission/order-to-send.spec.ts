/*
 * Checks the pure functions behind a submission with plain records and no editor: how orderToSend
 * turns the lines of the copy into a request, and how the rules for temperatures, quantities and
 * delivery days decide. line and header supply complete records in which a test changes only what
 * matters to it, and send passes them on with nothing removed and nothing closed unless told
 * otherwise.
 */
import type { OrderHeader, OrderLine } from '../order-records';
import { residualLines } from '../../../outstanding-quantities';
import { isDeliveryDay } from './delivery-days';
import { orderToSend } from './order-to-send';
import { exceedsExpectation, temperatureReminder } from './receipt-checks';

const check = {
  company_ID: '7',
  tempLimit_ID: '3',
  correctiveAction_ID: '5',
  check_Time_Date: 1000,
  temperature: 4,
  compliant: true,
};

/** As it comes from the copy. */
const line = (localId: string, more: Partial<OrderLine> = {}): OrderLine => ({
  id: localId,
  localId,
  transactionId: '90',
  productId: `p${localId}`,
  lineItemCode: '',
  lineItemDescription: `Cod <${localId}>`,
  transactionUnitId: '1',
  transactionUnitDescription: 'kg',
  stockUnitsPerTransactionUnit: 1,
  caseSize: 0,
  packSize: 1,
  uomString: '',
  canSplit: false,
  salesMode: false,
  unitCostPrice: 0.1,
  netAmount: 0,
  taxAmount: 0,
  quantityOrdered: 3,
  quantityReceived: null,
  quantityDelivered: 0,
  quantityWrittenOff: 0,
  delivered: false,
  preferred: true,
  tempCompliant: '',
  ...more,
});

const header: OrderHeader = {
  localId: '90',
  id: '90',
  typeId: '16',
  outletId: '7',
  partnerCompanyId: '30',
  partnerName: 'Fish Market',
  transactionDate: '2027-01-01',
  dueDate: '2027-01-04',
  sent: true,
  netTotal: null,
  taxTotal: null,
  refundReason: '',
};

/**
 * more comes last, so a test can replace any of the defaults, for example the removed or the
 * closed lines.
 */
const send = (lines: OrderLine[], more: Partial<Parameters<typeof orderToSend>[0]> = {}) =>
  orderToSend({ header, lines, removedLines: [], closed: [], userId: '12', ...more });

describe('the order as the service takes it', () => {
  // The first two lines get quantity times cost: 3 at 0.1 is 0.3 and 2 at 0.05 is 0.1. The third
  // has no cost and keeps its own amount of 9.
  it('has the whole copy with what was ordered, and the header with its total', () => {
    const { transactionHeader, transactionLines } = send([
      line('1', { salesMode: true, taxAmount: 0, unitSellPrice: 2 }),
      line('2', { quantityOrdered: 2, unitCostPrice: 0.05 }),
      line('3', { unitCostPrice: 0, netAmount: 9, newLine: true }),
    ])!;
    // The total is 0.3 plus 0.1. The third line adds nothing to it, although it goes out with 9.
    // An empty refundReason becomes null.
    expect(transactionHeader).toMatchObject({
      id: '90',
      dueDate: '2027-01-04',
      netTotal: 0.4,
      userId: '12',
      hasDirtyLines: true,
      hasNewLines: true,
      refundReason: null,
    });
    expect(transactionHeader).not.toHaveProperty('localId');
    // In floating point 3 times 0.1 is slightly more than 0.3, so these exact values hold only
    // because the amounts are rounded.
    expect(transactionLines.map(({ netAmount }) => netAmount)).toEqual([0.3, 0.1, 9]);
    // salesMode becomes a number while preferred stays a boolean. Zeros in taxAmount and caseSize
    // go out as null, but a packSize of 1 is kept.
    expect(transactionLines[0]).toMatchObject({
      dirtyLine: true,
      salesMode: 1,
      preferred: true,
      taxAmount: null,
      caseSize: null,
      packSize: 1,
      uomString: null,
      unitSellPrice: 2,
    });
    // localId and tempCompliant serve the device alone and must not reach the service.
    expect(transactionLines[0]).not.toHaveProperty('localId');
    expect(transactionLines[0]).not.toHaveProperty('tempCompliant');
  });

  it('names the lines that are no longer ordered, when the service has them', () => {
    const order = send(
      [
        line('1'),
        line('2', { quantityOrdered: 0 }),
        line('3', { id: null, quantityOrdered: 0 }),
        line('4', { quantityOrdered: 0, quantityReceived: 2 }),
      ],
      { removedLines: [line('5')] },
    )!;
    expect(order.transactionLines.map(({ id }) => id)).toEqual(['1', '4']);
    expect(order.deletedTransactionLines!.map(({ id }) => id)).toEqual(['2', '5']);
    expect(order.transactionHeader.hasDeletedLines).toBe(true);
  });

  it('is none while nothing is ordered', () => {
    expect(send([line('1', { quantityOrdered: 0 })])).toBeNull();
  });

  // Both lines hold a check, but only the first has tempCompliant filled in, which marks it as
  // measured now. The second check is from an earlier delivery and must not be sent as if it were
  // new.
  it('carries the temperatures of this delivery alone, without their judgement', () => {
    const { transactionLines } = send([
      line('1', { haccpTemperatureCheck: check, tempCompliant: '4' }),
      line('2', { haccpTemperatureCheck: check }),
    ])!;
    const { compliant: _compliant, ...sent } = check;
    expect(transactionLines[0].haccpTemperatureCheck).toEqual(sent);
    expect(transactionLines[1]).not.toHaveProperty('haccpTemperatureCheck');
  });

  it('writes off what is no longer waited for, on top of what was', () => {
    const lines = [
      line('1', { quantityOrdered: 10, quantityWrittenOff: 1, quantityReceived: 6 }),
      line('2', { quantityReceived: 3 }),
    ];
    const closed = residualLines(
      lines.slice(0, 1),
      () => 9,
      ({ quantityReceived }) => quantityReceived,
    );
    expect(send(lines, { closed })!.transactionLines).toMatchObject([
      { quantityWrittenOff: 4, delivered: true, quantityReceived: 6 },
      { quantityWrittenOff: 0, delivered: false },
    ]);
    // The line handed in is unchanged. Otherwise a second attempt after a failed one would write
    // off the same 3 again.
    expect(lines[0].quantityWrittenOff).toBe(1);
  });
});

describe('a received line', () => {
  const received = { quantityReceived: 2, deliveryTemperatureLimitId: '3' };
  const earlier = { haccpTemperatureCheck: check };
  // A reminder needs both a limit and a received quantity. A tempCompliant of '0' counts as
  // measured, since zero degrees is a temperature like any other, while a word in its place brings
  // a different reminder.
  it.each<[string, Partial<OrderLine>, string | undefined]>([
    ['without a limit', { quantityReceived: 2 }, undefined],
    ['that has not come', { deliveryTemperatureLimitId: '3' }, undefined],
    ['without a temperature', received, 'Action Required'],
    ['measured at an earlier delivery', { ...received, ...earlier }, 'Action Required'],
    ['measured now', { ...received, ...earlier, tempCompliant: '0' }, undefined],
    [
      'with a temperature that is none',
      {
        ...received,
        haccpTemperatureCheck: { ...check, temperature: 'warm' as never },
        tempCompliant: 'warm',
      },
      'Enter Valid Temp',
    ],
  ])('%s: %o → %s', (_what, more, title) => {
    const reminder = temperatureReminder(line('1', more));
    expect(reminder?.title).toBe(title);
    // The reminder is markup, so the angle brackets in the product's name must arrive escaped.
    if (reminder) expect(reminder.markup).toContain('<b>Cod &lt;1&gt;</b>');
  });

  // Exactly what is outstanding is still fine, and the smallest excess is not. A negative quantity
  // is reported as well, while null means that nothing was entered.
  it.each([
    [2, false],
    [3, false],
    [3.01, true],
    [-1, true],
    [null, false],
  ])('of which %s of 3 has come is more than expected: %s', (quantityReceived, exceeds) => {
    expect(exceedsExpectation(line('1', { quantityReceived }))).toBe(exceeds);
  });
});

// The first day is a Monday, the other a Wednesday. The names must match in capitals, so 'Monday'
// does not count, and an empty list sets no limit: any day will do.
it.each([
  ['2027-01-04', ['MONDAY', 'THURSDAY'], true],
  ['2027-01-06', ['MONDAY', 'THURSDAY'], false],
  ['2027-01-04', ['Monday'], false],
  ['2027-01-06', [], true],
])('the supplier comes on %s, delivering on %o: %s', (day, days, comes) => {
  expect(isDeliveryDay(day, days)).toBe(comes);
});
