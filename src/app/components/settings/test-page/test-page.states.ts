/*
 * Declares the state of the test page, whose redirect asks TestPageAccess on each entry: undefined
 * lets the transition go on, 'oops' sends it elsewhere. Screen and access check are imported on
 * demand.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

const testPage: ScreenState = {
  name: 'tab.testPage',
  url: '/testPage',
  screen: () => import('./test-page.ctrl').then((m) => m.TestPageController),
  redirectTo: async (transition) => {
    const { TestPageAccess } = await import('../test-page-access');
    const access = transition.injector().get<InstanceType<typeof TestPageAccess>>(TestPageAccess);
    return (await access.admits(transition)) ? undefined : 'oops';
  },
};

export const testPageStates: ScreenState[] = [testPage];
