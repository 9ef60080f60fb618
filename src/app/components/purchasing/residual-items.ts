import { Injectable, signal } from '@angular/core';
import type { TransactionLine } from '../../../common/transactions/transaction-records';
import type { ResidualLine } from './outstanding-quantities';

/** What becomes of goods that have not come: they stay on order, or the order is closed without them. */
export type ResidualChoice = 'leaveResidual' | 'closeOrder';

type Item = ResidualLine<Pick<TransactionLine, 'id' | 'lineItemDescription'>>;

/**
 * Asks what becomes of the items that stay outstanding. The screen provides it, and has `<residual-dialog />` in its
 * view.
 */
@Injectable()
export class ResidualItems {
  readonly outstandingArray = signal<readonly Item[]>([]);
  readonly isOpen = signal(false);
  private answered: (choice: ResidualChoice | null) => void = () => undefined;

  /** Null when the person goes back to the quantities. */
  ask(items: readonly Item[]): Promise<ResidualChoice | null> {
    this.answer(null); // to a question before, which nobody answers any more
    this.outstandingArray.set(items);
    this.isOpen.set(true);
    return new Promise((resolve) => (this.answered = resolve));
  }

  answer(choice: ResidualChoice | null): void {
    this.isOpen.set(false);
    this.answered(choice);
  }
}
