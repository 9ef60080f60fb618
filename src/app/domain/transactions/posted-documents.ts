import { inject, Injectable } from '@angular/core';
import {
  type Transaction,
  TRANSACTION_TYPE,
  type TransactionHeader,
} from '../../../common/transactions/transaction-records';
import { TransactionService } from '../../../common/transactions/transaction.service';
import { inTime } from '../../core/async/in-time';
import { type DocumentMark, isPosted } from './document-marks';
import { latestOrders } from './latest-orders';

type Listing = Pick<TransactionHeader, 'outletId' | 'typeId'>;

/** A document that has just been posted is among the latest. */
const LATEST = 10;

/** Finds what the service has made of a document whose post got no answer. */
@Injectable({ providedIn: 'root' })
export class PostedDocuments {
  private readonly client = inject(TransactionService);

  /** The ids of what the outlet has of the type. A document goes out without them, too: one with the same quantities is seldom another. */
  async idsBefore(header: Listing): Promise<string[]> {
    return (await inTime(this.ids(header)).catch(() => null)) ?? [];
  }

  /** The same for documents that are often alike, which must not go out without them. Rejects when they cannot be read. */
  async ids(header: Listing): Promise<string[]> {
    return ((await this.listed(header)) ?? []).map(({ id }) => id!);
  }

  /** Whether the service has booked a document for good. Its header tells so of a transfer alone. */
  async isApproved(transactionId: string): Promise<boolean> {
    const { transactionHeader: header } = await this.client.getTransactionDetails({
      transactionId,
    });
    const { transferIn, transferOut } = TRANSACTION_TYPE;
    if ([transferIn, transferOut].some((typeId) => typeId === header.typeId)) {
      return !!header.delivered;
    }
    const open = await this.listed(header);
    return !!open && !open.some(({ id }) => id === transactionId);
  }

  async find(
    header: Listing & Pick<TransactionHeader, 'id'>,
    earlier: DocumentMark & { storedId?: string },
  ): Promise<Transaction | null> {
    const knownId = earlier.storedId ?? header.id;
    if (knownId) return this.client.getTransactionDetails({ transactionId: knownId });
    const candidates = latestOrders((await this.listed(header)) ?? [])
      .filter(({ partnerCompanyId }) => partnerCompanyId === earlier.partnerId)
      .filter((its) => !earlier.listed.includes(its.id!));
    for (const { id: transactionId } of candidates.slice(0, LATEST)) {
      const stored = await this.client.getTransactionDetails({ transactionId: transactionId! });
      if (isPosted(stored, earlier)) return stored;
    }
    return null;
  }

  /** What is not booked for good yet; null when the answer is empty. */
  private async listed({ outletId, typeId }: Listing): Promise<TransactionHeader[] | null> {
    const params = { companyId: outletId, transactionTypeId: typeId, posted: false };
    return (await this.client.getTransactions({ params })).data;
  }
}
