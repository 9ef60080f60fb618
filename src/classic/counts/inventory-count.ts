/*
 * Keeps a stock count as linked objects: a line belongs to one location and is also held by its
 * product, while the totals location has separate lines that carry the sums. The constructor
 * places the lines, adds the totals last and drops empty locations. A figure typed later goes from
 * the line to its count, which sums the product anew, writes the totals line and refreshes the
 * tallies. Writing a figure directly skips those steps. Building the body for the server changes
 * the count too, as it lengthens the note.
 */
import type { CountDocument, CountLine, SentCountLine } from '../../common/inventory/count-records';
import { onlyFields } from '../../common/record-json';
import { calendarDay } from '../../app/core/clock';
import { exact } from '../../app/core/format/amounts';
import { IsNumeric } from '../../app/core/format/is-numeric';
import type { StockTakes } from '../../app/domain/inventory/stock-takes.service';
import { dayOf } from '../../app/components/inventory/inventory-count/count-period';

/**
 * What a field can hold: numeric text counts as a figure, while null, undefined and an emptied
 * field do not.
 */
export type Quantity = number | string | null | undefined;
type Figure = 'caseCountQuantity' | 'unitCountQuantity';
/** Keeps the lines of a new count on the device. */
type CountStore = Pick<StockTakes, 'addStockTakeLine'>;

/** A count in its earlier form; a new one tells where the outlet keeps each product. */
export interface EarlierCount extends CountDocument {
  productLocations?: { locationId: string; productId: string }[];
}

/** Stands for the sums over all locations: never counted, and never sent. */
const TOTALS = '0';

const SENT_HEADER = [
  'id',
  'typeId',
  'description',
  'status',
  'userId',
  'companyId',
  'counterName',
] as const;

/**
 * Lines take over all the fields of their source, so this list alone decides which of them are
 * sent.
 */
const SENT_LINE = [
  'id',
  'stockTakeId',
  'locationId',
  'productId',
  'productCode',
  'productDescription',
  'productCostPrice',
  'caseDescription',
  'unitDescription',
  'productCategory',
  'caseCountSize',
  'stockUnitId',
  'stockUnitSize',
  'caseCountQuantity',
  'unitCountQuantity',
  'edited',
] as const;

/** A stock count that is held in memory alone: its locations, with a line for each product kept there. */
export class InventoryCount {
  readonly typeId: string;
  /** "yyyy-MM-dd" */
  readonly countDate: string;
  /** Tells what was done with the count, and grows with each attempt to send it. */
  note: string;
  readonly productTotalCountHash = new Map<string, ProductTotalCount>();
  /**
   * Locations dropped for having no lines are still found here, though no longer in the array.
   */
  readonly locationsHash = new Map<string, LocationCount>();
  /**
   * Its order is the order of sending, with the totals at the end.
   */
  locationsArray: LocationCount[] = [];
  readonly locationTotalCount = new LocationCount(TOTALS, '[Overall Totals]');
  locationsToBeCounted = 0;
  locationsComplete = 0;

  /** `now` in epoch milliseconds. */
  constructor(
    private readonly record: EarlierCount,
    isNew: boolean,
    now: number,
    store?: CountStore,
  ) {
    this.typeId = record.typeId;
    this.countDate = dayOf(record) || calendarDay(new Date(now));
    const begun = isNew
      ? 'New Count Started at'
      : `${record.note ?? ''}Editing Exsting Count Started at`;
    // The first line, with its start time, is what the entry screen looks for when it checks
    // whether a new count arrived, so it has to stay as it is once sent.
    this.note = `${begun} ${now} Local Time\nPocessing locations:${record.locations.length}`;
    for (const { id, name } of record.locations) this.addLocation(id, name ?? '');
    if (isNew) processNewCount(record, this, store);
    else processExistingCount(record, this);
    // Entered only after the lines are placed: a source line with location 0 would otherwise land
    // among the totals and be left out of what is sent.
    this.locationsHash.set(TOTALS, this.locationTotalCount);
    this.locationsArray.push(this.locationTotalCount);
    removeEmptyLocationsAndUpdateTotals(this);
  }

