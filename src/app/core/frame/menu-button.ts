import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { menuOutline } from 'ionicons/icons';
import { Frame } from './frame';

addIcons({ menuOutline });

/** Opens and closes the side menu, and counts the unread messages. */
@Component({
  selector: 'menu-button',
  imports: [IonBadge, IonButton, IonIcon],
  template: `
    <ion-button aria-label="Menu">
      <ion-icon slot="icon-only" name="menu-outline" aria-hidden="true" />
    </ion-button>
    @if (frame.badges(); as unread) {
      <ion-badge>{{ unread }}</ion-badge>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: start;
    }

    /* Over the icon's corner. A long number takes its room from the title. */
    ion-badge {
      margin: 4px 0 0 -20px;
    }
  `,
  // The number is tapped as well.
  host: { '(click)': 'frame.menuToggle()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuButton {
  protected readonly frame = inject(Frame);
}
