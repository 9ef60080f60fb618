/*
 * Shows a funnel button that opens a popover with the choices its parent hands in. The tap's event
 * is kept in `openAt`: while it is there the popover is open beside the button, and null closes
 * it. A tapped item closes the popover first and then calls its choice's `tapped`. The component
 * keeps no selection itself, so the check mark depends on the parent's `isChosen`.
 */
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';
import { addIcons } from 'ionicons';
import { checkmark, funnelOutline } from 'ionicons/icons';

// The template asks for icons by name, which works only once they are registered.
addIcons({ checkmark, funnelOutline });

export interface FilterChoice {
  /**
   * Also the key by which the loop tracks its items, so no two choices of a list should share it.
   */
  text: string;
  isChosen: boolean;
  tapped(): void;
}

/** The button that says what a list shows. */
@Component({
  selector: 'filter-button',
  imports: [IonButton, IonIcon, IonItem, IonLabel, IonList, IonPopover],
  template: `
    <ion-button fill="clear" aria-label="Filter" aria-haspopup="true" (click)="openAt.set($event)">
      <ion-icon slot="icon-only" name="funnel-outline" aria-hidden="true" />
    </ion-button>
    <ion-popover
      alignment="end"
      [isOpen]="!!openAt()"
      [event]="openAt()"
      (didDismiss)="openAt.set(null)"
    >
      <ng-template>
        <ion-list lines="none">
          @for (choice of choices(); track choice.text) {
            <ion-item button [detail]="false" (click)="openAt.set(null); choice.tapped()">
              <ion-icon
                slot="start"
                name="checkmark"
                aria-label="Chosen"
                [class.off]="!choice.isChosen"
              />
              <ion-label>{{ choice.text }}</ion-label>
            </ion-item>
          }
        </ion-list>
      </ng-template>
    </ion-popover>
  `,
  styles: `
    ion-popover {
      --width: 280px;
    }
    .off {
      visibility: hidden;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterButton {
  readonly choices = input.required<readonly FilterChoice[]>();

  /**
   * Cleared on dismissal too, since a tap beside the popover closes it without passing through an
   * item.
   */
  protected readonly openAt = signal<Event | null>(null);
}
