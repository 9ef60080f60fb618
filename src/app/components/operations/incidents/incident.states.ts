import type { ScreenState } from '../../../core/navigation/screen-state';
import { onlyWithEntry } from '../entry-hand-over';
import { IncidentLogDataService } from './incident-log-data.service';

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
    url: '/operations/request-tracker/incident-log-book/entry?id',
    keep: false,
    redirectTo: onlyWithEntry(IncidentLogDataService, 'tab.incidentLog'),
    screen: () => import('./incident-log-entry.ctrl').then((m) => m.IncidentLogEntryCtrl),
  },
];
