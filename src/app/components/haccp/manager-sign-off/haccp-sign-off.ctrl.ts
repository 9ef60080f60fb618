import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  type Signal,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline, syncOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { numberIn } from '../../../core/database/rows';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../core/dialogs/double-tap-guard';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { listen } from '../../../core/event-bus';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { inOrderOf } from '../../../core/format/in-order-of';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';
import type { OpenTask } from '../../../domain/checklists/open-task';
import type { FoodSignoff } from '../../../domain/haccp/haccp-tables';
import { CheckRow } from '../check-row';
import { HaccpCommonService } from '../haccp-common.service';
import { ManagerPin } from './manager-pin';
import { UnsignedChecks, type UnsignedEquipment } from './unsigned-checks';
import { subTaskCounts, UnsignedTasks } from './unsigned-tasks';

addIcons({ informationCircleOutline, syncOutline });

interface SignOffTab {
  name: string;
  /** What it lists, in a sentence and on its button. */
  what: string;
  title: string;
  /** Said while they are signed off. */
  all: string;
  list: { entries: Signal<readonly unknown[] | null>; failed: Signal<boolean> };
  isWanted?: () => Promise<boolean>;
  send: (outletId: string) => Promise<void>;
}

/** What waits for a manager's approval in the current outlet. A manager's PIN signs off one tab at a time. */
@Component({
  selector: 'haccp-sign-off',
  imports: [
    CheckRow,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonList,
    IonSegment,
    IonSegmentButton,
    LongList,
    MomentFormatPipe,
    NotLoaded,
    SearchBar,
    SearchButton,
  ],
  providers: [ManagerPin],
  templateUrl: './haccp-sign-off.view.html',
  styleUrl: './sign-off.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPMngerSignOffCtrl implements ScreenMoments {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly checks = inject(UnsignedChecks);
  private readonly tasks = inject(UnsignedTasks);
  private readonly common = inject(HaccpCommonService);
  private readonly pin = inject(ManagerPin);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  protected readonly search = new ListSearch('Search food or equipment name');
  protected readonly nonSignedFoodChecks = new LoadedList<FoodSignoff>();
  protected readonly nonSignedEquipChecks = new LoadedList<UnsignedEquipment>();
  protected readonly nonSignedTasks = new LoadedList<OpenTask>();

  protected readonly foodFound = computed(() =>
    matching(this.nonSignedFoodChecks.entries() ?? [], this.search.text()),
  );
  protected readonly equipmentFound = computed(() =>
    matching(this.nonSignedEquipChecks.entries() ?? [], this.search.text()).toSorted(
      inOrderOf(({ equip }) => equip.name),
    ),
  );
  protected readonly tasksFound = computed(() => {
    const tasks = (this.nonSignedTasks.entries() ?? []).map(({ task }) => task);
    return matching(tasks, this.search.text()).toSorted(
      inOrderOf(({ description }) => description),
    );
  });

  protected readonly tabs: SignOffTab[] = [
    {
      name: 'Food',
      what: 'food checks',
      title: 'Food Checks',
      all: 'all food checks',
      list: this.nonSignedFoodChecks,
      send: (outletId) => this.signOffFood(outletId),
    },
    {
      name: 'Equipment',
      what: 'equipment checks',
      title: 'Equipment Checks',
      all: 'all equipment checks',
      list: this.nonSignedEquipChecks,
      send: (outletId) => this.signOffEquipment(outletId),
    },
    {
      name: 'Tasks',
      what: 'HACCP Tasks',
      title: 'HACCP Tasks',
      all: 'Todays HACCP Tasks',
      list: this.nonSignedTasks,
      isWanted: () => this.confirmUncompleted(),
      send: () => this.signOffTasks(),
    },
  ];
  /** Counted from 1; any other number opens none. */
  protected readonly tab = signal(Number(this.here.params['tab']));
  protected readonly shownTab = computed(() => this.tabs[this.tab() - 1] as SignOffTab | undefined);

  protected readonly numberIn = numberIn;
  protected readonly subTaskCounts = subTaskCounts;
  protected readonly NOTHING_REQUIRED = 'No corrective action required';

  private hideLoading = (): void => undefined;

  constructor() {
    const { equipData, foodData, taskData } = this.here.params;
    if (equipData && foodData && taskData) {
      this.nonSignedEquipChecks.entries.set(equipData as UnsignedEquipment[]);
      this.nonSignedFoodChecks.entries.set(foodData as FoodSignoff[]);
      this.nonSignedTasks.entries.set(taskData as OpenTask[]);
    } else void this.load();
    listen('companyChanged', () => {
      void this.load();
      this.checkSync();
    });
  }

  afterEnter(): void {
    this.checkSync();
  }

  left(): void {
    this.hideLoading();
  }

  protected syncDataWarning(): void {
    void this.common.syncDataWarning();
  }

  protected async load(): Promise<void> {
    this.hideLoading();
    this.loadTasks();
    const what = signal('food');
    const hideLoading = this.dialogs.showLoading(
      () => `Downloading all ${what()} checks\n\nPlease wait...`,
    );
    this.hideLoading = hideLoading;
    this.nonSignedFoodChecks.clear();
    this.nonSignedEquipChecks.clear();
    const outletId = this.outletId();
    const { food, equipment } = this.checks.download(outletId);
    const loads = [
      this.nonSignedFoodChecks.load(outletId, () => food),
      this.nonSignedEquipChecks.load(outletId, () => equipment),
    ];
    void loads[0].then(() => what.set('equipment'));
    const areLoaded = await Promise.all(loads);
    hideLoading();
    if (areLoaded.includes(false)) {
      void this.dialogs.alert(errorPopup('Error retrieving checks. Please try again later.'));
    }
  }

  protected viewCheckHistories(type: 'food' | 'equipment' | 'task', item: object): void {
    const equipData = this.nonSignedEquipChecks.entries();
    const foodData = this.nonSignedFoodChecks.entries();
    const taskData = this.nonSignedTasks.entries();
    const lists = { equipData, foodData, taskData };
    void this.states.go('tab.haccpMngCheckSignOffHistories', { type, item, ...lists });
  }

  /** Until the list is read again. */
  protected removeTask(id: string): void {
    guardFromDoubleTap();
    this.nonSignedTasks.entries.update(
      (tasks) => tasks && tasks.filter(({ task }) => task.id !== id),
    );
  }

  /** A manager confirms first. What could not be sent stays listed. */
  protected async signOff({ what, all, isWanted, send }: SignOffTab): Promise<void> {
    const outletId = this.outletId();
    if (isWanted && !(await isWanted())) return;
    if (!(await this.pin.confirm(outletId))) return;
    // The lists are another outlet's now, or out of sight.
    if (outletId !== this.outletId() || !this.here.shown()) return;
    const hideLoading = this.dialogs.showLoading(`Signing off ${all}\n\nPlease wait...`);
    try {
      await send(outletId);
    } catch {
      void this.dialogs.alert(errorPopup(`Error signing off ${what}. Please try again later.`));
    } finally {
      hideLoading();
    }
  }

  private async signOffFood(outletId: string): Promise<void> {
    await this.checks.signOffFood(outletId);
    this.nonSignedFoodChecks.entries.set([]);
  }

  private async signOffEquipment(outletId: string): Promise<void> {
    await this.checks.signOffEquipment(outletId);
    this.nonSignedEquipChecks.entries.set([]);
  }

  private async signOffTasks(): Promise<void> {
    const tasks = this.nonSignedTasks.entries() ?? [];
    await this.tasks.signOff(tasks);
    this.loadTasks(tasks[0].date);
  }

  private async confirmUncompleted(): Promise<boolean> {
    const tasks = (this.nonSignedTasks.entries() ?? []).map(({ task }) => task);
    const { total, completed } = subTaskCounts(tasks);
    if (total === completed) return true;
    const counts = `<b>Total Tasks: </b>${total}<br/><b>Completed Tasks: </b>${completed}`;
    const question = {
      title: 'Confirm Uncompleted Tasks',
      markup: `Please confirm you are signing off uncompleted tasks<br/><br/>${counts}`,
    };
    return this.dialogs.confirm(question, { no: 'Return', yes: 'Confirm' });
  }

  private loadTasks(date?: string): void {
    const outletId = this.outletId();
    this.nonSignedTasks.clear();
    void this.nonSignedTasks.load(outletId, () => this.tasks.download(outletId, date));
  }

  /** Once in a run the outlet's data are looked at. */
  private checkSync(): void {
    if (!this.common.checkSync()) void this.common.prepSync();
  }

  private outletId(): string {
    return this.storage.get('currentCompanyId') ?? '';
  }
}
