import {
  DestroyRef,
  type EnvironmentProviders,
  inject,
  Injector,
  makeEnvironmentProviders,
} from '@angular/core';
import {
  BrowserLocationConfig,
  RejectType,
  services,
  servicesPlugin,
  type StateDeclaration,
  StateService,
  TransitionService,
  UIRouter,
  UrlService,
} from '@uirouter/core';
import { Dialogs } from '../dialogs/dialogs';
import { HashAddress } from './hash-address';
import { FIRST_SCREEN, type FirstScreen } from './first-screen';
import { NavigationHistory } from './navigation-history';
import { NavigationHooks } from './navigation-hooks';
import { PageMissing, type ScreenState } from './screen-state';
import { installScreenViews } from './screen-view-config';

/** Where the app opens without an address. */
const START = '/login';

/**
 * The navigation state machine with every screen of the app, in the order in which addresses are matched.
 * A start without an address shows the `first` one and creates the rest behind it.
 */
export function provideNavigation(
  screens: readonly ScreenState[],
  first?: FirstScreen,
): EnvironmentProviders {
  return makeEnvironmentProviders([
    {
      provide: FIRST_SCREEN,
      useFactory: () => (['', '#', '#/', `#${START}`].includes(location.hash) ? first : undefined),
    },
    { provide: UIRouter, useFactory: () => createRouter(screens) },
    { provide: StateService, useFactory: () => inject(UIRouter).stateService },
    { provide: TransitionService, useFactory: () => inject(UIRouter).transitionService },
    { provide: UrlService, useFactory: () => inject(UIRouter).urlService },
  ]);
}

function createRouter(screens: readonly ScreenState[]): UIRouter {
  const router = new UIRouter();
  router.plugin(servicesPlugin);
  const injector = inject(Injector);
  // What a state asks of `transition.injector()`.
  services.$injector.get = (token: never) => injector.get(token);
  router.locationService = new HashAddress(router);
  router.locationConfig = new BrowserLocationConfig(router);
  inject(DestroyRef).onDestroy(() => router.locationService.dispose(router));

  installScreenViews(router);
  for (const state of screens) router.stateRegistry.register(state as StateDeclaration);
  const { rules } = router.urlService;
  rules.when(/^\/?$/, START);
  rules.otherwise('/oops');
  // In the order of registration.
  rules.sort((a, b) => (a.$id ?? 0) - (b.$id ?? 0));
  return router;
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
