import { computed, inject, Injectable, signal } from '@angular/core';
import { ApiService } from '../../../common/api.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { DEPLOYMENT } from '../../core/server/deployment-settings';
import { ServerService } from '../../core/server/server.service';
import { LoginTokenService } from '../../core/session/login-token.service';
import { AT_OTHER_SERVER } from '../../core/session/stored-session';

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
  private readonly storage = inject(LocalStorageService);
  private readonly loginTokens = inject(LoginTokenService);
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
  private readonly inForce = signal(this.server.getServerURL());
  /** The next sign-in goes to the app's own server; a typed address counts as another. */
  readonly isUsualServer = computed(
    () =>
      this.inForce() === this.usualServer() &&
      !(this.isDemoOptionEnabled() && this.isCustomEndpointSelected()),
  );

  constructor() {
    if (this.isUsualServer()) return;
    this.isDemoOptionsShown.set(true);
    this.isDemoOptionEnabled.set(true);
    this.show(this.inForce().slice(0, -REST.length));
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
    const inForce = this.server.getServerURL();
    // The login of one server is no business of another.
    if (inForce !== this.inForce()) this.loginTokens.forgetSession();
    // The next start returns to the app's own server.
    if (inForce === this.usualServer()) this.storage.remove(AT_OTHER_SERVER);
    else this.storage.set(AT_OTHER_SERVER, true);
    this.inForce.set(inForce);
    this.api.setBaseUrl(inForce);
  }
}
