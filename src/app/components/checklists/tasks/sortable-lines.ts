/*
 * Shows the lines of a projected `*listed` template either through `<line-list>` or, while
 * `canReorder` is true, in one plain block that `HoldToReorder` works on. The same template draws
 * a line in both branches, with the line as its implicit context. A move leaves through
 * `reordered` unchanged, and nothing here changes the order: that has to come back in through the
 * lines.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  input,
  output,
} from '@angular/core';
import { LineList, Listed } from '../../../core/widgets/line-list';
import { HoldToReorder, type MovedItem } from '../../../core/widgets/reorder/hold-to-reorder';

/** A `<line-list>` whose lines can be held and moved for a while: then all of them are in the page. */
@Component({
  selector: 'sortable-lines',
  imports: [HoldToReorder, LineList, Listed, NgTemplateOutlet],
  template: `
    @if (canReorder()) {
      <div [zunAttrReorder]="true" (reordered)="reordered.emit($event)">
        @for (line of lines(); track line.id) {
          <ng-container
            [ngTemplateOutlet]="listed().template"
            [ngTemplateOutletContext]="{ $implicit: line }"
          />
        }
      </div>
    } @else {
      <line-list [scroller]="scroller()" [usualHeight]="usualHeight()">
        <ng-container *listed="let line of lines()">
          <ng-container
            [ngTemplateOutlet]="listed().template"
            [ngTemplateOutletContext]="{ $implicit: line }"
          />
        </ng-container>
      </line-list>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SortableLines {
  readonly scroller = input.required<HTMLElement>();
  readonly usualHeight = input.required<number>();
  readonly canReorder = input.required<boolean>();
  readonly reordered = output<MovedItem>();

  /**
   * A required query throws when it is read without a match, so the content must hold a `*listed`.
   */
  protected readonly listed = contentChild.required<Listed<{ id: string }>>(Listed);
  protected readonly lines = computed(() => this.listed().listedOf());
}
