import { Injectable, signal } from '@angular/core';

/** What the order list hands to the order editor. */
@Injectable({ providedIn: 'root' })
export class OrderHandOver {
  /**
   * The `localId` of an order in progress that the next new order takes the place of. The list only names it: the
   * editor deletes it in the step that stores the new order.
   */
  readonly replacedOrder = signal<string | null>(null);
}
