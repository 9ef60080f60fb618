import type { SecureStoragePlugin } from '@aparajita/capacitor-secure-storage';
import type { PreferencesPlugin } from '@capacitor/preferences';
import { WriteThroughStore } from '../write-through-store';

export async function readPhoneSettings(
  plugin: Pick<PreferencesPlugin, 'keys' | 'get' | 'set' | 'remove'>,
): Promise<WriteThroughStore> {
  const { keys } = await plugin.keys();
  const values = await readAll(keys, async (key) => (await plugin.get({ key })).value);
  return new WriteThroughStore(
    {
      set: (key, value) => plugin.set({ key, value }),
      remove: (key) => plugin.remove({ key }),
    },
    values,
  );
}

/** A fresh installation starts without the secrets that an iPhone keeps of a deleted one. */
export async function readPhoneSecrets(
  plugin: Pick<SecureStoragePlugin, 'keys' | 'getItem' | 'setItem' | 'removeItem' | 'clear'>,
  freshInstallation: boolean,
): Promise<WriteThroughStore> {
  let keys: string[] = [];
  try {
    if (freshInstallation) await plugin.clear();
    keys = await plugin.keys();
  } catch (error) {
    console.error('The secrets cannot be read', error);
  }
  // What can no longer be decrypted, as after a move to another phone, counts as missing.
  const values = await readAll(keys, (key) => plugin.getItem(key).catch(() => null));
  return new WriteThroughStore(
    {
      set: (key, value) => plugin.setItem(key, value),
      remove: (key) => plugin.removeItem(key),
    },
    values,
  );
}

async function readAll(
  keys: string[],
  read: (key: string) => Promise<string | null>,
): Promise<Map<string, string>> {
  const values = new Map<string, string>();
  await Promise.all(
    keys.map(async (key) => {
      const value = await read(key);
      if (value !== null) values.set(key, value);
    }),
  );
  return values;
}
