/*
 * Tests the encrypted store on an IndexedDB that lives in memory. Calling `reload` opens another
 * store on the same database, as a fresh page would, so what it returns has been through
 * encryption and storage. Some tests also read or alter the raw records, to check what is kept and
 * how damage is met.
 */
import 'fake-indexeddb/auto';
import { deleteDB } from 'idb';
import { openEncryptedStore } from './encrypted-store';
import { openPageDatabase, type PageDatabase } from './page-database';

describe('the encrypted store', () => {
  let database: PageDatabase;

  beforeEach(async () => {
    // This relies on `afterEach` having closed the last connection, since an open one blocks the
    // deletion.
    await deleteDB('quorvane');
    database = await openPageDatabase();
  });
  afterEach(() => database.close());

  const reload = () => openEncryptedStore(Promise.resolve(database));

  it('gives back after a reload what was stored last, and keeps nothing readable', async () => {
    const store = await reload();
    // The first value takes longest to encrypt; it must not arrive last.
    void store.set('accessToken', 'old token '.repeat(200_000));
    void store.set('accessToken', 'kitchen-token');
    void store.set('PIN', '1234');
    // Only this last call is awaited, so the test counts on the earlier writes being done by then
    // too.
    await store.remove('PIN');

    const [secret] = await database.getAll('secrets');
    const [key] = await database.getAll('keys');
    expect(new TextDecoder().decode(secret.data)).not.toContain('kitchen');
    // The key was generated as not extractable, so exporting it has to fail.
    await expect(crypto.subtle.exportKey('raw', key)).rejects.toThrow();

    const reloaded = await reload();
    expect(reloaded.get('accessToken')).toBe('kitchen-token');
    expect(reloaded.get('PIN')).toBeNull();
  });

  it('takes a value that cannot be decrypted as missing, one put under another name included', async () => {
    const store = await reload();
    await store.set('PIN', '1234');
    await store.set('accessToken', 'kitchen-token');
    const pin = (await database.get('secrets', 'PIN'))!;
    await database.put('secrets', pin, 'password');
    // Twenty bytes hold a 16-byte tag and 4 bytes of text, so it is the tag that fails, not the
    // length.
    await database.put('secrets', { ...pin, data: new ArrayBuffer(20) }, 'PIN');

    const reloaded = await reload();
    expect(['PIN', 'password', 'accessToken'].map((name) => reloaded.get(name))).toEqual([
      null,
      null,
      'kitchen-token',
    ]);
  });

  it('is empty at once on a first visit, and keeps what comes then', async () => {
    await (await reload()).set('accessToken', 'of an earlier visitor');
    const store = await openEncryptedStore(Promise.resolve(database), true);
    expect(store.get('accessToken')).toBeNull();
    // The new value must wait until the old secrets are cleared, or it would be wiped with them.
    await store.set('PIN', '1234');
    const reloaded = await reload();
    expect([reloaded.get('accessToken'), reloaded.get('PIN')]).toEqual([null, '1234']);
  });

  it('holds secrets in memory where the browser keeps nothing', async () => {
    // The fallback to memory logs an error, which is expected here and kept out of the output.
    vi.spyOn(console, 'error').mockReturnValue();
    const store = await openEncryptedStore(Promise.reject(new Error('blocked')));
    await store.set('accessToken', 'kitchen-token');
    expect(store.get('accessToken')).toBe('kitchen-token');
  });
});
