import { Injectable } from '@angular/core';

/** Headers that go out with every request from the moment they are set. */
@Injectable({ providedIn: 'root' })
export class DefaultHeaders {
  private readonly values = new Map<string, string>();

  get(name: string): string | null {
    return this.values.get(name) ?? null;
  }

  /** A header without a value is left out of the requests. */
  set(name: string, value: string | null | undefined): void {
    if (value === null || value === undefined) this.values.delete(name);
    else this.values.set(name, value);
  }

  all(): Record<string, string> {
    return Object.fromEntries(this.values);
  }
}
