/*
 * Covers both functions of the earlier sign-in: the choice of the next state, from a table of
 * stored values, and the clearing of the typed fields on cancel.
 */
import { signal } from '@angular/core';
import type { LocalStorageService } from '../../common/storage/local-storage.service';
import { afterSignIn, cancel } from './earlier-sign-in';

it.each([
  [{ currentCorporateId: '7' }, '7', 'createPIN'],
  [{ PIN: 'hash', currentCorporateId: '7' }, '7', 'lockScreen'],
  [{ PIN: 'hash', currentCorporateId: '8' }, '7', 'tab.home'],
  [{ PIN: 'hash', currentCorporateId: '' }, '', 'tab.home'],
])('leads from sign-in with %o and the corporate "%s" to %s', (stored, corporate, state) => {
  const get = (key: string) => (stored as Record<string, string>)[key] ?? null;
  expect(afterSignIn({ get } as LocalStorageService, corporate)).toBe(state);
});

it('forgets what was typed when a sign-in is cancelled', () => {
  // Two bare signals are enough, as cancel() takes just these two fields of the controller.
  const typed = { typedEmail: signal('nora@harbour.test'), password: signal('harbour') };
  cancel(typed);
  expect([typed.typedEmail(), typed.password()]).toEqual(['', '']);
});
