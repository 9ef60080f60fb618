import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  signal,
  TemplateRef,
  viewChildren,
} from '@angular/core';
import { injectVirtualizer, measureElement } from '@tanstack/angular-virtual';

/** Of a line without content: no more than its borders. */
const EMPTY_HEIGHT = 2;

interface Line {
  id: string;
}

/** How a line of the list looks: `*listed="let line of lines()"`. */
@Directive({ selector: '[listed]' })
export class Listed<T extends Line> {
  readonly listedOf = input.required<readonly T[]>();
  readonly template = inject<TemplateRef<{ $implicit: T }>>(TemplateRef);

  static ngTemplateContextGuard<T extends Line>(
    _: Listed<T>,
    context: unknown,
  ): context is { $implicit: T } {
    return true;
  }
}

/**
 * A list of thousands of lines, of any heights. Only those around the visible ones are in the page.
 *
 *     <div #scroller>
 *       <order-heading />
 *       <line-list [scroller]="scroller" [usualHeight]="115">
 *         <order-line *listed="let line of lines()" [line]="line" />
 *       </line-list>
 *     </div>
 */
@Component({
  selector: 'line-list',
  imports: [NgTemplateOutlet],
  template: `
    <div [style.transform]="'translateY(' + firstRowTop() + 'px)'">
      @for (row of rows.getVirtualItems(); track row.key) {
        @if (lines()[row.index]; as line) {
          <div #element [attr.data-index]="row.index">
            <ng-container
              [ngTemplateOutlet]="listed().template"
              [ngTemplateOutletContext]="{ $implicit: line }"
            />
          </div>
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
export class LineList {
  /** The positioned element that scrolls. This list lies in it, below elements that are there from the start. */
  readonly scroller = input.required<HTMLElement>();
  /** Of a line that has not been in view yet. */
  readonly usualHeight = input.required<number>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly listed = contentChild.required<Listed<Line>>(Listed);
  protected readonly lines = computed(() => this.listed().listedOf());
  private readonly top = signal(0);
  protected readonly rows = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const lines = this.lines();
    return {
      scrollElement: this.scroller(),
      scrollMargin: this.top(),
      count: lines.length,
      getItemKey: (index) => lines[index].id,
      estimateSize: () => this.usualHeight(),
      // The controls in a new line fill it a moment later. As low as it is until then, hundreds would fit.
      measureElement: (...row) => {
        const height = measureElement(...row);
        return height > EMPTY_HEIGHT ? height : this.usualHeight();
      },
      overscan: 6,
    };
  });
  protected readonly height = computed(() => this.rows.getTotalSize());
  protected readonly firstRowTop = computed(
    () => (this.rows.getVirtualItems()[0]?.start ?? 0) - this.top(),
  );
  private readonly rowElements = viewChildren<ElementRef<HTMLElement>>('element');

  constructor() {
    afterRenderEffect(() => {
      for (const row of this.rowElements()) this.rows.measureElement(row.nativeElement);
    });
    this.watchTop();
  }

  /** As far as the line's own `scroll-margin` asks for. */
  bringIntoView(id: string): void {
    const index = this.lines().findIndex((line) => line.id === id);
    const line = this.host.querySelector(`[data-index="${index}"]`)?.firstElementChild;
    if (line) line.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
    else if (index >= 0) this.rows.scrollToIndex(index, { align: 'center' });
  }

  /** What lies above grows and shrinks. */
  private watchTop(): void {
    const observer = new ResizeObserver(() => this.top.set(this.host.offsetTop));
    afterNextRender(() => {
      for (const part of this.scroller().children) {
        if (!part.contains(this.host)) observer.observe(part);
      }
    });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
