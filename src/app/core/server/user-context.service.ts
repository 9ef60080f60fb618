import { Injectable } from '@angular/core';

export interface UserContext {
  userId: string;
  userName: string;
  corporateId: string;
  corporateName: string;
  companyId: string;
  companyName: string;
  locale?: string;
}

/** The server's view of the current account, asked anew at every call. */
@Injectable({ providedIn: 'root' })
export class UserContextService {
  contextPromise(): Promise<UserContext | null> {
    throw new Error('to be built');
  }
}
