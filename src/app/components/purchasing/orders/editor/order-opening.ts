import { inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { Transaction } from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Clock } from '../../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { TrackService } from '../../../../core/log/track.service';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { OrderHandOver } from '../order-hand-over';
import { SentOrders } from '../sent-orders';
import { OrderCopy } from './order-copy';
import { OrderInHand, type OrderMode } from './order-in-hand';
import { type OrderHeader, orderLine } from './order-records';
import { OrderSheet } from './order-sheet';

const LOG_PAGE = 'New/Edit Order';
const NO_PRODUCTS = {
  title: 'No Products Exists',
  text: 'There are currently no products added in this order.\nPlease add the products to order or select other supplier that has products.',
};
const GONE = { title: 'Error', text: 'This order is no longer on this device.' };

/** Gets the order that the screen's address names, and the copy on the device that it is worked on. */
@Injectable()
export class OrderOpening {
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);
  private readonly clock = inject(Clock);
  private readonly client = inject(TransactionService);
  private readonly copy = inject(OrderCopy);
  private readonly sentOrders = inject(SentOrders);
  private readonly handOver = inject(OrderHandOver);
  private readonly inHand = inject(OrderInHand);
  private readonly sheet = inject(OrderSheet);

  /** The copy that a new order takes the place of. */
  private readonly replacedOrder = this.handOver.replacedOrder();

  private copying: Promise<boolean> | null = null;

  readonly isLoading = signal(true);
  /** The service did not give the order; nobody may take it for an empty one. */
  readonly hasFailed = signal(false);

  constructor() {
    this.handOver.replacedOrder.set(null);
  }

  async open(): Promise<void> {
    const { orderState, id } = this.screen.params as Record<string, string>;
    this.isLoading.set(true);
    const hideLoading = this.dialogs.showLoading(
      orderState === 'viewInProgressOrder' ? 'Loading order...' : undefined,
    );
    try {
      if (orderState === 'viewOrder') await this.storedOrder(id);
      if (orderState === 'addOrder') await this.newOrder(id);
      if (orderState === 'viewInProgressOrder') await this.orderInProgress(id);
    } finally {
      hideLoading();
      this.isLoading.set(false);
    }
  }

  /** Shows the service's order again, such as after a change there. */
  async storedOrder(id: string): Promise<void> {
    const order = await this.answer(this.client.getTransactionDetails({ transactionId: id }));
    if (!order) return;
    this.inHand.header.set(order.transactionHeader);
    this.sheet.show(order.transactionLines.map(orderLine));
  }

  /**
   * Goes on with the order on its copy, which is made unless there is one. False when the device could not store it:
   * the person knows, and the order stays as it was.
   */
  async workOn(mode: Exclude<OrderMode, 'view'>): Promise<boolean> {
    const header = this.inHand.header();
    if (!header) return false;
    // A second tap waits for the copy that the first one makes.
    const isReady = !!header.localId || (await (this.copying ??= this.copyStoredOrder(header.id!)));
    this.copying = null;
    if (isReady) this.inHand.mode.set(mode);
    return isReady;
  }

  private async copyStoredOrder(id: string): Promise<boolean> {
    const hideLoading = this.dialogs.showLoading('Please wait...');
    try {
      if (!this.sentOrders.isUnsent({ id })) await this.sentOrders.removeCopy(id);
      if (!(await this.copy.header(id))) {
        const transactionLines = this.sheet.rows().map(({ line }) => line());
        await this.copy.make({ transactionHeader: this.inHand.header()!, transactionLines });
      }
      await this.showCopy(id, this.inHand.header());
      this.nameCopyInAddress(id);
      return true;
    } catch (error) {
      void this.dialogs.alert(this.failure(error));
      return false;
    } finally {
      hideLoading();
    }
  }

  private async newOrder(partnerCompanyId: string): Promise<void> {
    const order = await this.answer(this.client.getNewOrder(partnerCompanyId));
    // Whoever has left meanwhile began nothing, and keeps the copy that this one would replace.
    if (!order || !this.screen.shown()) return;
    if (!order.transactionLines.length) {
      this.leaveAfter(NO_PRODUCTS);
      return;
    }
    const { transactionHeader } = order;
    if (transactionHeader.transactionDate === null || transactionHeader.transactionDate === '') {
      transactionHeader.transactionDate = this.clock.today();
    }
    try {
      const localId = await this.copy.make(order, this.replacedOrder);
      await this.showCopy(localId, transactionHeader);
      this.inHand.mode.set('edit');
      this.nameCopyInAddress(localId);
    } catch (error) {
      this.leaveAfter(this.failure(error));
    }
  }

  private async orderInProgress(localId: string): Promise<void> {
    try {
      if (!this.sentOrders.isUnsent({ id: localId })) await this.sentOrders.removeCopy(localId);
      if (await this.showCopy(localId)) this.inHand.mode.set('edit');
      else this.leaveAfter(GONE);
    } catch (error) {
      this.leaveAfter(this.failure(error));
    }
  }

  /** False when the device has no such copy. What the service sent has fields that the copy does not know. */
  private async showCopy(localId: string, received?: OrderHeader | null): Promise<boolean> {
    const header = await this.copy.header(localId);
    if (!header) return false;
    this.inHand.header.set({ ...received, ...header });
    await this.sheet.list();
    return true;
  }

  private async answer(request: Promise<Transaction>): Promise<Transaction | null> {
    try {
      const order = await request;
      this.hasFailed.set(false);
      return order;
    } catch (error) {
      console.error(error);
      this.hasFailed.set(true);
      return null;
    }
  }

  /** So that a reload, or a step back to this screen, goes on with this copy in place of beginning another. */
  private nameCopyInAddress(localId: string): void {
    if (!this.screen.shown()) return;
    const params = { ...this.screen.params, orderState: 'viewInProgressOrder', id: localId };
    void this.states.go(this.screen.state.name, params, { location: 'replace' });
  }

  private failure(error: unknown): PopupOptions {
    const text = `The following error occurred: ${(error as Error).message}`;
    this.track.error(LOG_PAGE, text, String(error));
    return { text };
  }

  private leaveAfter(message: PopupOptions): void {
    void this.dialogs.alert(message).then(() => {
      // Whoever has gone on to another screen stays there.
      if (this.screen.shown()) void this.states.go('tab.orders', {}, { location: 'replace' });
    });
  }
}
