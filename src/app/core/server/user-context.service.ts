import { inject, Injectable } from '@angular/core';
import { ApiService } from '../../../common/api.service';
import { ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';

export interface UserContext {
  userId: string;
  userName: string;
  corporateId: string;
  corporateName: string;
  companyId: string;
  companyName: string;
  locale?: string;
}

export interface Corporate {
  id: string;
  code?: string;
  [field: string]: unknown;
}

/** How a corporate signs its people in, and more that the service keeps with it. */
export interface SignOnConfiguration {
  /** JSON text. */
  additionalConfiguration?: string;
  [field: string]: unknown;
}

/** The server's view of the current account, asked anew at every call. */
@Injectable({ providedIn: 'root' })
export class UserContextService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly storage = inject(LocalStorageService);

  async contextPromise(): Promise<UserContext | null> {
    const url = this.api.getUrl(this.api.api.security.userAccount);
    return (await this.http.get<UserContext | null>(url)).data;
  }

  /** Rejects with null when the server knows no configuration for the code. */
  async checkCorporateCode(corporateCode: string): Promise<SignOnConfiguration> {
    const url = this.api.getUrl('server/sso');
    const { data } = await this.http.get<SignOnConfiguration | null>(url, {
      params: { corporateCode },
    });
    return data || Promise.reject(null);
  }

  /** One of the user's corporates, the current one unless named; null when it is not among them. */
  async getCorporateInfo(corporateId?: string | null): Promise<Corporate | null> {
    const id = corporateId || this.storage.get('currentCorporateId');
    if (!id) return null;
    const url = this.api.getUrl('security/my-corporates');
    const { data } = await this.http.get<{ corporate?: Corporate | null }[] | null>(url);
    if (!Array.isArray(data) || data.length === 0) return Promise.reject(null);
    const entry = data.find(({ corporate }) => corporate?.id === id);
    return entry?.corporate ?? null;
  }
}
