/*
 * Holds one product's size, cost and quantity as signals while the dialog is open, apart from the
 * list and the draft. `edit` and `addLine` both go through `show`, which asks the service for
 * sizes and units and then fills the fields. `save` turns the fields into changes, and either
 * changes the row it came from or adds a new line. `confirm` puts a question before `save` for a
 * size made by hand. Closing or opening another line makes an opening or a confirmation still
 * under way void.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import {
  type ProductSize,
  type ProductUnit,
  SupplierDocumentsService,
} from '../../../../../common/transactions/supplier-documents.service';
import type { TransactionLine } from '../../../../../common/transactions/transaction-records';
import { inTime } from '../../../../core/async/in-time';
import { LatestRun } from '../../../../core/async/latest-run';
import { Clock } from '../../../../core/clock';
import { lineLocalId } from '../../../../core/database/local-ids';
import { numberIn } from '../../../../core/database/rows';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { amountIn } from '../../../../core/format/amounts';
import { CustomProductPopup } from './custom-product-popup';
import { netAmount } from './document-figures';
import { DocumentInHand } from './document-in-hand';
import { DocumentLines, type DocumentRow } from './document-lines';
import type { DocumentLine } from './document-records';
import { customSize, type CustomSize, lineSize, productSize, sizeText } from './document-sizes';
import { DocumentTemperatures } from './temperatures/document-temperatures';
import { inOrderOf } from '../../../../core/format/in-order-of';

export const CUSTOM = 'Custom';

const INVALID = {
  title: 'Invalid Fields',
  text: 'All fields are required.\nInputs must be valid numerical values (e.g., 10, 3.5). Quantity must be more than 0.',
};
const NOT_STORED = {
  title: 'Error',
  text: 'The product could not be saved on this device. Please try again.',
};

/** The product in the dialog: the list and the draft take its values when it is saved. */
@Injectable()
export class DocumentLineEdit {
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly customProduct = inject(CustomProductPopup);
  private readonly client = inject(SupplierDocumentsService);
  private readonly inHand = inject(DocumentInHand);
  private readonly lines = inject(DocumentLines);
  private readonly temperatures = inject(DocumentTemperatures);
  /**
   * Each start yields a check of whether that run is still the latest. `show`, `confirm` and
   * `close` share it, so each of them outdates what the others have pending.
   */
  private readonly openings = new LatestRun();

  /** Where the line stands in the list; a new one is not there yet. */
  private row: DocumentRow | null = null;
  /**
   * Keeps a double tap from adding the same new line twice.
   */
  private isSaving = false;

  readonly currentLine = signal<TransactionLine | null>(null);
  readonly productSize = signal<readonly ProductSize[]>([]);
  readonly productUnitsList = signal<readonly ProductUnit[]>([]);
  /** The sizes to choose from, and the way to another one. */
  readonly sizeTexts = computed(() => {
    // Sizes with the same text become one choice, and empty texts are dropped. The order is
    // descending: "Custom", "6x1xkg", "1x1xkg".
    const texts = new Set(this.productSize().map(sizeText).filter(Boolean));
    return [...texts, CUSTOM].toSorted((a, b) => b.localeCompare(a));
  });
  /** The text of the size chosen, or `CUSTOM`; empty while there is none. */
  readonly size = signal('');
  readonly custom = signal<CustomSize>({ caseSize: '', packSize: '', unit: null });
  readonly isCustom = computed(() => this.size() === CUSTOM);
  /** As typed. */
  readonly quantity = signal('');
  /** A discount costs less than nothing. */
  readonly cost = signal<number | null>(null);
  private readonly typedCost = computed(() => numberIn(this.cost()));
  /** Quantity × cost; null while one of them is no number. */
  readonly total = computed(() => {
    // Both must be numbers: "0,2" at a cost of 5.5 gives 1.1.
    const [quantity, unitCostPrice] = [amountIn(this.quantity()), this.typedCost()];
    if (quantity === null || unitCostPrice === null) return null;
    const type = this.inHand.type!;
    // The document type names the quantity field that counts, such as `quantityOut`, so the figure
    // is handed over under that name.
    return netAmount({ [type.quantity]: quantity, unitCostPrice }, type);
  });

  async edit(row: DocumentRow): Promise<void> {
    await this.show(row.line(), row);
  }

  /** A line that joins the document when it is saved, with a size that somebody chose. */
  async addLine(line: TransactionLine): Promise<void> {
    // Without its size text the line has no size of its own to fall back on, so saving is refused
    // until one is chosen.
    await this.show({ ...line, transactionUnitDescription: '' }, null);
  }

  /**
   * Also drops an opening that still waits for the service, which would otherwise bring the dialog
   * back.
   */
  close(): void {
    this.openings.cancel();
    this.currentLine.set(null);
  }

  chooseSize(text: string): void {
    this.size.set(text);
    // Of several sizes with the same text the last one counts, as in `chosenSize`. Choosing
    // "1x1xkg" with a default cost of 5.5 overwrites the cost; a missing or zero default leaves
    // what was there.
    const cost = this.productSize().findLast((size) => sizeText(size) === text)?.defaultCost;
    if (cost) this.cost.set(cost);
  }

  /** A size put together by hand is confirmed first, with what it does to the product's cost. */
  async confirm(): Promise<void> {
    const line = this.currentLine();
    const changes = this.changes();
    if (!line) return;
    if (!changes) return this.dialogs.alert(INVALID);
    // If the dialog is closed or another line is opened while the question stands, `isOpen` turns
    // false and a late yes saves nothing.
    const isOpen = this.openings.start();
    const confirmed = await this.customProduct.confirm({
      line: { ...line, ...changes },
      quantity: amountIn(this.quantity())!,
      size: productSize(this.custom()),
      showsCosts: !!this.inHand.config().purchasingCanSeePricing,
    });
    if (confirmed && isOpen()) await this.save();
  }

