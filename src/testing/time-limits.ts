/**
 * Puts the time limits of requests on fake timers, which leave `AbortSignal.timeout` alone otherwise.
 * `vi.useRealTimers()` and `vi.restoreAllMocks()` end it.
 */
export function fakeTimeLimits(): void {
  vi.useFakeTimers();
  vi.spyOn(AbortSignal, 'timeout').mockImplementation((milliseconds) => {
    const limit = new AbortController();
    const reason = new DOMException('The time is up', 'TimeoutError');
    setTimeout(() => limit.abort(reason), milliseconds);
    return limit.signal;
  });
}

/** How long it takes until `work` ends, well or not, in fake milliseconds. */
export async function timeUntilEnd(work: Promise<unknown>): Promise<number> {
  const start = Date.now();
  let end: number | undefined;
  const ended = () => (end = Date.now());
  work.then(ended, ended);
  while (end === undefined) {
    if (Date.now() - start > 3_600_000) return Infinity;
    await vi.advanceTimersByTimeAsync(100);
  }
  return end - start;
}
