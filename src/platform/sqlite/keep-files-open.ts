/** Of the browser's private files, as a worker has them. */
interface FileHandles {
  createSyncAccessHandle(): Promise<{ getSize(): number }>;
}

/** Milliseconds. After ten minutes it would be too late. */
const TOUCHED_EVERY = 60_000;

/**
 * A private window of Chromium lets go of a private file that nobody has touched for ten minutes: the database would end
 * in the middle of a count. Call it before the files are opened, with the prototype of their handles.
 */
export function keepFilesOpen(handles: FileHandles): void {
  const opened = new Set<{ getSize(): number }>();
  const open = handles.createSyncAccessHandle;
  handles.createSyncAccessHandle = async function (this: FileHandles) {
    const file = await open.call(this);
    opened.add(file);
    return file;
  };
  setInterval(() => {
    for (const file of opened) {
      try {
        file.getSize();
      } catch {
        opened.delete(file); // it has been closed
      }
    }
  }, TOUCHED_EVERY);
}
