import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { AuthenticationSvc } from './authentication.service';

/** Signs a person in by a login token that the server has accepted, in place of whoever was signed in. */
@Injectable({ providedIn: 'root' })
export class TokenSignIn {
  private readonly authentication = inject(AuthenticationSvc);
  private readonly storage = inject(LocalStorageService);

  private lastTurn: Promise<unknown> = Promise.resolve();

  /**
   * Rejects when the person's record cannot be read; then nobody is signed in.
   * One follows the other, so that the records of two persons never mix.
   */
  signIn(personId: string, loginToken: string): Promise<UserInfo> {
    const turn = this.lastTurn.then(() => this.replaceSession(personId, loginToken));
    this.lastTurn = turn.catch(() => undefined);
    return turn;
  }

  private replaceSession(personId: string, loginToken: string): Promise<UserInfo> {
    this.authentication.logout();
    // What was typed at the last sign-in may be another person's.
    this.storage.remove('userName');
    this.storage.remove('password');
    return this.authentication.enter(personId, loginToken);
  }
}
