import { DestroyRef, inject, Injectable } from '@angular/core';
import type { UIRouter } from '@uirouter/core';

/** The screens that the start at sign-in did without. They are there before anything can ask for one. */
@Injectable()
export class LateScreens {
  private readonly destroyed = inject(DestroyRef);
  private registerThem: (() => void) | undefined;

  wait(router: UIRouter, registerThem: () => void): void {
    this.registerThem = registerThem;
    router.stateService.onInvalid((target) => {
      this.register();
      return target;
    });
  }

  /** Registers them unless they are; an address may name one of them. */
  register(): void {
    const registerThem = this.registerThem;
    this.registerThem = undefined;
    registerThem?.();
  }

  registerAtNewAddress(): void {
    const register = () => this.register();
    addEventListener('popstate', register);
    this.destroyed.onDestroy(() => removeEventListener('popstate', register));
  }
}
