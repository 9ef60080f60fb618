import { NavigationService } from '../../../core/menu/navigation.service';
import type { ScreenState } from '../../../core/navigation/screen-state';

const LIST = 'tab.haccpBodyCheckList';

/** They tell who had a fever from the device, where no right of the service protects it. */
const onlyWhereOffered: ScreenState['redirectTo'] = async (transition) => {
  const navigation = transition.injector().get<NavigationService>(NavigationService);
  return (await navigation.offers(LIST)) ? undefined : 'oops';
};

export const bodyCheckStates: ScreenState[] = [
  {
    name: LIST,
    url: '/haccp-body-check-list',
    title: 'Body Temp Checks',
    root: true,
    redirectTo: onlyWhereOffered,
    screen: () => import('./body-check-list.ctrl').then((m) => m.HaccpBodyCheckListCtrl),
  },
  {
    name: 'tab.haccpBodyCheck',
    url: '/haccp-body-check',
    title: 'New Body Temp Check',
    keep: false,
    params: { prevCheck: null },
    redirectTo: onlyWhereOffered,
    screen: () => import('./body-check-edit.ctrl').then((m) => m.HaccpBodyCheckEditCtrl),
  },
  {
    name: 'tab.haccpBodyCheckHistory',
    url: '/haccp-body-check-history',
    title: 'Body Temp Check History',
    keep: false,
    params: { employeeId: null, employeeName: null },
    redirectTo: onlyWhereOffered,
    screen: () => import('./body-check-history.ctrl').then((m) => m.HaccpBodyCheckHistoryCtrl),
  },
];
