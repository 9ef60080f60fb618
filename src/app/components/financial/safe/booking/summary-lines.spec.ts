/*
 * Compares the lines for each action as joined label and text, in order, so a missing, surplus or
 * misplaced line fails.
 */
import type { SafeSummary } from '../../../../../common/cash/safe-records';
import type { BookedAction } from '../safe-entries';
import { summaryLines } from './summary-lines';

const safe: SafeSummary = {
  balance: 1000.2,
  previousCounted: 900.1,
  changeReceived: 0,
  tillSkims: 200.2,
  payout: 0,
  tillTopup: 50,
  notesBanking: 30,
  verifiedFloatsTotal: 150.1,
};
/**
 * These four close the summary after whichever action; the total is 1000.20 + 150.10.
 */
const always = [
  'Prev. counted: £900.10',
  'Safe balance: £1,000.20',
  'Drawer balance: £150.10',
  'Total: £1,150.30',
];

// Expected is 900.10 + 200.20 - 50 - 30 = 1020.30. The variance is shown as given, not worked out
// from the lines above it, and zero takes a plus.
it.each<[BookedAction, SafeSummary, string[]]>([
  [
    'SAFE_COUNT',
    { variance: -12.5, varianceReason: 'Lost' },
    ['Submitted: £1,000.20', 'Expected: £1,020.30', 'Variance: - £12.50', 'Variance reason: Lost'],
  ],
  [
    'SAFE_COUNT',
    { variance: 0, varianceReason: '' },
    ['Submitted: £1,000.20', 'Expected: £1,020.30', 'Variance: + £0.00'],
  ],
  ['SAFE_LODGEMENT', {}, ['Submitted Deposit: £30.00']],
  ['SAFE_PAYOUT', { payout: 20 }, ['Safe Payout: £20.00']],
  ['RECEIVE_CHANGE', { changeReceived: 5 }, ['Change received: £5.00']],
  ['SAFE_LODGEMENT_REMOVAL', {}, []],
])('after %s the safe stands so (%#)', (action, answer, own) => {
  const lines = summaryLines(action, { ...safe, ...answer }, '£');
  expect(lines.map(({ label, text }) => `${label} ${text}`)).toEqual([...own, ...always]);
});