  getLocations(): LocationCount[] {
    return this.locationsArray;
  }

  getLocation(locationId: string): LocationCount | undefined {
    return this.locationsHash.get(locationId);
  }

  getOverallCountStatus(): string {
    // The totals take one place in the array and are not a location to complete.
    return `${this.locationsComplete} of ${this.locationsArray.length - 1} Locations Complete`;
  }

  isComplete(): boolean {
    // A count without any lines has nothing open, and so is complete.
    return this.locationsToBeCounted === 0;
  }

  /**
   * Counts the tallies afresh from the lines' present figures; the sums in the totals are not
   * recalculated.
   */
  recheckLocationsComplete(): void {
    for (const location of this.realLocations()) location.updateCountedTotals();
    this.updateOverallCountTotals();
  }

  /**
   * More than a getter: each call adds a listing of the lines to the note.
   */
  getAllCountLines(): SentCountLine[] {
    const lines = this.realLocations().flatMap((location) => location.getCountLines());
    for (const line of lines) this.note += `\n Adding Line:${line.toString()}`;
    this.note += `\n Returning Total Lines:${lines.length}`;
    return lines.map((line) =>
      onlyFields<SentCountLine, keyof SentCountLine>({ ...line }, SENT_LINE),
    );
  }

  getInventoryCountForServer() {
    // Has to run before the note is read below, or the body would lack the listing of this
    // attempt.
    const countLines = this.getAllCountLines();
    return {
      ...onlyFields(this.record, SENT_HEADER),
      countDate: this.countDate,
      beforeTrading: this.record.beforeTrading,
      countLines,
      note: this.note,
    };
  }

  /** A figure of the product has changed in the location. */
  locationCountUpdated(location: LocationCount, productId: string): void {
    // The sums are written before the tallies are taken, since the tally of the totals depends on
    // them. An unknown product leaves the sums alone.
    const product = this.productTotalCountHash.get(productId);
    const totals = this.locationTotalCount.getCountLineForProduct(productId);
    if (product && totals) {
      totals.caseCountQuantity = product.getCaseCountTotal();
      totals.unitCountQuantity = product.getUnitCountTotal();
    }
    this.locationTotalCount.updateCountedTotals();
    location.updateCountedTotals();
    this.updateOverallCountTotals();
  }

  updateOverallCountTotals(): void {
    const locations = this.realLocations();
    // One uncounted line keeps a location open: with 0, 1 and 0 lines missing, one is to be
    // counted and two are complete.
    this.locationsToBeCounted = locations.filter((one) => one.getNumberOfLinesNotCounted()).length;
    this.locationsComplete = locations.length - this.locationsToBeCounted;
  }

  /** Lines can name a location that the outlet no longer has, or none. It gets a place without a name: they count too. */
  locationOf(locationId: string | null | undefined): LocationCount {
    // Null, undefined and the empty string share a single nameless location.
    const id = locationId ?? '';
    return this.locationsHash.get(id) ?? this.addLocation(id, '');
  }

  private addLocation(id: string, name: string): LocationCount {
    const location = new LocationCount(id, name);
    this.locationsHash.set(id, location);
    this.locationsArray.push(location);
    return location;
  }

  private realLocations(): LocationCount[] {
    // Compared by identity, because a real location can also have the id 0.
    return this.locationsArray.filter((location) => location !== this.locationTotalCount);
  }
}

/** The lines of one stock location, in the order in which they are sent. */
export class LocationCount {
  private readonly lines: InventoryCountLine[] = [];
  /**
   * A stored tally: it does not follow a changed figure until updateCountedTotals runs.
   */
  private counted = 0;

