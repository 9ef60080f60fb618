import type { ScreenState } from '../../../core/navigation/screen-state';
import { onlyWithEntry } from '../entry-hand-over';
import { ManagerDiaryDataService } from './manager-diary-data.service';

export const diaryStates: ScreenState[] = [
  {
    name: 'tab.managerDiary',
    url: '/operations/request-tracker/manager-diary',
    root: true,
    keep: false,
    screen: () => import('./manager-diary.ctrl').then((m) => m.ManagerDiaryCtrl),
  },
  {
    name: 'tab.managerDiaryEntry',
    url: '/operations/request-tracker/manager-diary/entry?id',
    keep: false,
    redirectTo: onlyWithEntry(ManagerDiaryDataService, 'tab.managerDiary'),
    screen: () => import('./manager-diary-entry.ctrl').then((m) => m.ManagerDiaryEntryCtrl),
  },
];
