/*
 * Shows the log of one corporate and day as text, narrowed by company and level, and uploads the
 * day on request. Corporate and day come from the route once, at construction. A changed filter
 * reloads the list, and the text is computed from whatever the list holds. An upload reads the log
 * anew without filters, writes it to a temporary file, sends that and removes it before the
 * outcome is told.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cloudUploadOutline } from 'ionicons/icons';
import type { Outlet } from '../../../../common/outlet';
import { DeviceFacts, DeviceFiles } from '../../../../platform/ports';
import { LoadedList } from '../../../core/async/loaded-list';
import { Clock } from '../../../core/clock';
import { RemoteDeviceService } from '../../../core/device/remote-device.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { LocalLogService } from '../../../core/log/local-log.service';
import type { LogEntry } from '../../../core/log/log-entry';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { logLevels, logText } from './log-text';

addIcons({ cloudUploadOutline });

/**
 * Means no filter, for companies and levels alike. It has to equal the id of 'All' in logLevels,
 * and loadText turns it into null for the log service.
 */
const ALL = '0';

/** One day of the device's log, to read here or to send to support. */
@Component({
  selector: 'day-log',
  imports: [
    ChoiceField,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    LocalizationTranslatePipe,
    NotLoaded,
  ],
  providers: [ScreenWork],
  templateUrl: './log.view.html',
  styleUrl: './log.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LogController implements ScreenMoments {
  private readonly logs = inject(LocalLogService);
  private readonly outlets = inject(OutletChoice);
  private readonly device = inject(RemoteDeviceService);
  private readonly files = inject(DeviceFiles);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  /**
   * A missing parameter becomes '' rather than 'undefined', so that loadText can tell that there
   * is nothing to load.
   */
  private readonly corporateId = String(inject(CURRENT_SCREEN).params['corporateId'] ?? '');
  private readonly day = String(inject(CURRENT_SCREEN).params['day'] ?? '');
  private readonly hasDevice = inject(DeviceFacts).hasDevice;

  protected readonly logLevels = logLevels;
  protected readonly companies = signal<readonly Pick<Outlet, 'id' | 'companyName'>[]>([]);
  protected readonly companyId = signal(ALL);
  protected readonly levelId = signal<string>(ALL);
  protected readonly entries = new LoadedList<LogEntry>();
  /**
   * As long as the list has no entries to give, the text is empty.
   */
  protected readonly text = computed(() => logText(this.entries.entries() ?? []));
  protected readonly showUploadButton = signal(false);

  beforeEnter(): void {
    // Built anew at each entry, as the allowed outlets may differ by then. 'All' is put in front
    // because it is what `companyId` starts with.
    this.companies.set([{ id: ALL, companyName: 'All' }, ...this.outlets.allowed()]);
    void this.loadText();
  }

  protected filter(by: { companyId?: string; levelId?: string }): void {
    // A filter that is not named keeps its value: { levelId: '4' } leaves the company alone. 'All'
    // passes the check as well, because the string '0' is truthy.
    if (by.companyId) this.companyId.set(by.companyId);
    if (by.levelId) this.levelId.set(by.levelId);
    void this.loadText();
  }

  protected async loadText(): Promise<void> {
    const { corporateId, day } = this;
    if (!corporateId || !day) return;
    const company = this.companyId() === ALL ? null : this.companyId();
    const level = this.levelId() === ALL ? null : Number(this.levelId());
    // The key names the pair of filters, for example '7 4', or 'null null' for everything.
    // Corporate and day can be left out of it, since they do not change during the life of the
    // screen.
    const isRead = await this.entries.load(`${company} ${level}`, () =>
      this.logs.getLogs(corporateId, day, company, level),
    );
    // Needs a completed read and a real device. Once shown, the button is not hidden again by a
    // later filter.
    if (isRead && this.hasDevice) this.showUploadButton.set(true);
  }

  /** The whole day, whatever the screen shows of it. */
  protected async upload(): Promise<void> {
    // Keeps a second tap from starting another upload while a dialog or the cover is up.
    if (this.dialogs.busy()) return;
    // Success and failure both become a plain boolean, so the message is given in one place, after
    // the cover has ended.
    const isSent = await this.work
      .cover(() => this.send())
      .then(
        () => true,
        () => false,
      );
    const message = isSent
      ? { title: 'Log File Upload', text: 'Successfully uploaded log file!' }
      : { title: 'Error', text: 'Local log file is not uploaded!' };
    this.work.say(message, 'Ok');
  }

  private async send(): Promise<void> {
    // No company or level is passed, so the filters on the screen have no influence on what is
    // sent.
    const entries = await this.logs.getLogs(this.corporateId, this.day);
    const file = `temp-${this.clock.now()}.txt`;
    try {
      await this.files.write(file, new Blob([JSON.stringify(entries)]));
      await this.device.uploadLocalLogFile(file);
    } finally {
      // Runs after success and failure alike. An error while removing is swallowed, as it would
      // otherwise replace the upload's own error or turn a finished upload into a failed one.
      await this.files.remove(file).catch(() => undefined);
    }
  }
}
