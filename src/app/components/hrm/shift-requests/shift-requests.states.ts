/*
 * Declares the two screens for requests, both bound to a company in their address and both passing
 * `onlyWithOutlet` first.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';
import { onlyWithOutlet } from '../only-with-outlet';

export const shiftRequestStates: ScreenState[] = [
  {
    name: 'tab.pendingRequests',
    url: '/pendingRequests/:companyId',
    title: 'Requests',
    keep: false,
    redirectTo: onlyWithOutlet,
    // The screen's code is loaded on first use, not with this list.
    screen: () => import('./pending-requests.ctrl').then((m) => m.PendingRequestsCtrl),
  },
  {
    name: 'tab.assignOpenShift',
    url: '/assignOpenShift/:companyId',
    title: 'Assign Openshift',
    keep: false,
    redirectTo: onlyWithOutlet,
    screen: () => import('./assign-open-shift.ctrl').then((m) => m.AssignOpenShiftCtrl),
  },
];
