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
  type StateRule,
  StateService,
  TransitionService,
  UIRouter,
  type UrlRule,
  UrlService,
} from '@uirouter/core';
import { Dialogs } from '../dialogs/dialogs';
import { HashAddress } from './hash-address';
import { LateScreens } from './late-screens';
import { NavigationHistory } from './navigation-history';
import { NavigationHooks } from './navigation-hooks';
import { PageMissing, type ScreenState } from './screen-state';
import { installScreenViews } from './screen-view-config';

/** Where the app opens without an address. */
const START = '/login';

/**
 * The navigation state machine with every screen of the app, in the order in which addresses are matched.
 * Registering them all takes long: a start at sign-in begins with the `early` ones.
 */
export function provideNavigation(
  screens: readonly ScreenState[],
  early = screens,
): EnvironmentProviders {
  return makeEnvironmentProviders([
    LateScreens,
    { provide: UIRouter, useFactory: () => createRouter(screens, early) },
    { provide: StateService, useFactory: () => inject(UIRouter).stateService },
    { provide: TransitionService, useFactory: () => inject(UIRouter).transitionService },
    { provide: UrlService, useFactory: () => inject(UIRouter).urlService },
  ]);
}

function createRouter(screens: readonly ScreenState[], early: readonly ScreenState[]): UIRouter {
  const router = new UIRouter();
  const late = inject(LateScreens);
  router.plugin(servicesPlugin);
  const injector = inject(Injector);
  // What a state asks of `transition.injector()`.
  services.$injector.get = (token: never) => injector.get(token);
  // Before the router hears of an address that one of them may have.
  late.registerAtNewAddress();
  router.locationService = new HashAddress(router);
  router.locationConfig = new BrowserLocationConfig(router);
  inject(DestroyRef).onDestroy(() => router.locationService.dispose(router));

  installScreenViews(router);
  const register = (state: ScreenState) => router.stateRegistry.register(state as StateDeclaration);
  early.forEach(register);
  late.wait(router, () => screens.filter((state) => !early.includes(state)).forEach(register));
  matchAddressesInOrder(router, screens);
  if (!['', '/', START].includes(router.urlService.path())) late.register();
  return router;
}

/** Whenever a screen is registered, its address keeps its place. */
function matchAddressesInOrder(router: UIRouter, screens: readonly ScreenState[]): void {
  const places = new Map(screens.map(({ name }, place) => [name, place]));
  const placeOf = (rule: UrlRule) =>
    places.get((rule as StateRule).state?.name) ?? screens.length + (rule.$id ?? 0);
  const { rules } = router.urlService;
  rules.when(/^\/?$/, START);
  rules.otherwise('/oops');
  rules.sort((a, b) => placeOf(a) - placeOf(b));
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
