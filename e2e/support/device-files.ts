import type { Page } from '@playwright/test';

/** All that the app has written to its private files, the local database among them. */
export function written(page: Page): Promise<string> {
  return page.evaluate(async () => {
    async function textIn(folder: FileSystemDirectoryHandle): Promise<string> {
      let text = '';
      for await (const entry of folder.values()) {
        text += await (entry instanceof FileSystemDirectoryHandle
          ? textIn(entry)
          : (entry as FileSystemFileHandle).getFile().then((file) => file.text()));
      }
      return text;
    }
    return textIn(await navigator.storage.getDirectory());
  });
}
