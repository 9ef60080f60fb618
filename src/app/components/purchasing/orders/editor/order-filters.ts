import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { OrderLocations } from '../order-locations';
import { OrderInHand } from './order-in-hand';
import { OrderParLevels } from './order-par-levels';
import { type LineOrder, OrderSheet } from './order-sheet';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** Which lines are listed, in which order, and with which par levels. */
@Component({
  selector: 'order-filters',
  imports: [ChoiceField, IonToggle],
  templateUrl: './order-filters.view.html',
  styleUrl: './order-filters.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderFilters {
  protected readonly inHand = inject(OrderInHand);
  protected readonly sheet = inject(OrderSheet);
  protected readonly parLevels = inject(OrderParLevels);
  private readonly stored = inject(OrderLocations);

  /** By name, each with how many lines of the order lie there. */
  protected readonly locations = computed(() => {
    const totals = this.sheet.lineTotals();
    return this.stored
      .locations()
      .map(({ id, name }) => ({ id, label: `${name} [${totals.get(id) ?? 0}]` }))
      .sort(inOrderOf(({ label }) => label));
  });

  protected readonly orders = computed((): readonly LineOrder[] =>
    this.sheet.selectedLocation() ? ['Alphabetical Order', 'Shelf Order'] : ['Alphabetical Order'],
  );
}
