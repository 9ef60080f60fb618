import type { Provider } from '@angular/core';
import { DeviceFacts, ProtectedStore, SettingsStore, SystemBrowser } from '../ports';

export async function browserPlatform(): Promise<Provider[]> {
  const secrets = new Map<string, string>();
  return [
    { provide: SettingsStore, useValue: new LocalStorageSettings() },
    {
      provide: ProtectedStore,
      useValue: {
        get: (key: string) => secrets.get(key) ?? null,
        set: async (key: string, value: string) => void secrets.set(key, value),
        remove: async (key: string) => void secrets.delete(key),
      } satisfies ProtectedStore,
    },
    {
      provide: DeviceFacts,
      useValue: {
        hasDevice: false,
        platform: 'browser',
        uuid: null,
        model: null,
        localeName: navigator.language,
        preferredLanguage: navigator.language,
        installedVersion: async () => null,
        description: async () => ({ userAgent: navigator.userAgent }),
      } satisfies DeviceFacts,
    },
    {
      provide: SystemBrowser,
      useValue: { open: (url: string) => void window.open(url, '_blank', 'noopener') },
    },
  ];
}

/** The page's local storage under the plain key names. */
class LocalStorageSettings implements SettingsStore {
  get(key: string): string | null {
    return localStorage.getItem(key);
  }
  set(key: string, value: string): void {
    localStorage.setItem(key, value);
  }
  remove(key: string): void {
    localStorage.removeItem(key);
  }
  keys(): string[] {
    return Object.keys(localStorage);
  }
}
