import { inject } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';

/** Whom the address of a clock screen names, and who works with the device from now on. Call it where `inject` works. */
export function personOfAddress(): string {
  const personId = inject(CURRENT_SCREEN).params['id'] as string;
  inject(LocalStorageService).set('currentPersonId', personId);
  inject(PersonAtTablet).arrive(personId);
  return personId;
}
