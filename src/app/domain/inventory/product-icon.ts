/*
 * Looks up a product's type in a fixed table and shows the icon and spoken label found there. A
 * type without an entry yields no look, the template then renders no element, and the empty host
 * hides itself so that its margin takes no room.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  cartOutline,
  cubeOutline,
  folderOutline,
  pricetagOutline,
  restaurantOutline,
} from 'ionicons/icons';

addIcons({ cartOutline, cubeOutline, folderOutline, pricetagOutline, restaurantOutline });

/**
 * Each icon name here needs its icon registered in the call above. Partial makes a lookup possibly
 * undefined, which is what the template tests for.
 */
const LOOKS: Partial<Record<string, [icon: string, label: string]>> = {
  SALE: ['pricetag-outline', 'Sale product'],
  INVENTORY: ['cart-outline', 'Stock'],
  BATCH: ['restaurant-outline', 'Made in the kitchen'],
  POOL: ['cube-outline', 'Pool'],
  CATEGORY: ['folder-outline', 'Category'],
};

/** Tells the kind of a product; nothing for one that it does not know: `<product-icon slot="start" [type]="product.productType" />`. */
@Component({
  selector: 'product-icon',
  imports: [IonIcon],
  template: `
    @if (look(); as look) {
      <ion-icon role="img" [name]="look[0]" [attr.aria-label]="look[1]" />
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      margin-inline-end: var(--space-3);
      font-size: 1.5rem;
      color: var(--ink-soft);
    }
    :host:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductIcon {
  readonly type = input.required<string | null | undefined>();
  /**
   * A null or undefined type is looked up like an unknown one and finds no entry.
   */
  protected readonly look = computed(() => LOOKS[this.type() ?? '']);
}
