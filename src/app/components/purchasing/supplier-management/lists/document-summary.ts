import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { documentTextOutline } from 'ionicons/icons';
import { TRANSACTION_TYPE } from '../../../../../common/transactions/transaction-records';
import { UserLocaleDatePipe } from '../../../../core/format/display.pipes';
import { badgesOf, dayOf, isDraft, type ListedDocument } from './listed-document';

addIcons({ documentTextOutline });

/** The text of a document's row. Its details are cut to one line; a tap shows them in full. */
@Component({
  selector: 'document-summary',
  imports: [DecimalPipe, IonIcon, UserLocaleDatePipe],
  templateUrl: './document-summary.view.html',
  styleUrls: ['../../order-summary.css', './document-summary.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentSummary {
  readonly document = input.required<ListedDocument>();
  /** A transfer that both outlets are done with. */
  readonly isProcessed = input(false);

  protected readonly badges = computed(() => badgesOf(this.document(), this.isProcessed()));
  protected readonly date = computed(() => dayOf(this.document()));
  protected readonly isDelivery = computed(
    () => this.document().typeId === TRANSACTION_TYPE.delivery,
  );
  protected readonly note = computed(() =>
    isDraft(this.document()) ? null : this.document().transactionNote,
  );
  protected readonly itemWrap = signal(false);

  protected toggleListDetail(): void {
    this.itemWrap.update((isWhole) => !isWhole);
  }
}
