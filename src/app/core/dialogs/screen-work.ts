import { DestroyRef, inject, Injectable } from '@angular/core';
import { Dialogs, type PopupOptions } from './dialogs';

/** Work that covers its screen, and what there is to say about it. Neither outlives the screen. */
@Injectable()
export class ScreenWork {
  private readonly dialogs = inject(Dialogs);
  private readonly covers = new Set<() => void>();
  private left = false;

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

  say(message: PopupOptions, button?: string): void {
    if (!this.left) void this.dialogs.alert(message, button);
  }
}
