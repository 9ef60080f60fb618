import { Injectable } from '@angular/core';
import type { UserInfo } from './user-info';

/** Rejection of `login` when the server's refusal is already on screen. */
export const NO_MESSAGE = 'NO_MESSAGE';

@Injectable({ providedIn: 'root' })
export class AuthenticationSvc {
  login(_userName: string, _password: string, _personId: string): Promise<UserInfo> {
    throw new Error('to be built');
  }

  logout(): void {
    throw new Error('to be built');
  }

  getUserInfo(): UserInfo | null {
    throw new Error('to be built');
  }
}
