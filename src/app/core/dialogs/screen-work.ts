import { DestroyRef, inject, Injectable, InjectionToken } from '@angular/core';
import { Dialogs, type PopupOptions } from './dialogs';

/** What screens are changing at the service, also those that were left meanwhile. */
const CHANGES = new InjectionToken<Set<Promise<unknown>>>('changes under way', {
  providedIn: 'root',
  factory: () => new Set(),
});

/** Work that covers its screen, and what there is to say about it. Neither outlives the screen. */
@Injectable()
export class ScreenWork {
  private readonly dialogs = inject(Dialogs);
  private readonly changes = inject(CHANGES);
  private readonly covers = new Set<() => void>();
  private left = false;
  private isChanging = false;
  private readonly storedListeners = new Set<() => void>();

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.left = true;
      for (const hide of this.covers) hide();
    });
  }

  /** The screen has been left: whatever is under way starts nothing more. */
  get isOver(): boolean {
    return this.left;
  }

  /** Hears of each change after which the screen is left: what was entered there is stored. */
  whenStored(listener: () => void): void {
    this.storedListeners.add(listener);
  }

  async cover<T>(work: () => Promise<T>, text?: string | (() => string)): Promise<T> {
    if (this.left) return work();
    const hide = this.dialogs.showLoading(text);
    this.covers.add(hide);
    try {
      return await work();
    } finally {
      hide();
      this.covers.delete(hide);
    }
  }

  /**
   * Covers the screen for what it shows of the service. Somebody may have left a form before its answer: read sooner, its
   * record would be missing or old, and be added or saved once more.
   */
  read<T>(work: () => Promise<T>, { covers = true } = {}): Promise<T> {
    const read = async () => {
      await Promise.allSettled(this.changes);
      return work();
    };
    return covers ? this.cover(read) : read();
  }

  /** Lets `read` wait for a change that does not go through `change`, such as one of several in a row. */
  async readsWaitFor<T>(change: Promise<T>): Promise<T> {
    this.changes.add(change);
    try {
      return await change;
    } finally {
      this.changes.delete(change);
    }
  }

  /**
   * Covers the screen for what it changes at the service, one change at a time: a second tap starts none, not even while
   * the screen is left. A failure is said, also to those who did not wait for it.
   *
   *     await this.work.change(() => this.client.save(record), NOT_SAVED, () => this.history.goBack());
   *
   * True when it is done and the screen is still there. Where nothing `covers` the screen, its button has to say that it
   * waits.
   */
  async change(
    change: () => Promise<unknown>,
    failure: PopupOptions | ((error: unknown) => PopupOptions),
    leave?: () => Promise<unknown>,
    { covers = true } = {},
  ): Promise<boolean> {
    if (this.isChanging) return false;
    this.isChanging = true;
    try {
      const changing = covers ? this.cover(change) : change();
      const failed = await this.readsWaitFor(changing).then(
        () => null,
        (error: unknown) => ({ error }),
      );
      if (failed) {
        void this.dialogs.alert(typeof failure === 'function' ? failure(failed.error) : failure);
      } else if (!this.left && leave) {
        for (const listener of this.storedListeners) listener();
        await leave();
      }
      return !failed && !this.left;
    } finally {
      this.isChanging = false;
    }
  }

  say(message: PopupOptions, button?: string): void {
    if (!this.left) void this.dialogs.alert(message, button);
  }
}
