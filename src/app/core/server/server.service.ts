import { inject, Injectable, Injector } from '@angular/core';
import { ApiService } from '../../../common/api.service';
import { RequestFailure, ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { DeviceFacts } from '../../../platform/ports';
import { Clock } from '../clock';
import { Dialogs } from '../dialogs/dialogs';
import { DEPLOYMENT } from './deployment-settings';

export interface PingResult {
  pingURL: string;
  start: number;
  end: number;
  duration: number;
  success: boolean;
}

export interface ConnectionResult {
  connected: boolean;
  /** Milliseconds; null when not connected. */
  ping: number | null;
  status: 'EXCELLENT' | 'GOOD' | 'OK' | 'POOR' | 'BAD' | 'NOT_CONNECTED';
  connectionScore: number;
}

/** A ping fails after this time, and one that took as long scores 0. */
const PING_LIMIT = 3000;

/** Knows which server the app talks to, and how well it can be reached. */
@Injectable({ providedIn: 'root' })
export class ServerService {
  private readonly deployment = inject(DEPLOYMENT);
  private readonly facts = inject(DeviceFacts);
  private readonly storage = inject(LocalStorageService);
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly clock = inject(Clock);
  private readonly injector = inject(Injector);

  /** The addresses of the environment selected last; `inUse` can be pointed elsewhere. */
  private selected = this.deployment.environments['production'];
  private inUse = { ...this.selected };
  private demoServerUrl = this.deployment.demoServerUrl;
  private devMode: boolean | null = null;

  constructor() {
    this.api.setGateway(this.deployment.gatewayUrl ?? '');
  }

  getServerURL(): string {
    return this.isDeveloperMode() ? this.inUse.devServer : this.inUse.server;
  }

  /** Always on without a device; on a device it is read once a run. */
  isDeveloperMode(): boolean {
    if (!this.facts.hasDevice) return true;
    this.devMode ??= this.storage.get('developerMode') === 'true';
    return this.devMode;
  }

  toggleDeveloperMode(): void {
    this.devMode = !this.isDeveloperMode();
    this.storage.set('developerMode', this.devMode);
  }

  /** A name that is not in the table selects `production`, and is stored all the same. */
  setEnvironment(env: string): void {
    const { environments } = this.deployment;
    this.selected = environments[Object.hasOwn(environments, env) ? env : 'production'];
    this.inUse = { ...this.selected };
    this.api.setBaseUrl(this.getServerURL());
    this.storage.set('selectedEnv', env);
  }

  /** Callers tell `ApiService` the new address themselves. */
  setServerUrl(url: string): void {
    this.inUse.server = url;
  }

  /** Callers tell `ApiService` the new address themselves. */
  setDevServerUrl(url: string): void {
    this.inUse.devServer = url;
  }

  getOriginServerURL(): string {
    return this.selected.server;
  }

  getOriginalDevServerURL(): string {
    return this.selected.devServer;
  }

  getSandBoxServerURL(): string {
    return this.deployment.sandBoxServerUrl;
  }

  getDemoServerUrl(): string {
    return this.demoServerUrl;
  }

  setDemoServerUrl(url: string): void {
    this.demoServerUrl = url;
  }

  async ping(): Promise<PingResult> {
    const pingURL = `${this.getServerURL()}server/ping`;
    const start = this.clock.now();
    const success = await this.http.get(pingURL, { timeout: PING_LIMIT }).then(
      () => true,
      // A success status with a body that is no JSON is an answer too.
      (error: unknown) =>
        error instanceof RequestFailure && error.status >= 200 && error.status < 300,
    );
    const end = this.clock.now();
    return { pingURL, start, end, duration: end - start, success };
  }

  async checkConnection(): Promise<ConnectionResult> {
    const { success, duration } = await this.ping();
    return success ? connectionGrade(duration) : NOT_CONNECTED;
  }

  checkConnectionAndContinue(
    connected?: (result: ConnectionResult) => void,
    disconnected?: (result: ConnectionResult) => void,
  ): void {
    void this.checkConnection().then(async (result) => {
      if (result.connected) return connected?.(result);
      // Asked for here alone, so that whoever needs only an address does without dialogs.
      await this.injector.get(Dialogs).alert({
        title: 'Cannot Connect To Server',
        text: 'Unable to communicate with server. Please ensure you are online and try again',
      });
      disconnected?.(result);
    });
  }
}

const NOT_CONNECTED: ConnectionResult = {
  connected: false,
  ping: null,
  status: 'NOT_CONNECTED',
  connectionScore: 0,
};

/** The status of a score above each limit. */
const GRADES = [
  [90, 'EXCELLENT'],
  [70, 'GOOD'],
  [50, 'OK'],
  [30, 'POOR'],
] as const;

function connectionGrade(ping: number): ConnectionResult {
  const score = ping >= PING_LIMIT ? 0 : Math.floor(((PING_LIMIT - ping) / PING_LIMIT) * 100);
  const status = GRADES.find(([limit]) => score > limit)?.[1] ?? 'BAD';
  return { connected: true, ping, status, connectionScore: score };
}
