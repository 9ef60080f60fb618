import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { addIcons } from 'ionicons';
import {
  addOutline,
  alertCircle,
  checkmarkCircle,
  removeOutline,
  timeOutline,
} from 'ionicons/icons';
import { MomentFormatPipe } from '../../core/format/display.pipes';
import { ActionsButton } from '../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../core/widgets/row-actions/row-action';

/** What a list shows of a check. */
export interface ShownCheck {
  compliant: boolean;
  /** Epoch milliseconds; nothing is said of a check without one. */
  time: number | null;
  /** As the list writes its dates. */
  date: string;
  /** What had to be done. */
  action: string | null;
}

/**
 * A check in a list, or what was checked with its latest check. Its title stands inside the element, what follows the
 * details carries the attribute `more`. A tap shows long texts in full.
 *
 *     <check-row [check]="shown(record)" canAdd hasHistory (add)="…" (history)="…">Soup</check-row>
 */
@Component({
  selector: 'check-row',
  imports: [
    ActionsButton,
    IonButton,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    MomentFormatPipe,
    RowAction,
  ],
  templateUrl: './check-row.view.html',
  styleUrl: './check-row.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckRow {
  readonly check = input.required<ShownCheck>();
  readonly hasHistory = input(false, { transform: booleanAttribute });
  readonly canAdd = input(false, { transform: booleanAttribute });
  readonly canRemove = input(false, { transform: booleanAttribute });
  readonly history = output();
  /** A further check of the same. */
  readonly add = output();
  /** From the list alone. */
  readonly remove = output();

  /** A list that is loaded again shows every text on one line. */
  protected readonly wrapped = linkedSignal({ source: this.check, computation: () => false });

  constructor() {
    addIcons({ addOutline, alertCircle, checkmarkCircle, removeOutline, timeOutline });
  }
}
