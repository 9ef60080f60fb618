import { TestBed } from '@angular/core/testing';
import { CountHandOver } from '../app/components/inventory/inventory-count/count-hand-over';
import { InventoryCountEditCtrl } from '../app/components/inventory/inventory-count/editor/inventory-count-edit.ctrl';
import { StockTakes } from '../app/domain/inventory/stock-takes.service';
import type {
  CountAnswer,
  CountDocument,
  CountLine,
  SentCount,
} from '../common/inventory/count-records';
import { EditorTest, textOf } from './editor-test';
import type { SentRequest } from './fake-server';

const line = (locationId: string, productId: string, more: Partial<CountLine> = {}): CountLine => ({
  id: `${locationId}-${productId}`,
  locationId,
  productId,
  productDescription: productId,
  unitDescription: 'Bottle',
  stockUnitId: 'u1',
  ...more,
});

/** A count of the outlet's cellar and bar on 5 March 2024. */
export function sampleCount(more: Partial<CountDocument> = {}): CountDocument {
  return {
    id: '',
    corporateId: '1',
    companyId: '2',
    typeId: '5',
    countDate: [2024, 3, 5],
    status: 1,
    beforeTrading: false,
    forceFullCount: false,
    wasteEntry: false,
    counterName: 'Ann',
    locations: [
      { id: 'cellar', companyId: '2', code: 'C', name: 'Cellar' },
      { id: 'bar', companyId: '2', code: 'B', name: 'Bar' },
    ],
    countLines: [
      line('cellar', 'Wine', { itemOrder: 2, caseCountSize: 6, caseDescription: 'Case' }),
      line('cellar', 'Ale', { itemOrder: 1 }),
      line('bar', 'Wine'),
    ],
    ...more,
  };
}

/** The count editor with the real tables and a service that keeps what it is sent. */
export class CountEditorTest extends EditorTest<InventoryCountEditCtrl> {
  newCount = sampleCount();
  /** The submitted counts of the service, the latest first. */
  counts: CountDocument[] = [];

  constructor() {
    super(InventoryCountEditCtrl);
    this.server
      .on('GET settings/2/JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY', { value: 'false' })
      .on('GET InventoryWebService/inventory/waste/types', [{ countTypeId: '9' }])
      .on('GET InventoryWebService/inventory/waste/list', [])
      .on('GET InventoryWebService/v2/inventory/count/new', () => this.newCount)
      .on('GET InventoryWebService/v2/inventory/count', ({ query }: SentRequest) =>
        this.counts.find(({ id }) => id === query['countId']),
      )
      .on('GET InventoryWebService/inventory/count/list', () => this.counts)
      .on('POST InventoryWebService/v2/inventory/count', ({ body }: SentRequest) =>
        this.save(body),
      );
    this.handOver.countTypes.set([{ countTypeId: '5', description: 'Drinks' }]);
    void this.store.createStockTakeTable();
    void this.store.createStockTakeLineTable();
    void this.store.createLocationTable();
  }

  get handOver(): CountHandOver {
    return TestBed.inject(CountHandOver);
  }
  get store(): StockTakes {
    return TestBed.inject(StockTakes);
  }

  open(stateName: string, id: string, countTypeName = 'Drinks'): Promise<void> {
    this.screen.state.name ||= 'tab.inventoryCountEdit';
    return this.enter({ stateName, id, countTypeName });
  }

  openFromWasteScreens(stateName: string, id: string, countTypeName: string): Promise<void> {
    this.screen.state.name = 'tab.inventoryCountWasteEdit';
    return this.open(stateName, id, countTypeName);
  }

  /** As by the back button, which works at any time. */
  leave(): void {
    this.fixture.componentInstance.left();
    this.screen.shown.set(false);
  }

  /** The location choice. */
  async locations(): Promise<string[]> {
    if (!this.page.querySelector('ion-list')) await this.tap('Select Location');
    return [...this.page.querySelectorAll('ion-item')].map(textOf);
  }

  /** The chosen one. */
  get location(): string {
    return textOf(this.page.querySelector('.location strong')!);
  }

  async choose(name: string): Promise<void> {
    const at = (await this.locations()).findIndex((location) => location.startsWith(name));
    this.page.querySelectorAll('ion-item')[at].click();
    await this.ready();
  }

  /** The lines shown, each with its quantities. */
  get lines(): string[][] {
    return [...this.page.querySelectorAll('count-line')].map((row) =>
      [row.querySelector('.name')!, ...row.querySelectorAll('.quantity')].map(textOf),
    );
  }

  /** Taps a quantity field and keys of the keypad. */
  async type(position: number, kind: 'case' | 'pack' | 'unit', keys: string): Promise<void> {
    const row = this.page.querySelectorAll('count-line')[position];
    row.querySelector<HTMLElement>(`button.${kind}`)!.click();
    await this.ready();
    for (const key of keys) await this.tap(key);
  }

  /** The one count on the device. */
  async stored() {
    const [count, ...others] = await this.store.getInProgressCounts();
    if (!count || others.length) throw new Error(`There are ${others.length} more counts`);
    return { count, lines: await this.store.getAllCountLines(count.id) };
  }

  /** What the service does with a count that reaches it. */
  save(sent: SentCount): CountAnswer {
    const { id = `s${this.counts.length + 1}`, countDate, countLines } = sent;
    const [year, month, day] = countDate.split('-').map(Number);
    const saved = { ...sent, id, countDate: [year, month, day], countLines } as CountDocument;
    this.counts = [saved, ...this.counts.filter((count) => count.id !== id)];
    return { result: 'SUCCESS' };
  }
}
