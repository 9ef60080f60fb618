/*
 * Tests the header check and the right to approve against real document types looked up by id. A
 * table of cases runs through a helper that fills in an otherwise valid header, and a second test
 * filters six types by what a configuration permits.
 */
import { documentType } from '../document-types';
import { canBeApproved, headerProblem } from './submission-checks';

/**
 * Names and ids pair up by position, so both lists must keep the same order.
 */
const [DELIVERY, INVOICE, RETURN, CREDIT_NOTE, TRANSFER_IN, TRANSFER_OUT] = [
  15, 11, 24, 18, 31, 32,
];

describe('the header of a document', () => {
  // Each row states only what differs from a header with reference "A1", a net total of 100 and
  // references required. Title and text come back joined, so a row can expect a piece of either.
  const problem = (
    typeId: number,
    filledIn: { ref?: string; net?: string; tax?: string; taxTotal?: number | null },
    mustMatch: boolean,
  ) => {
    const header = {
      yourRef: filledIn.ref ?? 'A1',
      partnerNetTransactionTotal: filledIn.net ?? '',
      partnerTaxTransactionTotal: filledIn.tax ?? '',
      netTotal: 100,
      taxTotal: filledIn.taxTotal ?? null,
    };
    const config = { purchasingEnforcePartnerNetGrossMatch: mustMatch };
    const its = headerProblem(header, documentType(typeId)!, { requireYourRef: true, config });
    return its && `${its.title}: ${its.text}`;
  };

  // The amounts probe rounding to cents: a tax total of 20.004 still matches 100 + 20, as both
  // sides read 120.00, while 20.01 gives 120.01 and fails. A blank tax is a missing field only
  // where totals must match.
  it.each([
    [DELIVERY, { ref: '' }, false, 'Missing Fields'],
    [CREDIT_NOTE, { ref: '' }, false, 'Missing Fields'],
    [RETURN, {}, true, null],
    [TRANSFER_OUT, { ref: '', net: 'ten' }, true, null],
    [INVOICE, { net: '100' }, true, 'Missing Fields'],
    [INVOICE, { net: '100' }, false, null],
    [INVOICE, { net: '90' }, false, null],
    [INVOICE, { net: '100', tax: '0' }, true, null],
    [DELIVERY, { net: '100', tax: '20', taxTotal: 20.004 }, true, null],
    [DELIVERY, { net: '100', tax: '20,01', taxTotal: 20.005 }, true, null],
    [
      DELIVERY,
      { net: '100', tax: '20', taxTotal: 20.01 },
      true,
      'of 120.00 does not match the current transaction total of 120.01.',
    ],
    [DELIVERY, { net: '1234.5', tax: '0' }, true, 'of 1,234.50 does not match'],
    [
      INVOICE,
      { net: '1,234.50', tax: '0' },
      true,
      'of invalid partner gross does not match the current transaction total of 100.00.',
    ],
    [INVOICE, { net: '1,234.50' }, false, 'Invalid Partner Total'],
    [INVOICE, { net: '1,006' }, false, 'Invalid Partner Total'],
  ])(
    'of type %i with %j, totals compared: %s, has the problem %s',
    (typeId, filledIn, mustMatch, expected) => {
      if (expected) expect(problem(typeId, filledIn, mustMatch)).toContain(expected);
      else expect(problem(typeId, filledIn, mustMatch)).toBeNull();
    },
  );
});

it('offers approval for deliveries and transfers out, each by its own right', () => {
  const offered = (config: object) =>
    [DELIVERY, INVOICE, RETURN, CREDIT_NOTE, TRANSFER_IN, TRANSFER_OUT].filter((id) =>
      canBeApproved(documentType(id)!, config),
    );
  // The result keeps the order of the six types, so toEqual also proves that no other type is
  // offered. In the next case the right to approve returns adds nothing.
  expect(offered({ purchasingCanApproveDelivery: true })).toEqual([DELIVERY]);
  expect(
    offered({ purchasingCanApproveReturn: true, purchasingCanApproveTransferOut: true }),
  ).toEqual([TRANSFER_OUT]);
});
