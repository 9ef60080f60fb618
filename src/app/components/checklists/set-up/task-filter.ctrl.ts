/*
 * Loads one task or sub-task together with its filters, and lets the person switch its valid days
 * and add or delete filters. The address in the screen's parameters decides which of the two kinds
 * is read and saved. Day changes stay in the task signal until saveTask sends the whole record,
 * whereas filters go to the service at once and enter the local list after it has answered. The
 * record, the filters and the lists of choices load independently, so one may fail while the
 * others appear.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, arrowBackOutline } from 'ionicons/icons';
import type {
  FilteredItem,
  SubTaskRecord,
  TaskFilter,
  TaskRecord,
} from '../../../../common/checklists/checklist-records';
import { ChecklistsService } from '../../../../common/checklists/checklists.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { FrameEnd, FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { ChecklistHelperService, codeToDescription } from '../checklist-helper.service';
import { WEEK_DAYS, withDaySwitched } from '../week-days';
import { AddFilter, type ChosenFilter } from './add-filter';
import type { ItemPlace } from './item-place';

// Registers the icons under their names, so that a view can ask for them by name. An icon that is
// newly used there has to be added here too.
addIcons({
  addOutline,
  arrowBackOutline,
});

/** For whom, and on which days of the week, a checklist or one of its sub-tasks is meant. */
@Component({
  selector: 'task-filter',
  imports: [
    ActionsButton,
    AddFilter,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    NotLoaded,
    RowAction,
  ],
  templateUrl: './task-filter.view.html',
  styleUrl: './set-up.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TaskFilterCtrl {
  private readonly checklists = inject(ChecklistsService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  protected readonly helper = inject(ChecklistHelperService);
  /**
   * The cast is not checked at run time: the screen relies on being opened with the fields of
   * ItemPlace.
   */
  protected readonly place = inject(CURRENT_SCREEN).params as unknown as ItemPlace;
  /**
   * A task is addressed by its own id in both fields: taskId '1' with itemId '1' is the task, with
   * itemId '5' a sub-task of it. The field order matters, as this line reads place and the next
   * one reads isTask.
   */
  private readonly isTask = this.place.itemId === this.place.taskId;
  private readonly itemType: FilteredItem = this.isTask ? 'WORKFLOW_TASK' : 'WORKFLOW_SUBTASK';

  /** Null until the record is there. */
  protected readonly task = signal<TaskRecord | SubTaskRecord | null>(null);
  /**
   * The days are three-letter codes written one after another, so 'monsun' switches on Monday and
   * Sunday. Before the record is there all days read as on; a loaded record without validDays has
   * none on.
   */
  protected readonly weekData = computed(() => {
    const task = this.task();
    return WEEK_DAYS.map((code) => ({
      code,
      label: codeToDescription(code),
      isOn: !task || !!task.validDays?.includes(code),
    }));
  });
  protected readonly filters = new LoadedList<TaskFilter>();
  protected readonly isAdding = signal(false);

  protected readonly codeToDescription = codeToDescription;

  /**
   * None of the three loads waits for another. A failure of the choices is dropped here, because
   * the rows can still be shown without them and AddFilter asks again when a type is chosen.
   */
  constructor() {
    void this.loadTask();
    void this.loadFilters();
    this.helper.getFiltersDataSources(this.place.appliesTo).catch(() => undefined);
  }

  protected back(): void {
    void this.states.go('tab.editItem', { ...this.place });
  }

  /**
   * Makes a new record instead of changing the old one, so that the signal notices and weekData is
   * worked out again. While there is no record, null stays null.
   */
  protected changeWeekState(code: string): void {
    this.task.update(
      (task) => task && { ...task, validDays: withDaySwitched(task.validDays ?? '', code) },
    );
  }

  protected loadFilters(): Promise<boolean> {
    const { itemId } = this.place;
    return this.filters.load(itemId, () =>
      this.checklists.getFiltersForTaskV2(itemId, this.itemType),
    );
  }

  /** True when the service has the filter, and the form can close. */
  protected readonly addFilter = async ({ type, value }: ChosenFilter): Promise<boolean> => {
    // As an arrow function in a field, addFilter keeps its `this` when it is handed over as a
    // plain function.
    const filter = {
      filterTaskType: this.itemType,
      filterTaskId: this.place.itemId,
      filterType: type,
    };
    const hideLoading = this.dialogs.showLoading();
    // A failed request becomes null, so one check below covers both a failure and an empty answer,
    // and hideLoading runs in either case.
    const added = await this.checklists.addFilter(filter, value).catch(() => null);
    hideLoading();
    // The entry that the service returned is appended, not the one that was sent, since deleting
    // needs its id. If the list was never loaded, it starts with this entry.
    if (added) this.filters.entries.update((filters) => [...(filters ?? []), added]);
    else void this.dialogs.alert(errorPopup('The filter could not be saved. Please try again.'));
    return !!added;
  };

  protected async deleteFilter(filter: TaskFilter): Promise<void> {
    const question = { title: 'Warning', text: 'Are you sure you want to delete filter?' };
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Delete', destructive: true })))
      return;
    const hideLoading = this.dialogs.showLoading();
    // Anything falsy counts as a failure, and the filter then stays in the list. It is taken out
    // below only after the service has confirmed.
    const answer = await this.checklists.deleteFilter(filter.id).catch(() => null);
    hideLoading();
    if (!answer) {
      return this.dialogs.alert(errorPopup('Error while deleting filter, please try again.'), 'Ok');
    }
    this.filters.entries.update(
      (filters) => filters && filters.filter((other) => other.id !== filter.id),
    );
  }

  protected async saveTask(): Promise<void> {
    const task = this.task();
    // Without a loaded record there is nothing complete to send back, so a save that comes too
    // early or after a failed load ends here.
    if (!task) return;
    const hideLoading = this.dialogs.showLoading();
    try {
      if (this.isTask) await this.checklists.saveTask(task, 'CHECK_LIST');
      else await this.checklists.saveSubTask(task);
      // The screen is left only after a successful save. After a failure it stays open with the
      // changed days still in the signal, so the person can try again.
      this.back();
    } catch {
      void this.dialogs.alert(errorPopup('The changes could not be saved. Please try again.'));
    } finally {
      hideLoading();
    }
  }

  /**
   * On failure the task signal stays null, which also keeps saveTask from sending anything.
   */
  private async loadTask(): Promise<void> {
    const { itemId } = this.place;
    try {
      const task = this.isTask
        ? await this.checklists.getTask(itemId)
        : await this.checklists.getSubTask(itemId);
      this.task.set(task);
    } catch {
      void this.dialogs.alert(errorPopup('The task could not be loaded. Please try again.'));
    }
  }
}
