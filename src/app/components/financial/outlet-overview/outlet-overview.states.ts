import type { ScreenState } from '../../../core/navigation/screen-state';
import type { OutletDay } from '../outlet-day';

/** What is missing after a reload, and for the next person, has to be chosen on the screen before. */
function onlyWith(
  isThere: (day: OutletDay) => boolean,
  otherwise = 'tab.live-sales',
): ScreenState['redirectTo'] {
  return async (transition) => {
    const { OutletDay } = await import('../outlet-day');
    return isThere(transition.injector().get<OutletDay>(OutletDay)) ? undefined : otherwise;
  };
}

const onlyWithDay = onlyWith((day) => !!day.companyId());

/** An outlet's day, opened from live sales. Its outlet and date are those of `OutletDay`, not of the address. */
export const outletOverviewStates: ScreenState[] = [
  {
    name: 'tab.outletOverview',
    url: '/overview',
    title: 'Sale vs Labor',
    keep: false,
    redirectTo: onlyWithDay,
    screen: () =>
      import('./overview/outlet-day-overview.ctrl').then((m) => m.OutletDayOverviewCtrl),
  },
  {
    name: 'tab.outletHourly',
    url: '/overview/hourly',
    title: 'Sale vs Labor',
    keep: false,
    redirectTo: onlyWithDay,
    screen: () => import('./hourly/outlet-hourly.ctrl').then((m) => m.OutletHourlyCtrl),
  },
  {
    name: 'tab.outletStaff',
    url: '/overview/staff',
    title: 'Staff',
    keep: false,
    redirectTo: onlyWithDay,
    screen: () => import('./staff/outlet-staff.ctrl').then((m) => m.OutletStaffCtrl),
  },
  {
    name: 'tab.outletDiscounts',
    url: '/overview/discounts',
    title: 'Discounts',
    keep: false,
    redirectTo: onlyWithDay,
    screen: () => import('./discounts/outlet-discounts.ctrl').then((m) => m.OutletDiscountsCtrl),
  },
  {
    name: 'tab.outletChecks',
    url: '/overview/checks',
    title: 'Checks',
    keep: false,
    redirectTo: onlyWithDay,
    screen: () => import('./checks/outlet-checks.ctrl').then((m) => m.OutletChecksCtrl),
  },
  {
    name: 'tab.outletCheckDetail',
    url: '/overview/outletCheckDetail',
    title: 'Check Detail',
    keep: false,
    redirectTo: onlyWith((day) => !!day.check(), 'tab.outletChecks'),
    screen: () => import('./checks/outlet-check-detail.ctrl').then((m) => m.OutletCheckDetailCtrl),
  },
  {
    name: 'tab.outletCategoryDetail',
    url: '/overview/outletCategoryDetail',
    title: 'Sales Category',
    keep: false,
    redirectTo: onlyWith((day) => !!day.category(), 'tab.outletSales'),
    screen: () =>
      import('./categories/outlet-category-detail.ctrl').then((m) => m.OutletCategoryDetailCtrl),
  },
  {
    name: 'tab.outletSales',
    url: '/overview/sales',
    title: 'Sales',
    keep: false,
    redirectTo: onlyWithDay,
    screen: () => import('./categories/outlet-sales.ctrl').then((m) => m.OutletSalesCtrl),
  },
];
