import { claimDatabase } from '../browser/single-tab';
import { DatabaseInUse, type OpenedDatabase, type SqliteDevice } from '../ports';
import { SqlFailure } from './sql-failure';
import { wasmAddress } from './wasm-address';
import type { WorkerAnswer, WorkerCalls, WorkerRequest } from './worker-calls';

/** Rejects with `DatabaseInUse` when another tab works with the database. */
export async function claimSqlite(): Promise<SqliteDevice> {
  if (!(await claimDatabase())) throw new DatabaseInUse();
  return new BrowserSqlite();
}

/** SQLite in a worker, its file in the browser's private file system. */
class BrowserSqlite implements SqliteDevice {
  private worker: DatabaseWorker | undefined;

  async open(fileName: string): Promise<OpenedDatabase> {
    const worker = new DatabaseWorker();
    try {
      const opened = await worker.call('open', fileName, wasmAddress());
      this.worker = worker;
      return {
        connection: {
          run: (sql, values) => worker.call('run', sql, values),
          runMany: (sql, rows) => worker.call('runMany', sql, rows),
          close: async () => {
            await worker.call('close');
            worker.end();
          },
        },
        ...opened,
      };
    } catch (error) {
      worker.end();
      throw error;
    }
  }

  async export(): Promise<Uint8Array> {
    if (!this.worker) throw new Error('The database is not open');
    return this.worker.call('export');
  }
}

class DatabaseWorker {
  private readonly worker = new Worker(new URL('./sqlite.worker', import.meta.url), {
    type: 'module',
  });
  private readonly waiting: {
    resolve(result: unknown): void;
    reject(error: SqlFailure): void;
  }[] = [];

  constructor() {
    this.worker.onmessage = ({ data }: MessageEvent<WorkerAnswer>) => {
      const call = this.waiting.shift();
      if ('failure' in data) call?.reject(new SqlFailure(data.failure.code, data.failure.message));
      else call?.resolve(data.result);
    };
    this.worker.onerror = (event) => {
      for (const call of this.waiting.splice(0)) call.reject(new SqlFailure(1, event.message));
    };
  }

  call<C extends keyof WorkerCalls>(
    call: C,
    ...values: Parameters<WorkerCalls[C]>
  ): Promise<Awaited<ReturnType<WorkerCalls[C]>>> {
    return new Promise<unknown>((resolve, reject) => {
      this.worker.postMessage({ call, values } satisfies WorkerRequest); // may refuse the values
      this.waiting.push({ resolve, reject });
    }) as never;
  }

  end(): void {
    this.worker.terminate();
  }
}
