/*
 * Shows a note that something could not be loaded, with a button to try again. It loads nothing
 * itself: a tap only emits again, and the parent has to start the new load.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';

addIcons({ informationCircleOutline });

/** Stands where a list would be that could not be loaded. */
@Component({
  selector: 'not-loaded',
  imports: [IonButton, IonIcon],
  template: `
    <p class="empty-note">
      <ion-icon name="information-circle-outline" aria-hidden="true" />
      {{ what() }} could not be loaded
    </p>
    <ion-button fill="outline" (click)="again.emit()">Try Again</ion-button>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotLoaded {
  /**
   * Begins the sentence: 'Absences' gives "Absences could not be loaded".
   */
  readonly what = input.required<string>();
  readonly again = output();
}
