import { inject, Injectable } from '@angular/core';
import { type Reply, ServerHttp } from '../../../common/http/server-http';
import { type PendingRecord, pendingRecord } from '../async/pending-record';
import { isClientError } from './refusal';
import { ServerService } from './server.service';

const MILLISECONDS_TO_NEXT_TRY = 3_000;

export interface PermissionAnswer {
  success: boolean;
  message?: string;
}

/** Asks the server whether the signed-in person may do a named action. */
@Injectable({ providedIn: 'root' })
export class UserPermission {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);

  /** Not allowed until the server says so. */
  isAllowed(action: string): PendingRecord<{ allowed: boolean }> {
    return pendingRecord(this.ask(action), { allowed: false }, ({ data }) => ({
      allowed: data?.success ?? false,
    }));
  }

  /** For whom the right alone matters: false without an answer. */
  async may(action: string): Promise<boolean> {
    const answer = await this.isAllowedPromise(action).catch(() => null);
    return answer?.success === true;
  }

  /** For the rights of which the service tells in the answer's `message` instead: false without an answer. */
  async mayByMessage(action: 'CAN_USE_SECURITY_MANAGER' | 'INVOICE_GRN'): Promise<boolean> {
    const answer = await this.isAllowedPromise(action).catch(() => null);
    return answer?.message?.toLowerCase() === 'allowed';
  }

  async isAllowedPromise(action: string): Promise<PermissionAnswer | null> {
    if (!action) return Promise.reject('Action name is not defined!');
    return (await this.ask(action)).data;
  }

  /**
   * For a screen that is read-only without the right: asks until there is an answer, be it a refusal, for as long as it
   * is wanted. Null without one.
   */
  async askUntilAnswered(
    action: string,
    isWanted: () => boolean,
  ): Promise<PermissionAnswer | null> {
    while (isWanted()) {
      try {
        return await this.isAllowedPromise(action);
      } catch (failure) {
        if (isClientError(failure)) break;
        await new Promise((resolve) => setTimeout(resolve, MILLISECONDS_TO_NEXT_TRY));
      }
    }
    return null;
  }

  private ask(action: string): Promise<Reply<PermissionAnswer | null>> {
    return this.http.get(`${this.server.getServerURL()}security/isAllowed`, { params: { action } });
  }
}
