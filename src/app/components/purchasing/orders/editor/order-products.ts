/*
 * Fills the order up with products it does not list yet, and takes single lines off it. Both paths
 * lead from the service to the copy on the device and from there to the sheet. The sheet reads the
 * copy, so a write has to be finished before the listing starts. After a removal from an order
 * without a copy, the order is opened anew instead.
 */
import { inject, Injectable } from '@angular/core';
import { RequestFailure } from '../../../../../common/http/server-http';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../../../core/dialogs/name-as-markup';
import { OrderCopy } from './order-copy';
import { OrderInHand } from './order-in-hand';
import { OrderOpening } from './order-opening';
import type { OrderLine } from './order-records';
import { OrderSheet } from './order-sheet';

const CHECK_CONNECTION = 'Please make sure that you have connection and try again.';
const NOT_LOADED = {
  title: 'Error',
  text: `The full list could not be loaded.\n${CHECK_CONNECTION}`,
};
const REFUSED = {
  title: 'Error',
  text: 'You can not delete this product from order.\nIt might have been sent to supplier',
};
const FAILED = 'There is an error while deleting this product from order.';

/** Which products the order lists: all that the supplier has, or fewer. */
@Injectable()
export class OrderProducts {
  private readonly dialogs = inject(Dialogs);
  private readonly client = inject(TransactionService);
  private readonly copy = inject(OrderCopy);
  private readonly inHand = inject(OrderInHand);
  private readonly opening = inject(OrderOpening);
  private readonly sheet = inject(OrderSheet);

  /** Adds the supplier's other products. */
  async showRemainingProducts(): Promise<void> {
    const hideLoading = this.dialogs.showLoading('Please wait...');
    try {
      const { transactionLines } = await this.client.getTransactionDetails({
        transactionId: this.inHand.header()!.id!,
        includeEmptyLines: true,
      });
      // Waits for the copy, because the listing that follows would otherwise miss the new lines.
      await this.copy.addMissingLines(this.inHand.localId, transactionLines);
      await this.sheet.list();
    } catch (error) {
      console.error(error);
      // Not awaited, so the loading notice goes away without waiting for the person to close the
      // alert.
      void this.dialogs.alert(NOT_LOADED);
    } finally {
      hideLoading();
    }
  }

  async removeTransactionLinePopup(line: OrderLine): Promise<void> {
    const name = nameAsMarkup(line.lineItemDescription);
    const question: PopupOptions = {
      icon: 'alert',
      title: 'Remove Product',
      markup: `Are you sure you want to remove<br><br><b>${name}</b><br><br>from an order?`,
    };
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Yes', destructive: true })))
      return;
    const hideLoading = this.dialogs.showLoading();
    // A rejection is turned into a message like any refusal, so the loading notice is hidden in
    // both cases.
    const problem = await this.remove(line).catch((error: unknown) => {
      console.error(error);
      return { title: 'Error', text: FAILED };
    });
    hideLoading();
    if (problem) void this.dialogs.alert(problem);
  }

  /** Tells why the line stays, if it does. */
  private async remove(line: OrderLine): Promise<PopupOptions | null> {
    // A line without an id has nothing to delete at the service and counts as removed right away.
    // An object as outcome is a message for the person, and the method then ends before the copy
    // is touched.
    const outcome = line.id ? await this.removeAtService(line.id) : 'removed';
    if (typeof outcome === 'object') return outcome;
    const { localId, header } = this.inHand;
    if (localId) {
      // The flag tells the copy that the service has yet to hear of the removal. The net total is
      // stored after the line has left the copy.
      await this.copy.removeLine(line, outcome === 'still there');
      await this.sheet.list();
      await this.copy.storeNetTotal(localId);
    } else {
      await this.opening.storedOrder(header()!.id!);
    }
    return null;
  }

  /** What is written offline goes on without the service, which hears of it with the order. */
  private async removeAtService(lineId: string): Promise<'removed' | 'still there' | PopupOptions> {
    try {
      const answer = await this.client.deleteTransactionLine(this.inHand.header()!.id!, lineId);
      // Any answer but SUCCESS, a missing one included, is a refusal and leaves the line in the
      // order.
      return answer?.result === 'SUCCESS' ? 'removed' : REFUSED;
    } catch (error) {
      // In edit mode a failed call does not stop the removal. In other modes the line stays and
      // the person is told why.
      if (this.inHand.mode() === 'edit') return 'still there';
      const isAnswered = error instanceof RequestFailure && error.status === 500;
      const reason = isAnswered ? 'The order may not have been created yet.' : CHECK_CONNECTION;
      return { title: 'Error', text: `${FAILED} ${reason}` };
    }
  }
}
