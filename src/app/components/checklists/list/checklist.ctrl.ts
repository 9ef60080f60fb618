/*
 * Shows one outlet's checklists for the business day and lets editors add, order and delete them.
 * `companyId` and `tasks` are the shared state: every load reads the outlet from the signal, and
 * `rows` is computed from the loaded entries and the two filter switches. A change of outlet, from
 * the field or the event bus, goes through `showOutlet`, which sets the signal before it loads.
 * Opening a row leaves the task in the helper for the next screen and then navigates.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  addOutline,
  alertCircleOutline,
  checkmarkOutline,
  eyeOffOutline,
  informationCircleOutline,
  star,
} from 'ionicons/icons';
import { ChecklistsService } from '../../../../common/checklists/checklists.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { listen } from '../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ProgressRing } from '../../../core/widgets/progress-ring/progress-ring';
import {
  HoldToReorder,
  type MovedItem,
  reorderedList,
} from '../../../core/widgets/reorder/hold-to-reorder';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { DayTasks } from '../../../domain/checklists/day-tasks';
import { listenForNextDay } from '../../../domain/checklists/next-day';
import type { OpenTask } from '../../../domain/checklists/open-task';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { ChecklistHelperService } from '../checklist-helper.service';
import { FilterMenu } from '../filter-menu';
import { EVERY_DAY } from '../week-days';
import { taskRows } from './task-rows';

addIcons({
  addOutline,
  alertCircleOutline,
  checkmarkOutline,
  eyeOffOutline,
  informationCircleOutline,
  star,
});

/** The checklists of an outlet's business day, and how far each has come. */
@Component({
  selector: 'checklist-list',
  imports: [
    ChoiceField,
    FilterMenu,
    FrameEnd,
    FrameTitle,
    HoldToReorder,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
    ProgressRing,
    RowAction,
  ],
  templateUrl: './checklist.view.html',
  styleUrl: './checklist.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistController {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly checklists = inject(ChecklistsService);
  private readonly dayTasks = inject(DayTasks);
  private readonly helper = inject(ChecklistHelperService);
  private readonly outlets = inject(OutletChoice);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  protected readonly allowedOutlets = this.outlets.allowed();
  /**
   * An empty parameter counts as missing, hence `||` and not `??`. With neither a parameter nor a
   * current outlet it is ''.
   */
  protected readonly companyId = signal(
    String(this.here.params['companyId'] || this.outlets.current() || ''),
  );
  /**
   * Null entries and an empty list differ: the first is not loaded, the second has no checklists.
   * Both give no rows.
   */
  protected readonly tasks = new LoadedList<OpenTask>();
  /** Nobody has the right to set up checklists here. */
  protected readonly isAllowedEdit = signal(false);
  /**
   * Off, a task whose `show` is false has no row, and hidden sub-tasks earn it no mark.
   */
  protected readonly showFilteredOut = signal(false);
  protected readonly showAll = signal(true);
  /**
   * Works from the entries in memory, so flipping a switch needs no request.
   */
  protected readonly rows = computed(() =>
    taskRows(this.tasks.entries() ?? [], {
      showFilteredOut: this.showFilteredOut(),
      showAll: this.showAll(),
    }),
  );
  /** Only a complete list can be put into another order. */
  protected readonly canReorder = computed(
    () => this.isAllowedEdit() && this.showFilteredOut() && this.showAll(),
  );
  protected readonly addMode = signal(false);
  protected readonly newCheckListName = signal('');

  /**
   * The listeners are registered before the first load, which runs on without being awaited.
   */
  constructor() {
    listen('companyChanged', (outletId) => this.showOutlet(outletId));
    listenForNextDay(
      // A list without tasks may be of any day.
      () => this.tasks.entries()?.[0] ?? { companyId: this.companyId(), date: '' },
      () => {
        // Yesterday's tasks go before the read, so they are not left on screen should it fail.
        this.tasks.clear();
        void this.loadTasks();
      },
    );
    void this.loadTasks();
  }

  /**
   * Choosing here also changes the app's current outlet, while a `companyChanged` event only needs
   * `showOutlet`.
   */
  protected onOutletChange(outletId: string): void {
    this.outlets.choose(outletId);
    this.showOutlet(outletId);
  }

  /**
   * The helper must hold the task before the navigation starts, so that the next screen can find
   * it there.
   */
  protected openTasksView(open: OpenTask): void {
    this.helper.task.set(open);
    const { companyId, task } = open;
    // The task's own outlet, which may differ from the one whose list is open; '' when it has
    // none.
    const appliesTo = task.companyId ?? '';
    void this.states.go('tab.checklist-subtasks', { companyId, taskId: task.id, appliesTo });
  }

  /**
   * Used for the first load, a new day, a new outlet and after adding. Loads may overlap: each has
   * its own function to hide its loading sign.
   */
  protected async loadTasks(): Promise<void> {
    const companyId = this.companyId();
    const hideLoading = this.dialogs.showLoading();
    // The outlet is taken once, before the wait, and is both the key of the load and what is read.
    // A change of outlet meanwhile cannot mix the two.
    await this.tasks.load(companyId, () => this.dayTasks.read(companyId, 'CHECK_LIST'));
    hideLoading();
  }

  /**
   * The signal is set first because `loadTasks` reads it.
   */
  private showOutlet(outletId: string): void {
    this.companyId.set(outletId);
    // A reload, or a step back to this list, must not show the former outlet.
    void this.states.go('tab.checklist', { companyId: outletId }, { location: 'replace' });
    // `companyId` is a dynamic parameter of this state, so the navigation keeps the component
    // alive and would not load anything by itself.
    void this.loadTasks();
  }

  // Setting up checklists

  protected async addNewItem(): Promise<void> {
    // Stays up through the reload below, which shows and hides a loading sign of its own.
    const hideLoading = this.dialogs.showLoading();
    try {
      const task = {
        name: this.newCheckListName(),
        validDays: EVERY_DAY,
        companyId: this.companyId(),
        corporateId: this.storage.get('currentCorporateId'),
        personId: this.storage.get('currentPersonId'),
      };
      // An answer without an id counts as a failure, just like a rejected request: both end in the
      // catch.
      if (!(await this.checklists.saveTask(task, 'CHECK_LIST'))?.id) throw new Error();
      // Reached only after a successful save, so a failed one leaves the field open with the name
      // still in it.
      this.addMode.set(false);
      this.newCheckListName.set('');
      await this.loadTasks();
    } catch {
      void this.dialogs.alert(errorPopup('The checklist could not be saved. Please try again.'));
    } finally {
      hideLoading();
    }
  }

  protected async deleteCheckList({ task }: OpenTask): Promise<void> {
    const question = { title: 'Warning', text: 'Are you sure you want to delete checklist?' };
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Delete', destructive: true })))
      return;
    // A rejected request becomes null and takes the same way as an answer without `deleted`.
    const answer = await this.checklists.deleteTask(task.id).catch(() => null);
    if (!answer?.deleted) {
      return this.dialogs.alert(
        errorPopup('Error while deleting checklist, please try again.'),
        'Ok',
      );
    }
    // Removes the row without another read. Filtering by id also holds if the list was replaced
    // while the question was open; entries that are null stay null.
    this.tasks.entries.update((tasks) => tasks && tasks.filter((open) => open.task.id !== task.id));
  }

  /**
   * The indexes of the move are those of the visible rows. They fit the entries because
   * `canReorder` asks for both switches, and then no row is left out.
   */
  protected onReOrder(move: MovedItem): void {
    // Each task gets its new index as its rank: moving the first of two to the end gives ranks 0
    // and 1 to the former second and first. Tasks are copied, not changed in place.
    const tasks = reorderedList(this.tasks.entries() ?? [], move).map((open, rank) => ({
      ...open,
      task: { ...open.task, rank },
    }));
    // The new order shows at once, without waiting for the server.
    this.tasks.entries.set(tasks);
    this.checklists.reorderTasks(tasks.map(({ task }) => task)).catch(() => undefined);
  }
}
