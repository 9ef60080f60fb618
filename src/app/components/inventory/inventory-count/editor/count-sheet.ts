import { computed, inject, Injectable, signal, type WritableSignal } from '@angular/core';
import { LatestRun } from '../../../../core/async/latest-run';
import { numberIn } from '../../../../core/database/rows';
import { asSearched } from '../../../../core/format/as-searched';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { ChangedLines } from './changed-lines';
import { type Field, type FieldKind, isCounted, type ListedLine, QUANTITY } from './count-fields';
import { CountInHand } from './count-in-hand';
import { CountJournal } from './count-journal';
import { type LocationWithStatus, OVERALL_TOTALS } from './count-location-choice';
import { CountLocations } from './count-locations';
import type { Typed } from './count-typing';

type LineOrder = 'Shelf Order' | 'Alphabetical Order';

/** What the fields of a line show, and what is wrong with what was typed. */
type LineEntry = Record<(typeof QUANTITY)[FieldKind] | 'invalidNumberError', string>;

const NOT_SAVED = 'Not saved on this device, please enter it again';

/** The lines of the count in hand. What is typed goes into the local copy at once. */
@Injectable()
export class CountSheet {
  private readonly store = inject(StockTakes);
  private readonly journal = inject(CountJournal);
  private readonly changedLines = inject(ChangedLines);
  private readonly inHand = inject(CountInHand);
  private readonly locations = inject(CountLocations);
  private readonly listings = new LatestRun();

  /** The quantities may be changed. */
  readonly custom = signal(false);
  readonly order = signal<LineOrder>('Shelf Order');

  /** The lines are being read. */
  readonly isListing = signal(false);
  readonly inventoryCountLines = signal<readonly ListedLine[]>([]);
  /** Outlives a new order of the lines: the keypad may be open on one that is out of view. */
  private countLine = new Map<string, WritableSignal<LineEntry>>();

  readonly searchText = signal('');
  readonly searchShown = signal(false);
  private readonly lineTexts = computed(() =>
    this.inventoryCountLines().map((line) => asSearched(Object.values(line).join('\n'))),
  );
  /** The lines that pass the search. */
  readonly shownLines = computed(() => {
    const wanted = asSearched(this.searchText());
    const lines = this.inventoryCountLines();
    return wanted ? lines.filter((_, i) => this.lineTexts()[i].includes(wanted)) : lines;
  });

  async locationSelected(id: LocationWithStatus['id']): Promise<void> {
    await this.storeAgain(); // while the lines are still in view
    this.locations.select(id);
    this.inventoryCountLines.set([]);
    this.countLine = new Map();
    this.custom.set(id !== OVERALL_TOTALS);
    await this.list();
  }

  /** Before a location is chosen, the order waits for it. */
  async sortSelected(order: LineOrder): Promise<void> {
    this.order.set(order);
    if (this.locations.selectedLocation()) await this.list();
  }

  clearSearch(): void {
    this.searchText.set('');
    this.searchShown.set(false);
  }

  /** Lists the chosen location anew, the lines added on the device first. */
  async showNewLine(locationId: string): Promise<void> {
    const { id } = this.inHand;
    await this.list(this.store.getAllCountLinesByShelfOrder(id, locationId));
    await this.locations.setTotal(locationId, this.inventoryCountLines().length);
    await this.locations.recount(locationId);
  }

  private async list(reading: Promise<readonly ListedLine[]> = this.readLines()): Promise<void> {
    const isLatest = this.listings.start();
    this.isListing.set(true);
    const lines = await reading.catch((error: unknown) => {
      console.error(error);
      return [];
    });
    if (!isLatest()) return;
    this.isListing.set(false);
    this.inventoryCountLines.set(lines);
  }

  private readLines(): Promise<ListedLine[]> {
    const { id } = this.inHand;
    const location = this.locations.selectedLocation()!.id;
    const byShelf = this.order() === 'Shelf Order';
    if (location === OVERALL_TOTALS) {
      return byShelf
        ? this.store.getOverallTotalsCountLinesByShelfOrder(id)
        : this.store.getOverallTotalsCountLinesByAlphabetically(id);
    }
    return byShelf
      ? this.store.getCountLinesByShelfOrder(id, location)
      : this.store.getCountLinesByAlphabeticalOrder(id, location);
  }

  entry(line: ListedLine): WritableSignal<LineEntry> {
    let entry = this.countLine.get(line.id);
    if (!entry) {
      entry = signal({
        caseCountQuantity: String(line.caseCountQuantity ?? ''),
        packCountQuantity: String(line.packCountQuantity ?? ''),
        unitCountQuantity: String(line.unitCountQuantity ?? ''),
        invalidNumberError: '',
      });
      this.countLine.set(line.id, entry);
    }
    return entry;
  }

  textOf({ line, kind }: Field): string {
    return this.entry(line)()[QUANTITY[kind]];
  }

  /** Shows what was typed without storing it. */
  show({ line, kind }: Field, { text, error }: Typed): void {
    this.entry(line).update((entry) => ({
      ...entry,
      [QUANTITY[kind]]: text,
      invalidNumberError: error,
    }));
  }

  async updateCountLine(line: ListedLine): Promise<void> {
    const entry = this.entry(line);
    const { caseCountQuantity, unitCountQuantity, packCountQuantity } = entry();
    this.changedLines.add(this.inHand.id, line.id);
    try {
      await this.journal.write(line.id, [
        numberIn(caseCountQuantity),
        numberIn(unitCountQuantity),
        numberIn(packCountQuantity),
      ]);
    } catch (error) {
      console.error(error);
      entry.update((shown) => ({ ...shown, invalidNumberError: NOT_SAVED }));
      return;
    }
    if ('locationId' in line) await this.locations.recount(line.locationId).catch(console.error);
  }

  /** Tries once more to store the figures that could not be stored; false when one still cannot. */
  async storeAgain(): Promise<boolean> {
    const unsaved = () =>
      this.inventoryCountLines().filter(
        ({ id }) => this.countLine.get(id)?.().invalidNumberError === NOT_SAVED,
      );
    for (const line of unsaved()) {
      this.entry(line).update((entry) => ({ ...entry, invalidNumberError: '' }));
      await this.updateCountLine(line);
    }
    if (unsaved().length) return false;
    return this.journal.catchUp().then(
      () => true,
      () => false,
    );
  }

  /** The first listed line without a quantity. */
  firstUncounted(): ListedLine | undefined {
    return this.inventoryCountLines().find(
      (line) => !isCounted(this.countLine.get(line.id)?.() ?? line),
    );
  }
}
