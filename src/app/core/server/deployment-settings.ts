import { InjectionToken } from '@angular/core';
import { PATIENCE } from '../../../common/http/server-http';
import { inTime } from '../async/in-time';

export interface EnvironmentAddresses {
  server: string;
  devServer: string;
}

/** Values of one deployment, read from `deployment.json` before the app starts. */
export interface DeploymentSettings {
  /** Base URLs, each ending in "/rest/", by environment name; one of them is `production`. */
  environments: Record<string, EnvironmentAddresses>;
  /** Base URL, ending in "/rest/". */
  sandBoxServerUrl: string;
  /** Server addresses without "/rest/". */
  demoServerUrl: string;
  demoEndpoints: { sandbox: string; releaseCandidate: string; production: string; beta: string };
  /** Where some records are written, ending in "/"; one without a server stands below the base URL in use. */
  gatewayUrl?: string;
  /** The corporate that has a built-in vocabulary of its own; none when empty. */
  corporateWithOwnWords?: string;
  /** The corporate whose staff records name the address of each photo; none when empty. */
  corporateWithOwnPhotos?: string;
  /** Check value of the pass phrase that removes what earlier releases kept of a shared tablet; none when empty. */
  masterPassPhrase?: string;
  /** Where the deployment hosts an end of night of its own, ending in "/"; none when empty. */
  endOfNightHost?: string;
  /** Where people find help, and whom they can write to; not offered when empty. */
  supportWebAddress?: string;
  supportEmail?: string;
  /** Application id for the session-recording service; no recording when empty. */
  sessionRecordingApplication?: string;
  /** Where copies of log entries are posted; none when empty. */
  remoteLogAddress?: string;
  /** Where tracked events are posted, in place of the log on the device; none when empty. */
  errorTrackerAddress?: string;
}

export const DEPLOYMENT = new InjectionToken<DeploymentSettings>('deployment settings');

/** Addresses that start with "/" belong to the server that the page came from. */
function resolveAddresses<T>(value: T, origin: string): T {
  if (typeof value === 'string') {
    return (value.startsWith('/') ? origin + value.replace(/^\/$/, '') : value) as T;
  }
  if (Array.isArray(value)) return value.map((entry) => resolveAddresses(entry, origin)) as T;
  if (value && typeof value === 'object') {
    return Object.fromEntries(
      Object.entries(value).map(([key, entry]) => [key, resolveAddresses(entry, origin)]),
    ) as T;
  }
  return value;
}

declare global {
  /** What the page itself asked for before any script had arrived. */
  var deploymentAnswer: Promise<Response> | undefined;
}

/** Rejects also when the answer does not come: nothing shows before it. */
export async function loadDeployment(): Promise<DeploymentSettings> {
  const settings = await inTime(readDeployment(), PATIENCE);
  if (!settings) throw new Error('deployment.json: no answer');
  return settings;
}

async function readDeployment(): Promise<DeploymentSettings> {
  const response = await (globalThis.deploymentAnswer ?? fetch('deployment.json'));
  if (!response.ok) throw new Error(`deployment.json: ${response.status}`);
  return resolveAddresses((await response.json()) as DeploymentSettings, location.origin);
}
