import { LoadedRecord } from '../../core/async/loaded-record';

/** Something that the service tells of the summary's outlet and day. Old figures go before new ones are read. */
export class DayReport<T> extends LoadedRecord<T> {
  constructor(
    /** As a text about it begins, such as "The payments". */
    readonly what: string,
    private readonly request: () => Promise<T | null>,
  ) {
    super();
  }

  reload(): void {
    this.clear();
    void this.load('', this.request);
  }
}
