import { inject, signal } from '@angular/core';
import { SearchBarService } from '../../core/widgets/search-bar/search-bar.service';

/**
 * Opens and closes the search bar of a list with a button in the title bar. Closed, it leaves nothing out of the list.
 *
 *     protected readonly search = new ListSearch('Search food type');
 */
export class ListSearch {
  private readonly bar = inject(SearchBarService);

  readonly text = signal('');
  readonly isOpen = signal(false);

  constructor(placeholder = 'Search') {
    this.bar.init({ placeholder });
  }

  toggleSearch(): void {
    this.isOpen.update((isOpen) => !isOpen);
    this.bar.update({ showSearch: this.isOpen() });
    this.text.set('');
  }
}
