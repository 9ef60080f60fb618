import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../storage/local-storage.service';
import type { UserInfo } from '../user-info';

/** Headers in which some requests name the signed-in account, beside the login token that every request carries. */
@Injectable({ providedIn: 'root' })
export class AccountHeaders {
  private readonly storage = inject(LocalStorageService);

  get(): { userId: string; access_token: string } {
    const { userId, accessToken } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    return { userId: userId ?? '', access_token: accessToken ?? '' };
  }
}
