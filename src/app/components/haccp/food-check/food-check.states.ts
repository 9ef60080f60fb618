import type { ScreenState } from '../../../core/navigation/screen-state';

export const foodCheckStates: ScreenState[] = [
  {
    name: 'tab.haccpFoodCheckList',
    url: '/haccp-foodcheck-list',
    title: 'Food Checks',
    root: true,
    screen: () => import('./food-check-list.ctrl').then((m) => m.HACCPFoodCheckListCtrl),
  },
  {
    name: 'tab.haccpNewFoodCheck',
    url: '/haccp-new-foodcheck',
    title: 'New Food Check',
    keep: false,
    params: { prevCheck: null },
    screen: () => import('./food-check-edit.ctrl').then((m) => m.HACCPFoodCheckEditCtrl),
  },
  {
    name: 'tab.haccpFoodCheckHistory',
    url: '/haccp-foodcheck-history',
    title: 'Food Check History',
    keep: false,
    params: {
      foodTypeId: null,
      foodTypeName: null,
      foodTypeBatch: null,
      localFoodRecordId: null,
    },
    // Without a record, as after a reload, there is nothing to show.
    redirectTo: (transition) =>
      transition.params()['localFoodRecordId'] ? undefined : 'tab.haccpFoodCheckList',
    screen: () => import('./food-check-history.ctrl').then((m) => m.HACCPFoodCheckHistoryCtrl),
  },
];
