/*
 * Shows the recipe of the product that was left in local storage under 'recipe-method-product'.
 * The outlet's variant is read first, as it decides which of the product's recipe books is in use;
 * the id of that book then leads to the method, the components and the picture. Each part has its
 * own state, so one can fail or come late without emptying the others. The title and the info text
 * are computed from these states.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { DocumentStoreService } from '../../../../common/documents/document-store.service';
import type { FoundProduct } from '../../../../common/inventory/inventory-product.service';
import {
  InventoryComponentService,
  type ProductComponent,
} from '../../../../common/recipes/inventory-component.service';
import {
  type RecipeBookEntry,
  RecipeBookService,
} from '../../../../common/recipes/recipe-book.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { DeviceFacts } from '../../../../platform/ports';
import { LoadedList } from '../../../core/async/loaded-list';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { ImageIonicUtility } from '../../../core/documents/image-ionic-utility';
import { ZunDownloadService } from '../../../core/documents/zun-download.service';
import { FrameTitle } from '../../../core/frame/title-bar';
import { OutsideMarkup } from '../../../core/outside-markup';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { currentRecipeBook, variantIn } from './current-recipe-book';

/**
 * Stands in where there is no device, no stored picture or a failed load.
 */
const PLACEHOLDER = 'images/no-final-image.svg';
/** Of the document store: recipe books, and the picture of the finished dish. */
const RECIPE_BOOK = 3;
const FINAL_PICTURE = 301;

/** How a product is made, by the recipe book that the outlet uses. */
@Component({
  selector: 'recipe-method',
  imports: [FrameTitle, IonContent, IonItem, IonList, LoadState, OutsideMarkup],
  providers: [ScreenWork],
  templateUrl: './recipe-method.view.html',
  styleUrl: './recipe-method.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecipeMethodController {
  private readonly storage = inject(LocalStorageService);
  private readonly settings = inject(CompanySettings);
  private readonly recipeBooks = inject(RecipeBookService);
  private readonly inventoryComponents = inject(InventoryComponentService);
  private readonly documents = inject(DocumentStoreService);
  private readonly downloads = inject(ZunDownloadService);
  private readonly images = inject(ImageIonicUtility);
  private readonly facts = inject(DeviceFacts);
  private readonly work = inject(ScreenWork);

  private readonly outletId = this.storage.get('currentCompanyId') ?? '';
  /**
   * Partial, as the stored object may lack any field; without an id nothing is loaded.
   */
  protected readonly product =
    this.storage.getObject<Partial<FoundProduct>>('recipe-method-product');
  protected readonly books = new LoadedList<RecipeBookEntry>();
  protected readonly book = signal<RecipeBookEntry['recipeBook'] | null>(null);
  protected readonly method = new LoadedRecord<{ recipeMethodHtml?: string | null }>();
  protected readonly components = new LoadedList<ProductComponent>();
  protected readonly picture = signal<string | null>(null);

  /**
   * The book's own description goes before the product's; 'Soup' gives 'Soup - Method', and no
   * name gives an empty title.
   */
  protected readonly title = computed(() => {
    const name = this.book()?.description ?? this.product.description;
    return name ? `${name} - Method` : '';
  });
  protected readonly info = computed(() => {
    const { description } = this.product;
    const method = this.method.record();
    // The entries are there only after the books were read, so a missing book is not reported
    // while the read still runs.
    if (this.books.entries() && !this.book()) {
      return `There is no existing recipe book for ${description ?? 'this'} product!`;
    }
    // A method not loaded yet counts as present; only a loaded record with empty HTML brings up
    // the message.
    const hasMethod = !method || method.recipeMethodHtml;
    return hasMethod
      ? null
      : `There's no existing recipe method for ${description ?? 'this product'}!`;
  });

  constructor() {
    void this.loadRecipeBook();
  }

  protected async loadRecipeBook(): Promise<void> {
    const { id } = this.product;
    if (!id) return;
    await this.work.cover(async () => {
      // Must be known before the books are read, as the callback below picks the book by it.
      const variant = await this.checkForVariant();
      await this.books.load(id, async () => {
        const entries = await this.recipeBooks.getRecipeByProductId(id);
        this.book.set(currentRecipeBook(entries, variant));
        return entries;
      });
      // Set by the callback above. Null means that no current book fits the outlet's variant, and
      // there is nothing further to read.
      const book = this.book();
      if (!book) return;
      // Method and components are not awaited, so the cover lasts only until the picture is
      // settled, and neither waits for the other.
      void this.loadRecipeMethod(book.id);
      void this.loadRecipeComponents(book.id);
      // A picture that fails to load is replaced, so it raises no error for the whole recipe.
      this.picture.set(await this.loadRecipeMethodImage(book.id).catch(() => PLACEHOLDER));
    });
  }

  protected async loadRecipeMethod(bookId: string): Promise<void> {
    await this.method.load(bookId, () => this.recipeBooks.getRecipeMethodById(bookId));
  }

  protected async loadRecipeComponents(bookId: string): Promise<void> {
    await this.components.load(bookId, () =>
      this.inventoryComponents.getProductComponentsByProductIdWithUnits(bookId),
    );
  }

  /** Null for an outlet that makes everything like all others; also when its setting cannot be read. */
  private async checkForVariant(): Promise<string | null> {
    // A failed read counts as no variant, so the outlet then gets the book meant for all others.
    const setting = await this.settings
      .getSettingPromise(this.outletId, 'OUTLET_RECIPE_VARIANT')
      .catch(() => null);
    return variantIn(setting?.value);
  }

  /**
   * Finds the document, downloads it and turns the file into a source for the image; a failure in
   * any of these steps is left to the caller.
   */
  private async loadRecipeMethodImage(bookId: string): Promise<string> {
    // Without a device the documents are not even asked for.
    if (!this.facts.hasDevice) return PLACEHOLDER;
    const pictures = await this.documents.getDocuments(RECIPE_BOOK, bookId, FINAL_PICTURE);
    // Takes the last of several pictures; an empty list gives undefined, which the next check
    // turns into the placeholder.
    const final = pictures.at(-1);
    if (!final?.id) return PLACEHOLDER;
    const file = await this.downloads.getDocument(final.id, final.documentName);
    return this.images.getImageSrc(file);
  }
}
