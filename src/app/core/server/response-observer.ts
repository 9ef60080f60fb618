import { inject, Injectable, Injector } from '@angular/core';
import { StateService, UrlService } from '@uirouter/core';
import type { RequestFailure, ResponseHook } from '../../../common/http/server-http';

/**
 * Opens the sign-in screen when a reply that should be JSON begins with a "T", and for nothing
 * else: callers deal with every HTTP error status themselves.
 */
@Injectable({ providedIn: 'root' })
export class ResponseObserver implements ResponseHook {
  private readonly injector = inject(Injector);

  failed(failure: RequestFailure): void {
    if (failure.message !== 'Unexpected token T') return;
    const states = this.injector.get(StateService);
    // An address is taken for the browser's back button, and asks about what is entered.
    if (states.current.name?.startsWith('tab.')) void states.go('signin');
    // Elsewhere it leads from a shared tablet's clock to the lock screen.
    else this.injector.get(UrlService).url('/login');
  }
}
