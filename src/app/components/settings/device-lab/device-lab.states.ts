import type { ScreenState } from '../../../core/navigation/screen-state';

const ADDRESS = '/device-lab';

/** Written in place, so that the phone app is built without the page. */
export const deviceLabStates: ScreenState[] = PHONE_BUILD
  ? []
  : [
      {
        name: 'tab.deviceLab',
        url: ADDRESS,
        title: 'Device Lab',
        screen: () => import('./device-lab.ctrl').then((m) => m.DeviceLabCtrl),
        // Anywhere but on the simulated phone its address is like any unknown one.
        redirectTo: () =>
          'simulatedPhone' in globalThis
            ? undefined
            : { state: 'tab.viewmessage', params: { item: ADDRESS.slice(1) } },
      },
    ];
