import { TestBed } from '@angular/core/testing';
import { OrderCopy } from '../app/components/purchasing/orders/editor/order-copy';
import { OrdersEditCtrl } from '../app/components/purchasing/orders/editor/orders-edit.ctrl';
import { StockTakes } from '../app/domain/inventory/stock-takes.service';
import { OfflineOrdersService } from '../app/domain/transactions/offline-orders.service';
import { SupplierMgmtService } from '../app/domain/transactions/supplier-mgmt.service';
import {
  type Transaction,
  type TransactionHeader,
  type TransactionLine,
  TRANSACTION_TYPE,
} from '../common/transactions/transaction-records';
import type { DeviceFacts } from '../platform/ports';
import { EditorTest, textOf } from './editor-test';
import type { SentRequest } from './fake-server';

/** A line of a product that comes by the case of six, at 30.00. */
export function sampleLine(name: string, more: Partial<TransactionLine> = {}): TransactionLine {
  return {
    productId: `p-${name}`,
    lineItemCode: name,
    lineItemDescription: name,
    transactionLineTypeId: '1',
    transactionUnitId: 'kg',
    transactionUnitDescription: '6 x kg',
    stockUnitsPerTransactionUnit: 6,
    caseSize: 6,
    packSize: 1,
    uomString: 'kg',
    canSplit: true,
    salesMode: false,
    unitCostPrice: 30,
    netAmount: 0,
    quantityOrdered: 0,
    quantityReceived: null,
    quantityDelivered: 0,
    quantityWrittenOff: 0,
    delivered: false,
    ...more,
  };
}

/** An order of cod, eel and hake from the fish market, for delivery on 6 March 2024. */
export function sampleOrder(
  header: Partial<TransactionHeader> = {},
  transactionLines = ['Cod', 'Eel', 'Hake'].map((name) => sampleLine(name)),
): Transaction {
  return {
    transactionHeader: {
      typeId: TRANSACTION_TYPE.purchaseOrder,
      outletId: '2',
      partnerCompanyId: '7155',
      partnerName: 'Fish Market',
      transactionDate: null,
      dueDate: '2024-03-06',
      sent: false,
      netTotal: 0,
      taxTotal: 0,
      ...header,
    },
    transactionLines,
  };
}

/** The same order as the service has it: number 900, with five cases of cod ordered. */
export function storedOrder(header: Partial<TransactionHeader> = {}): Transaction {
  return sampleOrder({ id: '900', transactionDate: '2024-03-04', ...header }, [
    sampleLine('Cod', { id: '901', transactionId: '900', quantityOrdered: 5, netAmount: 150 }),
    sampleLine('Eel', { id: '902', transactionId: '900' }),
  ]);
}

/** The order editor with the real tables and a service that has one order. */
export class OrderEditorTest extends EditorTest<OrdersEditCtrl> {
  newOrder = sampleOrder();
  order = storedOrder();

  constructor(facts: Partial<DeviceFacts> = {}) {
    super(OrdersEditCtrl, facts);
    this.screen.state.name = 'tab.editOrder';
    this.server
      .on('GET security/isAllowed', { success: true })
      .on('GET settings/2/SHOW_PURCHASE_TRANSACTION_LINE_COST', { value: 'true' })
      .on('GET settings/2/PURCHASE_ORDER_REQUIRE_YOUR_REF', { value: 'false' })
      .on('GET settings/2/TRANSACTION_FORCE_UPLOAD_IMAGE', { value: '' })
      .on('GET inventory/parLists/company/2', [])
      .on('GET inventory/deliverySchedule/supplier/7155', { days: [] })
      .on('GET haccp/v2/limits', [])
      .on('GET haccp/v1/actions', [])
      .on('GET TransactionServiceManager/transaction/order/new', () => this.newOrder)
      .on('GET TransactionServiceManager/transaction/detail', ({ query }: SentRequest) =>
        query['transactionId'] === this.order.transactionHeader.id ? this.order : null,
      );
  }

