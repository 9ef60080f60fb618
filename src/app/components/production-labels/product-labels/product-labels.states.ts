/*
 * Declares the route of the label printing screen; its code is imported only once `screen` is
 * called.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const productLabelStates: ScreenState[] = [
  {
    name: 'tab.productionPrintingProducts',
    url: '/production/printing/products/:categoryId',
    title: 'Label Printing - Products',
    keep: false,
    params: { categoryName: null },
    screen: () => import('./product-labels.ctrl').then((m) => m.ProductionPrintingProductsCtrl),
  },
];
