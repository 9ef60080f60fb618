import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { documentTextOutline } from 'ionicons/icons';
import { UserLocaleDatePipe } from '../../core/format/display.pipes';

addIcons({ documentTextOutline });

/** What a row tells of an order; the service's headers and those of the device have these fields alike. */
export interface SummarizedOrder {
  partnerName?: string | null;
  transactionStatus?: string | null;
  /** "yyyy-MM-dd" */
  dueDate?: string | null;
  netTotal?: number | string | null;
  taxTotal?: number | string | null;
  yourRef?: string | null;
  ourRef?: string | null;
  transactionNote?: string | null;
}

/** The text of an order's row. Its details are cut to one line; a tap shows them in full. */
@Component({
  selector: 'order-summary',
  imports: [IonIcon, UserLocaleDatePipe],
  templateUrl: './order-summary.view.html',
  styleUrl: './order-summary.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderSummary {
  readonly order = input.required<SummarizedOrder>();
  /** Whether the supplier has it; null says nothing about it. */
  readonly sent = input<boolean | null>(null);

  protected readonly itemWrap = signal(false);

  protected toggleListDetail(): void {
    this.itemWrap.update((isWhole) => !isWhole);
  }
}
