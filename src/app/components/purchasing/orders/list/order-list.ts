import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import {
  type Supplier,
  SuppliersService,
} from '../../../../../common/transactions/suppliers.service';
import {
  type TransactionHeader,
  TRANSACTION_TYPE,
} from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { LatestRun } from '../../../../core/async/latest-run';
import { LoadedList } from '../../../../core/async/loaded-list';
import { underBriefOverlay } from '../../../../core/dialogs/brief-overlay';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { ServerService } from '../../../../core/server/server.service';
import { UserPermission } from '../../../../core/server/user-permission.service';
import { SupplierMgmtService } from '../../../../domain/transactions/supplier-mgmt.service';
import type { TransactionHeader as OrderInProgress } from '../../../../domain/transactions/transaction-tables';
import { latestOrders } from '../../../../domain/transactions/latest-orders';
import { OrderLocations } from '../order-locations';
import { SentOrders } from '../sent-orders';
import { latestFirst } from './order-list-rules';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** Nobody looks through more of them. */
const MOST_ORDERS = 100;

const NOT_CONNECTED: PopupOptions = {
  icon: 'alert',
  title: 'No Connection',
  text: 'This device is currently not connected to internet. Orders will not appear in the list if you are not connected to the internet.',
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
  private readonly screen = inject(DestroyRef);
  private readonly rightReads = new LatestRun();

  readonly outletId = signal('');
  readonly tab = signal<'completed' | 'in-progress'>('completed');
  readonly orders = new LoadedList<TransactionHeader>();
  readonly suppliers = new LoadedList<Supplier>();
  readonly localInProgressOrders = new LoadedList<OrderInProgress>();
  readonly canEditTransactions = signal(false);
  readonly canSendApprovalOrders = signal(true);

  /** False until the service could be reached: what waits for it is then tried again with the next load. */
  private isConnected = false;

  /** Shows the outlet that the screen opens with, and asks what the person may do there. */
  async showOutlet(outletId: string): Promise<void> {
    this.isConnected = false;
    this.canEditTransactions.set(false);
    await this.chooseOutlet(outletId);
  }

  /** Shows another outlet. Its orders in progress need no service, and are there first. */
  async chooseOutlet(outletId: string): Promise<void> {
    this.outletId.set(outletId);
    void this.locations.showOutlet(outletId); // creates the tables too
    void this.loadOutlet();
    // The other tab must not open under a finger.
    await underBriefOverlay(this.dialogs, this.getInProgressOrders());
    if (outletId !== this.outletId()) return;
    this.tab.set(this.localInProgressOrders.entries()?.length ? 'in-progress' : 'completed');
  }

  /** Reads again what changes from one hour to the next. */
  async refreshOrderList(): Promise<void> {
    if (!this.isConnected) return this.loadOutlet();
    // Its answer can have been lost, and without it nobody can order.
    if (!this.canEditTransactions()) void this.readEditRight();
    void this.readApprovalRight();
    await this.load();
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
    return suppliers.toSorted(inOrderOf(({ name }) => name));
  }

  private async loadOutlet(): Promise<void> {
    const connection = this.isConnected ? Promise.resolve() : this.connect();
    connection
      .then(() => this.locations.checkProductsAndLocationsExistsInDB())
      .catch(() => undefined); // without a connection, what the device has will do
    await this.load(connection);
  }

  private async load(connection: Promise<void> = Promise.resolve()): Promise<void> {
    const outletId = this.outletId();
    void this.suppliers.load(outletId, () => connection.then(() => this.getSuppliers(outletId)));
    const orders = this.orders.load(outletId, () =>
      connection.then(() => this.getOrders(outletId)),
    );
    if (await underBriefOverlay(this.dialogs, orders)) return;
    // Otherwise the list itself says it.
    await connection.catch(() => this.dialogs.alert(NOT_CONNECTED));
  }

  /** Rejects without a connection. */
  private async connect(): Promise<void> {
    void this.readEditRight();
    void this.readApprovalRight();
    const { connected } = await this.server.checkConnection();
    if (!connected) throw new Error('Not connected');
    this.isConnected = true;
  }

  private async readEditRight(): Promise<void> {
    const isLatest = this.rightReads.start();
    const isWanted = () => isLatest() && !this.screen.destroyed;
    const answer = await this.permission.askUntilAnswered('CAN_EDIT_TRANSACTIONS', isWanted);
    // A second try that fails takes no right away that is known.
    if (answer) this.canEditTransactions.set(answer.success);
  }

  private async readApprovalRight(): Promise<void> {
    this.canSendApprovalOrders.set(await this.permission.may('CAN_SEND_REQUIRED_APPROVAL_ORDERS'));
  }
}
