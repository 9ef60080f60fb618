import { inject, Injectable } from '@angular/core';
import type { TransactionHeader } from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { BackButton } from '../../../../core/frame/back-button';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { SupplierMgmtService } from '../../../../domain/transactions/supplier-mgmt.service';
import type { TransactionHeader as OrderInProgress } from '../../../../domain/transactions/transaction-tables';
import { sayNotDeleted } from '../../document-messages';
import { OrderList } from './order-list';
import { copyOf } from './order-list-rules';

/** Deletes orders: at the service those not sent yet, on the device those in progress. */
@Injectable()
export class OrderRemoval {
  private readonly client = inject(TransactionService);
  private readonly store = inject(SupplierMgmtService);
  private readonly list = inject(OrderList);
  private readonly dialogs = inject(Dialogs);
  private readonly backButton = inject(BackButton);
  private readonly here = inject(CURRENT_SCREEN);

  async removeUnsentOrderPopup(order: TransactionHeader): Promise<void> {
    const isSure = await this.dialogs.confirm(
      {
        title: 'Remove Order',
        text: 'Your saved order has not been sent to supplier yet and will be deleted from this device.\n\nAre you sure you wish to delete?',
      },
      { no: 'Cancel', yes: 'Delete', destructive: true },
    );
    if (isSure) await this.removeUnsentOrderById(order);
  }

  async removeLocalOrderPopup(order: OrderInProgress): Promise<void> {
    const isSure = await this.dialogs.confirm(
      {
        title: 'Remove Local Order',
        text: 'Your local order changes has not been submitted and will be deleted from this device.\n\nThis will not delete any order information that have already been submitted.\n\nAre you sure you wish to delete?',
      },
      { no: 'Cancel', yes: 'Delete', destructive: true },
    );
    if (isSure) await this.removeLocalOrderById(order);
  }

  private async removeUnsentOrderById(order: TransactionHeader): Promise<void> {
    if (copyOf(order, this.list.localInProgressOrders.entries() ?? [])) {
      return this.dialogs.alert({
        title: 'Existing Order',
        text: "This order is currently being edited.\n\nPlease Save or Remove the Order from 'In Progress'.",
      });
    }
    const hideLoading = this.dialogs.showLoading();
    const answer = await this.client.deleteTransaction(order.id ?? '').catch(() => null);
    hideLoading();
    if (answer?.result !== 'SUCCESS') {
      await sayNotDeleted(this.dialogs, answer?.payload);
      return this.here.shown() ? this.backButton.goBack() : undefined;
    }
    this.list.orders.entries.update((orders) => orders?.filter((other) => other !== order) ?? null);
    await this.list.reloadOrders();
  }

  private async removeLocalOrderById({ localId }: OrderInProgress): Promise<void> {
    try {
      await this.store.removeTransaction(localId);
    } catch {
      await sayNotDeleted(this.dialogs);
    }
    await this.list.getInProgressOrders();
  }
}