  constructor(
    readonly locationId: string,
    readonly locationName: string,
  ) {}

  addCountLine(line: InventoryCountLine): void {
    this.lines.push(line);
    if (line.getHasCountFigures()) this.counted++;
  }

  /** The list itself: another order of it is the location's own. */
  getCountLines(): InventoryCountLine[] {
    return this.lines;
  }

  getCountLineForProduct(productId: string): InventoryCountLine | undefined {
    // If the location holds a product more than once, the last line in the present order is taken.
    return this.lines.findLast((line) => line.productId === productId);
  }

  getLocationNameAndCountStatus(): string {
    return `${this.locationName}     [${this.counted}/${this.lines.length}]`;
  }

  getNumberOfLinesNotCounted(): number {
    return this.lines.length - this.counted;
  }

  getNumberOfLinesCounted(): number {
    return this.counted;
  }

  updateCountedTotals(): void {
    this.counted = this.lines.filter((line) => line.getHasCountFigures()).length;
  }
}

/** A product in all the locations that keep it. */
export class ProductTotalCount {
  /**
   * The same objects as in the locations, so sums see current figures. The totals line is kept
   * out, or a sum would include itself.
   */
  private readonly lines: InventoryCountLine[] = [];

  constructor(
    readonly productId: string,
    readonly productName: string,
  ) {}

  addCountLine(line: InventoryCountLine): void {
    this.lines.push(line);
  }

  getCountLines(): InventoryCountLine[] {
    return this.lines;
  }

  getCaseCountTotal(): number {
    return this.total('caseCountQuantity');
  }

  getUnitCountTotal(): number {
    return this.total('unitCountQuantity');
  }

  private total(figure: Figure): number {
    // Units of 2, an empty field and 0.1 give 2.1; a product without any figure gives 0.
    const figures = this.lines.map((line) => line[figure]).filter(IsNumeric);
    return exact(figures.reduce<number>((total, one) => total + Number(one), 0));
  }
}

/** A product in one location. Its figures are changed through the two operations made for it. */
export class InventoryCountLine {
  /**
   * These declarations create no values; the constructor copies them from the source.
   */
  declare id?: string | null;
  declare readonly locationId: string;
  declare readonly productId: string;
  declare readonly productCode?: string | number | null;
  declare readonly productDescription?: string | null;
  declare readonly caseCountSize?: Quantity;
  declare caseCountQuantity?: Quantity;
  declare unitCountQuantity?: Quantity;
  declare edited?: CountLine['edited'];
  /**
   * Private fields are not copied by a spread, so the links back to the count stay out of what is
   * sent or stored.
   */
  readonly #count: InventoryCount;
  readonly #location: LocationCount;
  readonly #showCaseCountBox: boolean;

  constructor(count: InventoryCount, location: LocationCount, source: CountLine) {
    // The location's id wins over that of the source: a missing one becomes the empty string, and
    // a totals line gets 0.
    Object.assign(this, source, { locationId: location.locationId });
    this.#count = count;
    this.#location = location;
    // Decided once, so the box does not vanish when its figure is emptied. A case size of 1
    // without counted cases gives none, a size of 12 does.
    this.#showCaseCountBox =
      Number(source.caseCountSize) > 1 || IsNumeric(source.caseCountQuantity);
  }

  /** What is counted in single units has no box for cases, unless somebody counted some. */
  get showCaseCountBox(): boolean {
    return this.#showCaseCountBox;
  }

  /**
   * The rest parameter tells a read, without an argument, from a write of undefined, which clears
   * the figure.
   */
  caseCountQuantityGetterSetter(...typed: [Quantity?]): Quantity {
    return this.figure('caseCountQuantity', typed);
  }

  unitCountQuantityGetterSetter(...typed: [Quantity?]): Quantity {
    return this.figure('unitCountQuantity', typed);
  }

