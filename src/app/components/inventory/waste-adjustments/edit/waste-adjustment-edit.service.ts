import { inject, Injectable } from '@angular/core';
import {
  type FoundProduct,
  type InventoryProduct,
  InventoryProductService,
} from '../../../../../common/inventory/inventory-product.service';
import { idAs, withTextIds } from '../../../../../common/record-json';
import {
  type ProductUnit,
  SupplierDocumentsService,
} from '../../../../../common/transactions/supplier-documents.service';
import {
  type Transaction,
  TRANSACTION_TYPE,
  type TransactionLine,
} from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { inTime } from '../../../../core/async/in-time';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { exact } from '../../../../core/format/amounts';
import { inOrderOf } from '../../../../core/format/in-order-of';

const TYPE = TRANSACTION_TYPE.wasteAdjustment;

/** What is sold counts in this unit alone. */
export const SALE_UNIT = withTextIds({
  transactionUnitId: 0 as unknown as string,
  transactionUnitDescription: 'Unit',
});

/** The adjustment in the editor, and what the service knows of the products in it. */
@Injectable()
export class WasteAdjustmentEditService {
  private readonly transactions = inject(TransactionService);
  private readonly documents = inject(SupplierDocumentsService);
  private readonly products = inject(InventoryProductService);

  readonly adjustment = new LoadedRecord<Transaction>();
  readonly transaction = this.adjustment.record;
  /** The lines as they came. Those that somebody changes here are others. */
  private received: readonly TransactionLine[] = [];
  private headerChanges: Partial<Transaction['transactionHeader']> = {};

  loadTransaction(transactionId: string): Promise<boolean> {
    return this.adjustment.load(transactionId, async () => {
      const adjustment = await this.transactions.getTransactionDetails({ transactionId });
      this.received = adjustment.transactionLines;
      return adjustment;
    });
  }

  /** What nobody has touched here is as the service has it by now: somebody else may have changed or deleted it. */
  async latest(): Promise<Transaction> {
    const adjustment = this.transaction()!;
    const { id: transactionId } = adjustment.transactionHeader;
    if (!transactionId) return adjustment;
    const reading = this.transactions.getTransactionDetails({ transactionId });
    const stored = await inTime(reading).catch(() => null);
    if (!stored) return adjustment;
    const lines = new Map(stored.transactionLines.map((line) => [line.id, line]));
    return {
      ...adjustment,
      transactionHeader: { ...stored.transactionHeader, ...this.headerChanges },
      transactionLines: adjustment.transactionLines.flatMap((line) =>
        this.received.includes(line) ? (lines.get(line.id) ?? []) : line,
      ),
    };
  }

  /** It has the reference until people change it. */
  loadNewTransaction(
    query: { partnerCompanyId: string; companyId: string },
    yourRef: string,
  ): Promise<boolean> {
    return this.adjustment.load('new', async () => {
      const adjustment = await this.transactions.getNewTransaction({
        ...query,
        transactionTypeId: TYPE,
      });
      const header = adjustment.transactionHeader;
      return {
        ...adjustment,
        transactionHeader: { ...header, yourRef: header.yourRef || yourRef },
      };
    });
  }

  change(changes: Partial<Transaction['transactionHeader']>): void {
    this.headerChanges = { ...this.headerChanges, ...changes };
    this.transaction.update(
      (its) => its && { ...its, transactionHeader: { ...its.transactionHeader, ...changes } },
    );
  }

  changeLines(change: (lines: readonly TransactionLine[]) => TransactionLine[]): void {
    this.transaction.update(
      (its) => its && { ...its, transactionLines: change(its.transactionLines) },
    );
  }

  /** What the service has, or may have, is told to it as deleted. */
  removeLine(line: TransactionLine, isStored: boolean): void {
    this.changeLines((lines) => lines.filter((other) => other !== line));
    if (!isStored) return;
    this.transaction.update(
      (its) =>
        its && { ...its, deletedTransactionLines: [...(its.deletedTransactionLines ?? []), line] },
    );
  }

  searchProducts(companyId: string, description: string): Promise<FoundProduct[]> {
    const query = { view: 'GENERIC', discontinued: false, description };
    return this.products.getProductsByCompany(companyId, query);
  }

  getProduct(productId: string): Promise<InventoryProduct> {
    return this.products.getProductV2ById(productId);
  }

  /** A line to fill in. It joins the others when it is saved. */
  async loadTransactionLine(companyId: string, productId: string): Promise<TransactionLine> {
    const { id, partnerCompanyId } = this.transaction()!.transactionHeader;
    const line = await this.documents.getNewLine({
      transactionId: id,
      companyId,
      productId,
      transactiontypeId: TYPE,
      partnerCompanyId,
    });
    this.change({ hasNewLines: true });
    return { ...line, transactionUnitDescription: '' };
  }

  /** The units of the sizes in which the product comes, or else all that it can be counted in. */
  async loadProductUnitsV2(productId: string): Promise<ProductUnit[]> {
    const { partnerCompanyId } = this.transaction()!.transactionHeader;
    const sizes = await this.documents.getSizes({
      partnerCompanyId,
      productId,
      transactionTypeId: TYPE,
    });
    const units = sizes.map((size) => ({
      ...idAs('id', size, 'stockUnitId'),
      description: size.stockUnitDescription,
    }));
    const offered = units.length ? units : await this.documents.getUnits(productId);
    // Sizes in the same unit are no choice here.
    const byId = new Map(offered.map((unit) => [unit.id, unit]));
    return [...byId.values()].sort(inOrderOf(({ description }) => description));
  }

  calculatePrice(productId: string, unitId: string): Promise<number> {
    return this.documents.getUnitCost(productId, unitId);
  }
}

/** As the service takes it. Lines whose cost is unknown keep the amount that they came with. */
export function adjustmentToSend(adjustment: Transaction, userId: string | null): Transaction {
  const { transactionHeader: header } = adjustment;
  return {
    ...adjustment,
    transactionHeader: { ...header, yourRef: header.yourRef?.trim(), userId },
    transactionLines: adjustment.transactionLines.map((line) => {
      const { unitCostPrice, quantityOut } = line;
      const isKnown = typeof unitCostPrice === 'number' && typeof quantityOut === 'number';
      return isKnown ? { ...line, netAmount: exact(unitCostPrice * quantityOut) } : line;
    }),
    deletedTransactionLines: adjustment.deletedTransactionLines ?? [],
  };
}
