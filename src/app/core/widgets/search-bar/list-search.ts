import { computed, inject, signal } from '@angular/core';
import { SearchBarService } from './search-bar.service';

/**
 * What a list is searched for. `<search-button>` in the title bar opens and closes the search bar.
 *
 *     protected readonly search = new ListSearch('Search food type');
 */
export class ListSearch {
  private readonly bar = inject(SearchBarService);

  readonly text = signal('');
  readonly isOpen = signal(false);
  /** The list may leave something out. */
  readonly isOn = computed(() => this.isOpen() || !!this.text());

  constructor(
    placeholder = 'Search',
    /** What was typed holds also while the bar is closed. */
    private readonly keepsText = false,
  ) {
    this.bar.init({ placeholder });
  }

  toggleSearch(): void {
    this.isOpen.update((isOpen) => !isOpen);
    this.bar.update({ showSearch: this.isOpen() });
    if (!this.keepsText) this.text.set('');
  }

  /** What the bar's own cross does where a search `keepsText`: it ends. */
  clear(): void {
    this.text.set('');
    if (this.isOpen()) this.toggleSearch();
  }
}
