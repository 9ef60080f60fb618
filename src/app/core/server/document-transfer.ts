import { inject, Injectable } from '@angular/core';
import { FETCH, RequestFailure } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { DeviceHttp } from '../../../platform/ports';
import { getFollowingRedirects, withoutForeignRedirects } from './redirects';
import { ServerService } from './server.service';

/** Milliseconds for a file, and its bytes a millisecond where the line is too slow for that. */
const FILE_PATIENCE = 60_000;
const SLOWEST_LINE = 16;

/**
 * Files go over the wire with the device user's own token, never that of a person who signed in on a
 * shared device. Documents and pictures may lie on other people's servers, which must not see the token.
 */
@Injectable({ providedIn: 'root' })
export class DocumentTransfer {
  private readonly fetch = inject(FETCH);
  private readonly device = inject(DeviceHttp);
  private readonly server = inject(ServerService);
  private readonly storage = inject(LocalStorageService);

  /** `address` is absolute, or a path of the service. Rejects with a `RequestFailure`. */
  async send(address: string, request: RequestInit = {}): Promise<Response> {
    const { url, token } = this.target(address);
    return successful(
      this.fetch(url.href, {
        signal: AbortSignal.timeout(FILE_PATIENCE),
        ...request,
        headers: token,
        ...(token && withoutForeignRedirects(url)),
      }),
    );
  }

  /**
   * Puts a file into the service's document store. Its place: the outlet, the kind of object, the object and,
   * where there are several, the kind of document. Rejects with a `RequestFailure`.
   */
  upload(place: readonly (string | number)[], file: File): Promise<Response> {
    const path = place.map((id) => encodeURIComponent(id)).join('/');
    const body = new FormData();
    body.set('file', file);
    const signal = AbortSignal.timeout(Math.max(FILE_PATIENCE, file.size / SLOWEST_LINE));
    return this.send(`documents/upload/${path}`, { method: 'POST', body, signal });
  }

  /** The whole file. Rejects with a `RequestFailure`. */
  async fetchFile(address: string): Promise<Blob> {
    const { url, token } = this.target(address);
    const answer = this.device.present
      ? await successful(getFollowingRedirects(this.device, url, token ?? {}))
      : await this.send(address);
    return answer.blob().catch(incomplete);
  }

  private target(address: string): { url: URL; token?: Record<string, string> } {
    const service = new URL(this.server.getServerURL());
    const url = new URL(address, service);
    const token = this.storage.get('accessToken');
    if (!token || url.origin !== service.origin) return { url };
    return { url, token: { 'velmic-login-token': token } };
  }
}

async function successful(answer: Promise<Response>): Promise<Response> {
  const response = await answer.catch(incomplete);
  if (!response.ok) throw new RequestFailure(response.status, response.statusText, null);
  return response;
}

function incomplete(): never {
  throw new RequestFailure(0, '', null, 'The file was not transferred completely');
}
