import { inject } from '@angular/core';
import { TransitionService } from '@uirouter/core';
import { injectLater } from '../../core/async/inject-later';

/** Looks at every link to the screen `sso` before the screen is built. */
export function watchSsoLinks(): void {
  const sso = injectLater(() => import('./sso.service').then((m) => m.SsoService));
  inject(TransitionService).onStart({ to: 'sso' }, async (transition) =>
    (await sso()).follow(transition),
  );
}
