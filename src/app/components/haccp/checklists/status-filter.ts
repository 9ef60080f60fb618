import { ChangeDetectionStrategy, Component, model, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';
import { addIcons } from 'ionicons';
import { checkmark, funnelOutline } from 'ionicons/icons';

addIcons({ checkmark, funnelOutline });

/** The button that says whether a list also shows what is done. */
@Component({
  selector: 'status-filter',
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
        <ion-list lines="full">
          @for (choice of choices; track choice.showAll) {
            <ion-item button [detail]="false" (click)="choose(choice.showAll)">
              <ion-icon
                slot="start"
                name="checkmark"
                [attr.aria-label]="choice.showAll === showAll() ? 'Chosen' : null"
                [class.off]="choice.showAll !== showAll()"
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
export class StatusFilter {
  readonly showAll = model.required<boolean>();

  protected readonly choices = [
    { showAll: true, text: 'Show All Tasks' },
    { showAll: false, text: 'Show Incomplete Tasks' },
  ];
  protected readonly openAt = signal<Event | null>(null);

  protected choose(showAll: boolean): void {
    this.openAt.set(null);
    this.showAll.set(showAll);
  }
}
