import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { KeptScreens } from '../navigation/kept-screens';
import { AuthenticationSvc } from './authentication.service';

/** Somebody leaves the device: what was open goes too, and sign-in shows. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly keptScreens = inject(KeptScreens);
  private readonly authentication = inject(AuthenticationSvc);
  private readonly states = inject(StateService);

  run(): void {
    this.keptScreens.discardAll();
    this.authentication.logout();
    void this.states.go('signin');
  }
}
