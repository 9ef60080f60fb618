import { inject, Injectable } from '@angular/core';
import { StateService, type TargetState, type Transition, UrlService } from '@uirouter/core';
import { PATIENCE, RequestFailure, ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { LatestRun } from '../../core/async/latest-run';
import { Dialogs } from '../../core/dialogs/dialogs';
import { TrackService } from '../../core/log/track.service';
import { type AppLink, linkedScreen } from '../../core/navigation/app-link';
import { KeptScreens } from '../../core/navigation/kept-screens';
import { AutoConnectPrinterService } from '../../core/print/auto-connect-printer.service';
import { ServerService } from '../../core/server/server.service';
import type { UserContext } from '../../core/server/user-context.service';
import { isForEverybody, screenAt } from '../../core/session/screen-at';
import { TokenSignIn } from '../../core/session/token-sign-in';
import { AppTranslateService } from '../../core/vocabulary/app-translate.service';
import { AfterSignIn } from './after-sign-in';
import { connectionNeeded } from './connection-needed';
import { failureText } from './failure-text';

/** What an address of the screen `sso` brings along. */
export interface SsoLink {
  /** Login token of another app of the service. */
  token?: string | null;
  /** The screen to open after it, by its name or by its address. */
  state?: string | null;
  path?: string | null;
}

/** Signs a person in with the login token of another app. */
@Injectable({ providedIn: 'root' })
export class SsoService {
  private readonly states = inject(StateService);
  private readonly urls = inject(UrlService);
  private readonly storage = inject(LocalStorageService);
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly session = inject(TokenSignIn);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);
  private readonly keptScreens = inject(KeptScreens);
  private readonly printer = inject(AutoConnectPrinterService);
  private readonly vocabulary = inject(AppTranslateService);
  private readonly next = inject(AfterSignIn);
  private readonly checks = new LatestRun();

  /** Begins the check of a link to the screen `sso`, and leaves out of its address what must not stay there. */
  follow(transition: Transition): TargetState | undefined {
    const { token, state, path } = transition.params() as SsoLink;
    if (!token) return undefined;
    void this.checkSSO({ token: decoded(token), state: decoded(state), path: decoded(path) });
    // Neither the address bar nor the history may keep the token.
    return transition.targetState().withParams({ token: null, state: null, path: null });
  }

  /** The session stays as it is until the server has accepted the token. */
  async checkSSO(link: SsoLink): Promise<void> {
    if (!link.token) return;
    const isLatest = this.checks.start();
    const uncover = this.dialogs.showLoading();
    try {
      const problem = connectionNeeded(await this.server.checkConnection());
      if (!isLatest()) return;
      if (problem) return void this.dialogs.alert(problem);
      const personId = await this.ownerOf(link.token);
      if (!isLatest()) return;
      if (!personId) {
        return void this.askToSignIn('Access token is not valid. Login again!', isLatest);
      }
      this.track.track('after get user context');
      await this.signIn(personId, link.token);
      if (isLatest()) await this.goOn(link);
    } catch (failure) {
      if (isLatest()) void this.askToSignIn(failureText(failure), isLatest);
    } finally {
      uncover();
    }
  }

  /** Null when the server refuses the token. */
  private async ownerOf(token: string): Promise<string | null> {
    try {
      const url = `${this.server.getServerURL()}security/userAccount/current`;
      const options = { headers: { 'velmic-login-token': token }, timeout: PATIENCE };
      return (await this.http.get<UserContext | null>(url, options)).data?.userId ?? null;
    } catch (failure) {
      if (failure instanceof RequestFailure && failure.status > 0) return null;
      throw failure;
    }
  }

  private async signIn(personId: string, token: string): Promise<void> {
    const { corporateId } = await this.session.signIn(personId, token);
    this.keptScreens.discardAll();
    // Every banner shows again.
    this.storage.set('closedNotifications', null);
    this.printer.autoConnect('login');
    await this.vocabulary.loadTranslationData(corporateId, true);
  }

  private async goOn(link: SsoLink): Promise<void> {
    const screen = this.screenOf(link);
    if (screen) {
      // Home does the chores of each sign-in, and the way back from the screen leads to it.
      await this.open({ name: 'tab.home', params: {} });
      await this.open(screen);
    } else {
      await this.next.checkKioskMode();
      await this.next.open();
    }
  }

  private screenOf({ state, path }: SsoLink): AppLink | null {
    const screen =
      (state ? linkedScreen(state, this.states) : null) ??
      (path ? screenAt(path, this.urls) : null);
    return screen && !isForEverybody(screen.name) ? screen : null;
  }

  /** A refused change of state is told by the navigation itself. */
  private async open({ name, params }: AppLink): Promise<void> {
    await this.states.go(name, params, { inherit: false }).catch(() => undefined);
  }

  private async askToSignIn(text: string, isLatest: () => boolean): Promise<void> {
    await this.dialogs.alert({ title: 'Login Error', text });
    // The next link may have signed somebody in meanwhile.
    if (isLatest()) await this.open({ name: 'signin', params: {} });
  }
}

/** Some apps percent-encode what they put into a link, others do not. */
function decoded(text: string | null | undefined): string | null | undefined {
  try {
    return text && decodeURIComponent(text);
  } catch {
    return text;
  }
}
