import type { SettingsStore } from '../ports';

/**
 * The page's local storage under the plain key names. What it refuses, being full or blocked, is kept until
 * the page closes.
 */
export class LocalStorageSettings implements SettingsStore {
  private readonly refused = new Map<string, string>();
  private readonly storage = pageStorage();

  get(key: string): string | null {
    return this.refused.get(key) ?? this.storage?.getItem(key) ?? null;
  }

  set(key: string, value: string): void {
    try {
      if (!this.storage) throw new Error('The page may not store anything');
      this.storage.setItem(key, value);
      this.refused.delete(key);
    } catch (error) {
      console.error(`"${key}" was not stored`, error);
      this.refused.set(key, value);
    }
  }

  remove(key: string): void {
    this.refused.delete(key);
    this.storage?.removeItem(key);
  }

  keys(): string[] {
    return [...new Set([...Object.keys(this.storage ?? {}), ...this.refused.keys()])];
  }
}

function pageStorage(): Storage | null {
  try {
    return window.localStorage;
  } catch {
    return null;
  }
}
