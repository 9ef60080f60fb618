/*
 * Sends a finished dispatch through SendOnce under a key made from the order id. A later attempt
 * first looks the order up in the service and posts it only when the stored one does not already
 * hold the same quantities.
 */
import { inject, Injectable } from '@angular/core';
import {
  isRefused,
  type Transaction,
} from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { SendOnce, type SendOutcome } from '../../../../core/server/send-once';
import { isDispatchedAs } from './dispatched-order';

/** Posts dispatched orders so that none is booked twice. */
@Injectable({ providedIn: 'root' })
export class DispatchPosts {
  private readonly client = inject(TransactionService);
  private readonly sendOnce = inject(SendOnce);

  /** Rejects when there was no answer, or an error. */
  post(order: Transaction): Promise<SendOutcome> {
    const id = order.transactionHeader.id!;
    return this.sendOnce.send(`dispatch ${id}`, {
      mark: {},
      find: async () => {
        const stored = await this.client.getTransactionDetails({ transactionId: id });
        // Only a stored order marked delivered counts as evidence of an earlier post.
        return stored.transactionHeader.delivered ? { id, order: stored } : null;
      },
      post: async (stored) => {
        // Matching quantities, to within 0.01, mean saved without another request.
        if (stored && isDispatchedAs(stored.order, order)) return { isSaved: true };
        return { isSaved: !isRefused(await this.client.saveTransaction(order)) };
      },
    });
  }
}
