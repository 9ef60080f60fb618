import type { ScreenState } from '../../../core/navigation/screen-state';
import { ServerService } from '../../../core/server/server.service';

const testPage: ScreenState = {
  name: 'tab.testPage',
  url: '/testPage',
  screen: () => import('./test-page.ctrl').then((m) => m.TestPageController),
  // The page runs any statement: outside developer mode it is an address that leads nowhere.
  redirectTo: (transition) =>
    transition.injector().get<ServerService>(ServerService).isDeveloperMode() ? undefined : 'oops',
};

export const testPageStates: ScreenState[] = [testPage];
