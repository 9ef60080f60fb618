/*
 * Routes the password screen and imports its code only when `screen` is called for it.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const changePasswordStates: ScreenState[] = [
  {
    name: 'tab.changePassword',
    url: '/changePassword',
    title: 'Change Password',
    keep: false,
    screen: () => import('./change-password.ctrl').then((m) => m.ChangePasswordCtrl),
  },
];
