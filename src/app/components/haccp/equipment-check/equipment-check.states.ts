/*
 * Declares the list, edit and history screens of the equipment checks for the router. The list
 * opens without any parameter, while the other two send the user back to it when no equipId is
 * given. Screen code is imported only when a state asks for it.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

/** Without an item, as after a reload, there is nothing to check. */
const onlyWithItem: ScreenState['redirectTo'] = (transition) =>
  transition.params()['equipId'] ? undefined : 'tab.haccpEquipCheckList';
/**
 * None of these appear in the url, so a reload brings back the null defaults and triggers the
 * redirect.
 */
const ofItem = { equipId: null, equipName: null, haccpAreaId: null };

export const equipmentCheckStates: ScreenState[] = [
  {
    name: 'tab.haccpEquipCheckList',
    url: '/haccp-equipcheck-list',
    title: 'Equipment Checks',
    root: true,
    keep: 'for all parameters',
    params: { haccpAreaId: null },
    screen: () => import('./equipment-check-list.ctrl').then((m) => m.HACCPEquipCheckListCtrl),
  },
  {
    name: 'tab.haccpNewEquipCheck',
    url: '/haccp-new-equipcheck',
    title: 'New Equipment Check',
    keep: false,
    params: ofItem,
    redirectTo: onlyWithItem,
    screen: () => import('./equipment-check-edit.ctrl').then((m) => m.HACCPEquipCheckEditCtrl),
  },
  {
    name: 'tab.haccpEquipCheckHistory',
    url: '/haccp-equipcheck-history',
    title: 'Equipment Check History',
    keep: false,
    params: ofItem,
    redirectTo: onlyWithItem,
    screen: () =>
      import('./equipment-check-history.ctrl').then((m) => m.HACCPEquipCheckHistoryCtrl),
  },
];
