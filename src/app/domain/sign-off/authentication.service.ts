import { inject, Injectable } from '@angular/core';
import { PATIENCE, ServerHttp } from '../../../common/http/server-http';
import { ServerService } from '../../core/server/server.service';
import type { Employee } from '../employees/employee.service';

/** Asks the service whether a PIN belongs to a person. */
@Injectable({ providedIn: 'root' })
export class AuthenticationService {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);

  /** Rejects when the service gives no answer. */
  async authenticateUserByPIN(userId: Employee['id'], pin: string): Promise<boolean> {
    const { data } = await this.http.post<{ result?: unknown } | null>(
      `${this.server.getServerURL()}security/auth`,
      { userId, password: null, pin },
      { timeout: PATIENCE },
    );
    // These texts alone accept, not the JSON value true.
    return data?.result === 'true' || data?.result === 'SUCCESS';
  }
}
