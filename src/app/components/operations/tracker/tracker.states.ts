/*
 * Declares the list of cases and its entry screen, whose controllers are imported on demand. The
 * entry's redirect is built by onlyWithEntry from the hand-over service and the name of the list's
 * state.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';
import { onlyWithEntry } from '../entry-hand-over';
import { TrackerDataService } from './tracker-data.service';

export const trackerStates: ScreenState[] = [
  {
    name: 'tab.requestTracker',
    url: '/operations/request-tracker/tracker',
    root: true,
    keep: false,
    screen: () => import('./request-tracker.ctrl').then((m) => m.RequestTrackerController),
  },
  {
    name: 'tab.requestTrackerEntry',
    url: '/operations/request-tracker/tracker/entry?id',
    keep: false,
    redirectTo: onlyWithEntry(TrackerDataService, 'tab.requestTracker'),
    screen: () =>
      import('./request-tracker-entry.ctrl').then((m) => m.RequestTrackerEntryController),
  },
];
