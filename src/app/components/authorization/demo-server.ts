import { computed, inject, Injectable, signal } from '@angular/core';
import { ApiService } from '../../../common/api.service';
import { DEPLOYMENT } from '../../core/server/deployment-settings';
import { ServerService } from '../../core/server/server.service';

export interface DemoEndpoint {
  id: number;
  title: string;
  /** Without "/rest/"; none where the user types it. */
  address?: string;
}

const CUSTOM = 0;
const REST = '/rest/';

/** The hidden choice of another server to sign in to. It stays in force until the app closes. */
@Injectable()
export class DemoServer {
  private readonly server = inject(ServerService);
  private readonly api = inject(ApiService);
  private readonly addresses = inject(DEPLOYMENT).demoEndpoints;

  readonly demoEndpoints: readonly DemoEndpoint[] = [
    { id: CUSTOM, title: 'Custom' },
    { id: 1, title: 'Sandbox', address: this.addresses.sandbox },
    { id: 2, title: 'Release Candidate', address: this.addresses.releaseCandidate },
    { id: 3, title: 'Production', address: this.addresses.production },
    { id: 4, title: 'Beta', address: this.addresses.beta },
  ];

  readonly isDemoOptionsShown = signal(false);
  readonly isDemoOptionEnabled = signal(false);
  readonly selectedDemoEndpoint = signal(this.demoEndpoints[1]);
  readonly isCustomEndpointSelected = computed(() => this.selectedDemoEndpoint().id === CUSTOM);
  readonly customUrl = signal('');

  constructor() {
    const inForce = this.server.getServerURL();
    if (inForce === this.usualServer()) return;
    this.isDemoOptionsShown.set(true);
    this.isDemoOptionEnabled.set(true);
    this.show(inForce.slice(0, -REST.length));
  }

  turn(on: boolean): void {
    this.isDemoOptionEnabled.set(on);
    if (on) {
      const address = this.server.getDemoServerUrl();
      this.show(address);
      this.use(address + REST);
    } else {
      this.use(this.server.getOriginServerURL(), this.server.getOriginalDevServerURL());
    }
  }

  choose(endpoint: DemoEndpoint): void {
    this.selectedDemoEndpoint.set(endpoint);
    if (!endpoint.address) return;
    this.server.setDemoServerUrl(endpoint.address);
    this.use(endpoint.address + REST);
  }

  /** A typed address counts from the sign-in on. */
  useCustomAddress(): void {
    if (!this.isDemoOptionEnabled() || !this.isCustomEndpointSelected()) return;
    const typed = this.customUrl().trim().replace(/\/+$/, '');
    this.use(typed ? typed + REST : this.server.getSandBoxServerURL());
  }

  private show(address: string): void {
    const known = this.demoEndpoints.find((endpoint) => endpoint.address === address);
    this.selectedDemoEndpoint.set(known ?? this.demoEndpoints[0]);
    if (!known) this.customUrl.set(address);
  }

  private usualServer(): string {
    return this.server.isDeveloperMode()
      ? this.server.getOriginalDevServerURL()
      : this.server.getOriginServerURL();
  }

  private use(url: string, devUrl = url): void {
    this.server.setServerUrl(url);
    this.server.setDevServerUrl(devUrl);
    this.api.setBaseUrl(this.server.getServerURL());
  }
}
