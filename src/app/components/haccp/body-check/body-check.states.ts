import type { Transition } from '@uirouter/core';
import { NavigationService } from '../../../core/menu/navigation.service';
import type { ScreenState } from '../../../core/navigation/screen-state';

export const BODY_CHECK_LIST = 'tab.haccpBodyCheckList';
const FORM = 'tab.haccpBodyCheck';

/** List and history tell who had a fever from the device, where no right of the service protects it. */
async function isOffered(transition: Transition): Promise<boolean> {
  const navigation = transition.injector().get<NavigationService>(NavigationService);
  return navigation.offers(BODY_CHECK_LIST);
}

export const bodyCheckStates: ScreenState[] = [
  {
    name: BODY_CHECK_LIST,
    url: '/haccp-body-check-list',
    title: 'Body Temp Checks',
    root: true,
    // A task can name the list for people who do not see it: they take the temperature all the same.
    redirectTo: async (transition) => {
      if (await isOffered(transition)) return undefined;
      return transition.options().source === 'url' ? 'oops' : FORM;
    },
    screen: () => import('./body-check-list.ctrl').then((m) => m.HaccpBodyCheckListCtrl),
  },
  {
    name: FORM,
    url: '/haccp-body-check',
    title: 'New Body Temp Check',
    keep: false,
    params: { prevCheck: null },
    screen: () => import('./body-check-edit.ctrl').then((m) => m.HaccpBodyCheckEditCtrl),
  },
  {
    name: 'tab.haccpBodyCheckHistory',
    url: '/haccp-body-check-history',
    title: 'Body Temp Check History',
    keep: false,
    params: { employeeId: null, employeeName: null },
    redirectTo: async (transition) => ((await isOffered(transition)) ? undefined : 'oops'),
    screen: () => import('./body-check-history.ctrl').then((m) => m.HaccpBodyCheckHistoryCtrl),
  },
];
