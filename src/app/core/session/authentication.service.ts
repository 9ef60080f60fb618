/*
 * Trades a person's password for a login token, reads what the app needs to know about that
 * person, and keeps the result in memory and in device storage. `login` fetches the token and
 * hands it to `enter`, which can also be called directly with a token that is already at hand.
 * `enter` sets the token header and the stored ids before its reads, and takes them back when a
 * read it depends on fails. The stored `userInfo` is written last, so until then it still tells
 * who was signed in before.
 */
import { inject, Injectable } from '@angular/core';
import { CompanyService } from '../../../common/company/company.service';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { PATIENCE, RequestFailure, ServerHttp } from '../../../common/http/server-http';
import type { Outlet } from '../../../common/outlet';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { inTime } from '../async/in-time';
import { Dialogs } from '../dialogs/dialogs';
import { CurrencyLoadService } from '../format/currency-load.service';
import { ServerService } from '../server/server.service';
import { type UserContext, UserContextService } from '../server/user-context.service';
import { makeCheckValue } from './check-value';
import { LoginTokenService } from './login-token.service';
import { NO_MESSAGE } from './no-message';
import { QuickLinkRecord, QuickLinkRecords } from './quick-link-record';
import { OUTLET_BEFORE_VISIT, removeSession } from './stored-session';
import { displayNameOf, isWorkplace, outletsOf, type UserRecord } from './user-record';

const TOKEN_HEADER = 'velmic-login-token';

interface LoginAnswer {
  success?: boolean;
  message?: string | null;
  loginToken: string;
}

/** Signs a person in and out on this device. */
@Injectable({ providedIn: 'root' })
export class AuthenticationSvc {
  private readonly storage = inject(LocalStorageService);
  private readonly headers = inject(DefaultHeaders);
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly loginTokens = inject(LoginTokenService);
  private readonly userContext = inject(UserContextService);
  private readonly companies = inject(CompanyService);
  private readonly currency = inject(CurrencyLoadService);
  private readonly quickLinks = inject(QuickLinkRecords);
  private readonly dialogs = inject(Dialogs);
  /**
   * Taken from storage when the service is created, so that a person who is still signed in after
   * a restart is known before any request.
   */
  private userInfo: UserInfo | null = this.storage.get('userInfo')
    ? this.storage.getObject<UserInfo>('userInfo')
    : null;

  async login(userName: string, password: string, personId: string): Promise<UserInfo> {
    this.loginTokens.cancelRequests();
    this.storage.set('userName', userName);
    // Provisional and in memory only: the stored `userInfo` must go on naming the person before,
    // because `enter` compares with it.
    this.userInfo = { userId: personId, accessToken: '', userRoles: 0, allowedCompanies: [] };

    const { loginToken, message } = await this.covered(() => this.askForToken(personId, password));
    // The loading overlay would lie above the message.
    if (message) await this.dialogs.alert({ text: message });
    return this.covered(() => this.enter(personId, loginToken));
  }

  logout(): void {
    this.loginTokens.cancelRequests();
    removeSession(this.storage);
  }

  getUserInfo(): UserInfo | null {
    return this.userInfo;
  }

  /**
   * Only `success: true` passes the answer on. A refusal with a message is shown here and ends in
   * `NO_MESSAGE`; an empty answer, or a refusal without text, ends in a `RequestFailure` that
   * carries the status.
   */
  private async askForToken(personId: string, password: string): Promise<LoginAnswer> {
    const reply = await this.http.post<LoginAnswer | null>(
      `${this.server.getServerURL()}security/userAccount/login`,
      { userId: personId, loginIP: '', password },
      { timeout: PATIENCE },
    );
    const answer = reply.data;
    if (answer?.success === true) return answer;
    if (!answer?.message) throw new RequestFailure(reply.status, reply.statusText, answer);
    // Not awaited: the throw has to reach `covered` at once, or the loading overlay would stay
    // above this dialog.
    void this.dialogs.alert({ title: 'Error Logging In', text: answer.message });
    throw NO_MESSAGE;
  }

