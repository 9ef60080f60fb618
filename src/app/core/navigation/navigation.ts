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
  StateService,
  TransitionService,
  UIRouter,
  UrlService,
} from '@uirouter/core';
import { DeviceFacts } from '../../../platform/ports';
import { Dialogs, type PopupOptions } from '../dialogs/dialogs';
import { showLoadingLater } from '../dialogs/late-overlay';
import { FIRST_SCREEN, type FirstScreen } from './first-screen';
import { HashAddress } from './hash-address';
import { NavigationHistory } from './navigation-history';
import { ScreenAccess } from './screen-access';
import { ScreenList, type Screens } from './screen-list';
import { PageMissing } from './screen-state';
import { installScreenViews } from './screen-view-config';

/** Where the app opens without an address. */
const START = '/login';

/**
 * The navigation state machine with every screen of the app, in the order in which addresses are matched.
 * A start without an address shows the `first` one and creates the rest behind it.
 */
export function provideNavigation(screens: Screens, first?: FirstScreen): EnvironmentProviders {
  return makeEnvironmentProviders([
    {
      provide: FIRST_SCREEN,
      useFactory: () => (['', '#', '#/', `#${START}`].includes(location.hash) ? first : undefined),
    },
    { provide: ScreenList, useFactory: () => createScreenList(screens) },
    { provide: UIRouter, useFactory: () => inject(ScreenList).router },
    { provide: StateService, useFactory: () => inject(UIRouter).stateService },
    { provide: TransitionService, useFactory: () => inject(UIRouter).transitionService },
    { provide: UrlService, useFactory: () => inject(UIRouter).urlService },
  ]);
}

function createScreenList(screens: Screens): ScreenList {
  const injector = inject(Injector);
  return new ScreenList(createRouter(), screens, {
    cover: () => showLoadingLater(injector.get(Dialogs)),
    sayFailure: () => injector.get(Dialogs).alert(pageNotLoaded(injector)),
  });
}

function createRouter(): UIRouter {
  const router = new UIRouter();
  router.plugin(servicesPlugin);
  const injector = inject(Injector);
  // What a state asks of `transition.injector()`.
  services.$injector.get = (token: never) => injector.get(token);
  router.locationService = new HashAddress(router);
  router.locationConfig = new BrowserLocationConfig(router);
  inject(DestroyRef).onDestroy(() => router.locationService.dispose(router));

  installScreenViews(router, injector);
  const { rules } = router.urlService;
  rules.when(/^\/?$/, START);
  rules.otherwise('/oops');
  // In the order of registration.
  rules.sort((a, b) => (a.$id ?? 0) - (b.$id ?? 0));
  return router;
}

const PAGE_MISSING = { text: 'This page is no longer available.' };

/** In a browser the app can have been updated since the page was opened: the server then holds its code no more. */
function pageNotLoaded(injector: Injector): PopupOptions {
  const text = 'This page could not be loaded. Please check your connection and try again.';
  const reload = ' If that does not help, reload the app in your browser.';
  const { hasDevice } = injector.get(DeviceFacts);
  return { title: 'Connection Error', text: hasDevice ? text : text + reload };
}

/** Opens what the page's address names, and follows it from then on. Call it after `watchNavigation`. */
export function followAddress(): void {
  const list = inject(ScreenList);
  const { urlService, globals } = list.router;
  void list.registered.then(() => {
    urlService.listen();
    // On the first screen somebody may have tapped the way to another one.
    if (!globals.transition && !list.isAwaited) urlService.sync();
  });
  // Behind the first screen nobody waits for the others yet.
  if (inject(FIRST_SCREEN, { optional: true })) list.load().catch(() => undefined);
  else void list.ready();
}

/** Installs what runs before and after every change of state. Call it before the first screen opens. */
export function watchNavigation(): void {
  const router = inject(UIRouter);
  const history = inject(NavigationHistory);
  const dialogs = inject(Dialogs);
  const access = inject(ScreenAccess);
  const injector = inject(Injector);
  const { transitionService, urlRouter, stateService } = router;
  let uncover = () => {};

  transitionService.onBefore({}, (transition) => {
    const other = access.insteadOf(transition.to().name ?? '');
    return other ? stateService.target(other) : undefined;
  });
  // Before the redirects of states, which may have to ask the service.
  const first = { priority: 1 };
  transitionService.onStart(
    {},
    () => {
      // Whoever goes elsewhere meanwhile does not wait for the former screen.
      uncover();
      uncover = showLoadingLater(dialogs);
    },
    first,
  );
  transitionService.onSuccess({}, (transition) => {
    uncover();
    history.record(transition);
  });
  transitionService.onError({}, (transition) => {
    const refused = transition.error();
    // Whoever wants to be where they are has given up the way to another screen.
    const stays = refused?.type === RejectType.IGNORED && !transition.entering().length;
    if (stays) uncover();
    // Whoever has gone elsewhere meanwhile is no longer concerned.
    if (!transition.isActive()) return;
    uncover();
    if (refused?.type !== RejectType.ERROR) return;
    // The current screen stays, so its address must too.
    urlRouter.update();
    void dialogs.alert(
      refused.detail instanceof PageMissing ? PAGE_MISSING : pageNotLoaded(injector),
    );
    // A start at the address of such a page has no current screen.
    if (!stateService.current.name) void stateService.go('signin', {}, { location: 'replace' });
  });
  stateService.defaultErrorHandler(() => undefined);
}
