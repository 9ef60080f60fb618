/*
 * Lets the user search for a product and hands the chosen one to the parent. The search itself
 * comes in as a function, so this component knows nothing of where products are stored. A search
 * turns the typed text into a sorted list and a failure flag, all held in signals. They belong to
 * the component and not to one opening, which is why clearing them is a call of its own.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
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
import type { FoundProduct } from '../../../../common/inventory/inventory-product.service';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { NgEnter } from '../../../core/widgets/enter-key.directive';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { inOrderOf } from '../../../core/format/in-order-of';
import { ProductIcon } from '../product-icon';

// Registers the icon data when the module loads, so that a template can name them: closeOutline is
// found as close-outline.
addIcons({ closeOutline, informationCircleOutline, searchOutline });

/**
 * The text holds a line break tag, hence an object with markup rather than a plain string.
 */
const NO_SEARCH_TERM = { markup: 'Please enter a search term <br/>(e.g., bread, apple juice)' };

/**
 * Finds a product, over the whole screen. The last search stays for the next time unless it is cleared.
 *
 *     <add-product [isOpen]="isAdding()" [find]="findProducts" (chosen)="add($event)" (closed)="isAdding.set(false)" />
 */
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
    LongList,
    NgEnter,
    NotLoaded,
    ProductIcon,
  ],
  templateUrl: './add-product.view.html',
  styleUrl: './add-product.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddProduct {
  private readonly work = inject(ScreenWork);

  readonly isOpen = input.required<boolean>();
  /**
   * Gets trimmed text that is not empty. It may reject: that ends up in hasFailed.
   */
  readonly find = input.required<(text: string) => Promise<readonly FoundProduct[]>>();
  /** A search without a text is a mistake; elsewhere it ends the one before. */
  readonly needsText = input(false, { transform: booleanAttribute });
  readonly chosen = output<FoundProduct>();
  readonly closed = output();

  protected readonly text = signal('');
  /** Null before the first search. */
  protected readonly products = signal<readonly FoundProduct[] | null>(null);
  /**
   * A failed search leaves an empty list too, so only this flag tells it from a search without
   * matches.
   */
  protected readonly hasFailed = signal(false);

  /**
   * Sets products to null and not to an empty list, which would mean a search that found nothing.
   */
  clear(): void {
    this.text.set('');
    this.products.set(null);
    this.hasFailed.set(false);
  }

  protected async getProducts(): Promise<void> {
    const text = this.text().trim();
    // Blank text stops here when a text is needed, and the earlier results stay as they are.
    if (!text && this.needsText()) return this.work.say(NO_SEARCH_TERM);
    const search = () => this.find()(text);
    // Null stands for failure and an empty list for no matches. Blank text gives the empty list
    // without calling find.
    const found = text ? await this.work.cover(search).catch(() => null) : [];
    // An empty array is truthy, so only null raises the flag.
    this.hasFailed.set(!found);
    // Sorts a copy, for the list that find returned is readonly.
    this.products.set((found ?? []).toSorted(inOrderOf(({ description }) => description)));
  }
}
