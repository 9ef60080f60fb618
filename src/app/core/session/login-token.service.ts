import { inject, Injectable } from '@angular/core';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { DeviceFacts } from '../../../platform/ports';
import { LatestRun } from '../async/latest-run';
import { HELD_MESSAGE } from '../device/push-notifications.service';
import { DEVICE_RECORD } from '../device/remote-device.service';
import { NavigationService } from '../menu/navigation.service';
import { ServerService } from '../server/server.service';
import { OUTLET_BEFORE_VISIT, removeSession } from './stored-session';

/** Milliseconds: people queue at a shared tablet. */
const PATIENCE = 10_000;

/**
 * Tells the server in every request who is working, with which version and on which device.
 * On a shared tablet the device user's token gives way to the token of whoever entered a PIN.
 */
@Injectable({ providedIn: 'root' })
export class LoginTokenService {
  private readonly headers = inject(DefaultHeaders);
  private readonly storage = inject(LocalStorageService);
  private readonly facts = inject(DeviceFacts);
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly navigation = inject(NavigationService);

  private readonly subUserRequests = new LatestRun();
  private subUserLoginToken: string | null = null;

  setAppVersion(version: string | null): void {
    if (version !== null) this.headers.set('velmic-app-version', `RAVoz-${version}`);
  }

  updateDeviceUUID(): void {
    this.headers.set('velmic-app-device-uuid', this.facts.uuid || 'browser');
  }

  getBaseLoginToken(): string | null {
    return this.storage.get('accessToken');
  }

  setBaseLoginToken(token: string): void {
    this.storage.set('accessToken', token);
    this.setLoginTokenInHttpRequests(token);
  }

  /** Lets the person work under a token of their own; rejects with false when there is none. */
  async setSubUser(personId: string): Promise<true> {
    this.navigation.clearNav();
    const isLatest = this.subUserRequests.start();
    const token = await this.requestToken(personId);
    if (!token || !isLatest()) return Promise.reject(false);
    this.subUserLoginToken = token;
    this.keepOutletFrom(personId);
    this.setLoginTokenInHttpRequests(token);
    return true;
  }

  /** Back to the device user. */
  resetSubUser(): void {
    if (this.subUserLoginToken) {
      // Sent before the header changes: the token itself asks for its end.
      this.post(`security/invalidateToken/${encodeURIComponent(this.subUserLoginToken)}`).catch(
        () => undefined,
      );
      this.subUserLoginToken = null;
    }
    this.setBaseLoginTokenInHttpRequests();
  }

  /** The device works for the account that it is signed in with, in that person's name and for their outlet. */
  setBaseLoginTokenInHttpRequests(): void {
    const deviceUser = this.deviceUser();
    if (deviceUser) this.storage.set('currentPersonId', deviceUser);
    this.restoreOutlet();
    this.setLoginTokenInHttpRequests(this.getBaseLoginToken());
  }

  /** The outlet that stood before somebody came with a PIN is current again; true when they had chosen another one. */
  restoreOutlet(): boolean {
    const outletId = this.storage.get(OUTLET_BEFORE_VISIT);
    this.storage.remove(OUTLET_BEFORE_VISIT);
    if (!outletId || outletId === this.storage.get('currentCompanyId')) return false;
    this.storage.set('currentCompanyId', outletId);
    return true;
  }

  setLoginTokenInHttpRequests(token: string | null): void {
    this.cancelRequests();
    this.headers.set('velmic-login-token', token);
    this.navigation.loadNavigation(true);
  }

  /** Nobody is signed in any more, and no request carries a token: the next ones may go to another server. */
  forgetSession(): void {
    this.subUserLoginToken = null;
    removeSession(this.storage);
    // Under their ids, another server knows another device and another message.
    this.storage.remove(DEVICE_RECORD);
    this.storage.remove(HELD_MESSAGE);
    this.subUserRequests.cancel();
    this.navigation.clearNav();
    this.headers.set('velmic-login-token', null);
  }

  /**
   * Voids the requests under way for a token and for a navigation: sign-in, sign-out and the
   * lock screen leave them behind.
   */
  cancelRequests(): void {
    this.subUserRequests.cancel();
    this.navigation.cancelRequests();
  }

  /** What the account itself chooses, stays. */
  private keepOutletFrom(personId: string): void {
    const outletId = this.storage.get('currentCompanyId');
    const isKept = this.storage.get(OUTLET_BEFORE_VISIT) !== null;
    if (outletId && !isKept && personId !== this.deviceUser()) {
      this.storage.set(OUTLET_BEFORE_VISIT, outletId);
    }
  }

  private deviceUser(): string | undefined {
    return this.storage.getObject<Partial<UserInfo> | null>('userInfo')?.userId;
  }

  private async requestToken(personId: string): Promise<string | null> {
    try {
      const path = `security/subUserLoginToken/${encodeURIComponent(personId)}`;
      return (await this.post<{ token?: string } | null>(path)).data?.token ?? null;
    } catch {
      return null;
    }
  }

  private post<T>(path: string) {
    return this.http.post<T>(this.server.getServerURL() + path, {}, { timeout: PATIENCE });
  }
}
