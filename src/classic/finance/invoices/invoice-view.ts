import { CurrencyPipe } from '@angular/common';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { removeCircleOutline } from 'ionicons/icons';
import { totalOf } from '../../../app/core/format/amounts';
import { CurrencyLoadService } from '../../../app/core/format/currency-load.service';
import { UserLocaleDatePipe } from '../../../app/core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../app/core/frame/title-bar';
import type { Transaction } from '../../../common/transactions/transaction-records';

addIcons({ removeCircleOutline });

const SALE_TYPES = ['1', '2', '5', '7'];
const PURCHASE_TYPES = ['11', '15'];

/** An invoice with its lines and totals. It cannot be changed here yet: the buttons for that wait. */
@Component({
  selector: 'invoice-view',
  imports: [CurrencyPipe, FrameEnd, FrameTitle, IonButton, IonIcon, UserLocaleDatePipe],
  templateUrl: './invoice-view.html',
  styleUrls: ['../finance.css', './invoice-view.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceView {
  /** None until it is known. The title bar shows its part before that. */
  readonly invoice = input<Transaction | null>(null);
  /** The lines of a new one say neither how much nor at what price. */
  readonly isNew = input(false, { transform: booleanAttribute });

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly header = computed(() => this.invoice()?.transactionHeader);
  protected readonly lines = computed(() => {
    const typeId = this.isNew() ? '' : String(this.header()?.typeId);
    return (this.invoice()?.transactionLines ?? []).map((line) => ({
      description: line.lineItemDescription,
      netTotal: line.netTotal,
      ...(SALE_TYPES.includes(typeId) && {
        quantity: line.quantityOut,
        price: line.unitSellPrice,
      }),
      ...(PURCHASE_TYPES.includes(typeId) && {
        quantity: line.quantityIn,
        price: line.unitCostPrice,
      }),
    }));
  });
  protected readonly total = computed(() =>
    totalOf([this.header()?.netTotal, this.header()?.taxTotal]),
  );
}
