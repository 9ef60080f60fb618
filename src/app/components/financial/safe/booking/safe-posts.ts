import { inject, Injectable } from '@angular/core';
import type {
  SafeConfig,
  SafeDeposit,
  SafeLodgement,
  SafeSummary,
  SafeTransaction,
} from '../../../../../common/cash/safe-records';
import { SafeService } from '../../../../../common/cash/safe.service';
import { inTime } from '../../../../core/async/in-time';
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
  /** Somebody else has done the same, or moved money since the count. */
  | { is: 'overtaken'; text: string; config: SafeConfig }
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
    if (action === 'SAFE_COUNT') return (await this.findMovedMoney(work)) ?? send();

    const mark = { ...sentEntries(transaction, work.config), time: this.clock.now() };
    const find = (earlier: Sent) =>
      leavesTrace(action)
        ? this.findDeposits(earlier, mark, outletId)
        : this.askAgain(earlier, mark);
    try {
      const { outcome } = await this.sendOnce.send(typedRecord(action, work), {
        mark,
        find,
        post: async (found) => {
          const before = found?.outcome ?? (await this.findSameDeposits(mark, work));
          return { isSaved: before?.is !== 'overtaken', outcome: before ?? (await send()) };
        },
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

  /** The count would undo what others have booked since it was checked. */
  private async findMovedMoney({
    config,
    entries,
    session,
  }: SafeWork): Promise<SafeOutcome | null> {
    const { SAFE_COUNT: count } = entries;
    if (count.variance === undefined) return null;
    const check = this.client.checkVariance(session.outletId, session.safe.id, count.total(config));
    const now = await inTime(check).catch(() => null);
    // What the safe holds by now, perhaps through an own count without an answer, is no change to it.
    if (!now?.variance || now.variance === count.variance) return null;
    const text =
      'Money of this safe has been booked since you counted it. Please check your count, and submit it again.';
    return { is: 'overtaken', text, config };
  }

  /** What others have prepared, or taken to the bank, since the safe was opened. */
  private async findSameDeposits(
    { deposit, others, banked }: Sent,
    { config, session }: SafeWork,
  ): Promise<SafeOutcome | null> {
    if (!deposit && !banked?.length) return null;
    const now = await inTime(this.client.getConfig(session.outletId)).catch(() => null);
    if (!now) return null;
    const inSafe = now.lodgementsInSafe;
    const same = deposit
      ? inSafe.filter(
          (its) =>
            String(its.lodgementNumber).trim() === deposit.depositNumber &&
            hasArrived({ deposit, others }, [its]),
        )
      : config.lodgementsInSafe.filter(
          ({ id }) => banked!.includes(id) && !inSafe.some((its) => its.id === id),
        );
    if (!same.length) return null;
    const did = deposit ? 'has been prepared' : 'has gone to the bank';
    const deposits = same.map((its) => inWords(its, config)).join('\n');
    const text = `This ${did} meanwhile:\n${deposits}\n\nNothing more was booked.`;
    return { is: 'overtaken', text, config: now };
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

function inWords(lodgement: Partial<SafeLodgement>, { currency }: SafeConfig): string {
  const details = lodgementDetails(currency?.symbol ?? '', lodgement);
  return `${lodgementName('Deposit', lodgement)} (${details})`;
}

function sentEntries(
  { deposit, lodgementsRemoved, payout, changeReceived }: SafeTransaction,
  config: SafeConfig,
): Omit<Sent, 'time'> {
  const { currency, lodgementsInSafe } = config;
  const symbol = currency?.symbol ?? '';
  if (deposit) {
    const entries = inWords({ ...deposit, lodgementNumber: deposit.depositNumber }, config);
    return { entries, deposit, others: lodgementsInSafe.map(({ id }) => id) };
  }
  if (lodgementsRemoved) {
    const banked = lodgementsRemoved.map(String);
    const lodgements = lodgementsInSafe.filter(({ id }) => banked.includes(id));
    return { entries: lodgements.map((its) => inWords(its, config)).join('\n'), banked };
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

function hasArrived(
  { deposit, others, banked }: Omit<Sent, 'entries' | 'time'>,
  inSafe: readonly SafeLodgement[],
): boolean {
  if (!deposit) return !!banked?.length && !inSafe.some(({ id }) => banked.includes(id));
  return inSafe.some(
    ({ id, amount, bagNumber }) =>
      !others?.includes(id) &&
      Number(amount) === deposit.amount &&
      String(bagNumber).trim() === deposit.bagNumber,
  );
}
