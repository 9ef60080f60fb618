import { Injectable } from '@angular/core';

/** The sibling apps of the service on this device. */
@Injectable({ providedIn: 'root' })
export class InterAppCommunicationsService {
  readonly CORE = 'core';
  init(_currentApp: string): void {}
}
