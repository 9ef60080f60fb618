/*
 * Declares the recipe search and the recipe method as screen states; each component is imported
 * when its screen function is called, not at startup.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const recipeStates: ScreenState[] = [
  {
    name: 'tab.recipes-search',
    url: '/recipes-search',
    title: 'Recipes',
    root: true,
    keep: false,
    screen: () => import('./recipes-search.ctrl').then((m) => m.RecipesSearchController),
  },
  {
    name: 'tab.recipe-method',
    url: '/recipe-method',
    keep: false,
    screen: () => import('./recipe-method.ctrl').then((m) => m.RecipeMethodController),
  },
];
