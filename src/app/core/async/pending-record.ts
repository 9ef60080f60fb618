import { type Signal, signal } from '@angular/core';

/** A record that is handed out at once and filled when the answer arrives. */
export interface PendingRecord<T> {
  readonly $promise: Promise<unknown>;
  /** What a view reads: the start value, then the answer or what stands for its failure. */
  readonly value: Signal<T>;
}

export function pendingRecord<A, T>(
  answer: Promise<A>,
  start: T,
  filled: (answer: A) => T,
  failed: (error: unknown) => T = () => start,
): PendingRecord<T> {
  const value = signal(start);
  answer.then(
    (a) => value.set(filled(a)),
    (error) => value.set(failed(error)),
  );
  return { $promise: answer, value };
}
