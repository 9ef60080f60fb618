import { inject, Injectable } from '@angular/core';
import {
  isRefused,
  type Transaction,
  TRANSACTION_TYPE,
} from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Clock } from '../../../../core/clock';
import { randomLocalId } from '../../../../core/database/local-ids';
import { SendOnce, type SendOutcome } from '../../../../core/server/send-once';
import {
  asUpdateOf,
  type DocumentMark,
  markOf,
} from '../../../../domain/transactions/document-marks';
import { PostedDocuments } from '../../../../domain/transactions/posted-documents';

export interface AdjustmentOutcome extends SendOutcome {
  /** Why the service did not take it, as it says. */
  reason?: string | null;
}

/** Posts the adjustment of one visit to the editor so that neither it nor a line of it is stored twice. */
@Injectable()
export class AdjustmentPosts {
  private readonly client = inject(TransactionService);
  private readonly sendOnce = inject(SendOnce);
  private readonly posted = inject(PostedDocuments);
  /** An adjustment is lost with its editor: the next one, however much alike, is another. */
  private readonly visit = randomLocalId(inject(Clock).now());

  /** Rejects when there was no answer, or an error. */
  async submit(adjustment: Transaction, outletId: string): Promise<AdjustmentOutcome> {
    const { transactionHeader: header } = adjustment;
    // A new one need not name them.
    const listing = { id: header.id, outletId, typeId: TRANSACTION_TYPE.wasteAdjustment };
    // Outlets write off the same day after day: without the list, the next try could change an earlier adjustment.
    const listed = header.id ? [] : await this.posted.ids(listing);
    return this.sendOnce.send<
      DocumentMark & { visit: string },
      { id: string; adjustment: Transaction; earlier: DocumentMark },
      AdjustmentOutcome
    >(`waste adjustment ${header.id ?? ''}`.trim(), {
      mark: { ...markOf(adjustment, listed), visit: this.visit },
      find: async (earlier) => {
        if (earlier.visit !== this.visit) return null;
        const stored = await this.posted.find(listing, earlier);
        return stored && { id: stored.transactionHeader.id!, adjustment: stored, earlier };
      },
      post: async (stored) => {
        const sent = stored
          ? asUpdateOf(stored.adjustment, adjustment, stored.earlier)
          : adjustment;
        const answer = await this.client.saveTransaction(sent);
        return isRefused(answer) ? { isSaved: false, reason: answer?.payload } : { isSaved: true };
      },
    });
  }
}
