/*
 * Declares the categories screen as a root state, with its controller imported on demand.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const labelCategoryStates: ScreenState[] = [
  {
    name: 'tab.productionPrintingCategories',
    url: '/production/printing/categories',
    title: 'Label Printing - Categories',
    root: true,
    keep: false,
    screen: () => import('./label-categories.ctrl').then((m) => m.ProductionPrintingCategoriesCtrl),
  },
];
