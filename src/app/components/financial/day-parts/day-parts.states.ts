import type { ScreenState } from '../../../core/navigation/screen-state';

/** Nothing in the app leads to the breakdown; links and menu entries of the service may. */
export const dayPartStates: ScreenState[] = [
  {
    name: 'tab.dayPartBreakdown',
    url: '/live-sales/:id/:date',
    title: 'Day Part Breakdown',
    keep: false,
    screen: () => import('./day-part-breakdown.ctrl').then((m) => m.LiveSalesDetailCtrl),
  },
  {
    name: 'tab.dayPartBreakdownDetail',
    url: '/live-sales/:companyId/:date/:id',
    title: 'Day Part Breakdown Details',
    keep: false,
    screen: () => import('./day-part-detail.ctrl').then((m) => m.DayPartDetailCtrl),
  },
];
