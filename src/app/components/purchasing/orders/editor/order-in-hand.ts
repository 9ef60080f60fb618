import { computed, Injectable, signal } from '@angular/core';
import type { OrderHeader } from './order-records';

export type OrderMode = 'view' | 'edit' | 'receive';

/** The order that the editor shows, and how it is worked on. Its lines are in `OrderSheet`. */
@Injectable()
export class OrderInHand {
  /** Replaced with every change, never changed in place; null until the order is loaded. */
  readonly header = signal<OrderHeader | null>(null);
  readonly mode = signal<OrderMode>('view');
  readonly isSent = computed(() => !!this.header()?.sent);
  /** The person may change and receive orders. */
  readonly mayEdit = signal(false);
  /** From the moment a save begins until the person may try again. */
  readonly isSaving = signal(false);

  // Settings of the outlet
  readonly showsCosts = signal(false);
  readonly requiresPartnerReference = signal(false);
  /** The types of transactions that are only accepted with a photo. */
  readonly typesWithPhoto = signal<readonly string[]>([]);

  /** Names the copy on the device; empty while the order is only looked at. */
  get localId(): string {
    return this.header()?.localId ?? '';
  }
}
