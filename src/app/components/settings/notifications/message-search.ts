import { signal } from '@angular/core';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import type { InboxMessages } from './inbox-messages';

/** Milliseconds after the last key. */
const DELAY = 500;

/** Searches the loaded messages. Meanwhile the end of the list, which comes nearer, asks for no others. */
export class MessageSearch extends ListSearch {
  /** What the list is searched for by now. */
  readonly appliedText = signal('');
  private delay: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly list: InboxMessages,
    private readonly applied: () => void,
  ) {
    super('Search notification');
  }

  override toggleSearch(): void {
    super.toggleSearch();
    this.clearSearch();
    if (this.isOpen()) this.list.stopInfiniteScroll();
  }

  onSearchEnter(text: string): void {
    this.text.set(text);
    clearTimeout(this.delay);
    this.delay = setTimeout(() => {
      this.appliedText.set(text);
      this.list.stopInfiniteScroll();
      this.applied();
    }, DELAY);
  }

  /** The bar stays open. */
  clearSearch(): void {
    clearTimeout(this.delay);
    this.text.set('');
    this.appliedText.set('');
    this.list.renewInfiniteScroll();
  }
}
