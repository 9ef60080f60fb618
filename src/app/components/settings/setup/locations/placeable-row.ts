/*
 * Draws one product with a button that asks for a further place and, once the counts are known,
 * how many places it has. The row changes nothing itself: it emits add to its parent, and the
 * figure is computed from the counts in LocationPlacements, so it follows when they change.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addCircleOutline } from 'ionicons/icons';
import type { FoundProduct } from '../../../../../common/inventory/inventory-product.service';
import { LocationPlacements } from './location-placements';

addIcons({ addCircleOutline });

/** A product that can be placed in the location, with the number of places that it has there. */
@Component({
  selector: 'placeable-row',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button
      fill="clear"
      [attr.aria-label]="'Add ' + product().description"
      [disabled]="!!product()['discontinued']"
      (click)="add.emit()"
    >
      <ion-icon slot="icon-only" name="add-circle-outline" aria-hidden="true" />
    </ion-button>
    <span class="name"><ng-content /></span>
    @if (product()['discontinued']) {
      <span class="badge">Discontinued</span>
    }
    @if (count() !== null) {
      <span class="count figure" role="status" aria-label="Places in this location">
        {{ count() }}
      </span>
    }
  `,
  styleUrls: ['../setup-lists.css', './placeable-row.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.discontinued]': `product()['discontinued']` },
})
export class PlaceableRow {
  readonly product = input.required<FoundProduct>();
  readonly add = output();

  private readonly placements = inject(LocationPlacements);
  protected readonly count = computed(() => {
    const counts = this.placements.counts();
    // Null means that the counts are not known, and no figure is shown. Once they are there, a
    // product missing from the map has 0 places, and this 0 is shown as well, since the template
    // compares with null.
    return counts && (counts.get(this.product().id) ?? 0);
  });
}
