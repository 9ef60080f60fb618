import type { LocalStorageService } from '../../common/storage/local-storage.service';
import type { LoginController } from '../../app/components/authorization/sign-in.ctrl';

/**
 * The state that somebody who has signed in came to; devices of one corporate may start at the lock screen. The present
 * sign-in does not ask for it.
 */
export function afterSignIn(storage: LocalStorageService, lockScreenCorporate = ''): string {
  if (!storage.get('PIN')) return 'createPIN';
  const isLocked = lockScreenCorporate && storage.get('currentCorporateId') === lockScreenCorporate;
  return isLocked ? 'lockScreen' : 'tab.home';
}

/** Nothing that was typed stays on the screen. */
export function cancel({ typedEmail, password }: Pick<LoginController, 'typedEmail' | 'password'>) {
  typedEmail.set('');
  password.set('');
}
