import { Injectable } from '@angular/core';

/** Values handed from screen to screen until the app closes; nothing of it is written to the device. */
@Injectable({ providedIn: 'root' })
export class TemporaryStore {
  private readonly values = new Map<string, string>();

  get(key: string): string | null {
    return this.values.get(key) ?? null;
  }

  set(key: string, value: string): void {
    this.values.set(key, value);
  }
}
