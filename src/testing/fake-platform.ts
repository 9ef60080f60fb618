import type { Provider } from '@angular/core';
import { DEPLOYMENT, type DeploymentSettings } from '../app/core/startup/deployment-settings';
import { DeviceFacts, ProtectedStore, SettingsStore, SystemBrowser } from '../platform/ports';

/** A settings store in memory; also serves as the protected store. */
export class MemoryStore {
  readonly values = new Map<string, string>();

  constructor(start: Record<string, string> = {}) {
    for (const [key, value] of Object.entries(start)) this.values.set(key, value);
  }
  get(key: string): string | null {
    return this.values.get(key) ?? null;
  }
  set(key: string, value: string): Promise<void> {
    this.values.set(key, value);
    return Promise.resolve();
  }
  remove(key: string): Promise<void> {
    this.values.delete(key);
    return Promise.resolve();
  }
  keys(): string[] {
    return [...this.values.keys()];
  }
}

export const testDeployment: DeploymentSettings = {
  environments: {
    production: {
      server: 'http://server.test/rest/',
      devServer: 'http://server.test/rest/',
    },
    beta: { server: 'http://beta.test/rest/', devServer: 'http://beta-dev.test/rest/' },
  },
  sandBoxServerUrl: 'http://sandbox.test/rest/',
  demoServerUrl: 'http://demo.test',
  demoEndpoints: {
    sandbox: 'http://sandbox.test',
    releaseCandidate: 'http://rc.test',
    production: 'http://server.test',
    beta: 'http://beta.test',
  },
};

/** Ports for unit tests: stores in memory, no device unless `facts` say otherwise. */
export function fakePlatform(
  options: {
    settings?: Record<string, string>;
    secrets?: Record<string, string>;
    facts?: Partial<DeviceFacts>;
  } = {},
): Provider[] {
  return [
    { provide: SettingsStore, useValue: new MemoryStore(options.settings) },
    { provide: ProtectedStore, useValue: new MemoryStore(options.secrets) },
    {
      provide: DeviceFacts,
      useValue: {
        hasDevice: false,
        platform: 'browser',
        uuid: null,
        model: null,
        localeName: null,
        preferredLanguage: null,
        installedVersion: async () => null,
        description: async () => ({}),
        ...options.facts,
      } satisfies DeviceFacts,
    },
    { provide: SystemBrowser, useValue: { open: () => undefined } satisfies SystemBrowser },
    { provide: DEPLOYMENT, useValue: testDeployment },
  ];
}
