import type { ScreenState } from '../../../core/navigation/screen-state';

export const liveSalesStates: ScreenState[] = [
  {
    name: 'tab.live-sales',
    url: '/live-sales',
    title: 'Live Sales',
    root: true,
    screen: () => import('./live-sales.ctrl').then((m) => m.LiveSalesCtrl),
  },
];
