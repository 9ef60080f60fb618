import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { injectLater } from '../../core/async/inject-later';
import { PushNotificationsService } from '../../core/device/push-notifications.service';
import { RemoteDeviceService } from '../../core/device/remote-device.service';
import { CompanySettings } from '../../core/server/company-settings.service';
import { KioskMode } from '../../core/session/kiosk-mode';
import { KioskModeService } from '../../core/session/kiosk-mode.service';

/** Opens what follows a sign-in: the PIN set-up, home, or the push message that waited for it. */
@Injectable({ providedIn: 'root' })
export class AfterSignIn {
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly settings = inject(CompanySettings);
  private readonly kioskMode = inject(KioskMode);
  private readonly kioskTable = inject(KioskModeService);
  private readonly kioskDuties = injectLater(() =>
    import('../../domain/clocking/kiosk-duties').then((m) => m.KioskDuties),
  );
  private readonly push = inject(PushNotificationsService);
  private readonly device = inject(RemoteDeviceService);
  private km = false;
  private showClockScreen = false;

  /** A device whose flags cannot be read is not a shared one. */
  async checkKioskMode(): Promise<void> {
    this.km = false;
    this.showClockScreen = false;
    try {
      if ((await this.kioskTable.checkIfKisokModeTableExist()).length === 0) {
        await this.kioskTable.createKisokModeTable();
        return;
      }
      const flags = await this.kioskTable.readFlags();
      this.km = flags.kioskMode;
      this.showClockScreen = flags.showClockScreen;
    } catch (error) {
      console.warn('Sign-in, kiosk flags:', error);
    }
  }

  /** From now on the device's messages are for whoever has signed in. */
  takeOver(): void {
    // Drops one that waits for the person before, whom the device's record still names.
    this.push.getBackgroundNotification();
    // After "Clear User Info" the service alone knows that record.
    if (!this.device.getDeviceObject()) this.register();
    this.device.resetToMainUser();
  }

  async open(): Promise<void> {
    this.takeOver();
    if (!this.storage.get('PIN')) return this.go('createPIN');
    const isKiosk = this.kioskMode.isKioskMode(this.km) && this.showClockScreen;
    if (!isKiosk) {
      if (!(await this.locksByDefault())) return this.goHome();
      await this.becomeKiosk();
    }
    // The staff can clock from now on, also when the network fails before the first of them comes.
    (await this.kioskDuties().catch(() => null))?.prepare();
    return this.go('tab.home');
  }

  private async locksByDefault(): Promise<boolean> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    try {
      const setting = await this.settings.getSettingPromise(
        outletId,
        'LOAD_LOCK_SCREEN_BY_DEFAULT',
        'SIMPLE',
      );
      return setting?.value === true || setting?.value === 'true';
    } catch {
      return false;
    }
  }

  private async becomeKiosk(): Promise<void> {
    const row = { kioskMode: true, showClockScreen: true, kioskModePassword: '' };
    try {
      await this.kioskTable.replaceKioskMode(row);
    } catch (error) {
      console.warn('Sign-in, kiosk mode:', error);
    }
    // A full device, which cannot store it, is a shared one for as long as the app runs.
    this.kioskMode.km.set(true);
    this.kioskMode.showClockScreen.set(true);
  }

  private goHome(): void | Promise<void> {
    this.register();
    try {
      const waiting = this.push.getBackgroundNotification();
      if (waiting) return this.push.gotoMessage(waiting);
    } catch {
      // A message that cannot be read or opened keeps nobody from home.
    }
    return this.go('tab.home');
  }

  private register(): void {
    this.device.verifyRegisterRemoteDevice().catch(() => undefined);
  }

  /** A refused change of state is told by the navigation itself. */
  private async go(state: string): Promise<void> {
    await this.states.go(state).catch(() => undefined);
  }
}
