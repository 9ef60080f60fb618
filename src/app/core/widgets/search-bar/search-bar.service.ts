import { Injectable, signal, type WritableSignal } from '@angular/core';

export interface SearchBarSettings {
  showSearch: boolean;
  placeholder: string;
}

const DEFAULTS: SearchBarSettings = { showSearch: false, placeholder: 'Search' };

/** Lets a screen's header buttons and its search bar meet: the service acts on the bar that was created last. */
@Injectable({ providedIn: 'root' })
export class SearchBarService {
  private current = signal(DEFAULTS);
  private taken = false;

  /** For the next bar to be created, and for it alone. */
  init(settings: Partial<SearchBarSettings> = {}): void {
    this.current = signal({ ...DEFAULTS, ...settings });
    this.taken = false;
  }

  /** A new bar takes its settings. */
  link(): WritableSignal<SearchBarSettings> {
    if (this.taken) this.init();
    this.taken = true;
    return this.current;
  }

  /** A bar is back on screen with the settings that it took. */
  resume(settings: WritableSignal<SearchBarSettings>): void {
    this.current = settings;
    this.taken = true;
  }

  update(settings: Partial<SearchBarSettings>): void {
    this.current.update((current) => ({ ...current, ...settings }));
  }

  toggleSearch(): void {
    this.update({ showSearch: !this.current().showSearch });
  }

  show(): void {
    this.update({ showSearch: true });
  }

  hide(): void {
    this.update({ showSearch: false });
  }
}
