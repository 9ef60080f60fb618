/*
 * Joins the template of the product dialog to the three services it works on. The component holds
 * no state of its own: the search, the chosen location and the sheet live in those services, and
 * submitting the form starts the product search there.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonNote } from '@ionic/angular/ion-note';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { addOutline, closeOutline, informationCircleOutline } from 'ionicons/icons';
import { LongList } from '../../../../core/widgets/long-list';
import { CountLocations } from './count-locations';
import { CountProducts } from './count-products';
import { CountSheet } from './count-sheet';

// Runs once when the module loads, so the icons are registered by name before the template is
// drawn.
addIcons({ addOutline, closeOutline, informationCircleOutline });

/** The dialog that finds a product and adds it to the chosen location. */
@Component({
  selector: 'count-add-product',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonModal,
    IonNote,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    LongList,
  ],
  templateUrl: './count-add-product.view.html',
  styles: `
    form {
      display: flex;
      align-items: center;
      padding-right: var(--space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CountAddProduct {
  /**
   * These are protected rather than private because the template reads them.
   */
  protected readonly products = inject(CountProducts);
  protected readonly locations = inject(CountLocations);
  protected readonly sheet = inject(CountSheet);

  protected search(submitted: Event): void {
    // No forms module is imported, so nothing else stops the browser from submitting the form and
    // loading the page anew.
    submitted.preventDefault();
    // The result is not awaited here.
    void this.products.getProductsList();
  }
}
