/*
 * Lists the addresses and titles of three setup screens; each screen function imports its module
 * on demand, so that code is loaded when the screen is first needed.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

/**
 * The address for adding products has one segment more than that of the shelf, which keeps the two
 * apart.
 */
export const locationSetupStates: ScreenState[] = [
  {
    name: 'tab.locationSetup',
    url: '/setup/location',
    title: 'Settings - Setup - Location Management',
    screen: () => import('./location-setup.ctrl').then((m) => m.LocationSetupCtrl),
  },
  {
    name: 'tab.inventorySetup',
    url: '/setup/location/:companyId/:locationId',
    title: 'Settings - Setup - Inventory Management',
    screen: () => import('./inventory-setup.ctrl').then((m) => m.InventorySetupCtrl),
  },
  {
    name: 'tab.locationProductSetup',
    url: '/setup/location/product/:companyId/:locationId',
    title: 'Settings - Setup - Product Management',
    keep: false,
    screen: () => import('./location-product-setup.ctrl').then((m) => m.LocationProductSetupCtrl),
  },
];
