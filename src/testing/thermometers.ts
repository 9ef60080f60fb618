/*
 * Builds a test setup around one simulated Bluetooth instance, which is both injected for
 * `BluetoothLe` and returned, so a test can act on the same object that the injected code uses.
 */
import type { Provider } from '@angular/core';
import { BluetoothLe } from '../platform/ports';
import { SimulatedBluetooth } from '../platform/simulated/simulated-bluetooth';
import { thermometersNearby } from '../platform/simulated/thermometers-nearby';
import { fakePlatform } from './fake-platform';

/** One thermometer of each kind near a phone. */
export function phoneWithThermometers(
  options: { platform?: 'android' | 'ios'; settings?: Record<string, string> } = {},
) {
  const { platform = 'android', settings } = options;
  const bluetooth = new SimulatedBluetooth();
  // The same `platform` also goes into the facts below, so the thermometers and the reported
  // platform can't disagree.
  const thermometers = thermometersNearby(platform);
  bluetooth.add(...Object.values(thermometers));
  // Angular lets the last provider of a token win, so `BluetoothLe` stays after the spread.
  const providers: Provider[] = [
    ...fakePlatform({ settings, facts: { hasDevice: true, platform } }),
    { provide: BluetoothLe, useValue: bluetooth },
  ];
  return { bluetooth, thermometers, providers };
}
