/*
 * Puts the question that `ResidualItems` holds into an Ionic modal. The component keeps no state
 * of its own: the items, the open flag and the pending answer all live in the service. The dialog
 * must therefore stand where it is given the same `ResidualItems` instance that the screen asks,
 * or it would never open.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline, cubeOutline } from 'ionicons/icons';
import { ResidualItems } from './residual-items';

// Runs once, when the module is loaded. Ionicons finds these two by name only after they are
// registered.
addIcons({ closeOutline, cubeOutline });

/** The dialog of `ResidualItems`. */
@Component({
  selector: 'residual-dialog',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonModal,
    IonTitle,
    IonToolbar,
  ],
  templateUrl: './residual-dialog.view.html',
  styleUrl: './residual-dialog.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResidualDialog {
  protected readonly residual = inject(ResidualItems);
}
