import { inject, Injectable } from '@angular/core';
import {
  isRefused,
  type TransactionHeader,
} from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { isRefusal } from '../../../../core/server/refusal';
import { DocumentConnection } from '../../../../domain/transactions/document-connection';
import { SupplierMgmtService } from '../../../../domain/transactions/supplier-mgmt.service';
import type { TransactionHeader as OrderInProgress } from '../../../../domain/transactions/transaction-tables';
import { mayLoseChanges, NOT_SENT } from '../../document-messages';
import { SentOrders } from '../sent-orders';
import { OrderList } from './order-list';
import { dueDateFault } from './order-list-rules';

/** Sends an order of the list to its supplier. */
@Injectable()
export class OrderSending {
  private readonly client = inject(TransactionService);
  private readonly connection = inject(DocumentConnection);
  private readonly store = inject(SupplierMgmtService);
  private readonly sentOrders = inject(SentOrders);
  private readonly list = inject(OrderList);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);

  async sendOrder(order: TransactionHeader): Promise<void> {
    const fault = dueDateFault(order.dueDate, this.clock.today());
    if (fault) return this.dialogs.alert({ title: 'Warning', text: fault }, 'Ok');
    if (!(await this.connection.isConnected())) return;
    const copies = await this.copiesOf(order).catch(() => null);
    if (!copies) return this.sayNotSent(NOT_SENT);
    const mayBeLost = async () => this.here.shown() && (await mayLoseChanges(this.dialogs));
    if (copies.length && !(await mayBeLost())) return;
    if (!(await this.send(order))) return;
    for (const { localId } of copies) await this.sentOrders.add(localId);
  }

  /** What was typed into a copy is lost only when the service has taken the order. */
  private async send({ id }: TransactionHeader): Promise<boolean> {
    const hideLoading = this.dialogs.showLoading();
    try {
      const answer = await this.client.sendTransaction(id ?? '');
      if (isRefused(answer)) {
        void this.sayNotSent(answer?.payload || answer?.result || NOT_SENT);
        return false;
      }
      await this.list.reloadOrders();
      return true;
    } catch (error) {
      void this.sayNotSent(NOT_SENT);
      // Without an answer it may have been sent all the same: the list tells.
      if (!isRefusal(error)) void this.list.reloadOrders();
      return false;
    } finally {
      hideLoading();
    }
  }

  private async copiesOf({ id }: TransactionHeader): Promise<OrderInProgress[]> {
    const copies = await this.store.getTransactionByTransactionId(id);
    return copies.filter(({ localId }) => this.sentOrders.isUnsent({ id: localId }));
  }

  private sayNotSent(text: string): Promise<void> {
    return this.dialogs.alert({ title: 'Order Error', text });
  }
}
