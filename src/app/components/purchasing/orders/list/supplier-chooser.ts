import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { cartOutline, closeOutline, informationCircleOutline } from 'ionicons/icons';
import type { Supplier } from '../../../../../common/transactions/suppliers.service';
import type { LoadedList } from '../../../../core/async/loaded-list';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';

addIcons({ cartOutline, closeOutline, informationCircleOutline });

/** The outlet's suppliers over the whole screen, to order from one of them. */
@Component({
  selector: 'supplier-chooser',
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
    IonTitle,
    IonToolbar,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
  ],
  templateUrl: './supplier-chooser.view.html',
  styleUrl: './supplier-chooser.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplierChooser {
  readonly suppliers = input.required<LoadedList<Supplier>>();
  readonly isOpen = input.required<boolean>();
  readonly chosen = output<Supplier>();
  readonly closed = output();
  /** The suppliers could not be loaded, and somebody wants them all the same. */
  readonly reload = output();
}
