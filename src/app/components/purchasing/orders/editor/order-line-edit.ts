import { computed, inject, Injectable, signal } from '@angular/core';
import { amountFault, amountIn } from '../../../../core/format/amounts';
import { netAmount, splitCase } from './order-figures';
import { OrderInHand } from './order-in-hand';
import type { OrderLine } from './order-records';
import { type OrderRow, OrderSheet } from './order-sheet';

/** The line in the dialog. The list and the copy take its values when it is saved. */
@Injectable()
export class OrderLineEdit {
  private readonly inHand = inject(OrderInHand);
  private readonly sheet = inject(OrderSheet);

  readonly currentTransactionLine = signal<OrderLine | null>(null);
  /** As typed. */
  readonly quantity = signal('');
  readonly quantityFault = computed(() => amountFault(this.quantity()));
  /** NaN while it is no amount. */
  readonly cost = signal<number | null>(null);
  private readonly typedCost = computed(() => {
    const cost = this.cost() ?? 0;
    return cost >= 0 ? cost : null;
  });
  /** Quantity × cost; null while one of them is no number. */
  readonly total = computed(() => {
    const [quantityOrdered, unitCostPrice] = [amountIn(this.quantity()), this.typedCost()];
    if (quantityOrdered === null || unitCostPrice === null) return null;
    return netAmount({ quantityOrdered, unitCostPrice });
  });

  editLine({ line }: OrderRow): void {
    if (this.inHand.mode() !== 'view') this.show(line());
  }

  splitCaseSelectionChanged(byPack: boolean): void {
    const line = this.typedLine();
    const mistyped = this.quantityFault() && this.quantity();
    this.show({ ...line, ...splitCase(line, byPack) });
    if (mistyped) this.quantity.set(mistyped);
  }

  /** Every line of the product takes the same values. */
  async saveItem(): Promise<void> {
    const line = this.typedLine();
    this.close();
    const changes = {
      salesMode: line.salesMode,
      transactionUnitDescription: line.transactionUnitDescription,
      stockUnitsPerTransactionUnit: line.stockUnitsPerTransactionUnit,
      unitCostPrice: line.unitCostPrice,
      quantityOrdered: line.quantityOrdered,
      netAmount: netAmount(line),
    };
    const rows = this.sheet.rows().filter((row) => row.listed.productId === line.productId);
    await Promise.all(rows.map((row) => this.sheet.change(row, changes)));
  }

  close(): void {
    this.currentTransactionLine.set(null);
  }

  private show(line: OrderLine): void {
    this.currentTransactionLine.set(line);
    this.quantity.set(String(line.quantityOrdered));
    this.cost.set(line.unitCostPrice);
  }

  /** With what stands in the fields; one that holds no number leaves the value as it was. */
  private typedLine(): OrderLine {
    const line = this.currentTransactionLine()!;
    return {
      ...line,
      quantityOrdered: amountIn(this.quantity()) ?? line.quantityOrdered,
      unitCostPrice: this.typedCost() ?? line.unitCostPrice,
    };
  }
}
