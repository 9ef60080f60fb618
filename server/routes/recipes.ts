import type { RecipeRecord } from '../sample/recipes';
import { Refusal, type Call, type Service } from '../service';

/** How the kitchens make their products. */
export function recipeRoutes(service: Service): void {
  service.get('recipes/product/:productId/books', (call) =>
    recipesOf(call, call.param('productId')).map(({ id, status }) => ({
      recipeBook: { id, status, description: status === 'Current' ? 'This season' : 'Last season' },
    })),
  );

  service.get('recipes/book/:bookId/components', (call) => {
    const recipe = call.world.recipes.find(({ id }) => id === call.param('bookId'));
    if (!recipe) throw new Refusal(404, 'There is no such recipe book.');
    recipesOf(call, recipe.productId); // refuses those of other corporates
    return recipe.components;
  });
}

export function recipesOf(call: Call, productId: string): RecipeRecord[] {
  const { corporateId } = call.world.homeOf(call.person);
  const product = call.world.labels.products.find(({ id }) => id === productId);
  if (product?.corporateId !== corporateId) throw new Refusal(404, 'There is no such product.');
  return call.world.recipes.filter((recipe) => recipe.productId === productId);
}
