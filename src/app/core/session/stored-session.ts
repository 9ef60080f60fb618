import type { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';

/** The outlet that stood before somebody came to a shared tablet with a PIN. It is the account's own again after them. */
export const OUTLET_BEFORE_VISIT = 'outletBeforeVisit';

const SIGNED_IN_KEYS = [
  'accessToken',
  'PIN',
  'currentCompanyId',
  'currentCorporateId',
  'currentPersonId',
  'userInfo',
  OUTLET_BEFORE_VISIT,
];

/** Set while the app is pointed at another server than its own. */
export const AT_OTHER_SERVER = 'atOtherServer';

/** Who works with a PIN where another account is signed in; null for that account itself. */
export function personWithPin(storage: LocalStorageService): string | null {
  const account = storage.getObject<Partial<UserInfo> | null>('userInfo')?.userId;
  const personId = storage.get('currentPersonId');
  return account && personId !== account ? personId : null;
}

/** Removes what makes the device signed in. */
export function removeSession(storage: LocalStorageService): void {
  for (const key of SIGNED_IN_KEYS) storage.remove(key);
}