  /** Signs the person in whom the token stands for; when that fails, nobody is signed in. */
  async enter(personId: string, accessToken: string): Promise<UserInfo> {
    // Has to come before `keepUser`, which may store the new person's PIN, and before `userInfo`
    // is overwritten.
    this.forgetPinOfAnother(personId);
    this.headers.set(TOKEN_HEADER, accessToken);
    this.storage.set('accessToken', accessToken);
    this.storage.set('currentPersonId', personId);
    try {
      // The user and the context are required: if either read rejects, the sign-in fails. Quick
      // links come back as null instead, and `inTime` limits how long they can hold up the rest.
      const [quickLinks, user, context] = await Promise.all([
        inTime(this.readQuickLinks(personId)),
        this.readUser(personId),
        this.readContext(),
      ]);
      this.quickLinks.current.set(quickLinks);
      this.keepUser(user);
      this.keepContext(context);
      // `userRoles` is the number of roles, not the list: three roles give 3, a user record
      // without roles gives 0.
      this.userInfo = {
        userId: personId,
        accessToken,
        userRoles: user.userRoles?.length ?? 0,
        corporateId: context.corporateId,
        ...(await this.readOutlets(personId, user)),
      };
    } catch (failure) {
      this.leaveNobodySignedIn();
      throw failure;
    }
    this.storage.set('userInfo', this.userInfo);
    return this.userInfo;
  }

  /** The person before may not have signed out. */
  private forgetPinOfAnother(personId: string): void {
    // With '1' stored, entering as '31' removes the PIN; entering as '1' again, or with nobody
    // stored, keeps it.
    const before = this.storage.getObject<Partial<UserInfo> | null>('userInfo')?.userId;
    if (before !== undefined && before !== personId) this.storage.remove('PIN');
  }

  private leaveNobodySignedIn(): void {
    this.logout();
    this.headers.set(TOKEN_HEADER, null);
    this.userInfo = null;
  }

  /** Null when they cannot be read, or not soon: home then reads them itself. */
  private async readQuickLinks(personId: string): Promise<QuickLinkRecord | null> {
    try {
      const url = `${this.server.getServerURL()}permission/personNavigation`;
      const { data } = await this.http.get<{ quickLinks?: unknown } | null>(url);
      return new QuickLinkRecord(personId, data?.quickLinks);
    } catch {
      return null;
    }
  }

  private async readUser(personId: string): Promise<UserRecord> {
    // The id is one segment of the path, so a slash in it must be encoded: 'a/b' becomes 'a%2Fb'.
    const url = `${this.server.getServerURL()}security/user/${encodeURIComponent(personId)}`;
    return (await this.http.get<UserRecord | null>(url)).data ?? {};
  }

  private async readContext(): Promise<UserContext> {
    const context = await this.userContext.contextPromise();
    if (!context?.corporateId) throw new Error('The account belongs to no corporate');
    return context;
  }

  /**
   * A failed, malformed or empty company list does not stop the sign-in: the outlets then come
   * from the user record, and `allAllowedCompanies` is left out. Otherwise that field holds the
   * whole list and `allowedCompanies` only the workplaces in it.
   */
  private async readOutlets(
    personId: string,
    user: UserRecord,
  ): Promise<Pick<UserInfo, 'allowedCompanies' | 'allAllowedCompanies'>> {
    const all = await this.companies.getAllAllowedCompanies(personId).catch((): Outlet[] => []);
    if (!Array.isArray(all) || !all.length) return { allowedCompanies: outletsOf(user) };
    const allAllowedCompanies = all.map((outlet) => ({ ...outlet, companyName: outlet.name }));
    return { allAllowedCompanies, allowedCompanies: allAllowedCompanies.filter(isWorkplace) };
  }

  private keepUser(user: UserRecord): void {
    this.storage.set('displayUserName', displayNameOf(user));
    // Compared with null and undefined rather than tested for truth, so that a PIN of 0 is kept
    // too. Only its check value is stored.
    if (user.pin !== null && user.pin !== undefined) {
      this.storage.set('PIN', makeCheckValue(String(user.pin)));
    }
  }

  private keepContext({ companyId, corporateId }: UserContext): void {
    this.storage.set('currentCompanyId', companyId);
    this.storage.remove(OUTLET_BEFORE_VISIT);
    this.storage.set('currentUserCompanyId', companyId);
    this.storage.set('currentCorporateId', corporateId);
    // Without an answer amounts keep the symbol that they have.
    this.currency.getCurrency(companyId).catch(() => undefined);
  }

  private async covered<T>(work: () => Promise<T>): Promise<T> {
    const uncover = this.dialogs.showLoading();
    try {
      // The `await` matters: without it `finally` would take the overlay away as soon as the work
      // had begun, not when it has ended.
      return await work();
    } finally {
      uncover();
    }
  }
}
