/*
 * Searches the corporate's products by description and hands the chosen one to the parent. Typed
 * text goes through searchSalesProduct, which fills the list of products; a choice goes through
 * selectedSalesProduct, which closes the modal and emits the record. The parent shares isOpen as a
 * model, but open also clears the results of an earlier search before it shows the modal.
 */
import { ChangeDetectionStrategy, Component, inject, model, output, signal } from '@angular/core';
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
import { closeOutline } from 'ionicons/icons';
import {
  type CorporateProductRecord,
  ProductService,
} from '../../../../common/inventory/product.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { LongList } from '../../../core/widgets/long-list';
import { SearchField } from '../../../core/widgets/search-bar/search-field';
import { ProductIcon } from '../../../domain/inventory/product-icon';

addIcons({ closeOutline });

/**
 * Counted without outer spaces: ' ab ' has two characters and starts no search, 'abc' has three
 * and does.
 */
const SHORTEST_TEXT = 3;

/** Finds a product of the corporate by its name, over the whole screen. */
@Component({
  selector: 'choose-product',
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
    LoadState,
    LongList,
    ProductIcon,
    SearchField,
  ],
  templateUrl: './choose-product.view.html',
  styleUrl: './choose-product.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChooseProduct {
  private readonly client = inject(ProductService);
  private readonly corporateId = inject(LocalStorageService).get('currentCorporateId') ?? '';

  readonly isOpen = model.required<boolean>();
  readonly chosen = output<CorporateProductRecord>();
  protected readonly text = signal('');
  protected readonly products = new LoadedList<CorporateProductRecord>();

  /** The text of the last search stays. */
  open(): void {
    this.products.clear();
    this.isOpen.set(true);
  }

  protected async searchSalesProduct(text: string): Promise<void> {
    // Set ahead of the length check, so that short texts and outer spaces are kept as typed.
    this.text.set(text);
    const description = text.trim();
    // Too short a text leaves the rows already listed as they are.
    if (description.length < SHORTEST_TEXT) return;
    const query = { view: 'GENERIC', discontinued: false, description };
    await this.products.load(description, () =>
      this.client.searchProducts(this.corporateId, query),
    );
  }

  /**
   * Empties the text, so that the next search starts afresh; closing without a choice keeps it.
   */
  protected selectedSalesProduct(product: CorporateProductRecord): void {
    this.text.set('');
    this.isOpen.set(false);
    this.chosen.emit(product);
  }
}
