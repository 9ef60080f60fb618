import { computed } from '@angular/core';
import { LoadedRecord } from '../../../core/async/loaded-record';

/** What a cash-up needs to know of its outlet. It may come late, or only at another try. */
export class OutletSource<T> extends LoadedRecord<T> {
  /** It is on its way: who cannot do without waits. */
  readonly isAwaited = computed(() => this.loading() && this.record() === null);

  constructor(
    /** As a text about it begins, such as "The tills". */
    readonly what: string,
    private readonly outletId: () => string,
    private readonly request: (outletId: string) => Promise<T | null>,
  ) {
    super();
  }

  async read(): Promise<void> {
    const outletId = this.outletId();
    await this.load(outletId, () => this.request(outletId));
  }

  /** For who cannot do without: an empty list is asked for again, too. */
  readMissing(): void {
    const record = this.record();
    const isMissing = record === null || (Array.isArray(record) && !record.length);
    if (isMissing && !this.loading()) void this.read();
  }
}
