/*
 * Sends the description and price of the form to the service as a new line, and reports a failure
 * in a dialog.
 */
import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../../app/core/dialogs/dialogs';
import { InvoicesService } from '../../../common/transactions/invoices.service';

/** Adds a line to an invoice. No screen has its form yet. */
@Injectable()
export class InvoiceEditCtrl {
  private readonly client = inject(InvoicesService);
  private readonly dialogs = inject(Dialogs);

  form: { description?: string; price?: string } = {};

  /**
   * Resolves also after a failure, so a caller cannot tell from the promise whether the line was
   * added.
   */
  async addData(): Promise<void> {
    const { description, price } = this.form;
    try {
      await this.client.addLine({ description, price });
    } catch {
      void this.dialogs.alert({ text: 'POST(add) failed!' });
    }
  }
}
