import { DestroyRef, inject, signal } from '@angular/core';

const LENGTH = 4;

/**
 * The digits of a PIN while it is typed. `complete` runs once the fourth digit has stood for the pause, or else at
 * `submit`, however many there are; until it is done nothing can be typed. Make it where `inject` works: it ends with
 * its screen.
 */
export class PinTyping {
  readonly passcode = signal('');
  private waiting?: ReturnType<typeof setTimeout>;
  private completing = false;

  constructor(
    private readonly complete: (pin: string) => unknown,
    private readonly pause: number | 'until submit',
  ) {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.waiting));
  }

  add(digit: string): void {
    this.replace(this.passcode() + digit);
  }

  /** Taking the fourth digit back in time keeps it from counting. */
  delete(): void {
    this.replace(this.passcode().slice(0, -1));
  }

  replace(text: string): void {
    if (this.completing) return;
    if (this.pause === 'until submit') return this.passcode.set(text);
    if (text.length > LENGTH) return;
    clearTimeout(this.waiting);
    this.passcode.set(text);
    if (text.length < LENGTH) return;
    if (this.pause) this.waiting = setTimeout(() => this.submit(), this.pause);
    else this.submit();
  }

  submit(): void {
    if (!this.completing) void this.run();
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
