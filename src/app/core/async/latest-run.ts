/**
 * Where a newer request makes an older one pointless, the older answer is dropped.
 *
 *     const isLatest = this.lookups.start();
 *     const accounts = await this.load();
 *     if (!isLatest()) return;
 */
export class LatestRun {
  private current = 0;

  /** Begins a run and tells, whenever asked, whether it is still the newest. */
  start(): () => boolean {
    const run = ++this.current;
    return () => run === this.current;
  }

  /** Makes every run under way an old one. */
  cancel(): void {
    this.current++;
  }
}
