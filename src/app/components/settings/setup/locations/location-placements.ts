import { computed, inject, Injectable } from '@angular/core';
import { RequestFailure } from '../../../../../common/http/server-http';
import {
  addInventoryService,
  ProductLocationsProductsService,
} from '../../../../../common/resources';
import { idAsReceived } from '../../../../../common/record-json';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';

interface Placement {
  id: string;
  productId: string;
}

export interface PlaceableProduct {
  id: string;
  description: string;
}

/** The places that products have in the location that the screen is about. A product can have several. */
@Injectable()
export class LocationPlacements {
  private readonly resource = inject(ProductLocationsProductsService);
  private readonly adding = inject(addInventoryService);
  private readonly work = inject(ScreenWork);
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly companyId = String(this.params['companyId']);
  private readonly locationId = String(this.params['locationId']);
  /** New places come at the end of the shelf, in the order in which they were asked for. */
  private lastChange: Promise<unknown> = Promise.resolve();

  readonly list = new LoadedList<Placement>();
  /** By product; null until they are known. */
  readonly counts = computed(() => {
    const placements = this.list.entries();
    if (!placements) return null;
    const counts = new Map<string, number>();
    for (const { productId } of placements) counts.set(productId, (counts.get(productId) ?? 0) + 1);
    return counts;
  });

  load(): Promise<boolean> {
    const { companyId, locationId } = this;
    return this.list.load(
      locationId,
      async () => (await this.resource.query({ companyId, locationId })) as unknown as Placement[],
    );
  }

  /** Gives each product one more place, and resolves with those that got none. */
  async add<T extends PlaceableProduct>(
    products: readonly T[],
    told: (done: number) => void = () => undefined,
  ): Promise<T[]> {
    const before = this.counts();
    const failed = await this.inTurn(products, (product) => this.place(product), told);
    const isRead = await this.load();
    // The answer alone may have been lost.
    const hasCome = ({ id }: T) =>
      isRead && !!before && (this.counts()?.get(id) ?? 0) > (before.get(id) ?? 0);
    return failed.filter((product) => !hasCome(product));
  }

  /** Takes every place from the products, and resolves with those that still have one. Null: the places are not known. */
  async remove<T extends PlaceableProduct>(products: readonly T[]): Promise<T[] | null> {
    if (!(await this.load())) return null;
    const ids = new Set(products.map(({ id }) => id));
    const placed = (this.list.entries() ?? []).filter(({ productId }) => ids.has(productId));
    const { locationId } = this;
    const kept = await this.inTurn(placed, ({ id }) => this.resource.delete({ locationId, id }));
    const isRead = await this.load();
    const keptIds = new Set(kept.map(({ productId }) => productId));
    return products.filter(({ id }) => (isRead ? this.counts()?.has(id) : keptIds.has(id)));
  }

  private async place(product: PlaceableProduct): Promise<void> {
    const { companyId, locationId } = this;
    const productId = idAsReceived(product, 'id');
    const placement = { id: null, locationId, companyId, productId, itemOrder: -1 };
    await this.adding.save(placement, { locationId });
  }

  /** One after another; resolves with what failed. Without an answer the rest is not even tried. */
  private inTurn<T>(
    entries: readonly T[],
    send: (entry: T) => Promise<void>,
    told: (done: number) => void = () => undefined,
  ): Promise<T[]> {
    const work = async () => {
      const failed: T[] = [];
      for (const [index, entry] of entries.entries()) {
        told(index);
        try {
          await send(entry);
        } catch (failure) {
          failed.push(entry);
          const isSilent = failure instanceof RequestFailure && failure.status === 0;
          if (isSilent) return [...failed, ...entries.slice(index + 1)];
        }
      }
      return failed;
    };
    // Who goes back to the shelf at once finds there what was added.
    const change = this.work.readsWaitFor(this.lastChange.then(work));
    this.lastChange = change;
    return change;
  }
}
