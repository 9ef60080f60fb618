/*
 * Finds the account for a typed e-mail address, signs the person in and leads on to what follows.
 * Typing goes through emailTyped() to checkEmail(), whose result sits in AccountLookup; submit()
 * takes the personId from there and calls login(). That applies the server address, then
 * authenticate() gives a UserInfo or null, and only with a UserInfo does signedIn() store the
 * credentials, load the translations and open what comes next. A change of demo server empties the
 * password. Remembered credentials are filled in and saved at the usual server alone.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  CUSTOM_ELEMENTS_SCHEMA,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToggle } from '@ionic/angular/ion-toggle';
import type { RefresherCustomEvent } from '@ionic/angular';
import { defineCustomElement as defineCheckbox } from '@ionic/core/components/ion-checkbox.js';
import { defineCustomElement as defineInput } from '@ionic/core/components/ion-input.js';
import { StateService } from '@uirouter/core';
import { RequestFailure } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { NetworkState } from '../../../platform/ports';
import { injectLater } from '../../core/async/inject-later';
import { whenIdle } from '../../core/async/when-idle';
import { PushNotificationsService } from '../../core/device/push-notifications.service';
import { RemoteDeviceService } from '../../core/device/remote-device.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import type { ScreenMoments } from '../../core/navigation/screen-state';
import { CompanySettings } from '../../core/server/company-settings.service';
import { NO_MESSAGE } from '../../core/session/no-message';
import { type Credentials, RememberedCredentials } from '../../core/session/remembered-credentials';
import { AppTranslateService } from '../../core/vocabulary/app-translate.service';
import { InterfaceText } from '../../core/vocabulary/interface-text.service';
import { AccountLookup } from './account-lookup';
import { type DemoEndpoint, DemoServer } from './demo-server';
import { failureText } from './failure-text';

/**
 * Serves twice: as the key in local storage and as the name of the setting asked for the outlet.
 */
const SHOW_REMEMBER_ME = 'APP_SHOW_REMEMBER_ME';

// As plain elements: Angular's wrappers of these two would bring its forms into the first load.
defineInput();
defineCheckbox();

