import {
  afterRenderEffect,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';

/** So many rows fill more than a screen. */
const PORTION = 20;

/** What lies above the screen counts as seen: a quick swipe leaps over rows. */
const VIEW: IntersectionObserverInit & { scrollMargin: string } = {
  scrollMargin: '1000000px 0px 0px',
};

/**
 * Builds the first rows of a long list, and further ones before they are scrolled to:
 *
 *     <ion-list [longList]="orders()" #near="longList">
 *       @for (order of near.rows(); track order.id) { … }
 *     </ion-list>
 */
@Directive({ selector: '[longList]', exportAs: 'longList' })
export class LongList<T> {
  readonly longList = input.required<readonly T[]>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly built = signal(PORTION);
  readonly rows = computed(() => this.longList().slice(0, this.built()));

  constructor() {
    const nearEnd = new IntersectionObserver((seen) => {
      if (seen.some(({ isIntersecting }) => isIntersecting)) {
        this.built.update((rows) => rows + PORTION);
      }
    }, VIEW);
    afterRenderEffect(() => {
      nearEnd.disconnect();
      if (this.rows().length === this.longList().length) return;
      // Several, for browsers that don't know the margin.
      for (const row of [...this.host.children].slice(-PORTION / 2)) nearEnd.observe(row);
    });
    inject(DestroyRef).onDestroy(() => nearEnd.disconnect());
  }
}
