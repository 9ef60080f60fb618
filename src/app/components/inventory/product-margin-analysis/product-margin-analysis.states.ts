/*
 * Declares the state of the product margin analysis, whose controller is imported only when its
 * screen function is called.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const productMarginAnalysisStates: ScreenState[] = [
  {
    name: 'tab.productMarginAnalysis',
    url: '/product-margin-analysis',
    title: 'Product Margin Analysis',
    root: true,
    keep: false,
    screen: () => import('./product-margin-analysis.ctrl').then((m) => m.ProductMarginAnalysisCtrl),
  },
];
