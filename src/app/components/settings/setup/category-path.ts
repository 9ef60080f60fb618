/*
 * Draws one button per category in the order given and hands the tapped category back through
 * `chosen`. It keeps no state of its own: the parent passes `path` and has to shorten it after a
 * tap, or the row stays as it is.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronForwardOutline } from 'ionicons/icons';
import type { ProductCategory } from '../../../../common/inventory/product-categories.service';

addIcons({ chevronForwardOutline });

/** The way down a tree of categories; a tap leads back up. */
@Component({
  selector: 'category-path',
  imports: [IonButton, IonIcon],
  template: `
    @for (entry of path(); track $index) {
      <ion-button size="small" fill="outline" (click)="chosen.emit(entry)">
        {{ entry.description }}
        <ion-icon slot="end" name="chevron-forward-outline" aria-hidden="true" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-2);
    }
    :host:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'navigation', 'aria-label': 'Categories' },
})
export class CategoryPath {
  /**
   * An empty list leaves no elements in the host, so `:host:empty` hides the whole row.
   */
  readonly path = input.required<readonly ProductCategory[]>();
  readonly chosen = output<ProductCategory>();
}
