import { Injectable } from '@angular/core';
import type { PendingRecord } from '../async/pending-record';

export interface PermissionAnswer {
  success: boolean;
  message?: string;
}

/** Asks the server whether the signed-in person may do a named action. */
@Injectable({ providedIn: 'root' })
export class UserPermission {
  isAllowed(_action: string): PendingRecord<{ allowed: boolean }> {
    throw new Error('to be built');
  }
  isAllowedPromise(_action: string): Promise<PermissionAnswer | null> {
    throw new Error('to be built');
  }
}
