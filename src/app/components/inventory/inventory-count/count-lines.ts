/*
 * Draws a long list by keeping only the rows near the visible part in the page. The virtualizer
 * works out from the scroller, the space above the list and the number of lines which rows to
 * draw; the host takes the height of all rows, and the inner block is shifted down to where the
 * first drawn row belongs. Effects that run after rendering report real row heights back to it and
 * scroll to the line in use or asked for.
 */
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { injectVirtualizer } from '@tanstack/angular-virtual';
import type { ListedLine } from './count-fields';
import { CountKeys } from './count-keys';
import { CountLineRow } from './count-line';
import { CountLocations } from './count-locations';
import { CountSheet } from './count-sheet';
import { CountToGo } from './count-to-go';

/**
 * In pixels, for rows that have not been drawn yet; the measured height takes over once a row is
 * in the page.
 */
const USUAL_ROW_HEIGHT = 77;

/** The lines that pass the search. Only those around the visible ones are in the page. */
@Component({
  selector: 'count-lines',
  imports: [CountLineRow],
  template: `
    <div [style.transform]="'translateY(' + firstRowTop() + 'px)'">
      @for (row of rows.getVirtualItems(); track row.key) {
        @if (lines()[row.index]; as line) {
          <count-line #element [attr.data-index]="row.index" [line]="line" />
        }
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.height.px]': 'height()' },
})
export class CountLines {
  /** The element that scrolls; this one lies in it, below others. */
  readonly scroller = input.required<HTMLElement>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly keys = inject(CountKeys);
  private readonly toGo = inject(CountToGo);
  private readonly locations = inject(CountLocations);

  protected readonly lines = inject(CountSheet).shownLines;
  /**
   * How far the list begins below the top of its offset parent. The virtualizer counts it into
   * each row's start, so firstRowTop takes it off again: with 300 above and ten rows of 77
   * skipped, start is 1070 and the shift 770.
   */
  private readonly top = signal(0);
  protected readonly rows = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const lines = this.lines();
    return {
      scrollElement: this.scroller(),
      scrollMargin: this.top(),
      count: lines.length,
      // Measured heights are kept by line id, so they stay with their line when a search moves it
      // to another index.
      getItemKey: (index) => lines[index].id,
      estimateSize: () => USUAL_ROW_HEIGHT,
      overscan: 6,
    };
  });
  protected readonly height = computed(() => this.rows.getTotalSize());
  protected readonly firstRowTop = computed(
    () => (this.rows.getVirtualItems()[0]?.start ?? 0) - this.top(),
  );
  private readonly rowElements = viewChildren('element', { read: ElementRef<HTMLElement> });
  private readonly locationId = computed(() => this.locations.selectedLocation()?.id);

  constructor() {
    afterRenderEffect(() => {
      for (const row of this.rowElements()) this.rows.measureElement(row.nativeElement);
    });
    afterRenderEffect(() => {
      const field = this.keys.field();
      this.keys.isCalculating(); // its display takes room
      // Untracked, so that only the field or the calculation scrolls, not a new search result.
      if (field) untracked(() => this.bringIntoView(field.line));
    });
    afterRenderEffect(() => {
      const line = this.toGo.target();
      if (!line) return;
      untracked(() => this.bringIntoView(line));
      // Emptied so that the same line can be asked for again; the run this causes ends at the
      // check above.
      this.toGo.target.set(null);
    });
    afterRenderEffect(() => {
      this.locationId();
      const scroller = this.scroller();
      // A new location starts at its first line, but the heading is not pulled back into view:
      // with a heading of 200, a position of 900 becomes 200 and one of 50 stays.
      scroller.scrollTop = Math.min(scroller.scrollTop, this.heightOfHeading());
    });
    this.watchTop();
  }

  /** Of what scrolls away above the location choice. */
  private heightOfHeading(): number {
    return this.scroller().firstElementChild!.clientHeight;
  }

  private bringIntoView({ id }: ListedLine): void {
    const index = this.lines().findIndex((line) => line.id === id);
    const scroller = this.scroller();
    scroller.scrollTop = Math.max(scroller.scrollTop, this.heightOfHeading());
    // A row that is not drawn has no element to scroll to, so the virtualizer goes by its index
    // instead. A line that the search hides has index -1 and matches neither way.
    const row = this.host.querySelector(`[data-index="${index}"]`);
    if (row) row.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
    else if (index >= 0) this.rows.scrollToIndex(index, { align: 'center' });
  }

  /** What lies above grows and shrinks. */
  private watchTop(): void {
    const observer = new ResizeObserver(() => this.top.set(this.host.offsetTop));
    afterNextRender(() => {
      for (const above of this.host.parentElement!.children) {
        if (above !== this.host) observer.observe(above);
      }
    });
    // Needs the injection context, so this method can only be called while the component is
    // constructed.
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
