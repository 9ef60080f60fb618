import { inject, Injectable, Injector } from '@angular/core';
import { Dialogs } from '../../core/dialogs/dialogs';
import type { Employee } from '../employees/employee.service';
import { SIGNOFF, SignoffDialog } from './signoff-dialog';

export interface SignoffRequest {
  title?: string;
  /** A line below the PIN. */
  message?: string | null;
  /** The managers who may sign; the first is chosen. */
  employees: readonly Employee[];
  /** Names the manager in place of offering a choice. */
  singleSignoff?: boolean;
}

/** A manager confirms something on the spot, with a PIN. */
@Injectable({ providedIn: 'root' })
export class SignoffService {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** The manager whose PIN was accepted; null when the dialog was closed without one. */
  async sign(request: SignoffRequest): Promise<Employee | null> {
    let signer: Employee | null = null;
    const accepted = (employee: Employee) => void (signer = employee);
    await this.dialogs.open({
      title: request.title ?? 'Signoff',
      component: SignoffDialog,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: SIGNOFF, useValue: { request, accepted } }],
      }),
      buttons: [],
    }).closed;
    return signer;
  }
}
