import { Injectable } from '@angular/core';

/** Lets sign-out and home discard the screens that are kept but not shown. */
@Injectable({ providedIn: 'root' })
export class KeptScreens {
  private readonly areas = new Set<() => void>();

  /** An area tells how it discards what it keeps; returns the way to forget the area. */
  register(discard: () => void): () => void {
    this.areas.add(discard);
    return () => this.areas.delete(discard);
  }

  discardAll(): void {
    for (const discard of [...this.areas]) discard();
  }
}
