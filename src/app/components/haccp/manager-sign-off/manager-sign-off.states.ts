import type { ScreenState } from '../../../core/navigation/screen-state';

const lists = { equipData: null, foodData: null, taskData: null };

export const managerSignOffStates: ScreenState[] = [
  {
    name: 'tab.haccpMngCheckSignOff',
    url: '/haccp-check-signoff',
    title: 'Manager Sign-Off',
    root: true,
    keep: false,
    params: { tab: 1, ...lists },
    screen: () => import('./haccp-sign-off.ctrl').then((m) => m.HACCPMngerSignOffCtrl),
  },
  {
    name: 'tab.haccpMngCheckSignOffHistories',
    url: '/haccp-check-signoff-histories',
    title: 'Manager Sign-Off History',
    keep: false,
    params: { type: null, item: null, ...lists },
    screen: () =>
      import('./haccp-sign-off-history.ctrl').then((m) => m.HACCPMngerSignOffHistoryCtrl),
  },
];
