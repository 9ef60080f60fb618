import type { ScreenState } from '../../core/navigation/screen-state';

export const mainStates: ScreenState[] = [
  {
    name: 'tab',
    url: '/tab',
    abstract: true,
    keep: false,
    screen: () => import('./main.ctrl').then((m) => m.MainController),
  },
  {
    name: 'tab.home',
    url: '/home',
    title: 'Home',
    root: true,
    keep: false,
    screen: () => import('./home.ctrl').then((m) => m.HomeCtrl),
  },
  {
    name: 'oops',
    url: '/oops',
    title: 'Oops',
    keep: false,
    screen: () => import('./oops.ctrl').then((m) => m.OopsController),
  },
];
