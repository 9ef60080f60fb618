import { computed } from '@angular/core';
import { LoadedList } from '../../../../core/async/loaded-list';
import { type ListedDocument, newestFirst } from './listed-document';

type Source = (outletId: string) => Promise<readonly ListedDocument[]>;

/** One tab of a list of documents. What it shows can come from several sources. */
export class DocumentTab {
  private readonly lists: readonly LoadedList<ListedDocument>[];

  constructor(
    readonly label: string,
    /** What it holds, as in "There are no deliveries". */
    readonly many: string,
    readonly holds: 'documents' | 'drafts' | 'processed',
    private readonly sources: readonly Source[],
  ) {
    this.lists = sources.map(() => new LoadedList<ListedDocument>());
  }

  /** Null until one of the sources has answered. */
  readonly entries = computed(() => {
    const known = this.lists.flatMap((list) => list.entries() ?? []);
    return this.lists.some((list) => list.entries()) ? newestFirst(known) : null;
  });
  /** Something is missing, or not up to date. */
  readonly failed = computed(() => this.lists.some((list) => list.failed()));

  /** Settles once everything has arrived or failed. */
  async load(outletId: string, connection: Promise<unknown> = Promise.resolve()): Promise<void> {
    await Promise.all(
      this.lists.map((list, index) =>
        list.load(outletId, () => connection.then(() => this.sources[index](outletId))),
      ),
    );
  }
}
