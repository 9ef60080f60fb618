/*
 * Checks which state follows a sign-in for several stored values: without a PIN the corporate
 * makes no difference, with one a matching corporate leads to the lock screen.
 */
import type { LocalStorageService } from '../../common/storage/local-storage.service';
import { afterSignIn } from './after-sign-in';

it.each([
  [{ currentCorporateId: '7' }, '7', 'createPIN'],
  [{ PIN: 'hash', currentCorporateId: '7' }, '7', 'lockScreen'],
  [{ PIN: 'hash', currentCorporateId: '8' }, '7', 'tab.home'],
  [{ PIN: 'hash', currentCorporateId: '' }, '', 'tab.home'],
])('leads from sign-in with %o and the corporate "%s" to %s', (stored, corporate, state) => {
  // Gives null for a key that the row leaves out.
  const get = (key: string) => (stored as Record<string, string>)[key] ?? null;
  expect(afterSignIn({ get } as LocalStorageService, corporate)).toBe(state);
});
