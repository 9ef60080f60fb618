import { inject, Injectable } from '@angular/core';
import {
  refusalReason,
  type Transaction,
  TRANSACTION_TYPE,
} from '../../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../../common/transactions/transaction.service';
import { inTime } from '../../../../../core/async/in-time';
import { SendOnce, type SendOutcome } from '../../../../../core/server/send-once';
import { latestOrders } from '../../../../../domain/transactions/latest-orders';
import { SentOrders } from '../../sent-orders';
import { OrderCopy } from '../order-copy';
import {
  asUpdateOf,
  bookedTooMuch,
  isBooked,
  isNewOrder,
  markOf,
  type OrderMark,
} from './order-marks';
import { isReceived } from './receipt-checks';

export interface OrderOutcome extends SendOutcome {
  /** The service's id of the order that it saved. */
  orderId?: string | null;
  /** Why it did not save the order, as it says. */
  reason?: string | null;
  /** Products of which an earlier try, whose answer was lost, has booked more than was received. */
  tooMuch?: string[];
}

/** What the service has of an order since a post without an answer. */
interface StoredOrder {
  id: string;
  order: Transaction;
  earlier: OrderMark;
}

/** An order that has just been sent is among the latest. */
const LATEST = 10;

/** Posts orders and receipts so that none is booked twice. */
@Injectable({ providedIn: 'root' })
export class OrderPosts {
  private readonly client = inject(TransactionService);
  private readonly sendOnce = inject(SendOnce);
  private readonly copy = inject(OrderCopy);
  private readonly sentOrders = inject(SentOrders);

  /**
   * What the service has of an order, should it say so in time. Null while an own receipt waits for its answer: the next
   * one reckons with what the copy knew then.
   */
  async stored(localId: string, id: string): Promise<Transaction | null> {
    const earlier = this.sendOnce.unansweredMark<OrderMark>(keyOf(localId));
    if (earlier && Object.keys(earlier.delivered).length) return null;
    return inTime(this.client.getTransactionDetails({ transactionId: id })).catch(() => null);
  }

  /** The copy goes once the service has the order. Rejects with a `RequestFailure` when it did not take it. */
  async post(
    localId: string,
    order: Transaction,
    requiresReference: boolean,
  ): Promise<OrderOutcome> {
    const { id, outletId } = order.transactionHeader;
    // The order goes out without the list, too: one with the same day and quantities is seldom another.
    const listed = id ? null : await inTime(this.orderIds(outletId)).catch(() => null);
    return this.sendOnce.send<OrderMark, StoredOrder, OrderOutcome>(keyOf(localId), {
      mark: markOf(order, listed ?? []),
      find: async (earlier) => {
        const stored = await this.find(order, earlier);
        return stored && { id: stored.transactionHeader.id!, order: stored, earlier };
      },
      post: async (stored) => {
        // The editor can have been left and opened again while the post before was on its way.
        if (!(await this.copy.header(localId))) return { isSaved: true };
        const sent = stored ? asUpdateOf(stored.order, order, stored.earlier) : order;
        const outcome = await this.save(sent, requiresReference);
        if (outcome.isSaved) await this.sentOrders.add(localId);
        return {
          ...outcome,
          tooMuch: stored ? bookedTooMuch(stored.order, order, stored.earlier) : [],
        };
      },
    });
  }

  private async save(order: Transaction, requiresReference: boolean): Promise<OrderOutcome> {
    const isReceipt = order.transactionLines.some(isReceived);
    const answer = await this.client.acceptTransaction(
      order,
      isReceipt && requiresReference ? TRANSACTION_TYPE.delivery : undefined,
    );
    return {
      isSaved: answer && [answer.result, answer.message].includes('SUCCESS'),
      orderId: answer?.payload,
      reason: refusalReason(answer),
    };
  }

  private async find(
    order: Transaction,
    earlier: OrderMark & { storedId?: string },
  ): Promise<Transaction | null> {
    const { id, outletId } = order.transactionHeader;
    const knownId = earlier.storedId ?? id;
    if (knownId) {
      const stored = await this.client.getTransactionDetails({ transactionId: knownId });
      return earlier.storedId || isBooked(stored, order, earlier) ? stored : null;
    }
    const candidates = latestOrders(await this.client.getOrders(outletId))
      .filter(({ partnerCompanyId }) => partnerCompanyId === earlier.supplierId)
      .filter((its) => !earlier.listed.includes(its.id!));
    for (const { id: transactionId } of candidates.slice(0, LATEST)) {
      const stored = await this.client.getTransactionDetails({ transactionId: transactionId! });
      if (isNewOrder(stored, earlier)) return stored;
    }
    return null;
  }

  private async orderIds(outletId: string): Promise<string[]> {
    return (await this.client.getOrders(outletId)).map(({ id }) => id!);
  }
}

/** What `SendOnce` knows the order by. */
function keyOf(localId: string): string {
  return `order ${localId}`;
}
