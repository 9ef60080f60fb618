import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { TransactionHeader } from '../../../../../common/transactions/transaction-records';
import type { TransactionHeader as OrderInProgress } from '../../../../domain/transactions/transaction-tables';
import { OrderHandOver } from '../order-hand-over';

/** Opens orders in the order editor. */
@Injectable({ providedIn: 'root' })
export class OrderLinks {
  private readonly states = inject(StateService);
  private readonly handOver = inject(OrderHandOver);

  /** The new order can take the place of one in progress. */
  openNew(supplierId: string, replacedOrder: string | null = null): void {
    this.open('addOrder', supplierId, null, replacedOrder);
  }

  openSubmitted({ id, originatingTransactionId }: TransactionHeader): void {
    this.open('viewOrder', id, originatingTransactionId);
  }

  openInProgress({ localId, originatingTransactionId }: OrderInProgress): void {
    this.open('viewInProgressOrder', localId, originatingTransactionId);
  }

  private open(
    orderState: string,
    id: string | null | undefined,
    originatingTransactionId: string | null = null,
    replacedOrder: string | null = null,
  ): void {
    this.handOver.replacedOrder.set(replacedOrder);
    this.states
      .go('tab.editOrder', { orderState, id, originatingTransactionId })
      // An editor that did not open must leave nothing for the next one to delete.
      .catch(() => this.handOver.replacedOrder.set(null));
  }
}
