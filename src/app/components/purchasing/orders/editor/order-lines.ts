/*
 * Lists the rows that the sheet lets through, then the lines delivered earlier, and keeps the
 * selected line in view. When no row is shown though the order has lines, the note tells a filter
 * that hides them all from a location that holds none. Selection reaches this component through
 * the keys, and an effect after rendering scrolls to it with a delay.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cubeOutline } from 'ionicons/icons';
import { WindowSize } from '../../../../core/frame/window-size';
import { LineList, Listed } from '../../../../core/widgets/line-list';
import { LongList } from '../../../../core/widgets/long-list';
import { OrderKeys } from './order-keys';
import { OrderLineRow } from './order-line';
import { OrderSheet } from './order-sheet';

addIcons({ cubeOutline });

/** The lines that pass the filters, and below them what has been delivered. */
@Component({
  selector: 'order-lines',
  imports: [IonIcon, LineList, Listed, LongList, OrderLineRow],
  template: `
    <line-list [scroller]="scroller()" [usualHeight]="116">
      <order-line *listed="let row of sheet.shownRows()" [row]="row" />
    </line-list>
    @if (!sheet.shownRows().length && sheet.hasLines()) {
      <p class="empty-note" role="status">
        {{ sheet.rows().length ? 'No search results' : 'No products in this location' }}
      </p>
    }
    @if (delivered().length) {
      <h3>Previously Delivered</h3>
      <div [longList]="delivered()" #near="longList">
        @for (line of near.rows(); track line.localId) {
          <p class="delivered">
            <ion-icon name="cube-outline" aria-hidden="true" />
            {{ line.lineItemDescription }} x {{ line.quantityOrdered }}
          </p>
        }
      </div>
    }
  `,
  styles: `
    h3 {
      padding: var(--space-4) var(--space-3) var(--space-2);
      margin: 0;
      font-size: var(--text);
      color: var(--ink-soft);
    }
    .delivered {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      min-height: var(--row-height);
      padding: 0 var(--space-3);
      margin: 0;
      background: var(--surface);
      border-bottom: 1px solid var(--line);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderLines {
  /** The element that scrolls; this one lies in it, below others. */
  readonly scroller = input.required<HTMLElement>();

  private readonly keys = inject(OrderKeys);
  private readonly window = inject(WindowSize);
  protected readonly sheet = inject(OrderSheet);
  /**
   * Exists once the view has been rendered; it is read in the timer below, after that point.
   */
  private readonly list = viewChild.required(LineList);

  /**
   * Built from all rows of the sheet, not the shown ones, so a search does not shorten it. It
   * reads each line as listed, so typing a quantity does not change this part.
   */
  protected readonly delivered = computed(() =>
    this.sheet
      .rows()
      .map(({ listed }) => listed)
      .filter((line) => line.delivered),
  );

  constructor() {
    afterRenderEffect((onCleanup) => {
      const id = this.keys.selectOrderId();
      // Read for its effect alone: it makes a change of width run this again, although the
      // selected id is the same.
      this.window.width(); // turned, it shows other lines
      if (!id) return;
      // The second tap of a double one must find the same line.
      const wait = setTimeout(() => this.list().bringIntoView(id), 300);
      // Runs before the next pass and on destruction, so choosing another line within the 300 ms
      // drops the scroll to the former one.
      onCleanup(() => clearTimeout(wait));
    });
  }
}
