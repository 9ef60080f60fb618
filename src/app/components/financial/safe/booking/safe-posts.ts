import { inject, Injectable } from '@angular/core';
import type {
  SafeConfig,
  SafeDeposit,
  SafeLodgement,
  SafeSummary,
  SafeTransaction,
} from '../../../../../common/cash/safe-records';
import { SafeService } from '../../../../../common/cash/safe.service';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { momentFormat } from '../../../../core/format/locale-dates';
import { SendOnce, type TypedRecord } from '../../../../core/server/send-once';
import type { BookedAction } from '../safe-entries';
import type { SafeWork } from '../safe-step';
import { lodgementDetails, lodgementName, moneyText } from '../texts';
import { safeTransaction } from './safe-transaction';

export type SafeOutcome =
  /** There are no figures for what the service has from an earlier post. */
  | { is: 'booked'; summary: SafeSummary | null }
  /** The entries were changed after a post that got no answer, and the service has the earlier ones. */
  | { is: 'booked as before'; text: string; config: SafeConfig }
  /** The person would not have it sent again. */
  | { is: 'not sent' };

/** What is remembered of a post until it is answered. */
interface Sent {
  /** In words. */
  entries: string;
  time: number;
  /** The deposit that was prepared, and those that waited in the safe before. */
  deposit?: SafeDeposit;
  others?: string[];
  /** The deposits that went to the bank. */
  banked?: string[];
}

/** Posts what is done with a safe so that nothing is booked twice. */
@Injectable({ providedIn: 'root' })
export class SafePosts {
  private readonly client = inject(SafeService);
  private readonly sendOnce = inject(SendOnce);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);

  /** Rejects when there was no answer, or an error. */
  async post(action: BookedAction, work: SafeWork): Promise<SafeOutcome> {
    const { outletId, safe } = work.session;
    const transaction = safeTransaction(action, work);
    const send = async () => booked(await this.client.post(outletId, safe.id, transaction));
    // A count sets the balance: twice is as good as once.
    if (action === 'SAFE_COUNT') return send();

    const mark = { ...sentEntries(transaction, work.config), time: this.clock.now() };
    const find = (earlier: Sent) =>
      leavesTrace(action)
        ? this.findDeposits(earlier, mark, outletId)
        : this.askAgain(earlier, mark);
    try {
      const { outcome } = await this.sendOnce.send(typedRecord(action, work), {
        mark,
        find,
        post: async (found) => ({ isSaved: true, outcome: found?.outcome ?? (await send()) }),
      });
      return outcome;
    } catch (error) {
      if (error instanceof NotWanted) return { is: 'not sent' };
      throw error;
    }
  }

  /** It got no answer, and nothing but the safe itself tells whether it was booked. */
  isInDoubt(action: BookedAction, work: SafeWork): boolean {
    return !leavesTrace(action) && this.sendOnce.isUnanswered(typedRecord(action, work));
  }

  private async findDeposits(earlier: Sent, now: Sent, outletId: string) {
    const config = await this.client.getConfig(outletId);
    if (!config) throw new Error('The service tells nothing of its safes.');
    // Whatever became of other deposits than these, they can go to the bank.
    const isOther = now.banked && !now.banked.some((id) => earlier.banked?.includes(id));
    if (isOther || !hasArrived(earlier, config.lodgementsInSafe)) return null;
    const text = `This is booked already, as it was sent before:\n${earlier.entries}\n\nWhat was changed since has not been sent.`;
    const isSame = depositsOf(earlier) === depositsOf(now);
    const outcome: SafeOutcome = isSame ? booked(null) : { is: 'booked as before', text, config };
    return { id: '', outcome };
  }

  private async askAgain(earlier: Sent, now: Sent): Promise<null> {
    const time = momentFormat(earlier.time, 'M/DD/YYYY @ h:mm A');
    const isWanted = await this.dialogs.confirm(
      {
        icon: 'alert',
        title: 'Send Again',
        text: `Perhaps ${earlier.entries} is booked already: it was sent on ${time}, but no answer came.\n\nDo you want to send ${now.entries} now?`,
        closesWithScreen: true,
      },
      { no: 'Cancel', yes: 'Send' },
    );
    if (!isWanted) throw new NotWanted();
    return null;
  }
}

class NotWanted extends Error {}

function booked(summary: SafeSummary | null): SafeOutcome {
  return { is: 'booked', summary };
}

/** The safes' configuration shows deposits, but neither change nor payouts. */
function leavesTrace(action: BookedAction): boolean {
  return action === 'SAFE_LODGEMENT' || action === 'SAFE_LODGEMENT_REMOVAL';
}

/** Whoever confirms it, and whatever else is found in the safe meanwhile, it is the same. */
function typedRecord(action: BookedAction, work: SafeWork): TypedRecord {
  const { deposit, lodgementsRemoved, ...moved } = safeTransaction(action, work);
  const { changeReceived, changeReceivedSource, payout, payoutCategoryId } = moved;
  const money = { changeReceived, changeReceivedSource, payout, payoutCategoryId };
  return {
    kind: `${action} of safe ${work.session.safe.id}`,
    form: work.entries[action],
    content: { deposit, lodgementsRemoved, ...money },
  };
}

function sentEntries(
  { deposit, lodgementsRemoved, payout, changeReceived }: SafeTransaction,
  { currency, lodgementsInSafe }: SafeConfig,
): Omit<Sent, 'time'> {
  const symbol = currency?.symbol ?? '';
  const inWords = (lodgement: Partial<SafeLodgement>) =>
    `${lodgementName('Deposit', lodgement)} (${lodgementDetails(symbol, lodgement)})`;
  if (deposit) {
    const entries = inWords({ ...deposit, lodgementNumber: deposit.depositNumber });
    return { entries, deposit, others: lodgementsInSafe.map(({ id }) => id) };
  }
  if (lodgementsRemoved) {
    const banked = lodgementsRemoved.map(String);
    const lodgements = lodgementsInSafe.filter(({ id }) => banked.includes(id));
    return { entries: lodgements.map(inWords).join('\n'), banked };
  }
  return {
    entries:
      payout === undefined
        ? `change of ${moneyText(symbol, changeReceived ?? 0)}`
        : `a payout of ${moneyText(symbol, payout)}`,
  };
}

function depositsOf({ deposit, banked }: Sent): string {
  return JSON.stringify([deposit, banked]);
}

function hasArrived({ deposit, others, banked }: Sent, inSafe: readonly SafeLodgement[]): boolean {
  if (!deposit) return !!banked?.length && !inSafe.some(({ id }) => banked.includes(id));
  return inSafe.some(
    ({ id, amount, bagNumber }) =>
      !others?.includes(id) &&
      Number(amount) === deposit.amount &&
      String(bagNumber).trim() === deposit.bagNumber,
  );
}
