import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type Reply, type RequestOptions, ServerHttp } from '../http/server-http';

/** Asks what the account whose login token a request carries may do. */
@Injectable({ providedIn: 'root' })
export class SecurityManagerService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  isActionAllowed(
    action: string,
    options: RequestOptions = {},
  ): Promise<Reply<{ success?: boolean } | null>> {
    const url = this.api.getUrl('security/isAllowed');
    return this.http.get(url, { ...options, params: { action } });
  }
}
