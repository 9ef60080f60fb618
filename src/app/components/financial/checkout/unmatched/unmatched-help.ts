import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';

addIcons({ closeOutline });

/** How to tell whose an id of the tills is. */
@Component({
  selector: 'unmatched-help',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-title><div>Unmatched EPOS Users Help</div></ion-title>
        <ion-buttons slot="end">
          <ion-button aria-label="Close" (click)="closed.emit()">
            <ion-icon slot="icon-only" name="close-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <div class="column">
        <p>
          When a new employee has been added to your epos, but not mapped to an employee in
          Quorvane, they will appear on this screen.
        </p>
        <p>
          Use the EPOS ID, Total Revenue, trading times and Tip Share figures to determine which
          employee the EPOS ID refers to and select that employee from the dropdown.
        </p>
        <p>
          If you cannot determine who the EPOS ID belongs to select the "Employee Not Found" option
          and the session will be saved against a temporary employee.
        </p>
      </div>
    </ion-content>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnmatchedHelp {
  readonly closed = output();
}
