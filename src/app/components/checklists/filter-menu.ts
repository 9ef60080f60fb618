import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  input,
  model,
  signal,
  type WritableSignal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';
import { addIcons } from 'ionicons';
import { checkmark, funnelOutline } from 'ionicons/icons';

addIcons({ checkmark, funnelOutline });

/** The button that says which tasks a list shows. */
@Component({
  selector: 'filter-menu',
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
          @if (isAllowedEdit()) {
            <ion-item button [detail]="false" (click)="flip(showFilteredOut)">
              <ion-icon
                slot="start"
                name="checkmark"
                [attr.aria-label]="showFilteredOut() ? 'On' : 'Off'"
                [class.off]="!showFilteredOut()"
              />
              <ion-label>Show filtered out tasks</ion-label>
            </ion-item>
          }
          @if (!hideCompletedOption()) {
            <ion-item button [detail]="false" (click)="flip(showAll)">
              <ion-icon
                slot="start"
                name="checkmark"
                [attr.aria-label]="showAll() ? 'On' : 'Off'"
                [class.off]="!showAll()"
              />
              <ion-label>Show completed tasks</ion-label>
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
export class FilterMenu {
  readonly isAllowedEdit = input(false, { transform: booleanAttribute });
  readonly hideCompletedOption = input(false, { transform: booleanAttribute });
  readonly showFilteredOut = model.required<boolean>();
  readonly showAll = model(true);

  protected readonly openAt = signal<Event | null>(null);

  protected flip(shown: WritableSignal<boolean>): void {
    this.openAt.set(null);
    shown.update((isOn) => !isOn);
  }
}
