import type { Provider } from '@angular/core';
import { browserPlatform } from './browser/browser-platform';

/** Provides every port of `ports.ts`, with its stores already read. */
export async function loadPlatform(): Promise<Provider[]> {
  if (runsOnPhone()) {
    const { phonePlatform } = await import('./phone/phone-platform');
    return phonePlatform();
  }
  if (!PHONE_BUILD) {
    const device = new URLSearchParams(location.search).get('device');
    if (device === 'android' || device === 'ios') {
      const { simulatedPlatform } = await import('./simulated/simulated-phone');
      return simulatedPlatform(device);
    }
  }
  return browserPlatform();
}

/** The phone app puts this object into the page before any script runs. */
function runsOnPhone(): boolean {
  const { Capacitor } = globalThis as { Capacitor?: { isNativePlatform?(): boolean } };
  return Capacitor?.isNativePlatform?.() === true;
}
