/*
 * Lists the routes of the clocking screens, each loading its component on entry. Those that carry
 * a person's id in the address first pass through onlyLetIn, which may send the visitor elsewhere.
 */
import type { ScreenState } from '../../core/navigation/screen-state';

/**
 * The router awaits the answer before entering the state, and a target returned by insteadOf
 * replaces it. ClockAccess is imported here on demand and taken from the transition's injector.
 */
const onlyLetIn: ScreenState['redirectTo'] = async (transition) => {
  const { ClockAccess } = await import('../../domain/clocking/clock-access');
  const access = transition.injector().get<InstanceType<typeof ClockAccess>>(ClockAccess);
  return access.insteadOf(transition);
};

/** What staff do at the shared tablet, once a PIN has shown who they are. */
export const clockingStates: ScreenState[] = [
  {
    name: 'clockIn',
    url: '/clockIn/:id',
    title: 'Clock In',
    keep: false,
    redirectTo: onlyLetIn,
    screen: () => import('./clock-in.ctrl').then((m) => m.ClockInCtrl),
  },
  {
    name: 'clockInConfirmation',
    url: '/clockInConfirmation/:id',
    title: 'Clock In Confirmation',
    keep: false,
    redirectTo: onlyLetIn,
    screen: () => import('./clock-in-confirmation.ctrl').then((m) => m.ClockInConfirmationCtrl),
  },
  {
    name: 'shiftsHours',
    url: '/print/:stateName/:id',
    title: 'Clock In - Shift Hours',
    keep: false,
    redirectTo: onlyLetIn,
    screen: () => import('./shifts-hours.ctrl').then((m) => m.ShiftsHoursCtrl),
  },
  {
    name: 'clockOutForBreakType',
    url: '/clockOutForBreakType/:id',
    title: 'Clock In - Clock Out For Break Type',
    keep: false,
    redirectTo: onlyLetIn,
    screen: () => import('./break-type.ctrl').then((m) => m.BreakTypeCtrl),
  },
  {
    name: 'declareTips',
    url: '/declareTips/:src',
    keep: false,
    params: { clockedSection: null },
    // This state has no onlyLetIn. clockedSection is not part of the address, so it is null unless
    // the caller hands it over.
    screen: () => import('./declare-tips.ctrl').then((m) => m.DeclareTipsController),
  },
];
