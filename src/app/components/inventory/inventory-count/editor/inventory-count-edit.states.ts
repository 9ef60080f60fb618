import type { ScreenState } from '../../../../core/navigation/screen-state';

const screen = () => import('./inventory-count-edit.ctrl').then((m) => m.InventoryCountEditCtrl);

/** An opened count changes its own address, which must not build the screen anew. */
const params = { stateName: { dynamic: true }, id: { dynamic: true } };

export const inventoryCountEditStates: ScreenState[] = [
  {
    name: 'tab.inventoryCountEdit',
    url: '/inventory/:stateName/:countTypeName/:id',
    title: 'Edit Inventory Counts',
    keep: false,
    params,
    screen,
  },
  {
    name: 'tab.inventoryCountWasteEdit',
    url: '/inventory-waste/:stateName/:countTypeName/:id',
    title: 'Edit Inventory Counts',
    keep: false,
    params,
    screen,
  },
];
