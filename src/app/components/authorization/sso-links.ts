import { inject, Injector } from '@angular/core';
import { TransitionService } from '@uirouter/core';

/** Looks at every link to the screen `sso` before the screen is built. */
export function watchSsoLinks(): void {
  const injector = inject(Injector);
  inject(TransitionService).onStart({ to: 'sso' }, async (transition) => {
    const { SsoService } = await import('./sso.service');
    return injector.get(SsoService).follow(transition);
  });
}
