import { inject, Injectable } from '@angular/core';
import { ProtectedStore, SettingsStore } from '../../platform/ports';
import { recordsToJson, withTextIds } from '../record-json';

/** Keys whose values live in the device's protected store and never among the plain settings. */
const SECRET_KEYS: ReadonlySet<string> = new Set([
  'accessToken',
  'userInfo',
  'PIN',
  'password',
  'save_username',
  'save_password',
]);

/** The settings store that every screen reads and writes: text under a key, records as JSON text. */
@Injectable({ providedIn: 'root' })
export class LocalStorageService {
  private readonly settings = inject(SettingsStore);
  private readonly secrets = inject(ProtectedStore);

  get(key: string): string | null {
    return SECRET_KEYS.has(key) ? this.secrets.get(key) : this.settings.get(key);
  }

  /** Text is stored as it is, everything else as its JSON text. */
  set(key: string, value: unknown): void {
    const text = typeof value === 'string' ? value : (recordsToJson(value) ?? '');
    if (SECRET_KEYS.has(key)) void this.secrets.set(key, text);
    else this.settings.set(key, text);
  }

  /** The stored JSON; an empty object when the key is missing, the bare text when it is no JSON. */
  getObject<T = unknown>(key: string): T {
    const text = this.get(key);
    if (text === null || text === '') return {} as T;
    try {
      return withTextIds({ [key]: JSON.parse(text) as T })[key]; // a key can name an id itself
    } catch {
      return text as T;
    }
  }

  remove(key: string): void {
    if (SECRET_KEYS.has(key)) void this.secrets.remove(key);
    else this.settings.remove(key);
  }

  /** Removes every value but those of the named keys, secrets too. */
  clear(kept: readonly string[]): void {
    for (const key of [...this.settings.keys(), ...SECRET_KEYS]) {
      if (!kept.includes(key)) this.remove(key);
    }
  }
}
