import { inject, Injectable } from '@angular/core';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type {
  CountDocument,
  SentCount,
  SentCountLine,
} from '../../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../../common/inventory/inventory-count.service';
import { isTrue, numberIn } from '../../../../core/database/rows';
import { SendOnce, type SendOutcome } from '../../../../core/server/send-once';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { dayOf } from '../count-period';
import { SavedCounts } from '../saved-counts';
import { asUpdateOf, type CountToSend, countDocument } from './count-document';
import { isCounted } from './count-fields';

export interface CountOutcome extends SendOutcome {
  /** Why the service did not save the count, as it says. */
  reason: unknown;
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
/** Lists begin with the latest counts: one that has just been sent is among the first. */
const LATEST = 10;

/** Posts counts so that none is stored twice. */
@Injectable({ providedIn: 'root' })
export class CountPosts {
  private readonly client = inject(InventoryCountClient);
  private readonly sendOnce = inject(SendOnce);
  private readonly savedCounts = inject(SavedCounts);

  /** Rejects with a `RequestFailure` when the service did not take the count. */
  async post(local: Omit<CountToSend, 'isListed'>): Promise<CountOutcome> {
    const { count } = local;
    // Only after a post without an answer does it take the list to know what to send.
    const listed = this.isUnanswered(count.id)
      ? await this.listedIds(count)
      : await this.listedIds(count, LIST_PATIENCE).catch(() => null);
    // A list that could not be read says nothing: a submitted count keeps its id.
    const document = countDocument({ ...local, isListed: listed?.includes(count.id) ?? true });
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

  private async save({ id }: StockTake, document: SentCount): Promise<CountOutcome> {
    const { data } = await this.client.saveCount(document);
    const isSaved = data && (data.result === 'SUCCESS' || (data.status === 200 && !data.error));
    if (isSaved) await this.savedCounts.add(id);
    return { isSaved, reason: data?.message ?? data?.error };
  }

  private async find(
    { storedId, ...sent }: CountMark & { storedId?: string },
    listed: string[],
  ): Promise<CountDocument | null> {
    // An update may have changed its figures, answered or not.
    if (storedId && listed.includes(storedId)) return this.client.count(storedId);
    for (const id of listed.slice(0, LATEST)) {
      if (sent.listed.includes(id)) continue;
      const stored = await this.client.count(id);
      if (dayOf(stored) === sent.day && figuresOf(stored.countLines) === sent.figures) {
        return stored;
      }
    }
    return null;
  }

  /** What the service has of the outlet and type, the latest first. */
  private async listedIds(
    { companyId, typeId, wasteEntry }: StockTake,
    timeout?: number,
  ): Promise<string[]> {
    const counts = isTrue(wasteEntry)
      ? await this.client.wasteCounts(companyId, typeId, timeout)
      : await this.client.counts(companyId, typeId, timeout);
    return counts.map(({ id }) => id);
  }
}

function keyOf(countId: string): string {
  return `count ${countId}`;
}

function markOf({ countDate, countLines }: SentCount, listed: string[]): CountMark {
  return { listed, day: countDate, figures: figuresOf(countLines) };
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
