import type { LocalStorageService } from '../../common/storage/local-storage.service';

/** The state that somebody who has signed in comes to; devices of one corporate may start at the lock screen. */
export function afterSignIn(storage: LocalStorageService, lockScreenCorporate = ''): string {
  if (!storage.get('PIN')) return 'createPIN';
  const isLocked = lockScreenCorporate && storage.get('currentCorporateId') === lockScreenCorporate;
  return isLocked ? 'lockScreen' : 'tab.home';
}
