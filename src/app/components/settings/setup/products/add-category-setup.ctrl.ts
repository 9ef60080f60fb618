/*
 * Shows a form for a new product category and stores it below the parent given in the screen's
 * params. The fields component writes into the draft signal; done takes that draft through
 * isComplete, and FormSaving then gets add() as the work and openCategories() as the follow-up.
 * The sending runs through AddOnce, which can list the siblings and hands back either null, for a
 * create, or a listed category, for an update.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import {
  ProductCategoriesClient,
  type ProductCategory,
} from '../../../../../common/inventory/product-categories.service';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { AddOnce } from '../../../../core/server/add-once';
import { DoneButton } from '../../done-button';
import { FormSaving } from '../form-saving';
import { type CategoryDraft, CategoryFields, isComplete } from './category-fields';
import { ProductCategoryPath, ProductSetupPlace } from './product-category-path';

const TITLE = 'Error Adding Category';
/**
 * With this parent id siblings() leaves the parent out of its query: '0' gives {}, while '17'
 * gives { parent: '17' }.
 */
const TOP_ID = '0';

@Component({
  selector: 'add-category-setup',
  imports: [CategoryFields, DoneButton, FrameEnd, FrameTitle, IonContent],
  providers: [FormSaving, ProductSetupPlace, ScreenWork],
  template: `
    <ng-container *frameTitle>Add New Category</ng-container>
    <done-button *frameEnd (done)="addNewCategory()" />
    <ion-content>
      <div class="column">
        <p>
          This will be a new {{ place.productType }} category in {{ place.params['parentName'] }}.
        </p>
        <category-fields [(draft)]="draft" [showsMissing]="form.showsMissing()" />
      </div>
    </ion-content>
  `,
  styleUrl: '../setup-form.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewCategorySetupCtrl {
  private readonly client = inject(ProductCategoriesClient);
  private readonly path = inject(ProductCategoryPath);

  protected readonly form = inject(FormSaving);
  protected readonly place = inject(ProductSetupPlace);
  /**
   * The label reads place while the fields are being initialised, so place has to stay declared
   * above. The siblings are passed as a function, so they are fetched when asked for and not when
   * the form opens.
   */
  private readonly adding = new AddOnce<Pick<CategoryDraft, 'description'>, ProductCategory>(
    `product category below ${this.place.params['parentId']} of ${this.place.treeId}`,
    () => this.siblings(),
  );
  protected readonly draft = signal<CategoryDraft>({ description: '', code: '' });

  constructor() {
    askAboutChanges(() => this.draft());
  }

  protected async addNewCategory(): Promise<void> {
    // Taken once: typing replaces the signal's object, so what was checked here is also what gets
    // sent.
    const draft = this.draft();
    if (!isComplete(draft)) return this.form.sayMissing(TITLE);
    await this.form.save(
      TITLE,
      () => this.add(draft),
      () => this.place.openCategories(),
    );
  }

  private async add(draft: CategoryDraft): Promise<void> {
    const { companyId, treeId } = this.place;
    // The ids come from the path where it knows them, because the params hold text; placeIn falls
    // back to the params' ids for another tree or an unknown parent.
    const category = { ...this.path.placeIn(treeId, this.place.params['parentId']), companyId };
    const send = async (listed: ProductCategory | null) => {
      if (!listed) return this.client.create({ ...category, ...draft });
      // The stored category is read again so that the update carries its other fields too. The
      // draft is spread last and wins: stored code 'A1' with draft code 'B2' sends 'B2'.
      const stored = await this.client.get(listed.id);
      return stored && this.client.update(listed.id, { ...stored, ...draft });
    };
    await this.adding.add({ description: draft.description }, send, draft);
  }

  private siblings(): Promise<ProductCategory[]> {
    const { parentId } = this.place.params;
    return this.client.find(this.place.treeId, parentId === TOP_ID ? {} : { parent: parentId });
  }
}
