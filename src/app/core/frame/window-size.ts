import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';

/** How much room the app has, for what style sheets alone can't lay out. */
@Injectable({ providedIn: 'root' })
export class WindowSize {
  private readonly size = signal(readSize());

  /** In CSS pixels. */
  readonly width = computed(() => this.size().width);
  readonly isPortrait = computed(() => this.size().height >= this.size().width);

  constructor() {
    const measure = () => this.size.update(measuredAfter);
    window.addEventListener('resize', measure);
    inject(DestroyRef).onDestroy(() => window.removeEventListener('resize', measure));
  }
}

/** A keyboard takes height alone: with it a tablet that stands upright still does. */
function measuredAfter(before: ReturnType<typeof readSize>): ReturnType<typeof readSize> {
  const { width, height } = readSize();
  return { width, height: width === before.width ? Math.max(height, before.height) : height };
}

function readSize() {
  return { width: window.innerWidth, height: window.innerHeight };
}
