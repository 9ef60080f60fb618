import { inject, Injectable } from '@angular/core';
import { TrackService } from '../../../core/log/track.service';
import { SentCopies } from '../../../core/server/sent-copies';
import { SupplierMgmtService } from '../../../domain/transactions/supplier-mgmt.service';

/**
 * Drafts of documents that the service has accepted, named by their `localId`. A document that is drafted again bears
 * the same one: `removeCopy` it first.
 */
@Injectable({ providedIn: 'root' })
export class SentDocuments extends SentCopies {
  private readonly store = inject(SupplierMgmtService);
  private readonly track = inject(TrackService);

  protected override readonly key = 'sentDocuments';

  protected override deleteCopy(localId: string): Promise<void> {
    return this.store.removeTransaction(localId);
  }

  protected override logFailure(error: unknown): void {
    this.track.error(
      'Documents',
      'Error while deleting the draft of an accepted document',
      String(error),
    );
  }
}
