import type { ScreenState } from '../../../core/navigation/screen-state';

export const endOfNightStates: ScreenState[] = [
  {
    name: 'tab.eon-add',
    url: '/eon-add',
    title: 'End Of Night',
    root: true,
    keep: false,
    screen: () => import('./eon-add.ctrl').then((m) => m.EONAddController),
  },
  {
    name: 'tab.eon',
    url: '/eon/:companyId/:date/:closingTime/:type?department',
    title: 'End Of Night',
    keep: false,
    screen: () => import('./eon.ctrl').then((m) => m.EONController),
  },
];
