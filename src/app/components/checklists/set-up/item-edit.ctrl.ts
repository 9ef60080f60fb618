/*
 * Loads the record that the address names, keeps the edited copy in `task`, and saves or deletes
 * it. `isTask` decides throughout whether the calls for a checklist or for a sub-task are used.
 * Edits go through `change`, which replaces the record and notes whether anything but the outlet
 * was touched. After a successful save or deletion `leave` settles the changes and goes back to
 * the list or to the sub-tasks; a failure keeps the person here with the entries intact.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { arrowBackOutline, funnelOutline, timeOutline, trashOutline } from 'ionicons/icons';
import type { SubTaskRecord, TaskRecord } from '../../../../common/checklists/checklist-records';
import { ChecklistsService } from '../../../../common/checklists/checklists.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { FrameEnd, FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { ChecklistHelperService } from '../checklist-helper.service';
import { clockTime } from '../deadline';
import type { ItemPlace } from './item-place';

addIcons({ arrowBackOutline, funnelOutline, timeOutline, trashOutline });

/** Sets up a checklist, or one of its sub-tasks. */
@Component({
  selector: 'item-edit',
  imports: [
    ChoiceField,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonCheckbox,
    IonContent,
    IonIcon,
    IonInput,
    IonTextarea,
    LocalizationTranslatePipe,
  ],
  templateUrl: './item-edit.view.html',
  styleUrl: './set-up.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ItemEditCtrl {
  private readonly checklists = inject(ChecklistsService);
  private readonly helper = inject(ChecklistHelperService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly place = inject(CURRENT_SCREEN).params as unknown as ItemPlace;

  /**
   * The address repeats the checklist's id for the checklist itself: /checklist-tasks/7/1/1 is
   * checklist 1, /checklist-tasks/7/1/5 its sub-task 5.
   */
  protected readonly isTask = this.place.itemId === this.place.taskId;
  protected readonly allowedOutlets = inject(OutletChoice).allowed();
  /** The record as it came, with what was typed; null until it is there. */
  protected readonly task = signal<Partial<TaskRecord & SubTaskRecord> | null>(null);
  /**
   * A missing description counts as empty and leaves 250; one of 240 characters leaves 10.
   */
  protected readonly charactersLeft = computed(() => 250 - (this.task()?.description ?? '').length);

  /**
   * Once true it stays true, even if the text is typed back to what it was.
   */
  private hasTyped = false;
  /**
   * The function reads the signal when asked, so it gives the record as it stands at that moment.
   */
  private readonly changes = askAboutChanges(() => this.task(), {
    // An outlet that was chosen comes back with the person.
    goesAlong: (to) => to === 'tab.filterItem' && !this.hasTyped,
  });

  constructor() {
    void this.load();
  }

  /**
   * Ignored while the record is not loaded, since null stays null. `hasTyped` turns true for
   * fields without `companyId`, because a chosen outlet can travel in the address and typed text
   * cannot.
   */
  protected change(fields: Partial<TaskRecord & SubTaskRecord>): void {
    this.hasTyped ||= !('companyId' in fields);
    this.task.update((task) => task && { ...task, ...fields });
  }

  protected back(): void {
    const { companyId, taskId } = this.place;
    void this.states.go('tab.checklist-subtasks', { companyId, taskId });
  }

  /**
   * Sends the whole record with its edits, not just the changed fields. Without a name nothing is
   * sent.
   */
  protected async saveTask(): Promise<void> {
    const task = this.task();
    if (!task?.name) return;
    const hideLoading = this.dialogs.showLoading();
    const answer = await (
      this.isTask ? this.checklists.saveTask(task, 'CHECK_LIST') : this.checklists.saveSubTask(task)
    ).catch(() => null);
    hideLoading();
    // Null from a rejected request and an answer without an id both count as not saved.
    if (answer?.id) this.leave();
    else void this.dialogs.alert(errorPopup('The changes could not be saved. Please try again.'));
  }

  protected async deleteItem(): Promise<void> {
    const { itemId } = this.place;
    const what = this.isTask ? 'checklist' : 'checklist task';
    const question = { title: 'Warning', text: `Are you sure you want to delete ${what}?` };
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Delete', destructive: true })))
      return;
    const answer = await (
      this.isTask ? this.checklists.deleteTask(itemId) : this.checklists.deleteSubTask(itemId)
    ).catch(() => null);
    // Only a confirmed deletion leaves the screen.
    if (answer?.deleted) return this.leave();
    await this.dialogs.alert(errorPopup(`Error while deleting ${what}, please try again.`), 'Ok');
  }

  /** An outlet that was chosen here, but is not saved yet, comes back with the person. */
  protected filterTask(): void {
    const task = this.task();
    if (!task) return;
    // Undefined means that the record names no outlet field, so the address decides; null means
    // any outlet and becomes ''. With `appliesTo` '9' in the address, undefined gives '9' and null
    // gives ''.
    const appliesTo = task.companyId === undefined ? this.place.appliesTo : task.companyId;
    void this.states.go('tab.filterItem', { ...this.place, appliesTo: appliesTo ?? '' });
  }

  private async load(): Promise<void> {
    const { itemId, appliesTo } = this.place;
    try {
      if (this.isTask) {
        const task = await this.checklists.getTask(itemId);
        // Settled with the record as read, before the outlet from the address is put in, so that
        // an outlet not yet saved still differs from it.
        this.changes.settle(task);
        // An empty or missing `appliesTo` spreads nothing, and the record keeps its own outlet.
        this.task.set(task && { ...task, ...(appliesTo && { companyId: appliesTo }) });
      } else {
        const subTask = await this.checklists.getSubTask(itemId);
        // Brings the time into one form for the field: "6:30 pm" becomes "18:30", while a text
        // that is no time stays.
        this.task.set(subTask && { ...subTask, completeByTime: clockTime(subTask.completeByTime) });
      }
    } catch {
      void this.dialogs.alert(errorPopup('The task could not be loaded. Please try again.'));
    }
  }

  private leave(): void {
    // Comes before the navigation, as there is nothing left to ask about once the record is saved
    // or deleted.
    this.changes.settle();
    const { companyId } = this.place;
    if (this.isTask) return void this.states.go('tab.checklist', { companyId });
    // The held checklist may still have the sub-task as it was before, so it is dropped before the
    // sub-tasks open.
    this.helper.task.set(null);
    this.back();
  }
}
