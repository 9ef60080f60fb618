import { inject, type EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { provideUIRouter } from '@uirouter/angular';
import { RejectType, type StateDeclaration, UIRouter } from '@uirouter/core';
import { NavigationHistory } from './navigation-history';
import { NavigationHooks } from './navigation-hooks';
import { PageMissing, type ScreenState } from './screen-state';
import { installScreenViews } from './screen-view-config';
import { Dialogs } from '../dialogs/dialogs';

/** The navigation state machine with every screen of the app, in the order in which addresses are matched. */
export function provideNavigation(states: readonly ScreenState[]): EnvironmentProviders {
  return makeEnvironmentProviders([
    provideUIRouter({
      useHash: true,
      // The start sequence opens the first screen.
      deferIntercept: true,
      config: (router: UIRouter) => {
        installScreenViews(router);
        for (const state of states) router.stateRegistry.register(state as StateDeclaration);
        matchAddressesInOrderOfRegistration(router);
      },
    }),
  ]);
}

function matchAddressesInOrderOfRegistration(router: UIRouter): void {
  const { rules } = router.urlService;
  rules.when(/^\/?$/, '/login');
  rules.otherwise('/oops');
  rules.sort((a, b) => (a.$id ?? 0) - (b.$id ?? 0));
}

const PAGE_MISSING = { text: 'This page is no longer available.' };
const PAGE_NOT_LOADED = {
  title: 'Connection Error',
  text: 'This page could not be loaded. Please check your connection and try again.',
};

/** Installs what runs before and after every change of state. Call it before the first screen opens. */
export function watchNavigation(): void {
  const router = inject(UIRouter);
  const history = inject(NavigationHistory);
  const hooks = inject(NavigationHooks);
  const dialogs = inject(Dialogs);
  const { transitionService, urlRouter, stateService } = router;

  transitionService.onStart({}, (transition) => hooks.beforeChange(transition));
  transitionService.onSuccess({}, (transition) => {
    history.record(transition);
    hooks.afterChange(transition);
  });
  transitionService.onError({}, (transition) => {
    const refused = transition.error();
    if (refused?.type !== RejectType.ERROR) return;
    // The current screen stays, so its address must too.
    urlRouter.update();
    void dialogs.alert(refused.detail instanceof PageMissing ? PAGE_MISSING : PAGE_NOT_LOADED);
  });
  stateService.defaultErrorHandler(() => undefined);
}
