import type { ScreenState } from '../../../core/navigation/screen-state';

export const haccpTaskStates: ScreenState[] = [
  {
    name: 'tab.haccpTaskList',
    url: '/haccp-task-list',
    title: 'HACCP Tasks',
    root: true,
    keep: false,
    screen: () => import('./task-list.ctrl').then((m) => m.HACCPTaskController),
  },
  {
    name: 'tab.haccpTaskList-items',
    url: '/haccp-task-items/:taskId/:selectedCompanyId/:selectedDate',
    title: 'HACCP Task Items',
    keep: false,
    screen: () => import('./task-items.ctrl').then((m) => m.ChecklistSubtasksController),
  },
];
