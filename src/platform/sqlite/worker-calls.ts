import type { SqlResult, SqlValue } from '../ports';

/** What the page asks of the worker that holds the database, one message a call. */
export interface WorkerCalls {
  /** Answers where a damaged file was put aside, when there was one. */
  open(fileName: string, wasmAddress: string): Promise<string | undefined>;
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
