import { inject, Injectable, signal } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { matchesCheckValue } from './check-value';
import { KioskModeService } from './kiosk-mode.service';

/** Judges the kiosk flags, and holds those that the start sequence read. */
@Injectable({ providedIn: 'root' })
export class KioskMode {
  private readonly storage = inject(LocalStorageService);
  private readonly table = inject(KioskModeService);

  /** The device is a shared tablet. */
  readonly km = signal(false);
  readonly showClockScreen = signal(false);

  isSupported(): boolean {
    return true;
  }

  /** Takes a parsed flag: the text "true" is not one. */
  isKioskMode(km: unknown): boolean {
    return Number(km) === 1;
  }

  /** Takes a flag parsed or as stored. */
  doShowClockScreen(flag: unknown): boolean {
    return flag === 'true' || Number(flag) === 1;
  }

  /** The device is no shared tablet, and signed in by this person, or by the one at work on it. */
  async isOwnPhoneOf(personId = this.storage.get('currentPersonId')): Promise<boolean> {
    const { userId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    if (personId !== userId) return false;
    return !(await this.mayBeShared());
  }

  /** A device without the table is no shared one, unless it was too full for it. One whose flags cannot be read may be. */
  private async mayBeShared(): Promise<boolean> {
    if (this.km()) return true;
    try {
      const [table] = await this.table.checkIfKisokModeTableExist();
      return !!table && (await this.table.readFlags()).kioskMode;
    } catch {
      return true;
    }
  }

  isKioskPasswordSet(value: unknown): boolean {
    return Boolean(value);
  }

  /** Without a stored password (no row yet) any entry is accepted, and kept from then on. */
  isValidKioskModePassword(entered: string, stored: string | undefined): boolean {
    if (stored === undefined) {
      this.table
        .addKioskModePassword(entered)
        .catch((error: unknown) => console.error('The kiosk password was not stored', error));
      return true;
    }
    return stored === '' ? entered === '' : matchesCheckValue(entered, stored);
  }

  /** Removes the settings in which earlier releases kept the flag and the password. */
  blitzKioskData(): void {
    this.storage.remove('kioskMode');
    this.storage.remove('kioskModePassword');
  }
}
