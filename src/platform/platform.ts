import type { Provider } from '@angular/core';

/** Provides every port of `ports.ts`, with its stores already read. */
export async function loadPlatform(): Promise<Provider[]> {
  const { browserPlatform } = await import('./browser/browser-platform');
  return browserPlatform();
}
