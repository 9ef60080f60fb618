import { inject, Injectable } from '@angular/core';
import { FETCH, RequestFailure } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { ServerService } from '../server/server.service';

/** Files go over the wire with the device user's own token, never that of a person who signed in on a shared device. */
@Injectable({ providedIn: 'root' })
export class DocumentTransfer {
  private readonly fetch = inject(FETCH);
  private readonly server = inject(ServerService);
  private readonly storage = inject(LocalStorageService);

  /** `address` is absolute, or a path of the service. Rejects with a `RequestFailure`. */
  async send(address: string, request: RequestInit = {}): Promise<Response> {
    const service = new URL(this.server.getServerURL());
    const url = new URL(address, service);
    const token = this.storage.get('accessToken');
    // Pictures may lie on other people's servers, which must not see the token.
    const headers: HeadersInit =
      token && url.origin === service.origin ? { 'velmic-login-token': token } : {};
    const response = await this.fetch(url.href, { ...request, headers }).catch((error: unknown) => {
      throw new RequestFailure(0, '', null, String(error));
    });
    if (!response.ok) throw new RequestFailure(response.status, response.statusText, null);
    return response;
  }
}
