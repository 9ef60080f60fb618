/*
 * Shows an icon button that opens a popover with a list and emits the name of the tapped choice.
 * The click event kept in `openAt` is both the flag that the popover is open and the point it is
 * placed at. Choosing or dismissing sets it back to null, which closes the popover.
 */
import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';

export interface MenuChoice<Name extends string> {
  /**
   * Tracks the rows of the list, so it has to be unique among the choices of one menu.
   */
  name: Name;
  text: string;
  icon: string;
}

/** A button that opens a few choices. Their icons are added by whoever names them. */
@Component({
  selector: 'choices-menu',
  imports: [IonButton, IonIcon, IonItem, IonLabel, IonList, IonPopover],
  template: `
    <ion-button
      fill="clear"
      aria-haspopup="true"
      [attr.aria-label]="label()"
      (click)="openAt.set($event)"
    >
      <ion-icon slot="icon-only" aria-hidden="true" [name]="icon()" />
    </ion-button>
    <ion-popover
      alignment="end"
      [isOpen]="!!openAt()"
      [event]="openAt()"
      (didDismiss)="openAt.set(null)"
    >
      <ng-template>
        <ion-list lines="none">
          @for (choice of choices(); track choice.name) {
            <ion-item button [detail]="false" (click)="choose(choice.name)">
              <ion-icon slot="start" aria-hidden="true" [name]="choice.icon" />
              <ion-label>{{ choice.text }}</ion-label>
            </ion-item>
          }
        </ion-list>
      </ng-template>
    </ion-popover>
  `,
  styles: `
    ion-button {
      width: 48px;
      margin: 0;
    }
    ion-popover {
      --width: 280px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoicesMenu<Name extends string> {
  readonly label = input.required<string>();
  readonly icon = input.required<string>();
  readonly choices = input.required<readonly MenuChoice<Name>[]>();
  readonly chosen = output<Name>();
  protected readonly openAt = signal<Event | null>(null);

  protected choose(name: Name): void {
    // A second tap while the popover is still closing finds null here, so one opening emits at
    // most one name.
    if (!this.openAt()) return;
    // Cleared before the emit, so the popover is already told to close when the parent reacts.
    this.openAt.set(null);
    this.chosen.emit(name);
  }
}
