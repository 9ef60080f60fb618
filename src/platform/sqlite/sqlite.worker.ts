import type { Database, SAHPoolUtil, SQLite3Error, Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { keepFilesOpen } from './keep-files-open';
import { loadSqlite } from './load-sqlite';
import { damagedName, meansDamage } from './sql-failure';
import { runForEach, runStatement } from './wasm-statements';
import type { WorkerAnswer, WorkerCalls, WorkerRequest } from './worker-calls';

let sqlite: Sqlite3Static;
let db: Database;

const calls: WorkerCalls = {
  async open(fileName, wasmAddress) {
    sqlite = await loadSqlite(wasmAddress);
    if (!(await hasPrivateFiles())) {
      db = new sqlite.oo1.DB(':memory:');
      return { endsWithPage: true };
    }
    keepFilesOpen(FileSystemFileHandle.prototype);
    const pool = await openPool();
    try {
      db = openFile(pool, fileName);
      return {};
    } catch (error) {
      if (!meansDamage((error as SQLite3Error).resultCode)) throw error;
      const damagedFileKeptAs = await putAside(pool, fileName);
      db = openFile(pool, fileName);
      return { damagedFileKeptAs };
    }
  },
  run: (sql, values) => runStatement(db, sql, values),
  runMany: (sql, rows) => runForEach(db, sql, rows),
  export: () => sqlite.capi.sqlite3_js_db_export(db),
  close: () => db.close(),
};

let lastCall: Promise<unknown> = Promise.resolve();
addEventListener('message', ({ data }: MessageEvent<WorkerRequest>) => {
  lastCall = lastCall.then(async () => postMessage(await answer(data)));
});

async function answer({ call, values }: WorkerRequest): Promise<WorkerAnswer> {
  try {
    return { result: await (calls[call] as (...values: unknown[]) => unknown)(...values) };
  } catch (error) {
    const { code, message } = error as { code?: unknown; message: string };
    return { failure: { code: typeof code === 'number' ? code : 1, message } };
  }
}

/** Some browsers have no private files at all, others refuse them in private windows. */
async function hasPrivateFiles(): Promise<boolean> {
  try {
    await navigator.storage.getDirectory();
    return 'createSyncAccessHandle' in FileSystemFileHandle.prototype;
  } catch {
    return false;
  }
}

async function openPool(): Promise<SAHPoolUtil> {
  const options = {
    name: 'quorvane',
    preserveOnInitFailure: true, // else a failed start deletes every file
    forceReinitIfPreviouslyFailed: true,
  };
  for (let attempt = 1; ; attempt++) {
    try {
      const pool = await sqlite.installOpfsSAHPoolVfs(options);
      await pool.reserveMinimumCapacity(6);
      return pool;
    } catch (error) {
      // The page before a reload may hold the files a moment longer.
      if ((error as Error).name !== 'NoModificationAllowedError' || attempt === 20) throw error;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  }
}

function openFile(pool: SAHPoolUtil, fileName: string): Database {
  const file = new pool.OpfsSAHPoolDb(`/${fileName}`);
  try {
    // Write-ahead logging spares most of the slow file operations; here it works for a lone connection only.
    file.exec('PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL');
    file.selectValue('SELECT count(*) FROM sqlite_schema');
    return file;
  } catch (error) {
    file.close();
    throw error;
  }
}

/** Copies the file and its log to plain private files, and takes them out of the pool. */
async function putAside(pool: SAHPoolUtil, fileName: string): Promise<string> {
  const keptAs = damagedName(fileName);
  const folder = await navigator.storage.getDirectory();
  for (const ending of ['', '-wal']) {
    const path = `/${fileName}${ending}`;
    if (!pool.getFileNames().includes(path)) continue;
    const handle = await folder.getFileHandle(keptAs + ending, { create: true });
    const copy = await handle.createSyncAccessHandle();
    const content = pool.exportFile(path);
    const written = copy.write(content);
    copy.flush();
    copy.close();
    if (written < content.length) throw new Error('There is no room to set the damaged file aside');
    pool.unlink(path);
  }
  return keptAs;
}
