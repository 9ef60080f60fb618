import type { RecipeBookEntry } from '../../../../common/recipes/recipe-book.service';

/** The book in use for outlets that make the product their own way, or for all others. Neither stands in for the other. */
export function currentRecipeBook(
  entries: readonly RecipeBookEntry[],
  outletVariant: string | null,
): RecipeBookEntry['recipeBook'] | null {
  const current = entries.find(
    ({ recipeBook: { status, variant } }) =>
      status === 'Current' && variantIn(variant?.id) === outletVariant,
  );
  return current?.recipeBook ?? null;
}

/** Null for none: an empty one, or 0. */
export function variantIn(value: unknown): string | null {
  const variant = String(value ?? '').trim();
  return variant === '' || variant === '0' ? null : variant;
}
