import { EnvironmentInjector, inject, type Type } from '@angular/core';

/**
 * Injects a service that is not part of the first load: its code arrives at the first call.
 *
 *     private readonly printer = injectLater(() => import('…').then((m) => m.PrinterService));
 *     (await this.printer()).connect();
 */
export function injectLater<T>(load: () => Promise<Type<T>>): () => Promise<T> {
  const injector = inject(EnvironmentInjector);
  return async () => {
    const service = await load();
    // The app has ended meanwhile, and nobody waits any more.
    if (injector.destroyed) return new Promise<T>(() => undefined);
    return injector.get(service);
  };
}
