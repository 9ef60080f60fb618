/*
 * Shows the tools of the settings page according to the person's rights and the state of the
 * device. Construction and each 'companyChanged' event start a load, which fetches the entries and
 * the lock screen background side by side. Both halves share one guard, so what arrives for a load
 * that has been overtaken is dropped. The popups and the upload are helpers with a state of their
 * own, and `ask` is the gate that starts them.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import {
  cloudUploadOutline,
  codeSlashOutline,
  constructOutline,
  documentTextOutline,
  helpCircleOutline,
  informationCircleOutline,
  keyOutline,
  trashOutline,
} from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { inTime } from '../../../core/async/in-time';
import { LatestRun } from '../../../core/async/latest-run';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { FrameTitle } from '../../../core/frame/title-bar';
import { AppLinks } from '../../../core/navigation/app-link';
import { ServerService } from '../../../core/server/server.service';
import { UserPermission } from '../../../core/server/user-permission.service';
import { TestPageAccess } from '../test-page-access';
import { ClearAppData } from './clear-app-data';
import { DatabaseUpload } from './database-upload';
import { LockScreenBackground } from './lock-screen-background';
import { VersionPopup } from './version-popup';

/** The settings page: the tools of the device itself. */
@Component({
  selector: 'settings-menu',
  imports: [FrameTitle, IonContent, IonIcon, IonItem, IonLabel, IonList],
  providers: [ClearAppData, DatabaseUpload, ScreenWork, VersionPopup],
  templateUrl: './tab-menu.view.html',
  styleUrl: '../framed-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BackMenuController {
  private readonly storage = inject(LocalStorageService);
  private readonly server = inject(ServerService);
  private readonly permission = inject(UserPermission);
  private readonly testPage = inject(TestPageAccess);
  private readonly background = inject(LockScreenBackground);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly links = inject(AppLinks);
  /**
   * Shared by both halves of a load, so a new one outdates the entries and the background of the
   * last together.
   */
  private readonly loads = new LatestRun();

  protected readonly clearing = inject(ClearAppData);
  protected readonly upload = inject(DatabaseUpload);
  protected readonly version = inject(VersionPopup);

  /** Only then is there a list, so that no entry moves under a finger. */
  protected readonly loadingDone = signal(false);
  /**
   * The flags start as false, so an optional entry has to be earned by a completed check.
   */
  protected readonly showSetupClientAction = signal(false);
  protected readonly showUploadButton = signal(false);
  protected readonly showDeveloperMode = signal(false);

  constructor() {
    addIcons({
      cloudUploadOutline,
      codeSlashOutline,
      constructOutline,
      documentTextOutline,
      helpCircleOutline,
      informationCircleOutline,
      keyOutline,
      trashOutline,
    });
    this.load();
    // The first load serves the outlet in force now; the rights and the background may differ for
    // the next one.
    listen('companyChanged', () => this.load());
  }

  protected open(link: string): void {
    this.links.open(link);
  }

  /** The second tap of a double one comes before a popup covers the list. */
  protected ask(question: { open(): void } | { start(): Promise<void> }): void {
    if (this.dialogs.busy()) return;
    // Helpers come in two kinds, told apart by the method they have. A started one runs on by
    // itself and is not awaited here.
    if ('open' in question) question.open();
    else void question.start();
  }

  private load(): void {
    // Taken once, before either half waits for anything, so that both are measured against the
    // same load.
    const isLatest = this.loads.start();
    void this.loadEntries(isLatest);
    void this.loadBackground(isLatest);
  }

  private async loadEntries(isLatest: () => boolean): Promise<void> {
    // Withdrawn at once, so the right held at the former outlet is not offered during the wait.
    // `loadingDone` is not reset, so a list once shown stays.
    this.showSetupClientAction.set(false);
    // The checks run at the same time, each with its own limit, so several that hang cost one
    // limit and not one after another.
    const [maySetUp, hasDatabase, isDeveloper] = await this.work.cover(() =>
      Promise.all([
        inTime(this.permission.may('EDIT_INVENTORY_SETUP')),
        inTime(this.upload.find()),
        inTime(this.isDeveloper()),
      ]),
    );
    // An overtaken load changes nothing, not even `loadingDone`; that is left to the latest one.
    if (!isLatest()) return;
    // Only a plain true shows an entry. A check that failed or ran out of time gives something
    // else and leaves it hidden, without holding up the others.
    this.showSetupClientAction.set(maySetUp === true);
    this.showUploadButton.set(hasDatabase === true);
    this.showDeveloperMode.set(isDeveloper === true);
    this.loadingDone.set(true);
  }

  private async isDeveloper(): Promise<boolean> {
    // The test page is asked about only in developer mode; otherwise the answer is false without a
    // wait.
    return this.server.isDeveloperMode() && !(await this.testPage.isClosed());
  }

  private async loadBackground(isLatest: () => boolean): Promise<void> {
    // Read before the wait, so the address belongs to the outlet for which this load was started.
    const outletId = this.storage.get('currentCompanyId') ?? '';
    // Has no time limit here, unlike the entries, as nothing on the page waits for the background.
    const address = await this.background.addressFor(outletId);
    // Whoever has left may have cleared the settings.
    if (isLatest() && !this.work.isOver) this.storage.set('lockScreenBG', address);
  }
}
