import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { EditDialog } from '../../../../core/widgets/edit-dialog';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { selectText } from '../../../../core/widgets/fields/select-text';
import { OrderInHand } from './order-in-hand';
import { OrderLineEdit } from './order-line-edit';

/** The dialog for one line: quantity, split case and cost. */
@Component({
  selector: 'order-line-dialog',
  imports: [AmountField, EditDialog, Fault, IonButton, IonInput, IonToggle],
  templateUrl: './order-line-dialog.view.html',
  styles: `
    h2 {
      margin: 0;
      font-size: var(--text-large);
    }
    small {
      display: block;
      font-weight: 400;
      color: var(--ink-soft);
    }
    .total {
      display: flex;
      justify-content: space-between;
      margin: 0;
      font-size: var(--text-large);
      font-weight: 650;
      font-variant-numeric: tabular-nums;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderLineDialog {
  protected readonly edit = inject(OrderLineEdit);
  protected readonly inHand = inject(OrderInHand);
  protected readonly selectText = selectText;
}
