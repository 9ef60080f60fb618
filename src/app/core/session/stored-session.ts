import type { LocalStorageService } from '../../../common/storage/local-storage.service';

const SIGNED_IN_KEYS = [
  'accessToken',
  'PIN',
  'currentCompanyId',
  'currentCorporateId',
  'currentPersonId',
  'userInfo',
];

/** Set while the app is pointed at another server than its own. */
export const AT_OTHER_SERVER = 'atOtherServer';

/** Removes what makes the device signed in. */
export function removeSession(storage: LocalStorageService): void {
  for (const key of SIGNED_IN_KEYS) storage.remove(key);
}
