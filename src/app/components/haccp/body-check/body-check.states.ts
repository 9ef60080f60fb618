import type { ScreenState } from '../../../core/navigation/screen-state';

export const bodyCheckStates: ScreenState[] = [
  {
    name: 'tab.haccpBodyCheckList',
    url: '/haccp-body-check-list',
    title: 'Body Temp Checks',
    root: true,
    screen: () => import('./body-check-list.ctrl').then((m) => m.HaccpBodyCheckListCtrl),
  },
  {
    name: 'tab.haccpBodyCheck',
    url: '/haccp-body-check',
    title: 'New Body Temp Check',
    keep: false,
    params: { prevCheck: null },
    screen: () => import('./body-check-edit.ctrl').then((m) => m.HaccpBodyCheckEditCtrl),
  },
  {
    name: 'tab.haccpBodyCheckHistory',
    url: '/haccp-body-check-history',
    title: 'Body Temp Check History',
    keep: false,
    params: { employeeId: null, employeeName: null },
    screen: () => import('./body-check-history.ctrl').then((m) => m.HaccpBodyCheckHistoryCtrl),
  },
];
