/*
 * Shows an icon button that only reports taps; what happens next is up to the parent.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowForwardOutline, checkmarkOutline } from 'ionicons/icons';

// Runs once on import, so that ion-icon can find both pictures by name.
addIcons({ arrowForwardOutline, checkmarkOutline });

/** In the title bar: what was entered is complete. */
@Component({
  selector: 'next-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button
      class="submit"
      aria-label="Next"
      fill="solid"
      color="primary"
      (click)="tapped.emit()"
    >
      <ion-icon slot="icon-only" [name]="icon() + '-outline'" aria-hidden="true" />
    </ion-button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NextButton {
  /**
   * The template appends '-outline', so a further value needs its outline icon registered above.
   */
  readonly icon = input.required<'checkmark' | 'arrow-forward'>();
  readonly tapped = output();
}
