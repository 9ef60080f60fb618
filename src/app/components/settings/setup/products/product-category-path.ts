import { computed, inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import { forgetWithPerson } from '../../../../../common/http/default-headers';
import type { ProductCategory } from '../../../../../common/inventory/product-categories.service';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { pathBackTo, pathInto } from '../root-category';

/** Where the person stands in a tree of categories: wherever they go meanwhile, they find the same level again. */
@Injectable({ providedIn: 'root' })
export class ProductCategoryPath {
  private treeId: string | null = null;
  /** Empty at the top of the tree; else it begins with "All Categories". */
  readonly prodCategoryPathList = signal<readonly ProductCategory[]>([]);
  readonly level = computed(() => this.prodCategoryPathList().at(-1) ?? null);

  constructor() {
    forgetWithPerson(() => this.enter(null));
  }

  /** Another tree begins at its top. */
  enter(treeId: string | null): void {
    if (treeId === this.treeId) return;
    this.treeId = treeId;
    this.prodCategoryPathList.set([]);
  }

  walkInto({ id, description }: ProductCategory): void {
    this.prodCategoryPathList.update((path) => pathInto(path, { id, description }));
  }

  goBackTo(entry: ProductCategory): void {
    this.prodCategoryPathList.update((path) => pathBackTo(path, entry));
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
  openCategories(): void {
    void this.states.go('tab.productCategorySetup', this.shared, { location: 'replace' });
  }

  private get shared(): Record<string, string> {
    const { companyId, treeId, productType } = this;
    return { companyId, treeId, productType };
  }
}
