import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { WindowSize } from '../../../../core/frame/window-size';
import { LineList, Listed } from '../../../../core/widgets/line-list';
import type { ListedLine } from './count-fields';
import { CountKeys } from './count-keys';
import { CountLineRow } from './count-line';
import { CountSheet } from './count-sheet';
import { CountToGo } from './count-to-go';

/** The lines that pass the search. */
@Component({
  selector: 'count-lines',
  imports: [CountLineRow, LineList, Listed],
  template: `
    <line-list [scroller]="scroller()" [usualHeight]="77">
      <count-line *listed="let line of lines()" [line]="line" />
    </line-list>
    @if (isWithoutHit()) {
      <p class="empty-note" role="status">No search results for “{{ sheet.searchText() }}”</p>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CountLines {
  /** The element that scrolls; this one lies in it, below others. */
  readonly scroller = input.required<HTMLElement>();

  private readonly keys = inject(CountKeys);
  private readonly toGo = inject(CountToGo);
  private readonly window = inject(WindowSize);
  protected readonly sheet = inject(CountSheet);
  private readonly list = viewChild.required(LineList);

  protected readonly lines = this.sheet.shownLines;
  protected readonly isWithoutHit = computed(
    () => !this.lines().length && this.sheet.inventoryCountLines().length > 0,
  );

  constructor() {
    // Another location, order or search starts at the top; what is brought into view comes after.
    afterRenderEffect(() => {
      this.lines();
      const scroller = this.scroller();
      scroller.scrollTop = Math.min(scroller.scrollTop, this.heightOfHeading());
    });
    afterRenderEffect((onCleanup) => {
      const field = this.keys.field();
      this.keys.isCalculating(); // its display takes room
      this.window.width(); // turned, it shows other lines
      if (!field) return;
      // The second tap of a double one must find the same line.
      const wait = setTimeout(() => this.bringIntoView(field.line), 300);
      onCleanup(() => clearTimeout(wait));
    });
    afterRenderEffect(() => {
      const line = this.toGo.target();
      if (!line) return;
      untracked(() => this.bringIntoView(line));
      this.toGo.target.set(null);
    });
  }

  /** Of what scrolls away above the location choice. */
  private heightOfHeading(): number {
    return this.scroller().firstElementChild!.clientHeight;
  }

  private bringIntoView({ id }: ListedLine): void {
    const scroller = this.scroller();
    scroller.scrollTop = Math.max(scroller.scrollTop, this.heightOfHeading());
    this.list().bringIntoView(id);
  }
}
