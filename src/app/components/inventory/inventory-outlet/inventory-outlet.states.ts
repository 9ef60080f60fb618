/*
 * Registers one outlet screen under two states, whose names decide where a choice leads.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

/**
 * Renaming a state here also affects the name test in InventoryOutletCtrl.
 */
const screen = () => import('./inventory-outlet.ctrl').then((m) => m.InventoryOutletCtrl);

export const inventoryOutletStates: ScreenState[] = [
  {
    name: 'tab.inventoryOutlet',
    url: '/inventoryOutlet',
    title: 'Select Outlet',
    keep: false,
    screen,
  },
  {
    name: 'tab.ordersOutlet',
    url: '/ordersOutlet',
    title: 'Outlet Orders',
    keep: false,
    screen,
  },
];
