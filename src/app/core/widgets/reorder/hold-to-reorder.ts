import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import Sortable from 'sortablejs';

export interface MovedItem {
  /** Positions before and after the move, counted from 0. */
  fromIndex: number;
  toIndex: number;
}

/** The list as it is after the move. */
export function reorderedList<T>(list: readonly T[], { fromIndex, toIndex }: MovedItem): T[] {
  const moved = [...list];
  moved.splice(toIndex, 0, ...moved.splice(fromIndex, 1));
  return moved;
}

/**
 * Around the rows of a list: holding a row lifts it, and it can be dragged up and down. The rows
 * stay in the order of the host's list, which the host changes when it hears of the move.
 */
@Component({
  selector: 'div[zunAttrReorder]',
  template: '<ng-content />',
  styleUrl: './hold-to-reorder.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HoldToReorder {
  /** While false, holding a row does nothing. */
  readonly zunAttrReorder = input.required<boolean>();
  /** Selects the part of a row that moves it at once, without holding. Set it before the rows show. */
  readonly handle = input<string>();
  readonly reordered = output<MovedItem>();

  private readonly rows = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly sortable = signal<Sortable | null>(null);

  constructor() {
    afterNextRender(() => this.sortable.set(this.watchRows()));
    effect(() => this.sortable()?.option('disabled', !this.zunAttrReorder()));
    inject(DestroyRef).onDestroy(() => this.sortable()?.destroy());
  }

  private watchRows(): Sortable {
    let behind: Node | null = null;
    const handle = this.handle();
    const sortable = Sortable.create(this.rows, {
      handle,
      delay: handle ? 0 : 500,
      touchStartThreshold: 5,
      forceFallback: true,
      fallbackOnBody: true,
      chosenClass: 'held-row',
      fallbackClass: 'dragged-row',
      ghostClass: 'place-of-dragged-row',
      onChoose: ({ item }) => (behind = item.nextSibling),
      onEnd: ({ item, oldDraggableIndex: fromIndex, newDraggableIndex: toIndex }) => {
        this.rows.insertBefore(item, behind);
        if (fromIndex === undefined || toIndex === undefined || fromIndex === toIndex) return;
        this.reordered.emit({ fromIndex, toIndex });
      },
    });
    // Near an edge of the screen the list scrolls on.
    void this.rows
      .closest('ion-content')
      ?.getScrollElement()
      .then((scroll) => sortable.option('scroll', scroll));
    return sortable;
  }
}
