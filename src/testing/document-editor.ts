/*
 * Drives the supplier document editor in unit tests: it builds sample documents, answers the
 * editor's requests with them and works the page by its labels. A test may change or replace
 * `newDocument` and `document` until the editor asks for them, because the handlers read both
 * fields at each request. The ways to open the editor end in `open`, which waits until the screen
 * is ready; the page and its fields can be read only after that. Drafts are read through the app's
 * own services, not the page, so a test can still look at them after `leave` has destroyed the
 * screen.
 */
import { TestBed } from '@angular/core/testing';
import { DocumentDraft } from '../app/components/purchasing/supplier-management/editor/document-draft';
import { documentType } from '../app/components/purchasing/supplier-management/editor/document-types';
import { InventorySupplierMgmtEditCtrl } from '../app/components/purchasing/supplier-management/editor/supplier-mgmt-edit.ctrl';
import { EventBus } from '../app/core/event-bus';
import { SupplierMgmtService } from '../app/domain/transactions/supplier-mgmt.service';
import type {
  Transaction,
  TransactionHeader,
  TransactionLine,
} from '../common/transactions/transaction-records';
import type { DeviceFacts } from '../platform/ports';
import { EditorTest, textOf } from './editor-test';
import { type SentRequest, settled } from './fake-server';
import { sampleLine } from './order-editor';

/** A line of a product that comes as 6x1xkg, at 30.00. */
export function documentLine(name: string, more: Partial<TransactionLine> = {}): TransactionLine {
  // `more` comes last and wins: `documentLine('Cod', { quantityIn: 2 })` has 2 in and still 0 out.
  return sampleLine(name, {
    transactionUnitDescription: '6x1xkg',
    quantityIn: 0,
    quantityOut: 0,
    ...more,
  });
}

/** A document with the fish market. */
export function sampleDocument(
  header: Partial<TransactionHeader> = {},
  transactionLines = ['Cod', 'Eel'].map((name) => documentLine(name)),
): Transaction {
  // The header is merged one level deep, while the lines are taken as passed, without a copy. The
  // default lines are built anew at each call, so two sample documents do not share an array.
  return {
    transactionHeader: {
      typeId: '15',
      outletId: '2',
      partnerCompanyId: '7155',
      partnerName: 'Fish Market',
      transactionDate: '2024-03-05',
      dueDate: null,
      sent: false,
      netTotal: 0,
      taxTotal: 0,
      ...header,
    },
    transactionLines,
    deletedTransactionLines: [],
  };
}

/** The service's document 900: two cases of cod, and its tax. */
export function storedDocument(header: Partial<TransactionHeader> = {}): Transaction {
  // The totals are written by hand and fit the lines: 2 × 30.00 gives the 60 of the cod, and the
  // 12 is the tax line's `taxAmount`. A test that changes a quantity must change the totals too if
  // it relies on them.
  return sampleDocument({ id: '900', netTotal: 60, taxTotal: 12, yourRef: 'F1', ...header }, [
    documentLine('Cod', {
      id: '901',
      transactionId: 'of the service',
      quantityIn: 2,
      quantityOut: 2,
      netAmount: 60,
    }),
    documentLine('Tax', {
      id: '902',
      productId: '',
      transactionLineTypeId: '9',
      unitCostPrice: 0,
      taxAmount: 12,
    }),
  ]);
}

/** The editor of supplier documents with the real tables and a service that has one document. */
export class DocumentEditorTest extends EditorTest<InventorySupplierMgmtEditCtrl> {
  newDocument = sampleDocument();
  /**
   * The fake server turns it into JSON for each answer, so the editor works on a copy and its
   * changes do not show up here.
   */
  document = storedDocument();

  constructor(facts: Partial<DeviceFacts> = {}) {
    super(InventorySupplierMgmtEditCtrl, facts);
    // Set before any component exists, so the editor finds this state name from its first moment.
    this.screen.state.name = 'tab.supplierMgmtActionEdit';
    // The 2 and the 77 in these paths are the outlet and person that the base class puts into the
    // settings. A call that is not listed gets a 404, and a detail request for another id than the
    // document's gets `null`.
    this.server
      .on('GET security/isAllowed', { success: true, message: 'Allowed' })
      .on('GET TransactionServiceManager/configuration/2/77', { purchasingCanSeePricing: true })
      .on('GET settings/2/PURCHASE_ORDER_REQUIRE_YOUR_REF', { value: 'false' })
      .on('GET refundReason/by-supplier/1/5', [])
      .on('GET TransactionServiceManager/transaction/order/new', () => this.newDocument)
      .on('GET TransactionServiceManager/transaction/detail', ({ query }: SentRequest) =>
        query['transactionId'] === this.document.transactionHeader.id ? this.document : null,
      );
  }

