import { computed, inject, Injectable, signal } from '@angular/core';
import { netAmount, typedQuantity } from './order-figures';
import { type OrderRow, OrderSheet } from './order-sheet';

/** The quantities that are typed. */
export type QuantityField = 'quantityOrdered' | 'quantityReceived';

interface Typing {
  rowId: string;
  field: QuantityField;
  /** What has been typed, such as "0."; null until the first key, which goes on from the quantity. */
  text: string | null;
}

/** The keypad of the order: the quantity that it fills, and what its keys do. */
@Injectable()
export class OrderKeys {
  private readonly sheet = inject(OrderSheet);
  private readonly typing = signal<Typing | null>(null);

  readonly keyboardVisible = computed(() => this.typing() !== null);
  /** The row under the keypad. */
  readonly selectOrderId = computed(() => this.typing()?.rowId ?? null);

  isSelected({ id }: OrderRow, field: QuantityField): boolean {
    const typing = this.typing();
    return typing?.rowId === id && typing.field === field;
  }

  /** What the quantity's box shows. */
  textOf(row: OrderRow, field: QuantityField): string {
    const typed = this.isSelected(row, field) ? this.typing()!.text : null;
    return typed ?? String(row.line()[field] ?? '');
  }

  showKeyboard({ id }: OrderRow, field: QuantityField): void {
    if (this.typing()?.rowId === id && this.typing()?.field === field) return;
    this.typing.set({ rowId: id, field, text: null });
  }

  hideKeyboard(): void {
    this.typing.set(null);
  }

  /** A key of the keypad: a digit, "." or "erase". */
  press(key: string): void {
    const typing = this.typing();
    const row = typing && this.sheet.row(typing.rowId);
    if (!row) return;
    const quantity = row.line()[typing.field];
    const text = typedQuantity(typing.text ?? (quantity ? String(quantity) : ''), key);
    this.typing.set({ ...typing, text: text || null });
    // A point is stored with the digit behind it.
    if (key !== '.') void this.store(row, typing.field, Number(text));
  }

  private store(row: OrderRow, field: QuantityField, quantity: number): Promise<void> {
    if (field === 'quantityReceived') return this.sheet.change(row, { quantityReceived: quantity });
    const line = { ...row.line(), quantityOrdered: quantity };
    return this.sheet.change(row, { quantityOrdered: quantity, netAmount: netAmount(line) });
  }
}
