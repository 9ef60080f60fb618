/*
 * Answers which recipe books a product has, what a book contains and which products a corporate's
 * kitchens and outlets have. Requests by book go through recipeOf, which passes the book's product
 * on to recipesOf, so books and products share one access check in productOf.
 */
import type { RecipeRecord } from '../sample/recipes';
import { productOf } from './products';
import { Refusal, type Call, type Service } from '../service';

/** How the kitchens make their products. */
export function recipeRoutes(service: Service): void {
  service.get('recipes/product/:productId/books', (call) =>
    recipesOf(call, call.param('productId')).map(({ id, status, description, variantId }) => ({
      recipeBook: { id, status, description, ...(variantId && { variant: { id: variantId } }) },
    })),
  );

  service.get('recipes/book/:bookId/method', (call) => ({
    recipeMethodHtml: recipeOf(call).method,
  }));

  // What kitchens make and outlets sell.
  service.get('inventory/v2/products', (call) => {
    const { corporateId } = call.world.homeOf(call.person);
    const wanted = call.query('description').trim().toLowerCase();
    // With no product type in the list nothing passes the filter below, so the answer is empty.
    const types = call.queries('productType');
    // Labels stand before dishes, so a label product wins over a dish of the same name. The Map
    // keeps the last entry set for a name, hence the reversal: A1, B, A2 becomes A2, B, A1, the
    // Map holds A1 and B, and reversing back gives B, A1.
    const found = [...call.world.labels.products, ...call.world.dishes]
      .filter((product) => product.corporateId === corporateId)
      .filter(({ productType }) => types.includes(productType))
      .filter(({ description }) => description.toLowerCase().includes(wanted))
      .map(({ id, description, productType }) => ({ id, description, productType }));
    // Outlets have products of the same name.
    return [...new Map(found.reverse().map((its) => [its.description, its])).values()].reverse();
  });

  service.get('recipes/book/:bookId/components', (call) => recipeOf(call).components);
}

function recipeOf(call: Call): RecipeRecord {
  const recipe = call.world.recipes.find(({ id }) => id === call.param('bookId'));
  if (!recipe) throw new Refusal(404, 'There is no such recipe book.');
  recipesOf(call, recipe.productId); // refuses those of other corporates
  return recipe;
}

export function recipesOf(call: Call, productId: string): RecipeRecord[] {
  productOf(call, productId); // refuses those of other corporates
  return call.world.recipes.filter((recipe) => recipe.productId === productId);
}
