import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';
import { addIcons } from 'ionicons';
import { ellipsisVertical } from 'ionicons/icons';
import type { TimeSource } from './confirmed-shift';

addIcons({ ellipsisVertical });

const CHOICES: { type: TimeSource; text: string; setting: string }[] = [
  { type: 'ROSTERED', text: 'All Scheduled', setting: 'CLOCKING_SHOW_ALL_SCHEDULED' },
  { type: 'CLOCKED', text: 'All Clocked', setting: 'CLOCKING_SHOW_ALL_CLOCKED' },
  { type: 'RULES', text: 'All Rules', setting: 'CLOCKING_SHOW_ALL_RULES' },
];

/** The settings that allow the choices. */
export const ACTION_PERMISSIONS = CHOICES.map(({ setting }) => setting);

/** What can be done with all shifts of the end of night at once. */
@Component({
  selector: 'eon-menu',
  imports: [IonButton, IonIcon, IonItem, IonList, IonPopover],
  template: `
    <ion-button aria-label="End of night menu" aria-haspopup="true" (click)="openAt.set($event)">
      <ion-icon slot="icon-only" name="ellipsis-vertical" aria-hidden="true" />
    </ion-button>
    <ion-popover
      alignment="end"
      [isOpen]="!!openAt()"
      [event]="openAt()"
      (didDismiss)="openAt.set(null)"
    >
      <ng-template>
        <ion-list lines="none">
          @for (choice of choices(); track choice.type) {
            <ion-item button [detail]="false" (click)="choose(choice.type)">{{
              choice.text
            }}</ion-item>
          }
          <ion-item button [detail]="false" (click)="choose('RESET')">Reset All</ion-item>
        </ion-list>
      </ng-template>
    </ion-popover>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EonMenu {
  /** Those of the settings that are on. */
  readonly permissions = input.required<readonly string[]>();
  readonly chosen = output<TimeSource | 'RESET'>();

  protected readonly openAt = signal<Event | null>(null);
  protected readonly choices = computed(() =>
    CHOICES.filter(({ setting }) => this.permissions().includes(setting)),
  );

  protected choose(type: TimeSource | 'RESET'): void {
    if (!this.openAt()) return;
    this.openAt.set(null);
    this.chosen.emit(type);
  }
}
