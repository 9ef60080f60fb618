import { inject, Injectable } from '@angular/core';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type {
  CountDocument,
  CountHeader,
  SentCount,
  SentCountLine,
  WasteCount,
} from '../../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../../common/inventory/inventory-count.service';
import { inTime } from '../../../../core/async/in-time';
import { isTrue, numberIn } from '../../../../core/database/rows';
import { isCalendarDay } from '../../../../core/format/local-day';
import { convertToTrueDate } from '../../../../core/format/locale-dates';
import { SendOnce, type SendOutcome } from '../../../../core/server/send-once';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { COVERED } from '../count-conflicts';
import { dayOf } from '../count-period';
import { SavedCounts } from '../saved-counts';
import { ChangedLines } from './changed-lines';
import { asUpdateOf, type CountToSend, countDocument, withCountsOfOthers } from './count-document';
import { isCounted } from './count-fields';

export interface CountOutcome extends SendOutcome {
  /** Why the service did not save the count, as it says. */
  reason?: unknown;
  /** The service has the waste from an earlier post, as it was then, and takes no change of it. */
  isEarlier?: boolean;
  /** Nothing was sent, as nobody said whether the service has the waste from an earlier post. */
  isUndecided?: boolean;
}

/** What the screen of a count knows, and the service does not tell. */
export interface CountQuestions {
  /** Whether one of these is the waste that was posted without an answer; null when nobody says. */
  isAmong(found: readonly WasteCount[]): Promise<boolean | null>;
  /** Whether one of these covers the same period. */
  isCoveredBy(listed: readonly CountHeader[]): boolean;
}

/** What a count that was posted is known by at the service. */
interface CountMark {
  /** The ids of the counts that the service had before. */
  listed: string[];
  day: string;
  figures: string;
}

/** What the service may have of waste that was posted. */
interface FoundWaste {
  id: string;
  isUndecided: boolean;
  /** As it is now on the device. */
  isSame: boolean;
}

/** Milliseconds that a count waits for the list of those submitted, which it can do without. */
const LIST_PATIENCE = 5_000;

/** Posts counts so that none is stored twice. */
@Injectable({ providedIn: 'root' })
export class CountPosts {
  private readonly client = inject(InventoryCountClient);
  private readonly sendOnce = inject(SendOnce);
  private readonly savedCounts = inject(SavedCounts);
  private readonly changedLines = inject(ChangedLines);

  /** Rejects with a `RequestFailure` when the service did not take the count. */
  async post(
    local: Omit<CountToSend, 'isListed'>,
    questions: CountQuestions,
  ): Promise<CountOutcome> {
    const { count } = local;
    if (isTrue(count.wasteEntry)) return this.postWaste(local, questions);
    const { companyId, typeId } = count;
    const changed = this.changedLines.of(count.id);
    const latest = changed && inTime(this.client.count(count.id)).catch(() => null);
    // Only after a post without an answer does it take the list to know what to send.
    const listed = this.isUnanswered(count.id)
      ? await this.client.counts(companyId, typeId)
      : await this.client.counts(companyId, typeId, LIST_PATIENCE).catch(() => null);
    // Somebody else may have sent theirs since this one was begun: both would count as stock.
    const isFirstTry = isTrue(count.isNewCount) && !this.isUnanswered(count.id);
    if (isFirstTry && listed && questions.isCoveredBy(listed)) {
      return { isSaved: false, reason: COVERED };
    }
    // A list that could not be read says nothing: a submitted count keeps its id.
    const isListed = listed?.some(({ id }) => id === count.id) ?? true;
    const document = countDocument({ ...local, isListed });
    if (document.id) {
      const stored = await latest;
      const update = stored ? withCountsOfOthers(document, stored, changed!) : document;
      return this.save(count, update);
    }
    return this.sendOnce.send(keyOf(count.id), {
      mark: markOf(document, listed ?? []),
      find: (earlier) => this.find(earlier, listed ?? []),
      post: (stored) => this.save(count, stored ? asUpdateOf(stored, document) : document),
    });
  }

  isUnanswered(countId: string): boolean {
    return this.sendOnce.isUnanswered(keyOf(countId));
  }

