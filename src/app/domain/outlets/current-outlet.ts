import { Injectable, signal } from '@angular/core';

/** The outlet chosen last in any outlet selector of this run. */
@Injectable({ providedIn: 'root' })
export class CurrentOutlet {
  readonly currentCompanyId = signal<string | null>(null);
}
