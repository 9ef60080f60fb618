import { inject, Injectable, signal } from '@angular/core';
import {
  type Supplier,
  SuppliersService,
} from '../../../../../common/transactions/suppliers.service';
import {
  type TransactionHeader,
  TRANSACTION_TYPE,
} from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { underBriefOverlay } from '../../../../core/dialogs/brief-overlay';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { ServerService } from '../../../../core/server/server.service';
import { UserPermission } from '../../../../core/server/user-permission.service';
import { SupplierMgmtService } from '../../../../domain/transactions/supplier-mgmt.service';
import type { TransactionHeader as OrderInProgress } from '../../../../domain/transactions/transaction-tables';
import { latestOrders } from '../../latest-orders';
import { OrderLocations } from '../order-locations';
import { SentOrders } from '../sent-orders';
import { latestFirst } from './order-list-rules';

/** Nobody looks through more of them. */
const MOST_ORDERS = 100;

const NOT_CONNECTED: PopupOptions = {
  icon: 'alert',
  title: 'No Connection',
  text: 'This device is currently not connected to internet. Orders will not appear in the list if you are not connected to the internet.',
};
const NOT_LOADED: PopupOptions = {
  title: 'Error Getting Orders',
  text: 'Please try again.',
  markup: '<b>Error Code: 103</b>',
};

/** The purchase orders of one outlet: those of the service, and those in progress on the device. */
@Injectable()
export class OrderList {
  private readonly client = inject(TransactionService);
  private readonly partners = inject(SuppliersService);
  private readonly server = inject(ServerService);
  private readonly permission = inject(UserPermission);
  private readonly store = inject(SupplierMgmtService);
  private readonly sentOrders = inject(SentOrders);
  private readonly locations = inject(OrderLocations);
  private readonly dialogs = inject(Dialogs);

  readonly outletId = signal('');
  readonly tab = signal<'completed' | 'in-progress'>('completed');
  readonly orders = new LoadedList<TransactionHeader>();
  readonly suppliers = new LoadedList<Supplier>();
  readonly localInProgressOrders = new LoadedList<OrderInProgress>();
  readonly canEditTransactions = signal(false);
  readonly canSendApprovalOrders = signal(true);

  /** Shows an outlet's orders. Those in progress need no service, and are there first. */
  async showOutlet(outletId: string): Promise<void> {
    this.outletId.set(outletId);
    this.canEditTransactions.set(false);
    void this.locations.showOutlet(outletId); // creates the tables too
    void this.refreshOrderList();
    // The other tab must not open under a finger.
    await underBriefOverlay(this.dialogs, this.getInProgressOrders());
    if (outletId !== this.outletId()) return;
    this.tab.set(this.localInProgressOrders.entries()?.length ? 'in-progress' : 'completed');
  }

  /** Reads all that the service has for the outlet. */
  async refreshOrderList(): Promise<void> {
    const outletId = this.outletId();
    const connection = this.connect();
    const whenConnected = <T>(request: () => Promise<T>) => {
      return () => connection.then(request);
    };
    void this.readPermissions();
    void this.suppliers.load(
      outletId,
      whenConnected(() => this.getSuppliers(outletId)),
    );
    void whenConnected(() => this.locations.checkProductsAndLocationsExistsInDB())().catch(() => {
      // Without a connection, what the device has will do.
    });
    const orders = this.orders.load(
      outletId,
      whenConnected(() => this.getOrders(outletId)),
    );
    if (await underBriefOverlay(this.dialogs, orders)) return;
    await connection.then(
      () => this.dialogs.alert(NOT_LOADED),
      () => this.dialogs.alert(NOT_CONNECTED),
    );
  }

  /** Reads the orders again after a change. The list itself says when that failed. */
  async reloadOrders(): Promise<void> {
    const outletId = this.outletId();
    const orders = this.orders.load(outletId, () => this.getOrders(outletId));
    await underBriefOverlay(this.dialogs, orders);
  }

  async getInProgressOrders(): Promise<void> {
    const outletId = this.outletId();
    await this.localInProgressOrders.load(outletId, async () => {
      await this.sentOrders.removeCopies();
      const headers = await this.store.getTransactionHeaders(outletId);
      return latestFirst(
        headers.filter(
          ({ typeId, localId }) =>
            typeId === TRANSACTION_TYPE.purchaseOrder && this.sentOrders.isUnsent({ id: localId }),
        ),
      );
    });
  }

  private async getOrders(outletId: string): Promise<TransactionHeader[]> {
    return latestOrders(await this.client.getOrders(outletId)).slice(0, MOST_ORDERS);
  }

  private async getSuppliers(outletId: string): Promise<Supplier[]> {
    const suppliers = await this.partners.getSuppliers(outletId);
    return suppliers.toSorted((a, b) => a.name.localeCompare(b.name));
  }

  /** Rejects without a connection. */
  private async connect(): Promise<void> {
    const { connected } = await this.server.checkConnection();
    if (!connected) throw new Error('Not connected');
  }

  private async readPermissions(): Promise<void> {
    const ask = (right: string) => this.permission.isAllowedPromise(right).catch(() => null);
    const [mayEdit, maySend] = await Promise.all([
      ask('CAN_EDIT_TRANSACTIONS'),
      ask('CAN_SEND_REQUIRED_APPROVAL_ORDERS'),
    ]);
    // A refresh that fails takes no right away that is known.
    if (mayEdit) this.canEditTransactions.set(mayEdit.success);
    this.canSendApprovalOrders.set(maySend?.success === true);
  }
}
