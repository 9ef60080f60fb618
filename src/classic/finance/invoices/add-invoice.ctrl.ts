/*
 * Asks the service for a new invoice as soon as the screen is made, and shows it without
 * quantities or prices. The partner and the type come from FinanceHandOver, not from the address,
 * so openNewInvoice has to run before this screen opens. The load state offers the same load
 * again.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '../../../app/core/async/loaded-record';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { InvoicesService } from '../../../common/transactions/invoices.service';
import type { Transaction } from '../../../common/transactions/transaction-records';
import { FinanceHandOver } from '../finance-hand-over';
import { InvoiceView } from './invoice-view';

/** The invoice that the service has prepared for the partner chosen on the screen before. */
@Component({
  selector: 'add-invoice',
  imports: [InvoiceView, IonContent, LoadState],
  template: `
    <ion-content>
      <div class="column">
        <load-state what="The new invoice" [of]="invoice" (again)="load()" />
        <invoice-view isNew [invoice]="invoice.record()" />
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddInvoiceCtrl {
  private readonly client = inject(InvoicesService);
  private readonly handOver = inject(FinanceHandOver);

  protected readonly invoice = new LoadedRecord<Transaction>();

  constructor() {
    this.load();
  }

  protected load(): void {
    // Both are undefined after a reload of the app; the request then goes out without a partner
    // and without a type. They are read anew at each attempt, and the key and the request use the
    // same pair.
    const { currentCustomerId, invoiceType } = this.handOver;
    void this.invoice.load(`${currentCustomerId} ${invoiceType}`, () =>
      this.client.getNewInvoice(currentCustomerId, invoiceType),
    );
  }
}