  /** The service lists waste by the transactions that it makes of it, which can't be read or changed as counts. */
  private async postWaste(
    local: Omit<CountToSend, 'isListed'>,
    { isAmong }: CountQuestions,
  ): Promise<CountOutcome> {
    const { count } = local;
    // Outlets waste the same day after day: without the list, the next try could take an earlier waste for this one.
    const listed = await this.client.wasteCounts(count.companyId, count.typeId);
    const isListed = listed.some(({ id }) => id === count.id);
    const document = countDocument({ ...local, isListed });
    if (document.id) return this.save(count, document);
    const mark = markOf(document, listed);
    const find = async (earlier: CountMark) => {
      const isIt = ({ id, transactionDate, userFirstName }: WasteCount) =>
        !earlier.listed.includes(id) &&
        isOnDay(transactionDate, earlier.day) &&
        isPartOf(userFirstName, count.counterName);
      // The list tells no products: only people know whether it is theirs.
      const found = listed.filter(isIt);
      const isStored = found.length > 0 && (await isAmong(found));
      if (isStored === false) return null;
      const isSame = earlier.day === mark.day && earlier.figures === mark.figures;
      return { id: found[0].id, isUndecided: isStored === null, isSame };
    };
    return this.sendOnce.send<CountMark, FoundWaste, CountOutcome>(keyOf(count.id), {
      mark,
      find,
      post: async (stored) => {
        if (!stored) return this.save(count, document);
        if (stored.isUndecided) return { isSaved: null, isUndecided: true };
        if (!stored.isSame) return { isSaved: false, isEarlier: true };
        await this.savedCounts.add(count.id);
        return { isSaved: true };
      },
    });
  }

  private async save({ id }: StockTake, document: SentCount): Promise<CountOutcome> {
    const { data } = await this.client.saveCount(document);
    const isSaved = data && (data.result === 'SUCCESS' || (data.status === 200 && !data.error));
    if (isSaved) {
      this.changedLines.forget(id);
      await this.savedCounts.add(id);
    }
    return { isSaved, reason: data?.message ?? data?.error };
  }

  private async find(
    { storedId, ...sent }: CountMark & { storedId?: string },
    listed: readonly CountHeader[],
  ): Promise<CountDocument | null> {
    // An update may have changed its figures, answered or not.
    if (storedId && listed.some(({ id }) => id === storedId)) return this.client.count(storedId);
    const candidates = listed.filter(
      (one) => !sent.listed.includes(one.id) && (!one.countDate || dayOf(one) === sent.day),
    );
    for (const { id } of candidates) {
      const stored = await this.client.count(id);
      if (dayOf(stored) === sent.day && figuresOf(stored.countLines) === sent.figures) {
        return stored;
      }
    }
    return null;
  }
}

function keyOf(countId: string): string {
  return `count ${countId}`;
}

function markOf(
  { countDate, countLines }: SentCount,
  listed: readonly { id: string }[],
): CountMark {
  return { listed: listed.map(({ id }) => id), day: countDate, figures: figuresOf(countLines) };
}

/** Whether it can be of that day, which is read as the list shows it. */
function isOnDay(transactionDate: WasteCount['transactionDate'], day: string): boolean {
  const listed = convertToTrueDate(null, transactionDate, 'YYYY-MM-DD');
  return !isCalendarDay(listed) || listed === day;
}

/** Whether somebody can have the first name, as far as both are known. */
function isPartOf(firstName: string | null | undefined, name: string | null): boolean {
  return !firstName || !name || name.toLowerCase().includes(firstName.trim().toLowerCase());
}

/** Alike for two counts with the same quantities in the same places, which the service may have rounded. */
function figuresOf(lines: readonly SentCountLine[]): string {
  const figures = lines.filter(isCounted).map((line) => {
    const quantities = [line.caseCountQuantity, line.packCountQuantity, line.unitCountQuantity];
    const rounded = quantities.map((quantity) => numberIn(quantity)?.toFixed(1));
    return [line.locationId, line.productId, ...rounded].join(' ');
  });
  return bytesToHex(sha256(utf8ToBytes(figures.sort().join('\n'))));
}