  get store(): SupplierMgmtService {
    return TestBed.inject(SupplierMgmtService);
  }
  get draft(): DocumentDraft {
    return TestBed.inject(DocumentDraft);
  }

  /**
   * The type goes only into the parameters. `newDocument` keeps its own `typeId`, so a test of
   * another type sets that as well if it matters.
   */
  openNew(typeId = '15'): Promise<void> {
    return this.open({ isNewTransaction: true, actionId: typeId, supplierId: '7155' });
  }

  /** Document 900 of the service. */
  openPosted(typeId = '15', more: object = {}): Promise<void> {
    // Written into the stored document too, so that the header in the service's answer and
    // `actionId` name the same type. This replaces a `typeId` that the test set earlier.
    this.document.transactionHeader.typeId = typeId;
    return this.open({ itemId: '900', actionId: typeId, ...more });
  }

  /** Opens the draft of an earlier visit, as the list does. */
  async resume(): Promise<void> {
    // A draft is opened by its local id, not by the service's id. `stored` throws unless there is
    // exactly one draft, so this works only in that case.
    const { localId, typeId } = (await this.stored()).header;
    await this.open({ itemId: localId, actionId: typeId, isInprogress: true });
  }

  async open(params: Record<string, unknown>): Promise<void> {
    // Derived from `actionId` and placed before the spread, so an `actionType` among the
    // parameters wins. A type that is not known leaves it undefined.
    const actionType = documentType(params['actionId'])?.actionType;
    // `leave` has set this to false; without the reset, an editor opened again in the same test
    // would start as hidden.
    this.screen.shown.set(true);
    await this.enter({ actionType, ...params });
  }

  /** Another screen takes the place of this one, as after the system's back button. */
  async leave(): Promise<void> {
    // The component hears that it was left while it still exists; only then is it hidden and
    // destroyed.
    this.fixture.componentInstance.left();
    this.screen.shown.set(false);
    this.fixture.destroy();
    // `ready` needs a living fixture, so what leaving has started gets five turns of the timer
    // queue instead.
    for (let i = 0; i < 5; i++) await settled();
  }

  async changeOutlet(outletId: string): Promise<void> {
    // Only the event is sent; this method does not itself change the outlet in the settings.
    TestBed.inject(EventBus).emit('companyChanged', outletId);
    await this.ready();
  }

  get text(): string {
    return textOf(this.page);
  }

  /** The products shown, each with its quantity. */
  get products(): string[] {
    // `textOf` gives an empty text for a missing element, and the trim removes the space left
    // over: a row reads "Cod 2", or just "Cod" without a quantity.
    return [...this.page.querySelectorAll('document-line')].map((row) =>
      [row.querySelector('strong'), row.querySelector('.quantity')].map(textOf).join(' ').trim(),
    );
  }

  /** A field or choice by its label. */
  field(label: string, within: Element = this.page): HTMLIonInputElement | undefined {
    // Compares the `label` property of the Ionic elements, which must match in full; the first
    // match counts.
    const fields = [...within.querySelectorAll<HTMLIonInputElement>('ion-input, ion-select')];
    return fields.find((one) => one.label === label);
  }

  /** Fills a field as Ionic's control tells, and leaves it. */
  async type(label: string, value: string, within?: Element): Promise<void> {
    const field = this.field(label, within);
    if (!field) throw new Error(`There is no field "${label}"`);
    // The value is set between focus and the other events, so handlers find the same value on the
    // element as in the event's `detail`. Blur comes last, for editors that take a value over when
    // the field is left.
    field.dispatchEvent(new CustomEvent('ionFocus'));
    field.value = value;
    for (const event of ['ionInput', 'ionChange', 'ionBlur']) {
      field.dispatchEvent(new CustomEvent(event, { detail: { value } }));
    }
    await this.ready();
  }

  async typeQuantity(name: string, quantity: string): Promise<void> {
    // Each line can have its own "Qty", so the search is narrowed to the row whose name matches
    // exactly.
    const rows = [...this.page.querySelectorAll('document-line')];
    const row = rows.find((one) => textOf(one.querySelector('strong')) === name);
    await this.type('Qty', quantity, row);
  }

  async drafts(): Promise<string[]> {
    // Asked for first, so that drafts can be listed even if nothing in the test has needed the
    // table yet.
    await this.store.createTransactionHeaderTable();
    return (await this.store.getInProgressTransactions()).map(({ localId }) => localId);
  }

  /** The one draft on the device. */
  async stored() {
    // No draft and a second draft both throw, so a test that gets a result also knows that no
    // other draft was left behind.
    const [localId, ...others] = await this.drafts();
    if (!localId || others.length) throw new Error(`There are ${others.length} more drafts`);
    return (await this.draft.read(localId))!;
  }
}
