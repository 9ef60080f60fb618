import { inject, signal } from '@angular/core';
import { LoadedRecord } from '../../core/async/loaded-record';
import { ScreenWork } from '../../core/dialogs/screen-work';
import { LogDeletion } from './log-deletion';

interface LogPage<Row> {
  rows: readonly Row[];
  /** Said in place of rows; '' where nothing is. */
  notFound: string;
}

/** What a log shows of an outlet, and which of its rows show whole. Create it where `inject` works. */
export class LogRows<Row extends { id: string }> extends LoadedRecord<LogPage<Row>> {
  private readonly work = inject(ScreenWork);
  private readonly deletion = inject(LogDeletion);
  private outletId!: string;
  private read!: () => Promise<LogPage<Row>>;

  /** The ids of the rows that show whole. */
  readonly expanded = signal<readonly string[]>([]);

  async show(outletId: string, read: () => Promise<LogPage<Row>>): Promise<void> {
    this.outletId = outletId;
    this.read = read;
    this.clear();
    this.expanded.set([]);
    await this.work.read(() => this.load(outletId, read));
  }

  /** For another try: asks for what was asked for last, whatever the fields say by now. */
  async again(): Promise<void> {
    await this.show(this.outletId, this.read);
  }

  toggle({ id }: Row): void {
    this.expanded.update((ids) =>
      ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id],
    );
  }

  async delete({ id }: Row, remove: (id: string) => Promise<void>): Promise<void> {
    const list = async () => (await this.read()).rows;
    if (!(await this.deletion.run(id, remove, list))) return;
    this.record.update(
      (page) => page && { ...page, rows: page.rows.filter((row) => row.id !== id) },
    );
  }
}
