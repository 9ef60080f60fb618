import type { ProtectedStore } from '../ports';
import { type BackingStore, WriteThroughStore } from '../write-through-store';
import type { EncryptedText, PageDatabase } from './page-database';

/**
 * Secrets, encrypted with a key that scripts can use but not read. Where the page has no encryption or no
 * database they last until it closes.
 */
export async function openEncryptedStore(
  opening: Promise<PageDatabase>,
  isFirstVisit = false,
): Promise<ProtectedStore> {
  // Nobody waits for a store that is empty. What a visitor who cleared the settings left in it goes, too.
  if (isFirstVisit) return new WriteThroughStore(emptied(opening));
  const secrets = new Map<string, string>();
  return new WriteThroughStore(await readSecrets(opening, secrets), secrets);
}

function emptied(opening: Promise<PageDatabase>): BackingStore {
  const reading = opening
    .then((database) => database.clear('secrets'))
    .catch(() => undefined)
    .then(() => readSecrets(opening, new Map()));
  return {
    set: async (name, text) => (await reading).set(name, text),
    remove: async (name) => (await reading).remove(name),
  };
}

async function readSecrets(
  opening: Promise<PageDatabase>,
  secrets: Map<string, string>,
): Promise<BackingStore> {
  try {
    const database = await opening;
    // Only pages with a secure context can encrypt.
    if (!crypto.subtle) return inMemoryAlone;
    const key = await encryptionKey(database);
    for (const name of await database.getAllKeys('secrets')) {
      const text = await decrypt(key, name, await database.get('secrets', name));
      if (text !== null) secrets.set(name, text);
    }
    return {
      set: async (name, text) => database.put('secrets', await encrypt(key, name, text), name),
      remove: (name) => database.delete('secrets', name),
    };
  } catch (error) {
    console.error('Secrets last until the page closes', error);
    return inMemoryAlone;
  }
}

const inMemoryAlone: BackingStore = {
  set: async () => undefined,
  remove: async () => undefined,
};

/** The key made at the first visit. A new one is made ahead, for a transaction doesn't wait for it. */
async function encryptionKey(database: PageDatabase): Promise<CryptoKey> {
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  const { store, done } = database.transaction('keys', 'readwrite');
  const known = await store.get('secrets');
  if (!known) await store.put(made, 'secrets');
  await done;
  return known ?? made;
}

async function encrypt(key: CryptoKey, name: string, text: string): Promise<EncryptedText> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  return { iv, data: await crypto.subtle.encrypt(cipher(iv, name), key, bytes(text)) };
}

async function decrypt(
  key: CryptoKey,
  name: string,
  secret: EncryptedText | undefined,
): Promise<string | null> {
  if (!secret) return null;
  try {
    const text = await crypto.subtle.decrypt(cipher(secret.iv, name), key, secret.data);
    return new TextDecoder().decode(text);
  } catch {
    return null;
  }
}

/** Bound to its name, a value cannot pass for another one. */
function cipher(iv: Uint8Array<ArrayBuffer>, name: string): AesGcmParams {
  return { name: 'AES-GCM', iv, additionalData: bytes(name) };
}

function bytes(text: string): Uint8Array<ArrayBuffer> {
  return new TextEncoder().encode(text);
}
