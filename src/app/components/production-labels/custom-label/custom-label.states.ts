/*
 * Declares one route, whose screen is fetched by a dynamic import when the route asks for it.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const customLabelStates: ScreenState[] = [
  {
    name: 'tab.productionPrintingCustomLabels',
    url: '/production/printing/categories/new',
    title: 'Label Printing - Categories',
    // The form begins with the present time.
    keep: false,
    screen: () => import('./custom-label.ctrl').then((m) => m.CustomLabelPrintingCtrl),
  },
];
