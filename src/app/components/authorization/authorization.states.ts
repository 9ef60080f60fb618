import type { ScreenState } from '../../core/navigation/screen-state';
import { signIn, signInState } from './sign-in.state';
import type { SsoService } from './sso.service';

export const ssoState: ScreenState = {
  name: 'sso',
  url: '/sso?token&path&state',
  keep: false,
  screen: signIn,
  redirectTo: async (transition) => {
    const sso = await import('./sso.service');
    return transition.injector().get<SsoService>(sso.SsoService).follow(transition);
  },
};

/** The screens before and beside the frame: signing in and the device PIN. */
export const authorizationStates: ScreenState[] = [
  {
    name: 'signup',
    url: '/signup',
    title: 'Signup',
    abstract: true,
    keep: false,
    screen: () => import('./sign-up.ctrl').then((m) => m.SignupController),
  },
  // The three steps share the address, which opens the first of them.
  {
    name: 'signup.profile',
    url: '',
    keep: false,
    screen: () => import('./sign-up-profile.ctrl').then((m) => m.SignUpProfile),
  },
  {
    name: 'signup.company',
    url: '',
    title: 'Sigup - Company',
    keep: false,
    screen: () => import('./sign-up-company.ctrl').then((m) => m.SignUpCompany),
  },
  {
    name: 'signup.login',
    url: '',
    title: 'Sigup - Login',
    keep: false,
    screen: () => import('./sign-up-login.ctrl').then((m) => m.SignUpLogin),
  },
  signInState,
  {
    name: 'resetPassword',
    url: '/resetPassword',
    title: 'Reset password',
    keep: false,
    screen: () => import('./reset-password.ctrl').then((m) => m.ResetPasswordController),
  },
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
  {
    name: 'lockScreen',
    url: '/lockScreen',
    title: 'Lock Screen',
    keep: false,
    screen: () => import('./lock-screen.ctrl').then((m) => m.LockScreenCtrl),
  },
  {
    name: 'pinEntry',
    url: '/pinEntry/:id',
    title: 'Pin Entry',
    keep: false,
    screen: () => import('./pin-entry.ctrl').then((m) => m.PinEntryCtrl),
  },
  {
    name: 'pinEntryOverride',
    url: '/pinEntryOverride/:id',
    title: 'Pin Entry Override',
    keep: false,
    redirectTo: async (transition) => {
      const { PersonAtTablet } = await import('../../domain/clocking/person-at-tablet');
      const person = transition.injector().get<InstanceType<typeof PersonAtTablet>>(PersonAtTablet);
      // There must be somebody whom a manager can free from the roster.
      return person.id() === null ? 'lockScreen' : undefined;
    },
    screen: () => import('./pin-entry-override.ctrl').then((m) => m.PinEntryOverrideCtrl),
  },
  ssoState,
];