  get store(): SupplierMgmtService {
    return TestBed.inject(SupplierMgmtService);
  }
  get copy(): OrderCopy {
    return TestBed.inject(OrderCopy);
  }

  /** Puts products on the shelves of the outlet's locations, such as `{ Freezer: ['Hake', 'Cod'] }`. */
  async place(shelves: Record<string, string[]>): Promise<void> {
    const stockTakes = TestBed.inject(StockTakes);
    await stockTakes.createLocationTable();
    const placements = Object.entries(shelves).flatMap(([locationId, names]) =>
      names.map((name, itemOrder) => ({
        id: `${locationId}-${name}`,
        companyId: '2',
        productId: `p-${name}`,
        locationId,
        itemOrder,
      })),
    );
    await TestBed.inject(OfflineOrdersService).replaceProductLocations(placements);
    for (const name of Object.keys(shelves)) {
      await stockTakes.addLocation({ id: name, companyId: '2', code: name, name });
    }
  }

  open(orderState: string, id: string): Promise<void> {
    return this.enter({ orderState, id, originatingTransactionId: null });
  }

  /** Opens what the address names since the last change of it, as a reload does. */
  async openAgain(): Promise<void> {
    this.fixture.destroy();
    const { orderState, id } = this.address;
    await this.open(orderState, id);
  }

  /** Another screen takes the place of this one. */
  leave(): void {
    this.screen.shown.set(false);
  }

  /** What the editor has made of its address. */
  get address(): { orderState: string; id: string } {
    const changed = this.wentTo.findLast(([state]) => state === 'tab.editOrder')?.[1];
    return (changed ?? this.screen.params) as { orderState: string; id: string };
  }

  /** The names of the lines, each with the figure in its box. */
  get lines(): string[] {
    return [...this.page.querySelectorAll('order-line')].map((row) => {
      const parts = [row.querySelector('strong'), row.querySelector('.figure')];
      return parts.map((part) => textOf(part)).join(' ');
    });
  }

  line(name: string): HTMLElement {
    const rows = [...this.page.querySelectorAll<HTMLElement>('order-line')];
    const row = rows.find((one) => textOf(one.querySelector('strong')) === name);
    if (!row) throw new Error(`There is no line "${name}"`);
    return row;
  }

  /** Taps the line's quantity and keys of the keypad, "x" for "Delete". */
  async type(name: string, keys: string): Promise<void> {
    this.line(name).querySelector<HTMLElement>('button.quantity')!.click();
    await this.fixture.whenStable();
    const labels: Record<string, string> = { x: 'Delete', '.': 'Point' };
    for (const key of keys) this.button(labels[key] ?? key)!.click();
    await this.ready();
  }

  /** Sets a switch or a choice by its label, as Ionic's control tells. */
  async set(label: string, value: boolean | string, within: HTMLElement = this.page) {
    const controls = [...within.querySelectorAll<HTMLElement>('ion-toggle, ion-select')];
    const control = controls.find(
      (one) => (one as HTMLIonSelectElement).label === label || textOf(one) === label,
    );
    if (!control) throw new Error(`There is no switch or choice "${label}"`);
    const detail = typeof value === 'boolean' ? { checked: value } : { value };
    control.dispatchEvent(new CustomEvent('ionChange', { detail }));
    await this.ready();
  }

  /** What can be chosen there. */
  choices(label: string): string[] {
    const selects = [...this.page.querySelectorAll('ion-select')];
    const select = selects.find((one) => one.label === label);
    return [...(select?.querySelectorAll('ion-select-option') ?? [])].map(textOf);
  }

  /** The one order on the device. */
  async stored() {
    const [header, ...others] = await this.store.getInProgressTransactions();
    if (!header || others.length) throw new Error(`There are ${others.length} more orders`);
    return { header, lines: await this.copy.lines(header.localId) };
  }
}
