/*
 * Starts one request and returns its signal at once; the answer fills it later, and a failure
 * raises an alert. It calls inject, so it needs an injection context, such as a field initializer.
 */
import { DestroyRef, inject, type Signal, signal } from '@angular/core';
import type { CountResult } from '../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Dialogs } from '../../../core/dialogs/dialogs';

/** Reads what the latest counts of the corporate's outlets come to; null until that is known. */
export function latestResults(): Signal<readonly CountResult[] | null> {
  const dialogs = inject(Dialogs);
  const corporateId = inject(LocalStorageService).get('currentCorporateId') ?? '';
  const screen = inject(DestroyRef);
  const results = signal<readonly CountResult[] | null>(null);
  inject(InventoryCountClient)
    .latestResults(corporateId)
    .then(
      (answer) => results.set(answer),
      () => {
        // No alert follows a user who has left the screen. The signal stays null after a failure.
        if (!screen.destroyed) void dialogs.alert({ text: 'GET failed!' });
      },
    );
  return results;
}
