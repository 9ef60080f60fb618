/*
 * Lists the days with a log for the current corporate, opens one of them or deletes it after a
 * question. The corporate is read from storage at each load, and a computed list adds a readable
 * date while the raw day is kept for the calls. Corporate and day travel together to the detail
 * page and to the delete call. After an attempt to delete, the list is read again.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { settingsOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { AppLocale } from '../../../core/format/app-locale';
import { SQLDateParser } from '../../../core/format/sql-date-parser';
import { FrameTitle } from '../../../core/frame/title-bar';
import { LocalLogService } from '../../../core/log/local-log.service';
import type { LogEntry } from '../../../core/log/log-entry';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';

addIcons({ settingsOutline });

/**
 * The pair that names one log; the day alone would not say whose it is.
 */
type LogDay = Pick<LogEntry, 'day' | 'corporateId'>;

/** The days of which this device keeps a log for the corporate. */
@Component({
  selector: 'log-days',
  imports: [
    ActionsButton,
    FrameTitle,
    IonContent,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    NotLoaded,
    RowAction,
  ],
  providers: [ScreenWork],
  templateUrl: './logs.view.html',
  styleUrl: '../setup/setup-lists.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LogsController implements ScreenMoments {
  private readonly logs = inject(LocalLogService);
  private readonly storage = inject(LocalStorageService);
  private readonly locale = inject(AppLocale);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);

  protected readonly list = new LoadedList<LogDay>();
  /**
   * Stays undefined while the list has no entries to give, which is different from an empty array,
   * where no day has a log.
   */
  protected readonly days = computed(() =>
    this.list.entries()?.map((entry) => {
      const dayFormatted = SQLDateParser.getDateLocale(this.locale.getLocale(), entry.day);
      return { ...entry, dayFormatted };
    }),
  );

  beforeEnter(): void {
    // Not awaited, so entering the screen does not wait for the days.
    void this.loadDays();
  }

  protected async loadDays(): Promise<void> {
    const corporateId = this.storage.get('currentCorporateId');
    // Without a corporate the days of an earlier one must not stay on show.
    if (!corporateId) return this.list.clear();
    // The corporate's id is the key of the load and also what the days are asked for, so the two
    // must stay the same.
    await this.work.cover(() =>
      this.list.load(corporateId, () => this.logs.getLogDays(corporateId)),
    );
  }

  protected open({ corporateId, day }: LogDay): void {
    // The parameter names have to match those in the address of 'tab.log'.
    void this.states.go('tab.log', { corporateId, day });
  }

  protected async delete({ corporateId, day }: LogDay, dayFormatted: string): Promise<void> {
    const markup = `Are you sure you want to delete log: <b>${dayFormatted}</b>?`;
    const answers = { no: 'Cancel', yes: 'Delete', destructive: true };
    // Anything but a yes ends here, with nothing deleted and the list not read again.
    if (!(await this.dialogs.confirm({ title: 'Warning', markup }, answers))) return;
    try {
      await this.logs.deleteDayLogs(corporateId, day);
    } catch {
      // Does not return: the list is read again after a failure too, so that it shows what is
      // really stored.
      this.work.say(errorPopup('The log could not be deleted.'));
    }
    await this.loadDays();
  }
}
