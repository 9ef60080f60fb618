import type { ProductCategory } from '../../../../common/inventory/product-categories.service';

type Path = readonly ProductCategory[];

/** Stands at the head of every path through a tree of categories. */
const ROOT_CATEGORY: ProductCategory = { id: 'allcategories', description: 'All Categories' };

export function pathInto(path: Path, category: ProductCategory): Path {
  return [...(path.length ? path : [ROOT_CATEGORY]), category];
}

/** Empty at the root. */
export function pathBackTo(path: Path, { id }: ProductCategory): Path {
  if (id === ROOT_CATEGORY.id) return [];
  return path.slice(0, path.findIndex((entry) => entry.id === id) + 1);
}
