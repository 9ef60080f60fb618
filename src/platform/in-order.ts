/** Runs jobs one at a time, in the order in which they come. */
export class InOrder {
  private last: Promise<unknown> = Promise.resolve();

  run<T>(job: () => Promise<T>): Promise<T> {
    const done = this.last.then(job);
    this.last = done.catch(() => undefined);
    return done;
  }

  /** Settles when every job that came so far has ended. */
  async idle(): Promise<void> {
    await this.last;
  }
}
