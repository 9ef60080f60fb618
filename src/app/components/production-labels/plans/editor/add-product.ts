/*
 * Searches the outlet's products for a typed text and lists the hits by description. The parent
 * opens it through `isOpen`, says which outlet is meant, and hears of a choice or of closing
 * through the outputs. Text, hits and failure are signals of the component, so they last as long
 * as the parent keeps it.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline, informationCircleOutline, searchOutline } from 'ionicons/icons';
import type { FoundProduct } from '../../../../../common/inventory/inventory-product.service';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { NgEnter } from '../../../../core/widgets/enter-key.directive';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ProductionCommonDataService } from '../production-common-data.service';

addIcons({ closeOutline, informationCircleOutline, searchOutline });

/** Finds a product that the outlet makes, over the whole screen. The last search stays for the next time. */
@Component({
  selector: 'add-product',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonModal,
    IonTitle,
    IonToolbar,
    NgEnter,
    NotLoaded,
  ],
  templateUrl: './add-product.view.html',
  styleUrl: './add-product.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddProduct {
  private readonly data = inject(ProductionCommonDataService);
  private readonly work = inject(ScreenWork);

  readonly isOpen = input.required<boolean>();
  readonly outletId = input.required<string>();
  readonly chosen = output<FoundProduct>();
  readonly closed = output();

  protected readonly text = signal('');
  protected readonly products = signal<readonly FoundProduct[]>([]);
  protected readonly hasFailed = signal(false);

  /**
   * Replaces the hits with those of the present text. An empty text, or one of blanks only, clears
   * the list without asking the service.
   */
  protected async getProducts(): Promise<void> {
    const text = this.text().trim();
    const search = () => this.data.searchProduct(text, this.outletId());
    // Null stands for a failed search and an empty array for one without hits, so the view can
    // tell the two apart.
    const found = text ? await this.work.cover(search).catch(() => null) : [];
    this.hasFailed.set(!found);
    // `toSorted` works on a copy and leaves the service's array as it came. After a failure the
    // list is emptied, so old hits don't pass for new ones.
    this.products.set((found ?? []).toSorted((a, b) => a.description.localeCompare(b.description)));
  }
}
