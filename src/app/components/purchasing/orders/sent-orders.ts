import { inject, Injectable } from '@angular/core';
import { TrackService } from '../../../core/log/track.service';
import { SentCopies } from '../../../core/server/sent-copies';
import { SupplierMgmtService } from '../../../domain/transactions/supplier-mgmt.service';

/**
 * Copies of orders that the service has accepted, named by their `localId`. An order that is copied again bears the
 * same one: `removeCopy` it first.
 */
@Injectable({ providedIn: 'root' })
export class SentOrders extends SentCopies {
  private readonly store = inject(SupplierMgmtService);
  private readonly track = inject(TrackService);

  protected override readonly key = 'sentOrders';

  protected override deleteCopy(localId: string): Promise<void> {
    return this.store.removeTransaction(localId);
  }

  protected override logFailure(error: unknown): void {
    this.track.error('Orders', 'Error while deleting the copy of an accepted order', String(error));
  }
}
