import { DestroyRef, inject, Injectable } from '@angular/core';

const LOGIN_TOKEN = 'velmic-login-token';

/** Headers that go out with every request from the moment they are set. */
@Injectable({ providedIn: 'root' })
export class DefaultHeaders {
  private readonly values = new Map<string, string>();
  private readonly forgetting = new Set<() => void>();

  get(name: string): string | null {
    return this.values.get(name) ?? null;
  }

  /** A header without a value is left out of the requests. */
  set(name: string, value: string | null | undefined): void {
    const before = this.get(name);
    if (value === null || value === undefined) this.values.delete(name);
    else this.values.set(name, value);
    if (name !== LOGIN_TOKEN || this.get(name) === before) return;
    for (const forget of [...this.forgetting]) forget();
  }

  all(): Record<string, string> {
    return Object.fromEntries(this.values);
  }

  /** Runs whenever another login token comes into force, until the returned function is called. */
  onNewToken(forget: () => void): () => void {
    this.forgetting.add(forget);
    return () => this.forgetting.delete(forget);
  }
}

/**
 * What a service keeps of one person's answers goes when another's login token comes into force: at a shared tablet the
 * next one may not be allowed to see them. Call it where `inject` works.
 */
export function forgetWithPerson(forget: () => void): void {
  const stop = inject(DefaultHeaders).onNewToken(forget);
  inject(DestroyRef).onDestroy(stop);
}
