import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { TransitionService } from '@uirouter/core';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { injectLater } from '../async/inject-later';
import { whenIdle } from '../async/when-idle';
import { Dialogs } from '../dialogs/dialogs';
import { CurrencyLoadService } from '../format/currency-load.service';
import { FIRST_SCREEN } from '../navigation/first-screen';
import { followAddress, watchNavigation } from '../navigation/navigation';
import { ServerService } from '../server/server.service';
import { LoginTokenService } from '../session/login-token.service';
import { AT_OTHER_SERVER } from '../session/stored-session';
import { AppTranslateService } from '../vocabulary/app-translate.service';
import { holdBackHalfTypedDays } from '../widgets/fields/half-typed-days';
import { ApplicationVersion } from './application-version';
import { NavigationHooks } from './navigation-hooks';

/** Milliseconds until code that could not be loaded is asked for again. */
const AGAIN = 5000;

/**
 * Turns the loaded page into a running app. The order matters: every request carries the headers
 * that stand when it is sent, and the first screen opens last.
 */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly storage = inject(LocalStorageService);
  private readonly headers = inject(DefaultHeaders);
  private readonly server = inject(ServerService);
  private readonly loginToken = inject(LoginTokenService);
  private readonly currency = inject(CurrencyLoadService);
  private readonly vocabulary = inject(AppTranslateService);
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);
  private readonly firstScreen = inject(FIRST_SCREEN, { optional: true });
  private readonly platformReady = injectLater(() =>
    import('./platform-ready').then((m) => m.PlatformReady),
  );

  run(): void {
    if (this.storage.get(AT_OTHER_SERVER)) this.returnToUsualServer();

    // The version of the previous run: it stays in this header for the whole run.
    const previousVersion = this.storage.get('version');
    this.headers.set('velmic-login-token', this.storage.get('accessToken'));
    this.headers.set('App-Version', previousVersion);

    this.server.setEnvironment('production');
    this.loginToken.setAppVersion(ApplicationVersion);
    this.loginToken.updateDeviceUUID();
    this.loginToken.setBaseLoginTokenInHttpRequests();
    this.storage.set('version', ApplicationVersion);

    const outletId = this.storage.get('currentCompanyId');
    // Without an answer amounts keep the symbol that they have.
    if (outletId) this.currency.getCurrency(outletId).catch(() => undefined);
    void this.vocabulary.loadTranslationData(this.storage.getObject('currentCorporateId'));

    if (!this.firstScreen) this.startNavigation();
    whenIdle(() => this.goOn());
  }

  /** The login at another server is no business of the app's own. */
  private returnToUsualServer(): void {
    this.loginToken.forgetSession();
    this.storage.remove(AT_OTHER_SERVER);
  }

  /** What the first screen needs nothing of. */
  private goOn(): void {
    if (this.firstScreen) this.startNavigation();
    this.dialogs.prepare();
    holdBackHalfTypedDays();
    void this.getPlatformReady();
  }

  /** Without it the run has no hand-back of a shared tablet and no log. */
  private async getPlatformReady(): Promise<void> {
    const ready = await this.platformReady().catch(() => null);
    if (ready) ready.run();
    else setTimeout(() => void this.getPlatformReady(), AGAIN);
  }

  private startNavigation(): void {
    runInInjectionContext(this.injector, watchNavigation);
    this.injector.get(NavigationHooks).watch(this.injector.get(TransitionService));
    runInInjectionContext(this.injector, followAddress);
  }
}
