import { inject, Injectable, Injector } from '@angular/core';
import { UrlService } from '@uirouter/core';
import type { RequestFailure, ResponseHook } from '../../../common/http/server-http';

/**
 * Opens the sign-in screen when a reply that should be JSON begins with a "T", and for nothing
 * else: callers deal with every HTTP error status themselves.
 */
@Injectable({ providedIn: 'root' })
export class ResponseObserver implements ResponseHook {
  private readonly injector = inject(Injector);

  failed(failure: RequestFailure): void {
    if (failure.message === 'Unexpected token T') this.injector.get(UrlService).url('/login');
  }
}
