import { computed, inject, Injectable, signal } from '@angular/core';
import { LatestRun } from '../../../../core/async/latest-run';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { OVERALL_TOTALS } from '../order-locations';
import { OrderCopy } from './order-copy';
import { OrderInHand } from './order-in-hand';
import type { LineChanges, OrderLine } from './order-records';

export type LineOrder = 'Alphabetical Order' | 'Shelf Order';

const NOT_SAVED = 'Not saved on this device, please enter it again';

/** A line in the list. It stays where it is while its values change. */
export class OrderRow {
  readonly id: string;
  /** As it was listed: what the search goes by, so that no line leaves while it is typed into. */
  readonly listed: OrderLine;
  readonly line;
  readonly error = signal('');

  constructor(line: OrderLine) {
    this.id = line.localId;
    this.listed = line;
    this.line = signal(line);
  }
}

/** The lines that the editor lists. What is changed of them goes into the copy at once. */
@Injectable()
export class OrderSheet {
  private readonly copy = inject(OrderCopy);
  private readonly inHand = inject(OrderInHand);
  private readonly listings = new LatestRun();

  /** All lines of the order, or those of the location chosen. */
  readonly rows = signal<readonly OrderRow[]>([]);
  /** How many lines lie in each location. */
  readonly lineTotals = signal<ReadonlyMap<string, number>>(new Map());
  /** The order has lines, wherever they lie. */
  readonly hasLines = computed(
    () => this.rows().length > 0 || !!this.lineTotals().get(OVERALL_TOTALS),
  );

  readonly orderByLocation = signal(false);
  /** Outlasts the switch above. */
  readonly selectedLocation = signal<string | null>(null);
  readonly order = signal<LineOrder>('Alphabetical Order');

  readonly onlyPreferred = signal(false);
  readonly searchText = signal('');
  readonly searchShown = signal(false);
  /** The rows that pass the filters. */
  readonly shownRows = computed(() => {
    const rows = this.rows().filter(({ listed }) => !this.onlyPreferred() || listed.preferred);
    const lines = rows.map(({ listed }) => listed);
    const found = new Set(matching(lines, this.searchText()));
    return rows.filter(({ listed }) => found.has(listed));
  });

  /** Shows lines that are on no copy yet. */
  show(lines: readonly OrderLine[]): void {
    this.listings.cancel();
    this.rows.set(lines.map((line) => new OrderRow(line)));
  }

  /** Lists the copy anew. Rejects when it cannot be read; the list stays as it was then. */
  async list(): Promise<void> {
    const { localId } = this.inHand;
    const isLatest = this.listings.start();
    await this.copy.storeAgain();
    const location = this.orderByLocation() ? this.selectedLocation() : null;
    const [lines, totals] = await Promise.all([
      this.copy.lines(localId, {
        locationId: location === OVERALL_TOTALS ? null : location,
        byShelf: !!location && this.order() === 'Shelf Order',
      }),
      this.copy.lineTotals(localId),
    ]);
    if (!isLatest()) return;
    this.lineTotals.set(totals);
    this.rows.set(
      lines.map((line) => {
        const row = new OrderRow(line);
        if (this.copy.hasFailed(line)) row.error.set(NOT_SAVED);
        return row;
      }),
    );
  }

  /** The row of a line, also when the list has been read anew. */
  row(id: string): OrderRow | undefined {
    return this.rows().find((row) => row.id === id);
  }

  /** Shows a change and stores it. The line says so when the device could not take it. */
  async change({ id, line, error }: OrderRow, changes: LineChanges): Promise<void> {
    line.update((shown) => ({ ...shown, ...changes }));
    error.set('');
    try {
      await this.copy.storeLine(id, changes);
    } catch (failure) {
      console.error(failure);
      this.row(id)?.error.set(NOT_SAVED);
      return;
    }
    if ('netAmount' in changes) {
      await this.copy.storeNetTotal(this.inHand.localId).catch(console.error);
    }
  }

  async sortSelected(order: LineOrder): Promise<void> {
    this.order.set(order);
    await this.listAgain();
  }

  /** Lists a location in the order of its shelves. */
  async locationSelected(id: string): Promise<void> {
    this.selectedLocation.set(id);
    await this.sortSelected('Shelf Order');
  }

  /** Turned off, it lists all lines by name. */
  async orderByLocationChanged(isOn: boolean): Promise<void> {
    this.orderByLocation.set(isOn);
    if (isOn && this.selectedLocation()) this.order.set('Shelf Order');
    await this.listAgain();
  }

  clearSearch(): void {
    this.searchText.set('');
    this.searchShown.set(false);
  }

  private listAgain(): Promise<void> {
    return this.list().catch(console.error);
  }
}
