import { inject, Injectable } from '@angular/core';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { RequestFailure, ServerHttp } from '../../../common/http/server-http';
import type { Outlet } from '../../../common/outlet';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { CurrencyLoadService } from '../../core/format/currency-load.service';
import { ServerService } from '../../core/server/server.service';
import { AuthenticationSvc } from '../../core/session/authentication.service';
import { makeCheckValue } from '../../core/session/check-value';
import { QuickLinkRecord, QuickLinkRecords } from '../../core/session/quick-link-record';
import { AfterSignIn } from './after-sign-in';
import { type SignUpForm, signUpRecord } from './sign-up-form';

interface SignUpAnswer {
  loginToken?: string;
  userId: string;
  userPIN?: string | number | null;
  permission?: { roles?: unknown[] | null; [field: string]: unknown } | null;
  allowedCompanies?: Outlet[] | null;
}

/** Opens an account for a new customer and signs them in. */
@Injectable({ providedIn: 'root' })
export class NewAccount {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly headers = inject(DefaultHeaders);
  private readonly storage = inject(LocalStorageService);
  private readonly authentication = inject(AuthenticationSvc);
  private readonly quickLinks = inject(QuickLinkRecords);
  private readonly currency = inject(CurrencyLoadService);
  private readonly next = inject(AfterSignIn);

  /** Nothing changes on the device when it rejects. */
  async create(form: SignUpForm): Promise<void> {
    const record = signUpRecord(form);
    const url = `${this.server.getServerURL()}RestWebServiceManager/trial/signup`;
    const reply = await this.http.post<SignUpAnswer | null>(url, record);
    const { data, status, statusText } = reply;
    if (!data?.loginToken) throw new RequestFailure(status, statusText, data);

    this.authentication.logout();
    this.headers.set('velmic-login-token', data.loginToken);
    this.keepUser(data, data.loginToken);
    this.storage.set('userName', record.email);
    this.storage.set('displayUserName', `${record.firstName} ${record.lastName}`);
    this.storage.set('password', makeCheckValue(record.password));
    this.next.takeOver();
  }

  private keepUser(answer: SignUpAnswer, accessToken: string): void {
    const { userId, userPIN, permission } = answer;
    const allowedCompanies = answer.allowedCompanies ?? [];
    const [outlet] = allowedCompanies;
    const userInfo: UserInfo = {
      userId,
      accessToken,
      userRoles: permission?.roles?.length ?? 0,
      allowedCompanies,
      corporateId: outlet?.corporateId,
    };
    this.quickLinks.current.set(new QuickLinkRecord(userId, permission));
    this.storage.set('userInfo', userInfo);
    this.storage.set('accessToken', accessToken);
    this.storage.set('currentPersonId', userId);
    if (userPIN !== null && userPIN !== undefined) {
      this.storage.set('PIN', makeCheckValue(String(userPIN)));
    }
    if (outlet) {
      this.storage.set('currentCompanyId', outlet.id);
      this.storage.set('currentUserCompanyId', outlet.id);
      this.storage.set('currentCorporateId', outlet.corporateId);
      this.currency.getCurrency(outlet.id).catch(() => undefined);
    }
  }
}
