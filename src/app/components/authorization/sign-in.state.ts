import type { ScreenLoader, ScreenState } from '../../core/navigation/screen-state';
import { LoginController } from './sign-in.ctrl';

/** Part of the first load: every start opens it. */
export const signIn: ScreenLoader = async () => LoginController;

export const signInState: ScreenState = {
  name: 'signin',
  url: '/login',
  title: 'Login',
  keep: false,
  screen: signIn,
};
