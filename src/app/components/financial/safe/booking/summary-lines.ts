/*
 * Turns the figures of a safe into labelled lines for display. The lines of the action come first,
 * then the last count, the balances and their total, which are there after every action. Nothing
 * is posted or stored here.
 */
import type { SafeSummary } from '../../../../../common/cash/safe-records';
import { totalOf } from '../../../../core/format/amounts';
import type { BookedAction } from '../safe-entries';
import { moneyText } from '../texts';

export interface SummaryLine {
  label: string;
  /** Empty for a figure that is missing. */
  text: string;
  /** It stands below its label, however long it is. */
  isLong?: true;
}

/** What the service tells of the safe after an action. */
export function summaryLines(
  action: BookedAction,
  safe: SafeSummary,
  symbol: string,
): SummaryLine[] {
  // A missing figure keeps its line with an empty text, while 0 is shown as an amount.
  const line = (label: string, amount: number | null | undefined): SummaryLine => ({
    label,
    text: typeof amount === 'number' ? moneyText(symbol, amount) : '',
  });
  const { balance, verifiedFloatsTotal, varianceReason } = safe;
  const variance = safe.variance ?? 0;
  // A condition that fails leaves false in its place, which the filter at the end drops. Change
  // and payout depend on their figures, not on the action, so they also show after a count if they
  // aren't zero.
  const lines: (SummaryLine | false)[] = [
    ...(action === 'SAFE_COUNT'
      ? [
          line('Submitted:', balance),
          line('Expected:', expectedBalance(safe)),
          {
            label: 'Variance:',
            text: `${variance < 0 ? '-' : '+'} ${moneyText(symbol, Math.abs(variance))}`,
          },
          !!varianceReason && {
            label: 'Variance reason:',
            text: varianceReason,
            isLong: true as const,
          },
        ]
      : []),
    action === 'SAFE_LODGEMENT' && line('Submitted Deposit:', safe.notesBanking),
    !!safe.changeReceived && line('Change received:', safe.changeReceived),
    !!safe.payout && line('Safe Payout:', safe.payout),
    line('Prev. counted:', safe.previousCounted),
    line('Safe balance:', balance),
    line('Drawer balance:', verifiedFloatsTotal),
    line('Total:', totalOf([verifiedFloatsTotal, balance])),
  ];
  return lines.filter((one) => one !== false);
}

/**
 * What came in since the last count, less what went out: 900.10 + 0 + 200.20 - (0 + 50 + 30) =
 * 1020.30.
 */
function expectedBalance(safe: SafeSummary): number {
  const added = totalOf([safe.previousCounted, safe.changeReceived, safe.tillSkims]);
  return totalOf([added, -totalOf([safe.payout, safe.tillTopup, safe.notesBanking])]);
}
