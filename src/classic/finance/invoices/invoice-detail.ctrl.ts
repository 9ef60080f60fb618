/*
 * Loads the transaction named in the address and shows it as an invoice. The load starts when the
 * screen is made and runs again from the load state. A failure shows there, and also in a dialog
 * if the screen is still in view when the answer comes.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '../../../app/core/async/loaded-record';
import { Dialogs } from '../../../app/core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../app/core/navigation/current-screen';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import type { Transaction } from '../../../common/transactions/transaction-records';
import { TransactionService } from '../../../common/transactions/transaction.service';
import { InvoiceView } from './invoice-view';

/** One invoice of the list. */
@Component({
  selector: 'invoice-detail',
  imports: [InvoiceView, IonContent, LoadState],
  template: `
    <ion-content>
      <div class="column">
        <load-state what="The invoice" [of]="invoice" (again)="load()" />
        <invoice-view [invoice]="invoice.record()" />
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceDetailCtrl {
  private readonly client = inject(TransactionService);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);

  protected readonly invoice = new LoadedRecord<Transaction>();

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    // The name must match the parameter in the url of the state tab.invoice-detail; the cast does
    // not check that it is there.
    const transactionId = this.here.params['transactionId'] as string;
    // The result is false for a failure that still matters, so a load that is no longer wanted
    // raises no dialog.
    const isLoaded = await this.invoice.load(transactionId, () =>
      this.client.getTransactionDetails({ transactionId }),
    );
    // Who has gone on finds it said when he comes back.
    if (!isLoaded && this.here.shown()) void this.dialogs.alert({ text: 'GET failed!' });
  }
}
