import type { ScreenState } from '../../../core/navigation/screen-state';

export const financialHomeStates: ScreenState[] = [
  {
    name: 'tab.financial',
    url: '/financial',
    root: true,
    keep: false,
    screen: () => import('./financial.ctrl').then((m) => m.FinancialCtrl),
  },
];
