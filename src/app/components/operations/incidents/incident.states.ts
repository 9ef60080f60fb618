import type { ScreenState } from '../../../core/navigation/screen-state';

export const incidentStates: ScreenState[] = [
  {
    name: 'tab.incidentLog',
    url: '/operations/request-tracker/incident-log-book',
    root: true,
    keep: false,
    screen: () => import('./incident-log.ctrl').then((m) => m.IncidentLogCtrl),
  },
  {
    name: 'tab.incidentLogEntry',
    url: '/operations/request-tracker/incident-log-book/entry',
    keep: false,
    screen: () => import('./incident-log-entry.ctrl').then((m) => m.IncidentLogEntryCtrl),
  },
];
