/*
 * Lets people search products by name and pick one to see its recipe method. Typed text reaches
 * searchProducts, which empties the list when the text is too short and otherwise loads it from
 * InventoryProductService under ScreenWork. A picked product travels by way of local storage, not
 * as a state parameter, so it has to be stored before the state changes.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import {
  type FoundProduct,
  InventoryProductService,
} from '../../../../common/inventory/inventory-product.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { FrameTitle } from '../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { LongList } from '../../../core/widgets/long-list';
import { SearchField } from '../../../core/widgets/search-bar/search-field';

/**
 * Counted after trimming: " ab " has two characters and empties the list, while "gin" is searched
 * for.
 */
const SHORTEST_TEXT = 3;

/** Finds what the kitchens make and the outlets sell, to see how it is made. */
@Component({
  selector: 'recipes-search',
  imports: [FrameTitle, IonContent, IonItem, IonLabel, IonList, LoadState, LongList, SearchField],
  providers: [ScreenWork],
  templateUrl: './recipes-search.view.html',
  styleUrl: './recipes-search.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecipesSearchController implements ScreenMoments {
  private readonly client = inject(InventoryProductService);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly work = inject(ScreenWork);
  private readonly field = viewChild.required(SearchField);

  protected readonly text = signal('');
  protected readonly products = new LoadedList<FoundProduct>();

  afterEnter(): void {
    void this.field().focus();
  }

  /**
   * The signal keeps the text exactly as typed, spaces included; the length check and the query
   * use the trimmed text.
   */
  protected searchProducts(text: string): void {
    this.text.set(text);
    if (text.trim().length < SHORTEST_TEXT) this.products.clear();
    else void this.loadProducts(text.trim());
  }

  protected selectedItemChange(product: FoundProduct): void {
    this.storage.set('recipe-method-product', product);
    void this.states.go('tab.recipe-method');
  }

  /**
   * Asks for the types BATCH and SALE alone, so products of type STOCK are not requested.
   */
  private async loadProducts(text: string): Promise<void> {
    const find = () => this.client.getProductByNameAndType(text, ['BATCH', 'SALE']);
    await this.work.cover(() => this.products.load(text, find));
  }
}
