import { Capacitor } from '@capacitor/core';
import { Directory, Encoding, Filesystem } from '@capacitor/filesystem';
import { fromBase64 } from '../bytes';
import { InOrder } from '../in-order';
import type { DeviceFiles } from '../ports';

/** The app's private folder. iPhones back up the usual one, but logs and photos stay on the device. */
const isIphone = Capacitor.getPlatform() === 'ios';
const directory = isIphone ? Directory.LibraryNoCloud : Directory.Data;

export class PhoneFiles implements DeviceFiles {
  /** The plugin itself may carry out changes in another order than it is told. */
  private readonly changes = new InOrder();

  exists(name: string): Promise<boolean> {
    return Filesystem.stat({ path: name, directory }).then(
      () => true,
      () => false,
    );
  }

  async size(name: string): Promise<number> {
    return (await Filesystem.stat({ path: name, directory })).size;
  }

  async readText(name: string): Promise<string> {
    const { data } = await Filesystem.readFile({
      path: name,
      directory,
      encoding: Encoding.UTF8,
    });
    return data as string;
  }

  appendText(name: string, text: string): Promise<void> {
    return this.changes.run(async () => {
      await makeFolderOf(name);
      await Filesystem.appendFile({ path: name, directory, data: text, encoding: Encoding.UTF8 });
    });
  }

  async read(name: string): Promise<Blob> {
    const { data } = await Filesystem.readFile({ path: name, directory });
    return data instanceof Blob ? data : new Blob([fromBase64(data)]);
  }

  write(name: string, content: Blob): Promise<void> {
    return this.changes.run(async () => {
      const data = await toBase64(content);
      await Filesystem.writeFile({ path: name, directory, data, recursive: true });
    });
  }

  rename(from: string, to: string): Promise<void> {
    if (from === to) return Promise.resolve();
    return this.changes.run(async () => {
      // Makes sure that there is something to put in place of the file removed next.
      await Filesystem.stat({ path: from, directory });
      await this.removeNow(to);
      await makeFolderOf(to);
      await Filesystem.rename({ from, to, directory, toDirectory: directory });
    });
  }

  remove(name: string): Promise<void> {
    return this.changes.run(() => this.removeNow(name));
  }

  removeFolder(name: string): Promise<void> {
    return this.changes.run(async () => {
      if (await this.exists(name))
        await Filesystem.rmdir({ path: name, directory, recursive: true });
    });
  }

  async viewAddress(name: string): Promise<string> {
    return Capacitor.convertFileSrc((await Filesystem.getUri({ path: name, directory })).uri);
  }

  private async removeNow(name: string): Promise<void> {
    if (await this.exists(name)) await Filesystem.deleteFile({ path: name, directory });
  }
}

async function makeFolderOf(name: string): Promise<void> {
  const path = name.split('/').slice(0, -1).join('/');
  // A folder that is there already is refused too; one that is missing shows at the next step.
  // An iPhone begins without the one outside its backups.
  if (path || isIphone)
    await Filesystem.mkdir({ path, directory, recursive: true }).catch(() => undefined);
}

function toBase64(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve((reader.result as string).split(',')[1] ?? '');
    reader.onerror = () => reject(reader.error ?? new Error('The file cannot be read'));
    reader.readAsDataURL(content);
  });
}
