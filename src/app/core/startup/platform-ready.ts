import { inject, Injectable } from '@angular/core';
import { TransitionService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { AppLifecycle, DeviceFacts, DeviceScreen } from '../../../platform/ports';
import { SqliteService } from '../database/sqlite.service';
import { TableVersion } from '../database/table-version.service';
import { InterAppCommunicationsService } from '../device/inter-app-communications.service';
import { PushNotificationsService } from '../device/push-notifications.service';
import { RemoteDeviceService } from '../device/remote-device.service';
import { DevicePhotos } from '../documents/device-photos';
import { ZunDownloadService } from '../documents/zun-download.service';
import { BackButton } from '../frame/back-button';
import { RollingLogService } from '../log/rolling-log.service';
import { TrackService } from '../log/track.service';
import { HandBack } from '../session/hand-back';
import { IncomingLinks } from '../session/incoming-links';
import { KioskMode } from '../session/kiosk-mode';
import { KioskModeService } from '../session/kiosk-mode.service';
import { LoginTokenService } from '../session/login-token.service';
import { ResumePolicy } from '../session/resume-policy';
import { InterfaceText } from '../vocabulary/interface-text.service';
import { ForcedUpdate } from './forced-update';

/** The second half of the start: what needs the device. Nothing here holds up a screen. */
@Injectable({ providedIn: 'root' })
export class PlatformReady {
  private readonly storage = inject(LocalStorageService);
  private readonly facts = inject(DeviceFacts);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly screen = inject(DeviceScreen);
  private readonly siblingApps = inject(InterAppCommunicationsService);
  private readonly push = inject(PushNotificationsService);
  private readonly remoteDevice = inject(RemoteDeviceService);
  private readonly loginToken = inject(LoginTokenService);
  private readonly track = inject(TrackService);
  private readonly backButton = inject(BackButton);
  private readonly forcedUpdate = inject(ForcedUpdate);
  private readonly kioskTable = inject(KioskModeService);
  private readonly kioskMode = inject(KioskMode);
  private readonly database = inject(SqliteService);
  private readonly tables = inject(TableVersion);
  private readonly rollingLog = inject(RollingLogService);
  private readonly interfaceText = inject(InterfaceText);
  private readonly resume = inject(ResumePolicy);
  private readonly incomingLinks = inject(IncomingLinks);
  private readonly handBack = inject(HandBack);
  private readonly transitions = inject(TransitionService);

  constructor() {
    // Both remove what the last run left behind.
    inject(DevicePhotos);
    inject(ZunDownloadService);
  }

  run(): void {
    this.siblingApps.init(this.siblingApps.CORE);
    this.push.init();
    this.remoteDevice.init();
    // The app may have ended while one of the staff worked with it.
    this.remoteDevice.resetToMainUser();
    this.loginToken.updateDeviceUUID();
    this.track.init();
    this.track.configure({
      userId: this.storage.get('currentPersonId'),
      version: this.storage.get('version'),
      deviceId: this.remoteDevice.getCurrentDeviceUUID(),
    });
    this.lifecycle.onBackButton(() => this.backButton.pressed());
    void this.forcedUpdate.check();
    this.inBackground('kiosk flags', this.readKioskFlags(true));
    this.screen.showKeyboardAccessoryBar();
    this.screen.lightStatusBar();
    this.inBackground('installed version', this.storeInstalledVersion());
    this.inBackground('database preload', this.database.preloadDataBase(true));
    // Not every start leads by home, which does so too.
    this.inBackground('tables', this.tables.upgrade());
    this.inBackground('rolling log', this.startRollingLog());
    this.interfaceText.use((this.facts.preferredLanguage ?? 'en').split('-')[0]);
    if (this.storage.get('accessToken')) {
      this.inBackground('kiosk flags', this.readKioskFlags(false));
    }
    this.handBack.watch(this.transitions);
    this.push.isToBeSilent = () => this.handBack.isAtSharedClock();
    this.lifecycle.onResume(() => this.resume.resumed());
    this.incomingLinks.listen();
  }

  private async readKioskFlags(createMissing: boolean): Promise<void> {
    const exists = (await this.kioskTable.checkIfKisokModeTableExist()).length > 0;
    if (exists) {
      const flags = await this.kioskTable.readFlags();
      this.kioskMode.km.set(flags.kioskMode);
      this.kioskMode.showClockScreen.set(flags.showClockScreen);
    } else if (createMissing) {
      await this.kioskTable.createKisokModeTable();
    }
  }

  private async storeInstalledVersion(): Promise<void> {
    const version = this.facts.hasDevice ? await this.facts.installedVersion() : null;
    if (version) this.storage.set('version', version);
  }

  private async startRollingLog(): Promise<void> {
    this.rollingLog.setConfig({
      logSize: 25600,
      eventBuffer: 5,
      debug: false,
      console: true,
      writeOnPause: false,
      prefix: 'quorvane',
      directory: 'documentsDirectory',
    });
    const outcome = await this.rollingLog.start().catch((error: unknown) => String(error));
    this.rollingLog.info(outcome);
    this.rollingLog.info(`Device info: ${JSON.stringify(await this.facts.description())}`);
  }

  private inBackground(what: string, work: Promise<unknown>): void {
    work.catch((error: unknown) => console.warn(`Start, ${what}:`, error));
  }
}
