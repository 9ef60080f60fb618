/*
 * Loads the food safety tasks of the outlet named in local storage and shows them as rows that
 * follow from the loaded list and the filter. The constructor, a change of outlet and the next day
 * each start `load`; of these, the last alone does so without a popup on failure. The check of the
 * outlet's data runs apart from this, on entering the screen and on a change of outlet. A tap
 * hands the whole task to `TappedTask` and then changes the state.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline, syncOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { listen } from '../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ProgressRing } from '../../../core/widgets/progress-ring/progress-ring';
import { DayTasks } from '../../../domain/checklists/day-tasks';
import { listenForNextDay } from '../../../domain/checklists/next-day';
import type { OpenTask } from '../../../domain/checklists/open-task';
import { HaccpCommonService } from '../haccp-common.service';
import { StatusFilter } from './status-filter';
import { TappedTask } from './tapped-task';
import { taskRows } from './task-rules';

addIcons({ informationCircleOutline, syncOutline });

/** The food safety tasks of the outlet's business day, and how far each has come. */
@Component({
  selector: 'haccp-task-list',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
    ProgressRing,
    StatusFilter,
  ],
  templateUrl: './task-list.view.html',
  styleUrl: './task-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPTaskController implements ScreenMoments {
  private readonly dayTasks = inject(DayTasks);
  private readonly common = inject(HaccpCommonService);
  private readonly tapped = inject(TappedTask);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  protected readonly tasks = new LoadedList<OpenTask>();
  protected readonly showAll = signal(true);
  /**
   * Without a loaded list there are no rows rather than an error. With `showAll` at true, tasks
   * whose sub-tasks are all done stay in the list.
   */
  protected readonly rows = computed(() => taskRows(this.tasks.entries() ?? [], this.showAll()));

  constructor() {
    void this.load();
    listen('companyChanged', () => {
      void this.load();
      this.checkSync();
    });
    listenForNextDay(
      // A list without tasks may be of any day.
      () => this.tasks.entries()?.[0] ?? { companyId: this.currentOutlet(), date: '' },
      () => {
        // Cleared before the request, so that tasks of the old day do not stay while the new ones
        // load.
        this.tasks.clear();
        void this.load({ isAskedFor: false });
      },
    );
  }

  afterEnter(): void {
    this.checkSync();
  }

  protected openTasksView(open: OpenTask): void {
    // The parameters of the state carry ids and not the task, so the task itself has to be handed
    // over before the change of state begins.
    this.tapped.handOver(open);
    void this.states.go('tab.haccpTaskList-items', {
      taskId: open.task.id,
      selectedCompanyId: open.companyId,
      selectedDate: '',
    });
  }

  protected syncDataWarning(): void {
    void this.common.syncDataWarning();
  }

  /** What nobody has asked for fails without a popup: through a night, many would pile up. */
  protected async load({ isAskedFor = true } = {}): Promise<void> {
    // Read once, so that the list and the request mean the same outlet even if another is chosen
    // before the answer comes.
    const companyId = this.currentOutlet();
    const hideLoading = this.dialogs.showLoading();
    const isLoaded = await this.tasks.load(companyId, () =>
      this.dayTasks.read(companyId, 'HACCP_TASKS'),
    );
    hideLoading();
    if (!isLoaded && isAskedFor) void this.dialogs.alert({ text: 'GET failed!' });
  }

  private currentOutlet(): string {
    // Read anew at each call, so that `companyChanged` loads the outlet that is stored by then.
    return this.storage.get('currentCompanyId') ?? '';
  }

  /** Once in a run the outlet's data are looked at. */
  private checkSync(): void {
    // `prepSync` starts only when `checkSync` returns a falsy value, and nothing here waits for
    // it.
    if (!this.common.checkSync()) void this.common.prepSync();
  }
}
