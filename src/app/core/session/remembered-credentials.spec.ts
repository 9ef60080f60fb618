/*
 * Checks where the credentials are kept by looking into both fake stores after each step. The name
 * and password belong in the protected store, while the settings hold just the flag that they are
 * remembered. Values that lie in the settings as Base64 are moved by the first read.
 */
import { TestBed } from '@angular/core/testing';
import { fakePlatform, type MemoryStore } from '../../../testing/fake-platform';
import { ProtectedStore, SettingsStore } from '../../../platform/ports';
import { RememberedCredentials } from './remembered-credentials';

describe('remembered credentials', () => {
  function start(settings: Record<string, string> = {}) {
    TestBed.configureTestingModule({ providers: fakePlatform({ settings }) });
    const stored = (store: SettingsStore | ProtectedStore) =>
      Object.fromEntries((store as MemoryStore).values);
    return {
      credentials: TestBed.inject(RememberedCredentials),
      settings: () => stored(TestBed.inject(SettingsStore)),
      secrets: () => stored(TestBed.inject(ProtectedStore)),
    };
  }
  // The ä tells the encodings apart: it is two bytes in UTF-8 and one in Latin-1.
  const ann = { username: 'ann@harbour.test', password: 'pä$$' };

  it('live in the protected store until they are forgotten', () => {
    const { credentials, settings, secrets } = start();
    expect(credentials.read()).toBeNull();
    credentials.remember(ann);
    expect(credentials.read()).toEqual(ann);
    expect(settings()).toEqual({ save_rememberMe: 'true' });
    credentials.forget();
    expect([credentials.read(), settings(), secrets()]).toEqual([null, {}, {}]);
  });

  // btoa takes one byte per character, so the UTF-8 bytes are first turned into characters; btoa
  // alone gives the Latin-1 form.
  const utf8 = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)));
  it.each([
    ['UTF-8', utf8],
    ['Latin-1', btoa],
  ])('that an earlier version left as Base64 of %s text move there', (_encoding, encode) => {
    const { credentials, settings, secrets } = start({
      save_rememberMe: 'true',
      save_username: encode(ann.username),
      save_password: encode(ann.password),
    });
    // Has to come before the checks on the stores, as this read does the moving.
    expect(credentials.read()).toEqual(ann);
    expect(settings()).toEqual({ save_rememberMe: 'true' });
    expect(secrets()).toEqual({ save_username: ann.username, save_password: ann.password });
  });
});
