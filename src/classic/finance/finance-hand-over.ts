import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { forgetWithPerson } from '../../common/http/default-headers';

type InvoiceType = 'SALE' | 'PURCHASE';

/** What one of the earlier finance screens leaves to a later one. A reload loses it. */
@Injectable({ providedIn: 'root' })
export class FinanceHandOver {
  private readonly states = inject(StateService);

  /** The bank account opened last. */
  currentBankAccountId?: string;
  /** For whom the next new invoice is. */
  currentCustomerId?: string;
  invoiceType?: InvoiceType;

  constructor() {
    forgetWithPerson(() => {
      this.currentBankAccountId = this.currentCustomerId = this.invoiceType = undefined;
    });
  }

  openNewInvoice(partner: { id: string }, type: InvoiceType): void {
    this.currentCustomerId = partner.id;
    this.invoiceType = type;
    void this.states.go('tab.addInvoice');
  }
}
