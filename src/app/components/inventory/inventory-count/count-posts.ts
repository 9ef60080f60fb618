import { inject, Injectable } from '@angular/core';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { RequestFailure } from '../../../../common/http/server-http';
import type {
  CountAnswer,
  SentCount,
  SentCountLine,
} from '../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { isTrue, numberIn } from '../../../core/stores/rows';
import type { StockTake } from '../../../core/stores/stock-take-tables';
import { asUpdateOf, type CountToSend, countDocument } from './count-document';
import { isCounted } from './count-fields';
import { dayOf } from './count-period';

/** A new count whose post has no answer yet. */
interface Unanswered {
  /** The ids of the counts that the service had before. */
  listed: string[];
  day: string;
  figures: string;
  /** Its id there, once it has been found. */
  storedId?: string;
}

const KEY = 'unansweredCounts';
/** Lists begin with the latest counts: one that has just been sent is among the first. */
const LATEST = 10;

/**
 * Posts counts so that none is stored twice. When a new count gets no answer, the service may have stored it all the
 * same: that is remembered, over a restart too, and the next post looks for it and updates it.
 */
@Injectable({ providedIn: 'root' })
export class CountPosts {
  private readonly client = inject(InventoryCountClient);
  private readonly storage = inject(LocalStorageService);

  /** Rejects with a `RequestFailure` when the service did not take the count. */
  async post(local: Omit<CountToSend, 'isListed'>): Promise<CountAnswer | null> {
    const { id } = local.count;
    const listed = await this.listedIds(local.count).catch(() => null);
    // A list that could not be read says nothing: a submitted count keeps its id.
    let document = countDocument({ ...local, isListed: listed?.includes(id) ?? true });
    if (!document.id && this.isUnanswered(id)) {
      const latest = listed ?? (await this.listedIds(local.count));
      document = await this.asUpdateOfStored(id, document, latest);
    }
    if (!document.id) this.remember(id, document, listed ?? []);
    try {
      return (await this.client.saveCount(document)).data;
    } catch (error) {
      if (isAnswer(error)) this.refused(id);
      throw error;
    }
  }

  isUnanswered(countId: string): boolean {
    return countId in this.unanswered();
  }

  /** The service did not take the count. What it has of it from an earlier post is still to be updated. */
  refused(countId: string): void {
    if (!this.unanswered()[countId]?.storedId) this.forget(countId);
  }

  /** Once the count is saved and its copy cannot be sent again. */
  forget(countId: string): void {
    const { [countId]: _, ...others } = this.unanswered();
    this.storage.set(KEY, others);
  }

  private remember(countId: string, document: SentCount, listed: string[]): void {
    const { countDate: day, countLines } = document;
    this.note(countId, { listed, day, figures: figuresOf(countLines) });
  }

  private note(countId: string, sent: Unanswered): void {
    this.storage.set(KEY, { ...this.unanswered(), [countId]: sent });
  }

  private async asUpdateOfStored(
    countId: string,
    document: SentCount,
    listed: string[],
  ): Promise<SentCount> {
    const sent = this.unanswered()[countId];
    const { storedId } = sent;
    // An update may have changed its figures, answered or not.
    if (storedId && listed.includes(storedId)) {
      return asUpdateOf(await this.client.count(storedId), document);
    }
    for (const id of listed.slice(0, LATEST)) {
      if (sent.listed.includes(id)) continue;
      const stored = await this.client.count(id);
      const isTheSame = dayOf(stored) === sent.day && figuresOf(stored.countLines) === sent.figures;
      if (!isTheSame) continue;
      this.note(countId, { ...sent, storedId: id });
      return asUpdateOf(stored, document);
    }
    return document;
  }

  /** What the service has of the outlet and type, the latest first. */
  private async listedIds({ companyId, typeId, wasteEntry }: StockTake): Promise<string[]> {
    const counts = isTrue(wasteEntry)
      ? await this.client.wasteCounts(companyId, typeId)
      : await this.client.counts(companyId, typeId);
    return counts.map(({ id }) => String(id));
  }

  private unanswered(): Record<string, Unanswered> {
    return this.storage.getObject(KEY);
  }
}

/** An error status of the service itself; a gateway's says nothing of the count. */
function isAnswer(error: unknown): boolean {
  return (
    error instanceof RequestFailure && error.status >= 400 && ![502, 504].includes(error.status)
  );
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
