import type { OpenedDatabase, SqlResult, SqlValue } from '../ports';

/** What the page asks of the worker that holds the database, one message a call. */
export interface WorkerCalls {
  open(fileName: string, wasmAddress: string): Promise<Omit<OpenedDatabase, 'connection'>>;
  run(sql: string, values?: readonly SqlValue[]): SqlResult;
  runMany(sql: string, rows: readonly (readonly SqlValue[])[]): void;
  export(): Uint8Array;
  close(): void;
}

export interface WorkerRequest {
  call: keyof WorkerCalls;
  values: unknown[];
}

/** Answers come in the order of the requests. */
export type WorkerAnswer = { result: unknown } | { failure: { code: number; message: string } };
