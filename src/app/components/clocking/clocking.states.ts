import type { ScreenState } from '../../core/navigation/screen-state';

/** What staff do at the shared tablet, once a PIN has shown who they are. */
export const clockingStates: ScreenState[] = [
  {
    name: 'clockIn',
    url: '/clockIn/:id',
    title: 'Clock In',
    keep: false,
    screen: () => import('./clock-in.ctrl').then((m) => m.ClockInCtrl),
  },
  {
    name: 'clockInConfirmation',
    url: '/clockInConfirmation/:id',
    title: 'Clock In Confirmation',
    keep: false,
    screen: () => import('./clock-in-confirmation.ctrl').then((m) => m.ClockInConfirmationCtrl),
  },
  {
    name: 'shiftsHours',
    url: '/print/:stateName/:id',
    title: 'Clock In - Shift Hours',
    keep: false,
    screen: () => import('./shifts-hours.ctrl').then((m) => m.ShiftsHoursCtrl),
  },
  {
    name: 'clockOutForBreakType',
    url: '/clockOutForBreakType/:id',
    title: 'Clock In - Clock Out For Break Type',
    keep: false,
    screen: () => import('./break-type.ctrl').then((m) => m.BreakTypeCtrl),
  },
  {
    name: 'declareTips',
    url: '/declareTips/:src',
    keep: false,
    params: { clockedSection: null },
    screen: () => import('./declare-tips.ctrl').then((m) => m.DeclareTipsController),
  },
];
