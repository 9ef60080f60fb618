import type { ScreenLoader, ScreenState } from '../../core/navigation/screen-state';

const signIn: ScreenLoader = () => import('./sign-in.ctrl').then((m) => m.LoginController);

/** The screens before and beside the frame: signing in and the device PIN. */
export const authorizationStates: ScreenState[] = [
  { name: 'signin', url: '/login', title: 'Login', keep: false, screen: signIn },
  {
    name: 'enterPIN',
    url: '/enterPIN',
    title: 'Edit Pin',
    keep: false,
    screen: () => import('./enter-pin.ctrl').then((m) => m.EnterPinCtrl),
  },
  {
    name: 'createPIN',
    url: '/createPIN',
    title: 'Create Pin',
    keep: false,
    screen: () => import('./create-pin.ctrl').then((m) => m.CreatePinCtrl),
  },
  {
    name: 'confirmPIN',
    url: '/confirmPIN',
    title: 'Confirm Pin',
    keep: false,
    screen: () => import('./confirm-pin.ctrl').then((m) => m.ConfirmPinCtrl),
  },
  { name: 'sso', url: '/sso?token&path&state', keep: false, screen: signIn },
];
