/*
 * Routes the list of days and the page of one day, whose corporate and day are part of the
 * address.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const logStates: ScreenState[] = [
  {
    name: 'tab.logs',
    url: '/logs',
    title: 'Logs',
    screen: () => import('./logs.ctrl').then((m) => m.LogsController),
  },
  {
    name: 'tab.log',
    url: '/logs/:corporateId/:day',
    title: 'Log Details',
    screen: () => import('./log.ctrl').then((m) => m.LogController),
  },
];
