import { openDB, type DBSchema, type IDBPDatabase } from 'idb';

export interface EncryptedText {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

interface PageContent extends DBSchema {
  keys: { key: string; value: CryptoKey };
  secrets: { key: string; value: EncryptedText };
  files: { key: string; value: Blob };
}

export type PageDatabase = IDBPDatabase<PageContent>;

/** What the page keeps besides its settings. Rejects where the browser lets it keep nothing. */
export async function openPageDatabase(): Promise<PageDatabase> {
  return openDB<PageContent>('quorvane', 1, {
    upgrade(database) {
      database.createObjectStore('keys');
      database.createObjectStore('secrets');
      database.createObjectStore('files');
    },
    // A newer version of the app in another tab would otherwise wait for this page.
    blocking: (_current, _blocked, event) => (event.target as IDBDatabase).close(),
  });
}
