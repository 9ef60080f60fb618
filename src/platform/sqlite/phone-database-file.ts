import type { SQLiteDBConnection } from '@capacitor-community/sqlite';
import type { FilesystemPlugin } from '@capacitor/filesystem';
import { damagedName } from './sql-failure';

/** What SQLite may keep beside its file. */
const COMPANIONS = ['-journal', '-wal'];

type Files = Pick<FilesystemPlugin, 'copy' | 'deleteFile' | 'rename' | 'stat'>;
type Database = Pick<SQLiteDBConnection, 'open' | 'close' | 'query' | 'getUrl'>;

/**
 * Opens the file; one that cannot be read is put aside, and a new one takes its place. Answers the name that
 * the damaged one has then. Android may replace such a file by an empty one without a word, hence the copy.
 */
export async function openKeepingDamaged(
  db: Database,
  fileName: string,
  files: Files,
): Promise<string | undefined> {
  const file = (await db.getUrl()).url!;
  const folder = file.slice(0, file.lastIndexOf('/') + 1);
  const copy = `${file}-copy`;

  // Earlier releases kept the data under the plain name.
  if (!(await holdsData(file))) await succeeds(move(folder + fileName, file));
  await succeeds(remove(copy));
  if (!(await holdsData(file)) || !(await succeeds(duplicate(file, copy)))) {
    await db.open();
    return undefined;
  }
  if (await opensWithTables(db)) {
    await succeeds(remove(copy));
    return undefined;
  }
  const keptAs = damagedName(fileName);
  await move(copy, folder + keptAs);
  await succeeds(db.close());
  await succeeds(remove(file));
  await db.open();
  return keptAs;

  function duplicate(from: string, to: string): Promise<void> {
    return withCompanions((end) => files.copy({ from: from + end, to: to + end }));
  }
  function move(from: string, to: string): Promise<void> {
    return withCompanions((end) => files.rename({ from: from + end, to: to + end }));
  }
  function remove(path: string): Promise<void> {
    return withCompanions((end) => files.deleteFile({ path: path + end }));
  }
  async function holdsData(path: string): Promise<boolean> {
    return files.stat({ path }).then(
      ({ size }) => size > 0,
      () => false,
    );
  }
}

async function opensWithTables(db: Database): Promise<boolean> {
  try {
    await db.open();
    const { values } = await db.query(
      "SELECT count(*) AS tables FROM sqlite_master WHERE name <> 'android_metadata'",
    );
    return values?.[0].tables > 0;
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error);
    if (/not a database|malformed|Cannot open the DB/.test(message)) return false;
    throw error;
  }
}

async function withCompanions(work: (end: string) => Promise<unknown>): Promise<void> {
  await work('');
  for (const end of COMPANIONS) await succeeds(work(end));
}

function succeeds(work: Promise<unknown>): Promise<boolean> {
  return work.then(
    () => true,
    () => false,
  );
}
