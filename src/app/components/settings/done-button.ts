/*
 * A button that keeps no state: a click is passed on as `done`, and what to store is up to the
 * parent. The icon is hidden from screen readers, so `label` is the only name they get.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';

// Registered under this name, the icon is found by the template as 'checkmark-outline'.
addIcons({ checkmarkOutline });

/** Stores the form, from the title bar: `<done-button *frameEnd (done)="save()" />`. */
@Component({
  selector: 'done-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button
      class="submit"
      fill="solid"
      color="primary"
      [attr.aria-label]="label()"
      [disabled]="disabled()"
      (click)="done.emit()"
    >
      <ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true" />
    </ion-button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DoneButton {
  readonly label = input('Done');
  readonly disabled = input(false);
  readonly done = output();
}
