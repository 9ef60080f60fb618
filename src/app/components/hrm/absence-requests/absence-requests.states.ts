/*
 * Describes the route to the absence requests of a company; the screen's code is imported only
 * when `screen` is called.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';
import { onlyWithOutlet } from '../only-with-outlet';

export const absenceRequestStates: ScreenState[] = [
  {
    name: 'tab.absenceRequests',
    url: '/absenceRequests/:companyId',
    title: 'Absence Requests',
    keep: false,
    redirectTo: onlyWithOutlet,
    screen: () => import('./absence-requests.ctrl').then((m) => m.AbsenceRequestsCtrl),
  },
];
