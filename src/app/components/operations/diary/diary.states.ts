import type { ScreenState } from '../../../core/navigation/screen-state';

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
    url: '/operations/request-tracker/manager-diary/entry',
    keep: false,
    screen: () => import('./manager-diary-entry.ctrl').then((m) => m.ManagerDiaryEntryCtrl),
  },
];
