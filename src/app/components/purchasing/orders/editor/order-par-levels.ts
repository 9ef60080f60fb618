import { inject, Injectable, signal } from '@angular/core';
import {
  type ParList,
  type ParListProduct,
  ParListsService,
} from '../../../../../common/transactions/par-lists.service';
import { LatestRun } from '../../../../core/async/latest-run';
import type { OrderLine } from './order-records';
import { inOrderOf } from '../../../../core/format/in-order-of';

type ParLevels = Pick<OrderLine, 'parLevel' | 'reorderLevel'>;

/** How much of a product the outlet wants to hold, by the par list chosen. */
@Injectable()
export class OrderParLevels {
  private readonly client = inject(ParListsService);
  private readonly choices = new LatestRun();
  private outletId = '';

  /** Sorted by name. */
  readonly parListArray = signal<readonly ParList[]>([]);
  readonly selectedParItem = signal<string | null>(null);
  readonly showParLevel = signal(false);
  /** Those of the list chosen, by product; null while the lines show their own. */
  private readonly levels = signal<ReadonlyMap<string, ParLevels> | null>(null);

  async getParLists(outletId: string): Promise<void> {
    this.outletId = outletId;
    const lists = await this.client.getParLists(outletId);
    if (!Array.isArray(lists) || !lists.length || this.parListArray().length) return;
    this.selectedParItem.set(lists[0].id);
    this.parListArray.set(lists.toSorted(inOrderOf(({ name }) => name)));
    if (this.showParLevel()) await this.parItemSelected(lists[0].id);
  }

  async toggleChange(isOn: boolean): Promise<void> {
    this.showParLevel.set(isOn);
    if (!isOn || this.levels()) return;
    const parListId = this.selectedParItem();
    if (parListId) await this.parItemSelected(parListId);
    // An order can be opened offline.
    else await this.getParLists(this.outletId).catch(console.error);
  }

  /** A list that is empty or cannot be read leaves the lines their own levels. */
  async parItemSelected(id: string): Promise<void> {
    this.selectedParItem.set(id);
    const isLatest = this.choices.start();
    const list = await this.client.getParListsByListId(id).catch(() => null);
    if (!isLatest()) return;
    const products = list?.products?.toReversed() ?? []; // of two entries of a product the first counts
    const levels = new Map(products.map((product) => [product.productId, levelsOf(product)]));
    this.levels.set(levels.size ? levels : null);
  }

  of(line: OrderLine): ParLevels {
    const levels = this.levels();
    return levels ? (levels.get(line.productId) ?? NONE) : line;
  }
}

const NONE: ParLevels = { parLevel: null, reorderLevel: null };

function levelsOf({ maxLevel, reorderLevel }: ParListProduct): ParLevels {
  return { parLevel: level(maxLevel), reorderLevel: level(reorderLevel) };
}

function level(value: number | null): number | null {
  const rounded = Number(Number(value).toFixed(2));
  return rounded > 0 ? rounded : null;
}
