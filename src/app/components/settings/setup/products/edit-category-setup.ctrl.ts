/*
 * Loads one category, lets its name and code be edited, and sends the changed record back. The
 * loaded record and the draft are kept apart: load() copies the two texts into the draft, the
 * fields edit the draft, and saving lays it over the record. Until a record is there, the fields
 * are hidden and the done button is disabled. A successful save is followed by the list of
 * categories.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import {
  type CategorySetUp,
  ProductCategoriesClient,
} from '../../../../../common/inventory/product-categories.service';
import { onlyFields } from '../../../../../common/record-json';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { DoneButton } from '../../done-button';
import { FormSaving } from '../form-saving';
import { type CategoryDraft, CategoryFields, isComplete } from './category-fields';
import { ProductSetupPlace } from './product-category-path';

const TITLE = 'Error Updating Category';
/**
 * The fields that go back to the service; whatever else the loaded record holds is dropped by
 * onlyFields. A field that the service must get on an update has to be named here.
 */
const SENT = [
  ...(['id', 'treeId', 'description', 'parentCategoryId'] as const),
  ...(['code', 'companyId', 'path'] as const),
];

@Component({
  selector: 'edit-category-setup',
  imports: [CategoryFields, DoneButton, FrameEnd, FrameTitle, IonContent, LoadState],
  providers: [FormSaving, ProductSetupPlace, ScreenWork],
  template: `
    <ng-container *frameTitle>Edit Category {{ place.params['categoryTitle'] }}</ng-container>
    <done-button *frameEnd [disabled]="!category.record()" (done)="saveCategoryDetails()" />
    <ion-content>
      <div class="column">
        <load-state onlyFailure what="The category" [of]="category" (again)="load()" />
        @if (category.record()) {
          <category-fields [(draft)]="draft" [showsMissing]="form.showsMissing()" />
        }
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CategoryDetailSetupCtrl implements ScreenMoments {
  private readonly client = inject(ProductCategoriesClient);
  private readonly work = inject(ScreenWork);

  protected readonly form = inject(FormSaving);
  protected readonly place = inject(ProductSetupPlace);
  protected readonly category = new LoadedRecord<CategorySetUp>();
  protected readonly draft = signal<CategoryDraft>({ description: '', code: '' });

  constructor() {
    // Before the record has arrived there is no draft to ask about, so the empty start values do
    // not count as somebody's input.
    askAboutChanges(() => this.category.record() && this.draft());
  }

  beforeEnter(): void {
    void this.load();
  }

  /**
   * Runs on entry and again from the failure notice's button.
   */
  protected async load(): Promise<void> {
    const { categoryId } = this.place.params;
    await this.work.read(() => this.category.load(categoryId, () => this.client.get(categoryId)));
    // Read after the wait, because the record is filled by the load. Without a record both texts
    // become empty, which is not seen, since the fields are then hidden.
    const { description, code } = this.category.record() ?? {};
    this.draft.set({ description: description ?? '', code: code ?? '' });
  }

  protected async saveCategoryDetails(): Promise<void> {
    const stored = this.category.record();
    const draft = this.draft();
    // Repeats the button's condition for the type as well: below this line the record is known to
    // exist.
    if (!stored) return;
    if (!isComplete(draft)) return this.form.sayMissing(TITLE);
    // The draft comes second and so replaces the stored texts: { description: 'Drinks', code: 'D1'
    // } with the draft code 'D2' gives 'Drinks' and 'D2', while id, treeId, parentCategoryId,
    // companyId and path stay as loaded.
    const category = onlyFields({ ...stored, ...draft }, SENT);
    await this.form.save(
      TITLE,
      () => this.client.update(this.place.params['categoryId'], category),
      () => this.place.openCategories(),
    );
  }
}
