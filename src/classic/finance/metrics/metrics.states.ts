/*
 * Registers the metrics tab as a screen whose code is imported only when it is asked for.
 */
import type { ScreenState } from '../../../app/core/navigation/screen-state';

export const metricsStates: ScreenState[] = [
  {
    name: 'tab.metrics',
    url: '/metrics',
    keep: false,
    screen: () => import('./metrics.ctrl').then((m) => m.MetricsCtrl),
  },
];
