import { inject, Injectable } from '@angular/core';
import { PATIENCE, ServerHttp } from '../../../common/http/server-http';
import { ServerService } from '../../core/server/server.service';
import type { Employee } from '../employees/employee.service';

/** What somebody types to confirm something. */
export type Credential = { pin: string } | { password: string };

/** Asks the service whether a PIN or a password belongs to a person. */
@Injectable({ providedIn: 'root' })
export class AuthenticationService {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);

  /** Rejects when the service gives no answer. */
  async authenticateUserByPIN(userId: Employee['id'], pin: string): Promise<boolean> {
    // Texts alone accept here, not the JSON value true.
    return isYes(await this.ask({ userId, password: null, pin }));
  }

  /** The same for either, for whom the service also answers with true. An id goes as it is given. */
  async authenticateUser(userId: unknown, typed: Credential): Promise<boolean> {
    const result = await this.ask({ userId, ...typed });
    return result === true || isYes(result);
  }

  private async ask(body: object): Promise<unknown> {
    const { data } = await this.http.post<{ result?: unknown } | null>(
      `${this.server.getServerURL()}security/auth`,
      body,
      { timeout: PATIENCE },
    );
    return data?.result;
  }
}

function isYes(result: unknown): boolean {
  return result === 'true' || result === 'SUCCESS';
}
