/*
 * Keeps files as blobs in the `files` store of the page's database, under their full names; a
 * folder is no more than a prefix before a slash. Object URLs made for viewing are remembered by
 * name, and each change to a file drops its URL once the database step is done.
 */
import type { DeviceFiles } from '../ports';
import type { PageDatabase } from './page-database';

/** Files in the page's database, where appending and renaming are single steps. */
export class BrowserFiles implements DeviceFiles {
  private readonly addresses = new Map<string, string>();

  constructor(private readonly database: Promise<PageDatabase>) {}

  async exists(name: string): Promise<boolean> {
    return (await (await this.database).count('files', name)) > 0;
  }

  async size(name: string): Promise<number> {
    return (await this.read(name)).size;
  }

  async readText(name: string): Promise<string> {
    return (await this.read(name)).text();
  }

  async read(name: string): Promise<Blob> {
    const file = await (await this.database).get('files', name);
    if (!file) throw new Error(`There is no file "${name}"`);
    return file;
  }

  async appendText(name: string, text: string): Promise<void> {
    // One transaction for reading and writing keeps two appends from both building on the same old
    // content. Awaiting anything but its own requests would let IndexedDB commit it early.
    const { store, done } = (await this.database).transaction('files', 'readwrite');
    const before = await store.get(name);
    await store.put(new Blob(before ? [before, text] : [text]), name);
    await done;
    this.forgetAddress(name);
  }

  async write(name: string, content: Blob): Promise<void> {
    await (await this.database).put('files', content, name);
    this.forgetAddress(name);
  }

  async rename(from: string, to: string): Promise<void> {
    // Otherwise the put and the delete would meet on one key and the file would be gone.
    if (from === to) return;
    const { store, done } = (await this.database).transaction('files', 'readwrite');
    const file = await store.get(from);
    if (file) {
      await store.put(file, to);
      await store.delete(from);
    }
    await done;
    // Nothing was put in this case, so a file already under the new name stays as it was.
    if (!file) throw new Error(`There is no file "${from}"`);
    this.forgetAddress(from);
    this.forgetAddress(to);
  }

  async remove(name: string): Promise<void> {
    await (await this.database).delete('files', name);
    this.forgetAddress(name);
  }

  async removeFolder(name: string): Promise<void> {
    const files = await (await this.database).getAllKeys('files');
    // With the slash, removing "a" takes "a/b" but leaves "ab/c".
    const inside = files.filter((file) => file.startsWith(`${name}/`));
    await Promise.all(inside.map((file) => this.remove(file)));
  }

  async viewAddress(name: string): Promise<string> {
    const known = this.addresses.get(name);
    if (known) return known;
    const address = URL.createObjectURL(await this.read(name));
    this.addresses.set(name, address);
    return address;
  }

  private forgetAddress(name: string): void {
    const address = this.addresses.get(name);
    if (!address) return;
    // Until it is revoked, the URL keeps the old blob in memory.
    URL.revokeObjectURL(address);
    this.addresses.delete(name);
  }
}
