import {
  afterNextRender,
  afterRenderEffect,
  computed,
  Directive,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';

/** So many rows fill a screen. */
const PORTION = 20;

/** A row above the screen counts as seen, for a quick swipe leaps over it; one below does two screens ahead. */
const SEEN = '10000000px 0px 200%';

/**
 * Builds the first rows of a long list, and further ones before they are scrolled to:
 *
 *     <ion-list [longList]="orders()" #near="longList">
 *       @for (order of near.rows(); track order.id) { … }
 *     </ion-list>
 *
 * Each row is an element with a box of its own. What scrolls them is an `<ion-content>`, or has Ionic's class for one.
 */
@Directive({ selector: '[longList]', exportAs: 'longList' })
export class LongList<T> {
  readonly longList = input.required<readonly T[] | null | undefined>();
  private readonly all = computed(() => this.longList() ?? []);
  /** A list that became short does not begin with all its former rows when it grows again. */
  private readonly built = linkedSignal<readonly T[], number>({
    source: this.all,
    computation: ({ length }, before) => Math.max(PORTION, Math.min(before?.value ?? 0, length)),
  });
  readonly rows = computed(() => this.all().slice(0, this.built()));

  private readonly nearEnd = signal<IntersectionObserver | null>(null);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(async () => {
      // Named, for only then do all browsers heed the margin.
      const root = await scrollerOf(host);
      const build = (seen: IntersectionObserverEntry[]) => {
        if (seen.some((row) => row.isIntersecting)) this.built.update((rows) => rows + PORTION);
      };
      this.nearEnd.set(new IntersectionObserver(build, { root, rootMargin: SEEN }));
    });
    // Anew for each portion: the observer tells at once whether the next row is seen already.
    afterRenderEffect((ended) => {
      const nearEnd = this.nearEnd();
      const isWhole = this.rows().length === this.all().length;
      if (isWhole || !nearEnd) return;
      nearEnd.observe(host.lastElementChild!);
      ended(() => nearEnd.disconnect());
    });
  }

  /** For whoever is taken to its end: rows that are built later would move it away. */
  buildAll(): void {
    this.built.set(Infinity);
  }
}

async function scrollerOf(list: HTMLElement): Promise<HTMLElement | null> {
  const host = list.closest<HTMLElement>('ion-content, .ion-content-scroll-host');
  return host?.matches('ion-content') ? (host as HTMLIonContentElement).getScrollElement() : host;
}
