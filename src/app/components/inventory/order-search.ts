import { computed, inject, signal } from '@angular/core';
import { SearchBarService } from '../../core/widgets/search-bar/search-bar.service';

/** The search of a list of orders or supplier documents. What was typed holds also while its bar is closed. */
export class OrderSearch {
  private readonly bar = inject(SearchBarService);

  readonly text = signal('');
  readonly isOpen = signal(false);
  /** Rows may be left out. */
  readonly isOn = computed(() => this.isOpen() || !!this.text());

  constructor(placeholder = 'Search supplier, references, etc.') {
    this.bar.init({ placeholder });
  }

  toggleSearch(): void {
    this.isOpen.update((isOpen) => !isOpen);
    this.bar.update({ showSearch: this.isOpen() });
  }
}
