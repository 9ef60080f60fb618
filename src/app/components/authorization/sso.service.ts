import { inject, Injectable } from '@angular/core';
import { StateService, type TargetState, type Transition, UrlService } from '@uirouter/core';
import { RequestFailure, ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { LatestRun } from '../../core/async/latest-run';
import { Dialogs } from '../../core/dialogs/dialogs';
import { TrackService } from '../../core/log/track.service';
import { type AppLink, linkedScreen } from '../../core/navigation/app-link';
import { KeptScreens } from '../../core/navigation/kept-screens';
import { isForEverybody, screenAt } from '../../core/navigation/screen-at';
import { connectionNeeded } from '../../core/server/connection-needed';
import { ServerService } from '../../core/server/server.service';
import type { UserContext } from '../../core/server/user-context.service';
import { TokenSignIn } from '../../core/session/token-sign-in';
import { AppTranslateService } from '../../core/vocabulary/app-translate.service';
import { AutoConnectPrinterService } from '../../domain/printing/auto-connect-printer.service';
import { AfterSignIn } from './after-sign-in';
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
    // Whoever is at work stays where they are until it is settled who goes on.
    if (this.isAtWork()) return this.states.target(this.states.current, this.states.params);
    // Neither the address bar nor the history may keep the token.
    return transition.targetState().withParams({ token: null, state: null, path: null });
  }

  /** The session stays as it is until the server has accepted the token and the person signed in agrees. */
  async checkSSO(link: SsoLink): Promise<void> {
    const { token } = link;
    if (!token) return;
    const isLatest = this.checks.start();
    try {
      const owner = await this.covered(() => this.ownerOf(token, isLatest));
      if (!owner || !(await this.mayTakeOver(owner)) || !isLatest()) return;
      await this.covered(async () => {
        await this.signIn(owner.userId, token);
        if (isLatest()) await this.goOn(link);
      });
    } catch (failure) {
      if (isLatest()) void this.askToSignIn(failureText(failure), isLatest);
    }
  }

  /** Null when there is nobody to sign in; why has then been said. */
  private async ownerOf(token: string, isLatest: () => boolean): Promise<UserContext | null> {
    const problem = connectionNeeded(await this.server.checkConnection());
    if (!isLatest()) return null;
    if (problem) {
      void this.dialogs.alert(problem);
      return null;
    }
    const owner = await this.contextOf(token);
    if (!isLatest()) return null;
    if (owner) this.track.track('after get user context');
    else void this.askToSignIn('Access token is not valid. Login again!', isLatest);
    return owner;
  }

  /** Null when the server refuses the token. */
  private async contextOf(token: string): Promise<UserContext | null> {
    try {
      const url = `${this.server.getServerURL()}security/userAccount/current`;
      const options = { headers: { 'velmic-login-token': token } };
      const { data } = await this.http.get<UserContext | null>(url, options);
      return data?.userId ? data : null;
    } catch (failure) {
      if (failure instanceof RequestFailure && failure.status > 0) return null;
      throw failure;
    }
  }

  private signedIn(): Partial<UserInfo> | null {
    const user = this.storage.getObject<Partial<UserInfo>>('userInfo');
    return user.userId ? user : null;
  }

  /** Somebody is signed in and has a screen of their own open. */
  private isAtWork(): boolean {
    const screen = this.states.current.name;
    return !!this.signedIn() && !!screen && !isForEverybody(screen);
  }

  /** Asks when somebody else is signed in. */
  private async mayTakeOver(owner: UserContext): Promise<boolean> {
    const user = this.signedIn();
    if (!user || user.userId === owner.userId) return true;
    const present = this.storage.get('displayUserName')?.trim() || 'Somebody else';
    const question = {
      title: 'Change User',
      text: `${present} is signed in.\n\nSign out and go on as ${owner.userName}?`,
    };
    return this.dialogs.confirm(question, { no: 'Cancel', yes: 'Change User' });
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
      this.next.takeOver();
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

  private async covered<T>(work: () => Promise<T>): Promise<T> {
    const uncover = this.dialogs.showLoading();
    try {
      return await work();
    } finally {
      uncover();
    }
  }

  private async askToSignIn(text: string, isLatest: () => boolean): Promise<void> {
    await this.dialogs.alert({ title: 'Login Error', text });
    // Somebody may be at work, or signed in by the next link meanwhile.
    if (isLatest() && !this.isAtWork()) await this.open({ name: 'signin', params: {} });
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
