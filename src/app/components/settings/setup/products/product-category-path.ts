import { computed, inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import { forgetWithPerson } from '../../../../../common/http/default-headers';
import type {
  CategorySetUp,
  ProductCategory,
} from '../../../../../common/inventory/product-categories.service';
import { idAs } from '../../../../../common/record-json';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { pathBackTo, pathInto } from '../root-category';

/** Where the person stands in a tree of categories: wherever they go meanwhile, they find the same level again. */
@Injectable({ providedIn: 'root' })
export class ProductCategoryPath {
  private tree: { id: string } | null = null;
  /** Empty at the top of the tree; else it begins with "All Categories". */
  readonly prodCategoryPathList = signal<readonly ProductCategory[]>([]);
  readonly level = computed(() => this.prodCategoryPathList().at(-1) ?? null);

  constructor() {
    forgetWithPerson(() => this.enter(null));
  }

  /** Another tree begins at its top. */
  enter(tree: { id: string } | null): void {
    if (tree?.id === this.tree?.id) return;
    this.tree = tree;
    this.prodCategoryPathList.set([]);
  }

  walkInto(category: ProductCategory): void {
    const { description } = category;
    const entry = { ...idAs('id', category), description };
    this.prodCategoryPathList.update((path) => pathInto(path, entry));
  }

  goBackTo(entry: ProductCategory): void {
    this.prodCategoryPathList.update((path) => pathBackTo(path, entry));
  }

  /** Where a new category belongs, with the ids in the form in which they came: the screens hand on their text. */
  placeIn(treeId: string, parentId: string): Pick<CategorySetUp, 'treeId' | 'parentCategoryId'> {
    const tree = this.tree?.id === treeId ? this.tree : { id: treeId };
    const parent = this.prodCategoryPathList().find(({ id }) => id === parentId);
    return {
      ...idAs('treeId', tree),
      ...idAs('parentCategoryId', parent ?? { id: parentId }),
    };
  }
}

/** The outlet, tree and product type that the screens of the product set-up hand to each other. */
@Injectable()
export class ProductSetupPlace {
  private readonly states = inject(StateService);
  readonly params = inject(CURRENT_SCREEN).params as Readonly<Record<string, string>>;
  readonly companyId = this.params['companyId'];
  readonly treeId = this.params['treeId'];
  readonly productType = this.params['productType'];

  open(state: string, params: Record<string, string>): void {
    void this.states.go(state, { ...this.shared, ...params });
  }

  /** In place of the form that has done its work. */
  openCategories(): Promise<unknown> {
    return this.states.go('tab.productCategorySetup', this.shared, { location: 'replace' });
  }

  private get shared(): Record<string, string> {
    const { companyId, treeId, productType } = this;
    return { companyId, treeId, productType };
  }
}
