import { computed, inject, Injectable, signal } from '@angular/core';
import { SqliteService } from '../../../../core/database/sqlite.service';
import { TrackService } from '../../../../core/log/track.service';
import { type StockLocation, stockLocations } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { failureText, LOG_PAGE } from '../count-failures';
import { CountInHand, type CountOrigin } from './count-in-hand';
import { locationChoice, type LocationWithStatus } from './count-location-choice';

/** The locations of the count in hand, with how much of each is counted. */
@Injectable()
export class CountLocations {
  private readonly store = inject(StockTakes);
  private readonly sqlite = inject(SqliteService);
  private readonly track = inject(TrackService);
  private readonly inHand = inject(CountInHand);

  private readonly stored = signal<readonly LocationWithStatus[]>([]);
  readonly all = computed(() => locationChoice(this.stored()));
  private readonly selectedId = signal<LocationWithStatus['id'] | null>(null);
  readonly selectedLocation = computed(
    () => this.all().find(({ id }) => id === this.selectedId()) ?? null,
  );
  /** The choice is open, in place of the lines. */
  readonly isChoosing = signal(true);

  /** Makes the choice, and stores the figures of this count with the outlet's locations. */
  async open(origin: CountOrigin): Promise<void> {
    const { id, companyId } = this.inHand.count()!;
    const [withLines, withCountedLines] = await Promise.all([
      this.store.getTotalItemsByLocation(id),
      this.store.getTotalCountedItemsByLocation(id),
    ]);
    const counted = new Map(withCountedLines.map((its) => [its.id, its.countedItems]));
    const figures = new Map(
      withLines.map(({ id: location, totalItems }) => [
        location,
        { totalItems, countedItems: counted.get(location) ?? 0 },
      ]),
    );
    const isUntouched = origin === 'count in progress' && !withCountedLines.length;
    const listsAll = origin === 'submitted count' || isUntouched;
    const listed = listsAll ? await this.store.getLocations(companyId) : withLines;
    this.stored.set(
      listed.flatMap(({ id: location, name }) => {
        if (!location) return []; // of lines whose location the outlet no longer has
        const its = figures.get(location) ?? { totalItems: 0, countedItems: 0 };
        const countedItems = origin === 'new count' ? 0 : its.countedItems;
        return { ...its, countedItems, id: location, locationName: name ?? '' };
      }),
    );
    await this.storeFigures(figures);
  }

  private async storeFigures(
    figures: ReadonlyMap<string | null, Pick<StockLocation, 'totalItems' | 'countedItems'>>,
  ): Promise<void> {
    try {
      await this.sqlite.transaction(async (tx) => {
        for (const [id, its] of figures) await stockLocations.update(tx, its, { id });
      });
    } catch (error) {
      this.track.error(LOG_PAGE, 'updateLocationTotal error', failureText(error), '192');
    }
  }

  select(id: LocationWithStatus['id']): void {
    this.selectedId.set(id);
    this.isChoosing.set(false);
  }

  /** Tells how many lines of the count lie in a location. */
  async setTotal(locationId: string, totalItems: number): Promise<void> {
    this.update(locationId, { totalItems });
    await this.store.updateLocationTotal(locationId, totalItems);
  }

  async recount(locationId: string | null): Promise<void> {
    const [{ countedItems }] = await this.store.getTotalCountedItemsForLocation(
      this.inHand.id,
      locationId,
    );
    const location = this.stored().find(({ id }) => id === locationId);
    if (!location || location.countedItems === countedItems) return;
    this.update(locationId, { countedItems });
    await this.store.updateLocationCountedTotal(locationId, countedItems);
  }

  private update(id: string | null, figures: Partial<LocationWithStatus>): void {
    this.stored.update((locations) =>
      locations.map((location) => (location.id === id ? { ...location, ...figures } : location)),
    );
  }
}
