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
import { isTrue, numberIn } from '../../../../core/database/rows';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import { SendOnce, type SendOutcome } from '../../../../core/server/send-once';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { dayOf } from '../count-period';
import { SavedCounts } from '../saved-counts';
import { asUpdateOf, type CountToSend, countDocument } from './count-document';
import { isCounted } from './count-fields';

export interface CountOutcome extends SendOutcome {
  /** Why the service did not save the count, as it says. */
  reason?: unknown;
  /** The service has the waste from an earlier post, as it was then, and takes no change of it. */
  isEarlier?: boolean;
}

/** What a count that was posted is known by at the service. */
interface CountMark {
  /** The ids of the counts that the service had before. */
  listed: string[];
  day: string;
  figures: string;
}

/** Milliseconds that a count waits for the list of those submitted, which it can do without. */
const LIST_PATIENCE = 5_000;

/** Posts counts so that none is stored twice. */
@Injectable({ providedIn: 'root' })
export class CountPosts {
  private readonly client = inject(InventoryCountClient);
  private readonly sendOnce = inject(SendOnce);
  private readonly savedCounts = inject(SavedCounts);

  /** Rejects with a `RequestFailure` when the service did not take the count. */
  async post(local: Omit<CountToSend, 'isListed'>): Promise<CountOutcome> {
    const { count } = local;
    if (isTrue(count.wasteEntry)) return this.postWaste(local);
    const { companyId, typeId } = count;
    // Only after a post without an answer does it take the list to know what to send.
    const listed = this.isUnanswered(count.id)
      ? await this.client.counts(companyId, typeId)
      : await this.client.counts(companyId, typeId, LIST_PATIENCE).catch(() => null);
    // A list that could not be read says nothing: a submitted count keeps its id.
    const isListed = listed?.some(({ id }) => id === count.id) ?? true;
    const document = countDocument({ ...local, isListed });
    if (document.id) return this.save(count, document);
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
  private async postWaste(local: Omit<CountToSend, 'isListed'>): Promise<CountOutcome> {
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
        (!transactionDate || SQLDateParser.formatDate(transactionDate) === earlier.day) &&
        isPartOf(userFirstName, count.counterName);
      const isSame = earlier.day === mark.day && earlier.figures === mark.figures;
      const found = listed.find(isIt);
      return found ? { id: found.id, isSame } : null;
    };
    return this.sendOnce.send<CountMark, { id: string; isSame: boolean }, CountOutcome>(
      keyOf(count.id),
      {
        mark,
        find,
        post: async (stored) => {
          if (!stored) return this.save(count, document);
          if (!stored.isSame) return { isSaved: false, isEarlier: true };
          await this.savedCounts.add(count.id);
          return { isSaved: true };
        },
      },
    );
  }

  private async save({ id }: StockTake, document: SentCount): Promise<CountOutcome> {
    const { data } = await this.client.saveCount(document);
    const isSaved = data && (data.result === 'SUCCESS' || (data.status === 200 && !data.error));
    if (isSaved) await this.savedCounts.add(id);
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
