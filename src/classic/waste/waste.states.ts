import type { ScreenState } from '../../app/core/navigation/screen-state';

/** The earlier entry of waste counts, product by product, with nothing kept on the device. */
export const earlierWasteStates: ScreenState[] = [
  {
    name: 'tab.wasteCountEdit',
    url: '/waste/:stateName/:id',
    keep: false,
    params: { countType: null },
    screen: () => import('./waste-count-edit.ctrl').then((m) => m.WasteCountEditCtrl),
  },
];