  async save(): Promise<void> {
    const line = this.currentLine();
    const changes = this.changes();
    if (!line || this.isSaving) return;
    if (!changes) return this.dialogs.alert(INVALID);
    this.isSaving = true;
    try {
      // Taken before the waiting starts, since opening another line replaces `this.row`.
      const { row } = this;
      row?.typed.set(null); // the list shows what is saved here
      if (row) await this.lines.change(row, changes);
      // The changes come last, so that the typed values win over those of the line as the service
      // gave it.
      const saved = row ?? (await this.lines.add({ ...this.newLine(line), ...changes }));
      // Reached only once the line is stored. After a failure the dialog stays open with
      // everything typed, ready for another try.
      this.close();
      // Not waited for: the line is already saved, whatever comes of the check.
      void this.temperatures.haccpTempCheck(saved);
    } catch (error) {
      console.error(error);
      void this.dialogs.alert(NOT_STORED);
    } finally {
      this.isSaving = false;
    }
  }

  private async show(line: TransactionLine, row: DocumentRow | null): Promise<void> {
    const isLatest = this.openings.start();
    const header = this.inHand.header()!;
    const { productId } = line;
    const hideLoading = this.dialogs.showLoading();
    const query = {
      transactionId: header.id,
      companyId: this.storage.get('currentCompanyId') ?? '',
      productId,
      transactiontypeId: header.typeId,
      partnerCompanyId: header.partnerCompanyId,
    };
    // Each request catches its own failure, so one can fail without losing the other. Null for the
    // sizes means no answer, which `showSize` treats differently from an empty list.
    const [sizes, units] = await Promise.all([
      inTime(this.client.getSizes(query)).catch(() => null),
      inTime(this.client.getUnits(productId)).catch(() => null),
    ]);
    hideLoading();
    // Checked before any field is set, so that a slow answer cannot overwrite the line opened
    // after it; the loading sign is gone by then in either case.
    if (!isLatest()) return;
    this.row = row;
    this.productSize.set(sizes ?? []);
    // Must be set before `showSize`, which looks up the unit of a custom size in this list.
    this.productUnitsList.set((units ?? []).toSorted(inOrderOf(({ description }) => description)));
    this.showSize(line.transactionUnitDescription ?? '', sizes);
    // A missing or zero quantity opens as an empty field.
    this.quantity.set(String(line[this.inHand.type!.quantity] || ''));
    this.cost.set(numberIn(line.unitCostPrice));
    this.currentLine.set(line);
  }

  /** Without an answer about sizes the line keeps the one that it has. */
  private showSize(text: string, sizes: readonly ProductSize[] | null): void {
    // A size on offer is selected by its text. One that is not, such as a saved size of 12 per
    // case in boxes, opens as "Custom" with its parts filled in, if `customSize` can read it.
    // Otherwise no size is selected.
    const isOffered = !!sizes?.some((size) => sizeText(size) === text);
    const custom = sizes && !isOffered ? customSize(text, this.productUnitsList()) : null;
    this.custom.set(custom ?? { caseSize: '', packSize: '', unit: null });
    this.size.set(custom ? CUSTOM : isOffered ? text : '');
  }

  /** What the fields make of the line; null while they are not all filled in. */
  private changes(): Partial<DocumentLine> | null {
    const type = this.inHand.type!;
    const quantity = amountIn(this.quantity());
    const size = this.chosenSize();
    // Zero is refused here together with text that is no number.
    if (!quantity || !size) return null;
    const changes = { ...size, [type.quantity]: quantity };
    const typedCost = this.typedCost();
    // An empty cost is an error only for people who can see the field's prices; for others the
    // line's own cost steps in below.
    if (typedCost === null && this.inHand.config().purchasingCanSeePricing) return null;
    // Who sees no prices changes them all the same, with the size.
    const unitCostPrice = typedCost ?? this.currentLine()!.unitCostPrice;
    // The net amount is worked out anew from the same quantity and cost that are stored, so the
    // three agree.
    return { ...changes, unitCostPrice, netAmount: netAmount({ ...changes, unitCostPrice }, type) };
  }

  /**
   * Tries the custom size first, then the sizes on offer, then the size that the line came with.
   * The last is what lets a line be saved when the service gave no sizes.
   */
  private chosenSize() {
    if (this.isCustom()) return lineSize(productSize(this.custom()));
    const size = this.productSize().findLast((one) => sizeText(one) === this.size());
    if (size) return lineSize(size);
    const line = this.currentLine()!;
    const { stockUnitsPerTransactionUnit, transactionUnitDescription, transactionUnitId } = line;
    // The line's own size counts only when complete; a factor of zero stock units is as good as
    // none.
    if (!stockUnitsPerTransactionUnit || !transactionUnitDescription || !transactionUnitId) {
      return null;
    }
    return { stockUnitsPerTransactionUnit, transactionUnitDescription, transactionUnitId };
  }

  /**
   * The spread comes first so that the fields after it win. `transactionId` holds the local id of
   * the draft here, not the id at the service.
   */
  private newLine(line: TransactionLine): DocumentLine {
    return {
      ...line,
      localId: lineLocalId(line, this.clock.now()),
      transactionId: this.inHand.localId,
      dirtyLine: true,
    };
  }
}
