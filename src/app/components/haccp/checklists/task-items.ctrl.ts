import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import {
  cameraOutline,
  chatboxEllipsesOutline,
  checkmarkCircle,
  closeCircle,
  ellipseOutline,
  flashOutline,
  removeCircle,
  removeCircleOutline,
  timerOutline,
} from 'ionicons/icons';
import type { SubTaskRecord } from '../../../../common/checklists/checklist-records';
import { ChecklistsService } from '../../../../common/checklists/checklists.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../core/async/latest-run';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { PhotoMenu } from '../../../core/documents/photo-menu';
import { listen } from '../../../core/event-bus';
import { UserLocaleDatePipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { LineList, Listed } from '../../../core/widgets/line-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { listenForNextDay } from '../../../domain/checklists/next-day';
import { isDone, type OpenTask, subTaskOf } from '../../../domain/checklists/open-task';
import { SubTaskDetails } from '../../../domain/checklists/sub-task-details';
import { TaskNotes } from '../../../domain/checklists/task-notes';
import { TaskPhotos } from '../../../domain/checklists/task-photos';
import { TaskResults } from '../../../domain/checklists/task-results';
import { BusinessDates } from '../../../domain/outlets/business-dates';
import { ProbePicker } from '../../../domain/probes/probe-picker';
import { ProbeService } from '../../../domain/probes/probe.service';
import { StatusFilter } from './status-filter';
import { TappedTask } from './tapped-task';
import { canTick, shownSubTasks, statusOf } from './task-rules';
import { TemperatureWizard } from './temperature-wizard';
import { type UnsavedReading, UnsavedReadings } from './unsaved-readings';

addIcons({
  cameraOutline,
  chatboxEllipsesOutline,
  checkmarkCircle,
  closeCircle,
  ellipseOutline,
  flashOutline,

  removeCircle,
  removeCircleOutline,
  timerOutline,
});

/** One food safety task: its items are ticked off, or done by measuring a temperature. What is signed off only shows. */
@Component({
  selector: 'haccp-task-items',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LineList,
    Listed,
    LocalizationTranslatePipe,
    NotLoaded,
    PhotoMenu,
    ProbePicker,
    RowAction,
    StatusFilter,
    SubTaskDetails,
    UserLocaleDatePipe,
  ],
  providers: [ScreenWork, TaskNotes],
  templateUrl: './task-items.view.html',
  styleUrls: ['../../../domain/checklists/sub-tasks.css', './task-items.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistSubtasksController implements ScreenMoments {
  private readonly checklists = inject(ChecklistsService);
  private readonly dates = inject(BusinessDates);
  private readonly probes = inject(ProbeService);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly loads = new LatestRun();

  /** The outlet stays that of the task, also when another one becomes current. */
  protected readonly place = inject(CURRENT_SCREEN).params as {
    taskId: string;
    selectedCompanyId: string;
  };
  protected readonly openTask = signal(
    inject(TappedTask).take(this.place.taskId, this.place.selectedCompanyId),
  );
  protected readonly isMissing = signal(false);
  protected readonly showAll = signal(true);
  protected readonly subTasks = computed(() => shownSubTasks(this.openTask(), this.showAll()));
  protected readonly expandedId = signal<string | null>(null);
  protected readonly isProbeConnected = computed(() => this.probes.getSelectedDevice() !== null);
  protected readonly quickMode = signal(false);

  private readonly unsaved = inject(UnsavedReadings);
  protected readonly results = inject(TaskResults);
  protected readonly notes = inject(TaskNotes);
  protected readonly photos = new TaskPhotos(this.openTask, {
    subtype: 3002,
    quality: 75,
    saysNone: true,
  });
  protected readonly wizard = new TemperatureWizard(this.openTask, this.quickMode);

  protected readonly canTick = canTick;
  protected readonly isDone = isDone;
  protected readonly statusOf = statusOf;

  constructor() {
    if (!this.openTask()) void this.loadSubtasks();
    listen('subTaskMeasured', ({ id }) => {
      const open = this.openTask();
      if (open && subTaskOf(open, id)) void this.refresh();
    });
    listenForNextDay(this.openTask, () => {
      this.openTask.set(null);
      void this.loadSubtasks();
    });
  }

  left(): void {
    this.loads.cancel();
  }

  protected expand({ id }: SubTaskRecord): void {
    this.expandedId.update((expanded) => (expanded === id ? null : id));
  }

  /** What was measured, but is not with the service or has not completed its sub-task. */
  protected unsavedOf({ companyId }: OpenTask, subTask: SubTaskRecord): UnsavedReading[] {
    return this.unsaved
      .of(companyId, subTask.id)
      .filter(({ isUploaded }) => !isUploaded || !isDone(subTask));
  }

  /** As after a restart of the app: nobody has tapped the task in the list. */
  protected async loadSubtasks(): Promise<void> {
    const { taskId, selectedCompanyId: companyId } = this.place;
    const isLatest = this.loads.start();
    const hideLoading = this.dialogs.showLoading();
    const personId = this.storage.get('currentPersonId');
    const reader = { companyId, personId, date: await this.dates.of(companyId) };
    const task = await this.checklists.getSubTasks(taskId, reader).catch(() => null);
    hideLoading();
    if (!isLatest()) return;
    this.isMissing.set(!task);
    if (task) this.openTask.set({ ...reader, task });
    else void this.dialogs.alert({ text: 'GET failed!' });
  }

  /** What the service tells of a completion is not the whole result. */
  private async refresh(): Promise<void> {
    const open = this.openTask();
    const isLatest = this.loads.start();
    const task = open && (await this.checklists.getSubTasks(open.task.id, open).catch(() => null));
    if (!task || !isLatest()) return;
    // The answer may lack what was changed since.
    if (this.openTask() !== open) return this.refresh();
    this.openTask.set({ ...open, task });
  }
}
