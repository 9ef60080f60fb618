import type { SqliteConnection, SqlResult } from '../../../platform/ports';
import { type BindValue, insertRows, SqlRunner, stored } from './sql-runner';

/** Milliseconds without a statement after which a transaction counts as waiting for itself. */
const STANDSTILL = 4000;

/** Runs `work` all or nothing; nobody else may use the connection meanwhile. */
export async function runTransaction<T>(
  connection: SqliteConnection,
  work: (tx: SqlRunner) => Promise<T>,
): Promise<T> {
  await connection.run('BEGIN IMMEDIATE');
  const tx = new Transaction(connection);
  try {
    const result = await Promise.race([work(tx), tx.standstill]);
    await tx.finished();
    await connection.run('COMMIT');
    return result;
  } catch (error) {
    tx.end(); // a statement issued behind the rollback would stay
    // SQLite has already rolled back by itself after some failures, such as a full disk.
    await connection.run('ROLLBACK').catch(() => undefined);
    throw error;
  }
}

class Transaction extends SqlRunner {
  /** Rejects when `work` waits for something that waits for the transaction. */
  readonly standstill: Promise<never>;

  private readonly running = new Set<Promise<unknown>>();
  private failure: { error: unknown } | undefined;
  private ended = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private giveUp!: (error: Error) => void;

  constructor(private readonly connection: SqliteConnection) {
    super();
    this.standstill = new Promise((_, reject) => (this.giveUp = reject));
    this.watch();
  }

  override executeSql(sql: string, values?: readonly BindValue[]): Promise<SqlResult> {
    return this.issue(() => this.connection.run(sql, values?.map(stored)));
  }

  override insertMany(...insert: Parameters<SqlRunner['insertMany']>): Promise<void> {
    return this.issue(() => insertRows(this.connection, ...insert));
  }

  /** Ends when every statement has; rejects when one failed, whether or not `work` noticed. */
  async finished(): Promise<void> {
    while (this.running.size) await Promise.allSettled(this.running);
    this.end();
    if (this.failure) throw this.failure.error;
  }

  end(): void {
    this.ended = true;
    clearTimeout(this.timer);
  }

  private async issue<T>(start: () => Promise<T>): Promise<T> {
    if (this.ended) throw new Error('The transaction has ended');
    clearTimeout(this.timer);
    const statement = start();
    this.running.add(statement);
    try {
      return await statement;
    } catch (error) {
      this.failure ??= { error };
      throw error;
    } finally {
      this.running.delete(statement);
      if (!this.running.size && !this.ended) this.watch();
    }
  }

  private watch(): void {
    this.timer = setTimeout(
      () =>
        this.giveUp(
          new Error(
            'The transaction stood still and was rolled back: inside it, use only the runner that is handed in',
          ),
        ),
      STANDSTILL,
    );
  }
}
