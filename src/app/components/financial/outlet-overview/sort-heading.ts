import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowDown, arrowUp } from 'ionicons/icons';
import type { ListOrder } from './list-order';

addIcons({ arrowDown, arrowUp });

/** The heading of a column by which a list can be ordered: `<th orderBy="netSales" [of]="order">Net</th>`. */
@Component({
  selector: 'th[orderBy]',
  imports: [IonIcon],
  template: `
    <button type="button" (click)="of().choose(orderBy())">
      <ng-content />
      @if (isChosen()) {
        <ion-icon [name]="of().isDescending() ? 'arrow-up' : 'arrow-down'" aria-hidden="true" />
      }
    </button>
  `,
  styles: `
    button {
      min-height: var(--row-height);
      margin: calc(-1 * var(--space-2)) 0;
      padding: 0;
      font: inherit;
      color: inherit;
      text-align: inherit;
      background: none;
      border: 0;
    }
    :host([aria-sort]) {
      color: var(--success);
    }
  `,
  host: {
    '[attr.aria-sort]': 'isChosen() ? (of().isDescending() ? "descending" : "ascending") : null',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SortHeading<T extends object> {
  readonly orderBy = input.required<keyof T>();
  readonly of = input.required<ListOrder<T>>();
  protected readonly isChosen = computed(() => this.of().key() === this.orderBy());
}
