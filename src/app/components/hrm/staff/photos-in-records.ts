import { inject } from '@angular/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { DEPLOYMENT } from '../../../core/server/deployment-settings';

/** Whether the corporate's staff records name the photos themselves; all others' are found by the person's id. */
export function photosInRecords(): boolean {
  const corporateId = inject(LocalStorageService).get('currentCorporateId');
  return !!corporateId && inject(DEPLOYMENT).corporateWithOwnPhotos === corporateId;
}