@Component({
  selector: 'sign-in-screen',
  imports: [IonButton, IonContent, IonRefresher, IonSelect, IonSelectOption, IonSpinner, IonToggle],
  providers: [AccountLookup, DemoServer],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  templateUrl: './sign-in.view.html',
  styleUrl: './sign-in.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginController implements ScreenMoments {
  private readonly injector = inject(Injector);
  private readonly storage = inject(LocalStorageService);
  private readonly network = inject(NetworkState);
  private readonly dialogs = inject(Dialogs);
  /**
   * The import runs on a call, not when the screen is built, so each use has to await a promise
   * that may reject.
   */
  private readonly authentication = injectLater(() =>
    import('../../core/session/authentication.service').then((m) => m.AuthenticationSvc),
  );
  private readonly credentials = inject(RememberedCredentials);
  private readonly printer = injectLater(() =>
    import('../../domain/printing/auto-connect-printer.service').then(
      (m) => m.AutoConnectPrinterService,
    ),
  );
  private readonly settings = inject(CompanySettings);
  private readonly vocabulary = inject(AppTranslateService);
  private readonly next = injectLater(() => import('./after-sign-in').then((m) => m.AfterSignIn));
  private signingIn = false;

  protected readonly accounts = inject(AccountLookup);
  protected readonly demo = inject(DemoServer);
  protected readonly captions = inject(InterfaceText).texts;

  readonly typedEmail = signal('');
  readonly username = computed(() => this.typedEmail().trim());
  readonly password = signal('');
  readonly rememberMe = signal(false);
  /**
   * Shown unless the stored text is exactly 'false'; a device with nothing stored yet shows it.
   */
  readonly showRememberMe = signal(this.storage.get(SHOW_REMEMBER_ME) !== 'false');
  /** The buttons come a moment later: nobody needs them before something can be typed. */
  protected readonly fieldsShow = signal(false);
  /**
   * Without a personId there is nobody to sign in, and while a lookup runs the selected account
   * may not belong to the address now typed.
   */
  protected readonly canLogIn = computed(
    () =>
      !!this.accounts.selectedAccount()?.personId &&
      !!this.username() &&
      !!this.password() &&
      !this.accounts.showLoader(),
  );

  constructor() {
    // Has to happen before afterEnter() reads the credentials, or forbidden ones would be filled
    // in once more.
    if (!this.showRememberMe()) this.credentials.forget();
    inject(PushNotificationsService).init();
    inject(RemoteDeviceService).init();
    // The timer set inside an animation frame fires after that frame's callbacks, which lets the
    // first picture be painted before the fields are added.
    afterNextRender(() => requestAnimationFrame(() => setTimeout(() => this.fieldsShow.set(true))));
  }

  afterEnter(): void {
    whenIdle(() => this.prepare());
    // The fields are filled before the lookup, which takes its address from username().
    this.fillIn(this.remembered());
    void this.checkEmail(this.username());
  }

  /** Null at another server than the one that they are for. */
  private remembered(): Credentials | null {
    return this.demo.isUsualServer() ? this.credentials.read() : null;
  }

  private fillIn(remembered: Credentials | null): void {
    this.typedEmail.set(remembered?.username ?? '');
    this.password.set(remembered?.password ?? '');
    this.rememberMe.set(remembered !== null);
  }

  /** Fetches what the sign-in needs while there is a network: it may have to say that there is none. */
  private prepare(): void {
    // A failed load is passed over here because authenticate() asks for both again and reports the
    // failure then.
    this.authentication().catch(() => undefined);
    this.next().then(
      (next) => next.checkKioskMode(),
      () => undefined,
    );
  }

  protected emailTyped(text: string): void {
    const before = this.username();
    this.typedEmail.set(text);
    if (this.username() === before) return;
    this.accounts.afterTyping(() => void this.checkEmail(this.username()));
  }

  async checkEmail(email: string): Promise<void> {
    // find() tells a failed lookup by false, and only that opens the alert.
    if (await this.accounts.find(email)) return;
    void this.showError('Error occurred while checking your account');
  }

  /** Asks without waiting for the end of the typing, and again after a failure. */
  protected askNow(): void {
    if (this.accounts.selectedAccount() || this.accounts.showLoader()) return;
    void this.checkEmail(this.username());
  }

  protected submit(event: Event): void {
    event.preventDefault();
    const account = this.accounts.selectedAccount();
    if (account && this.canLogIn()) {
      void this.login(this.username(), this.password(), account.personId);
    }
  }

  async login(username: string, password: string, personId: string): Promise<void> {
    // Guards against a second submit while the first is under way; the finally block below lifts
    // it after success and failure alike.
    if (this.signingIn) return;
    this.signingIn = true;
    try {
      // Comes before authenticate() so that the sign-in goes out after the typed server address
      // has been taken over.
      this.demo.useCustomAddress();
      const userInfo = await this.authenticate({ username, password }, personId);
      if (userInfo) await this.signedIn(userInfo, { username, password });
    } finally {
      this.signingIn = false;
    }
  }

  protected goToResetPassword(): void {
    void this.injector.get(StateService).go('resetPassword');
  }

  protected pulling(pull: RefresherCustomEvent): void {
    // The pull is ended at once since nothing is reloaded: the gesture merely brings up the demo
    // options.
    void pull.target.complete();
    this.demo.isDemoOptionsShown.set(true);
  }

  protected onDemoOptionChange(status: boolean): void {
    this.demo.turn(status);
    this.serverChosen();
    this.askNewServer();
  }

  protected onDemoEndpointChange(endPoint: DemoEndpoint): void {
    this.demo.choose(endPoint);
    this.serverChosen();
    if (!this.demo.isCustomEndpointSelected()) this.askNewServer();
  }

  /** The password for one server is no business of another. */
  private serverChosen(): void {
    this.password.set('');
    const remembered = this.remembered();
    // Fills in only where no other address would be overwritten. With 'ann' remembered, an empty
    // field or 'ann' gets name and password back, while 'bob' stays with an empty password.
    if (remembered && ['', remembered.username].includes(this.username())) this.fillIn(remembered);
  }

  /** The accounts of one server mean nothing to another. */
  private askNewServer(): void {
    // Forgotten first, so that no account of the old server can be used while the new one is being
    // asked.
    this.accounts.forget();
    void this.checkEmail(this.username());
  }

  /** Null after a failure, which is then on screen. */
  private async authenticate(typed: Credentials, personId: string): Promise<UserInfo | null> {
    try {
      // Also what follows: nobody may be left here signed in because it cannot be fetched.
      const [authentication] = await Promise.all([this.authentication(), this.next()]);
      return await authentication.login(typed.username, typed.password, personId);
    } catch (failure) {
      // NO_MESSAGE marks a failure that needs no alert. The alert for the others is not awaited,
      // so login() is free for another try while it is open.
      if (failure !== NO_MESSAGE) void this.tellWhyNot(failure);
      return null;
    }
  }

  private async signedIn(userInfo: UserInfo, typed: Credentials): Promise<void> {
    const uncover = this.dialogs.showLoading();
    try {
      // Every banner shows again.
      this.storage.set('closedNotifications', null);
      this.demo.isDemoOptionsShown.set(false);
      // Follows the tick box for now; checkRememberMeSetting() may correct this once the outlet's
      // setting has arrived.
      this.storeUsernameAndPassword(typed);
      const { makeCheckValue } = await import('../../core/session/check-value');
      // Stores a value to check a password against, not the typed password itself.
      this.storage.set('password', makeCheckValue(typed.password));
      // Neither the printer nor the setting is awaited: a slow answer from them must not hold up
      // the next screen.
      void this.printer().then((printer) => printer.autoConnect('login'));
      void this.checkRememberMeSetting(userInfo, typed);
      // Awaited before open(), so the next screen starts after the words have been loaded.
      await this.vocabulary.loadTranslationData(userInfo.corporateId, true);
      await (await this.next()).open();
    } finally {
      uncover();
    }
  }

  private storeUsernameAndPassword(typed: Credentials): void {
    // At another server the stored credentials are neither replaced nor removed, as they belong to
    // the usual one.
    if (!this.demo.isUsualServer()) return;
    if (this.rememberMe() && this.showRememberMe()) this.credentials.remember(typed);
    else this.credentials.forget();
  }

  /** The outlet may forbid to remember anybody. */
  private async checkRememberMeSetting(userInfo: UserInfo, typed: Credentials): Promise<void> {
    if (!this.demo.isUsualServer()) return;
    const outletId = this.storage.get('currentCompanyId') ?? '';
    try {
      const setting = await this.settings.getSettingPromise(outletId, SHOW_REMEMBER_ME, 'SIMPLE');
      // Somebody else may have signed in during the wait. The comparison is by object identity, so
      // a late answer for an earlier sign-in changes nothing.
      const isSamePerson = (await this.authentication()).getUserInfo() === userInfo;
      if (!isSamePerson) return;
      // A missing setting counts as permission, like true and 'true'. Other values, such as
      // 'false' or false, forbid it.
      this.showRememberMe.set([undefined, null, true, 'true'].includes(setting?.value as string));
      // The constructor reads this at the next opening and then forgets the credentials if it is
      // 'false'.
      this.storage.set(SHOW_REMEMBER_ME, this.showRememberMe());
      this.storeUsernameAndPassword(typed);
    } catch {
      // What was stored before holds on.
    }
  }

  /** The password stays unless the server has answered: only then may it be wrong. */
  private async tellWhyNot(failure: unknown): Promise<void> {
    // The order matters: without a network or with status 0 no server has judged the password, so
    // both return before the line that empties it.
    if (this.network.type() === 'none') return this.showError('No internet connection');
    if (failure instanceof RequestFailure && failure.status === 0) {
      return this.showError(failureText(failure));
    }
    await this.showError('Please check your user name/password or try again later.');
    this.password.set('');
  }

  private showError(text: string): Promise<void> {
    return this.dialogs.alert({ title: 'Login Error', text });
  }
}
