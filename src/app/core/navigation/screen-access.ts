import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { isForEverybody } from './screen-at';
import { startScreenFor } from './start-screen';

/** A device takes a PIN only while it holds none: a link here would replace that of the person signed in. */
const SETS_UP_PIN = new Set(['createPIN', 'confirmPIN']);

/** Who may enter a screen, by whatever way they come: taps, links, typed addresses, the browser's history. */
@Injectable({ providedIn: 'root' })
export class ScreenAccess {
  private readonly storage = inject(LocalStorageService);

  /** The screen that opens in place of one that is closed to whoever holds the device; else null. */
  insteadOf(screen: string): string | null {
    if (isForEverybody(screen)) return null;
    if (!this.storage.get('accessToken')) return 'signin';
    if (!SETS_UP_PIN.has(screen) || !this.storage.get('PIN')) return null;
    return startScreenFor(this.storage.getObject<Partial<UserInfo> | null>('userInfo')?.userRoles);
  }
}
