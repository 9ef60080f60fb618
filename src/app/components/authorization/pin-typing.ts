import { DestroyRef, inject, signal } from '@angular/core';

const LENGTH = 4;

/**
 * The digits of a PIN while it is typed. `complete` runs once the fourth digit has stood for the pause;
 * until it is done nothing can be typed. Make it where `inject` works: it ends with its screen.
 */
export class PinTyping {
  readonly passcode = signal('');
  private waiting?: ReturnType<typeof setTimeout>;
  private completing = false;

  constructor(
    private readonly complete: (pin: string) => unknown,
    private readonly pause: number,
  ) {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.waiting));
  }

  add(digit: string): void {
    if (this.completing || this.passcode().length === LENGTH) return;
    this.passcode.update((typed) => typed + digit);
    if (this.passcode().length < LENGTH) return;
    if (this.pause) this.waiting = setTimeout(() => this.run(), this.pause);
    else void this.run();
  }

  /** Taking the fourth digit back in time keeps it from counting. */
  delete(): void {
    if (this.completing) return;
    clearTimeout(this.waiting);
    this.passcode.update((typed) => typed.slice(0, -1));
  }

  clear(): void {
    this.passcode.set('');
  }

  private async run(): Promise<void> {
    this.completing = true;
    try {
      await this.complete(this.passcode());
    } finally {
      this.completing = false;
    }
  }
}
