/*
 * Holds one line of a waste adjustment while people edit it, apart from the adjustment itself.
 * Both add and edit go through open, which first fetches line, units and product and then fills
 * the signals, so the dialog appears with everything in place. On save the input is checked and a
 * unit cost found, and put writes the finished line to WasteAdjustmentEditService and closes the
 * dialog.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import type { InventoryProduct } from '../../../../../common/inventory/inventory-product.service';
import { idAs } from '../../../../../common/record-json';
import type { ProductUnit } from '../../../../../common/transactions/supplier-documents.service';
import type { TransactionLine } from '../../../../../common/transactions/transaction-records';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { amountFault, amountIn } from '../../../../core/format/amounts';
import { SALE_UNIT, WasteAdjustmentEditService } from './waste-adjustment-edit.service';

type Product = Pick<InventoryProduct, 'id' | 'productType' | 'costPrice'>;

const NOT_OPENED = {
  title: 'Error',
  text: 'There is an error with this product. Please try again.',
};
const NO_COST = {
  title: 'Error occurred',
  text: 'Error while calculating cost for his product. Please try again.',
};
const VALID_INPUTS =
  'Inputs must be valid numerical values (e.g., 10, 3.5). Quantity must be more than 0.';

/** The line in the dialog. Until it is saved, the adjustment knows nothing of it. */
@Injectable()
export class AdjustmentLineEdit {
  private readonly data = inject(WasteAdjustmentEditService);
  private readonly work = inject(ScreenWork);
  /**
   * Kept from open to save, because the cost of a product for sale is its own costPrice.
   */
  private product: Product | null = null;
  /** The line that is changed; none for a new one. */
  private before: TransactionLine | null = null;
  /**
   * Stops a second tap on Save while the cost is still being fetched, which would put a new line
   * into the adjustment twice.
   */
  private isSaving = false;

  readonly line = signal<TransactionLine | null>(null);
  readonly units = signal<readonly ProductUnit[]>([]);
  readonly unitId = signal<string | null>(null);
  readonly quantity = signal('');
  readonly isSale = signal(false);
  /**
   * What amountFault finds wrong comes first. An empty quantity is reported as 'Required' once the
   * field has been left, not as soon as the dialog opens.
   */
  readonly quantityFault = computed(
    () =>
      amountFault(this.quantity()) || (this.quantityTouched() && !this.quantity() && 'Required'),
  );
  /**
   * May stand below quantityFault, since a computed does not run before it is first read.
   */
  private readonly quantityTouched = signal(false);

  add(product: Product, companyId: string): Promise<void> {
    return this.open(null, async () => {
      const [line, units] = await Promise.all([
        this.data.loadTransactionLine(companyId, product.id),
        isSale(product) ? [] : this.data.loadProductUnitsV2(product.id),
      ]);
      return { line, units, product };
    });
  }

  edit(line: TransactionLine): Promise<void> {
    return this.open(line, async () => {
      // Failing units become null here instead of rejecting, because it takes the product to tell
      // whether they matter.
      const [product, units] = await Promise.all([
        this.data.getProduct(line.productId),
        this.data.loadProductUnitsV2(line.productId).catch(() => null),
      ]);
      // A product for sale is counted in SALE_UNIT and can do without units. For others the error
      // ends in open, which reports it and leaves the dialog closed.
      if (!units && !isSale(product)) throw new Error('The units are not known');
      return { line, units: units ?? [], product };
    });
  }

  touchQuantity(): void {
    this.quantityTouched.set(true);
  }

  close(): void {
    this.line.set(null);
  }

  async save(): Promise<void> {
    const line = this.line();
    if (!line || this.isSaving) return;
    // Both null and 0 are falsy, so the checks below refuse an unreadable quantity and a zero
    // alike.
    const quantityOut = amountIn(this.quantity());
    const unit = this.units().find(({ id }) => id === this.unitId());
    if (this.isSale()) {
      if (!quantityOut) return this.refuse('Quantity field is required.');
      // The spread of the line comes first, so that unit, cost and quantity replace its old
      // values. No request is needed, so this happens at once.
      return this.put({
        ...line,
        ...SALE_UNIT,
        unitCostPrice: this.product!.costPrice!,
        quantityOut,
      });
    }
    if (!quantityOut || !unit) return this.refuse('All fields are required.');
    this.isSaving = true;
    try {
      const cost = () => this.data.calculatePrice(line.productId, unit.id);
      // People can close the dialog or open another line during this wait. The check below
      // compares objects, so a late cost is never applied to a different line.
      const unitCostPrice = await this.work.cover(cost);
      // Whoever has closed the dialog meanwhile wants no change.
      if (this.line() !== line) return;
      this.put({
        ...line,
        ...idAs('transactionUnitId', unit),
        transactionUnitDescription: unit.description,
        unitCostPrice,
        quantityOut,
      });
    } catch {
      // The line stays in the dialog with its input, so Save can be tried again.
      this.work.say(NO_COST);
    } finally {
      this.isSaving = false;
    }
  }

  private async open(
    before: TransactionLine | null,
    load: () => Promise<{ line: TransactionLine; units: ProductUnit[]; product: Product }>,
  ): Promise<void> {
    try {
      // Nothing is set before this has succeeded; a failed load leaves the signals as they were.
      const { line, units, product } = await this.work.cover(load);
      this.before = before;
      this.product = product;
      this.isSale.set(isSale(product));
      this.units.set(units);
      this.unitId.set(line.transactionUnitId);
      // A quantity of 0, or none, is shown as an empty field, not as "0".
      this.quantity.set(line.quantityOut ? String(line.quantityOut) : '');
      this.quantityTouched.set(false);
      this.line.set(line);
    } catch {
      this.work.say(NOT_OPENED);
    }
  }

  /**
   * With lines a and b, saving an edit of b gives a, saved b; saving a new line c gives c, a, b.
   * The line is matched as an object, not by id, since new lines may have none. The copy made here
   * also matters later: latest() in the service takes lines that are still the received objects
   * from the server and keeps the others as edited.
   */
  private put(line: TransactionLine): void {
    const { before } = this;
    const saved = { ...line, dirtyLine: true };
    this.data.changeLines((lines) =>
      before ? lines.map((other) => (other === before ? saved : other)) : [saved, ...lines],
    );
    this.close();
  }

  private refuse(what: string): void {
    this.work.say({ title: 'Invalid Fields', text: `${what}\n\n${VALID_INPUTS}` });
  }
}

function isSale({ productType }: Product): boolean {
  return productType === 'SALE';
}