  /** 0 is a count, an emptied field is none. */
  getHasCountFigures(): boolean {
    return IsNumeric(this.caseCountQuantity) || IsNumeric(this.unitCountQuantity);
  }

  toString(): string {
    return `${this.productCode} - cases:${this.caseCountQuantity} - units:${this.unitCountQuantity}`;
  }

  private figure(name: Figure, typed: [Quantity?]): Quantity {
    if (typed.length) {
      const [value] = typed;
      // "0.2" is kept as the number 0.2, while an emptied field stays the empty string.
      this[name] = IsNumeric(value) ? Number(value) : value;
      // Only after the figure is set, as the sums are read from the lines.
      this.#count.locationCountUpdated(this.#location, this.productId);
      if (IsNumeric(value)) this.edited = true;
    }
    return this[name];
  }
}

/** The latest count of each type. */
export class LocalCounts {
  private readonly counts = new Map<string, InventoryCount>();

  getCountOfType(countTypeId: string): InventoryCount | undefined {
    return this.counts.get(countTypeId);
  }

  storeCountOfType(count: InventoryCount): void {
    // Takes the place of an earlier count of the same type.
    this.counts.set(count.typeId, count);
  }

  removeCountOfType(countTypeId: string): void {
    this.counts.delete(countTypeId);
  }
}

/** Puts each product that is to be counted where the outlet keeps it. */
function processNewCount(record: EarlierCount, count: InventoryCount, store?: CountStore): void {
  // If a product has several templates, the last one holds.
  const templates = new Map(record.countLines.map((line) => [line.productId, line]));
  // Each product is registered before any is placed, which the lookup without a check further down
  // relies on.
  for (const template of templates.values()) addProduct(count, template);
  for (const { locationId, productId } of record.productLocations ?? []) {
    const template = templates.get(productId);
    if (!template) continue;
    const location = count.locationOf(locationId);
    const line = new InventoryCountLine(count, location, { ...template, stockTakeId: '0' });
    // Not awaited, since a constructor cannot wait: the line is usable at once and gets its id
    // later.
    if (store) void keep(line, store);
    location.addCountLine(line);
    count.productTotalCountHash.get(productId)!.addCountLine(line);
  }
}

function processExistingCount(record: EarlierCount, count: InventoryCount): void {
  for (const source of record.countLines) {
    const location = count.locationOf(source.locationId);
    const line = new InventoryCountLine(count, location, source);
    location.addCountLine(line);
    const known = count.productTotalCountHash.get(line.productId);
    (known ?? addProduct(count, source)).addCountLine(line);
    // The first line of a product has already given its figures to the totals line. Only a further
    // one needs a new sum: 1 case, then 3 more, makes 4.
    if (known) count.locationCountUpdated(location, line.productId);
  }
}

function addProduct(count: InventoryCount, source: CountLine): ProductTotalCount {
  const product = new ProductTotalCount(source.productId, source.productDescription ?? '');
  count.productTotalCountHash.set(source.productId, product);
  const totals = count.locationTotalCount;
  // A line of its own, so that writing sums into it leaves the counted lines untouched.
  totals.addCountLine(new InventoryCountLine(count, totals, source));
  return product;
}

function removeEmptyLocationsAndUpdateTotals(count: InventoryCount): void {
  // The totals stay even when they have no lines, as the overall status subtracts one for them.
  count.locationsArray = count.locationsArray.filter(
    (location) => location === count.locationTotalCount || location.getCountLines().length,
  );
  count.recheckLocationsComplete();
}

/** A line gets the id of its row. */
async function keep(line: InventoryCountLine, store: CountStore): Promise<void> {
  try {
    // The copy is taken before the first wait, so it holds the figures as they were when the line
    // was made. A failure is caught here because no caller waits for the promise.
    line.id = String((await store.addStockTakeLine({ ...line })).insertId);
  } catch (error) {
    console.error('A line of the count was not stored:', error);
  }
}
