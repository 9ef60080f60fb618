/*
 * Shows the sub-tasks of one checklist for one business day and lets them be worked through, added
 * and reordered. The open task lives in a signal of the helper, so a task tapped in the list is
 * taken over without a request if its address fits. On entering, a date is settled first, then
 * show keeps or reads the task for that date, and then a newer day is looked for, which leads back
 * into show. Waiting answers are guarded by a shared LatestRun, so a later load or leaving the
 * screen makes them void.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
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
  arrowBackOutline,
  cameraOutline,
  chatboxEllipsesOutline,
  checkmarkCircle,
  checkmarkOutline,
  ellipseOutline,
  flashOutline,
  handLeftOutline,
  removeCircle,
  removeCircleOutline,
  settingsOutline,
  star,
} from 'ionicons/icons';
import type { SubTaskRecord } from '../../../../common/checklists/checklist-records';
import { ChecklistsService } from '../../../../common/checklists/checklists.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../core/async/latest-run';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { PhotoMenu } from '../../../core/documents/photo-menu';
import { AppLocale } from '../../../core/format/app-locale';
import { FrameEnd, FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { AppLinks } from '../../../core/navigation/app-link';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { Listed } from '../../../core/widgets/line-list';
import { type MovedItem, reorderedList } from '../../../core/widgets/reorder/hold-to-reorder';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { listenForNextDay } from '../../../domain/checklists/next-day';
import { isDone, isSameTask, type OpenTask } from '../../../domain/checklists/open-task';
import { SubTaskDetails } from '../../../domain/checklists/sub-task-details';
import { TaskNotes } from '../../../domain/checklists/task-notes';
import { TaskPhotos } from '../../../domain/checklists/task-photos';
import { TaskResults } from '../../../domain/checklists/task-results';
import { BusinessDates } from '../../../domain/outlets/business-dates';
import { ChecklistHelperService } from '../checklist-helper.service';
import type { BusinessDay } from '../checklists.states';
import { deadlineLook, deadlineText } from '../deadline';
import { FilterMenu } from '../filter-menu';
import { EVERY_DAY } from '../week-days';
import { SortableLines } from './sortable-lines';

addIcons({
  addOutline,
  alertCircleOutline,
  arrowBackOutline,
  cameraOutline,
  chatboxEllipsesOutline,
  checkmarkCircle,
  checkmarkOutline,
  ellipseOutline,
  flashOutline,
  handLeftOutline,
  removeCircle,
  removeCircleOutline,
  settingsOutline,
  star,
});

/** One checklist of an outlet's business day: its sub-tasks are ticked off, noted and photographed here. */
@Component({
  selector: 'checklist-subtasks',
  imports: [
    ActionsButton,
    FilterMenu,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonIcon,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    Listed,
    PhotoMenu,
    SortableLines,
    RowAction,
    SubTaskDetails,
  ],
  providers: [TaskNotes],
  templateUrl: './checklist-subtasks.view.html',
  styleUrls: ['../../../domain/checklists/sub-tasks.css', './checklist-subtasks.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckListSubTasksCtrl implements ScreenMoments {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly checklists = inject(ChecklistsService);
  private readonly helper = inject(ChecklistHelperService);
  private readonly dates = inject(BusinessDates);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly locale = inject(AppLocale);
  private readonly states = inject(StateService);
  private readonly links = inject(AppLinks);
  private readonly dialogs = inject(Dialogs);
  /**
   * One counter serves both lateDate and show: starting either makes an earlier answer count as
   * outdated, and left does the same for whatever is still on its way.
   */
  private readonly loads = new LatestRun();

  private readonly place = this.here.params as Record<'companyId' | 'taskId' | 'appliesTo', string>;
  /**
   * The business date is a plain value, fixed when the screen opens, and may be null. The cut-off
   * is a signal and may still arrive afterwards.
   */
  private readonly day = this.here.values as BusinessDay;

  protected readonly results = inject(TaskResults);
  protected readonly notes = inject(TaskNotes);
  /**
   * This is the helper's own signal and not a copy: what is set here is seen by the other users of
   * the helper, and the task is still there after this screen has gone.
   */
  protected readonly openTask = this.helper.task;
  protected readonly expandedId = this.helper.expandedId;
  protected readonly photos = new TaskPhotos(this.openTask, {
    subtype: 3001,
    quality: 80,
    counts: isDone,
  });
  /** Nobody has the right to set up checklists here. */
  protected readonly isAllowedEdit = signal(false);
  protected readonly showFilteredOut = signal(false);
  protected readonly addMode = signal(false);
  protected readonly newSubTaskName = signal('');
  /**
   * A missing rank counts as 0, and equal ranks keep their order. Both filter and toSorted make
   * new arrays, so the array inside the shared task is not changed.
   */
  protected readonly subTasks = computed(() =>
    (this.openTask()?.task.subTasks ?? [])
      .filter(({ show }) => show || this.showFilteredOut())
      .toSorted((a, b) => (a.rank ?? 0) - (b.rank ?? 0)),
  );

  protected readonly isDone = isDone;

  /**
   * The listener reports a date and show decides what to do with it: if the open task already
   * belongs to that date, nothing is read. The field stands after openTask because it uses that
   * signal.
   */
  private readonly lookForNextDay = listenForNextDay(this.openTask, (date) => this.show(date));

  constructor() {
    void this.enter();
  }

  /**
   * Without this, an answer that arrives after leaving could replace the shared task or send the
   * person back to the list from another screen.
   */
  left(): void {
    this.loads.cancel();
  }

  protected back(): void {
    void this.states.go('tab.checklist', { companyId: this.place.companyId });
  }

  /**
   * One id is held at a time, so opening a sub-task closes the one before it, and tapping the open
   * one sets null.
   */
  protected expand({ id }: SubTaskRecord): void {
    this.expandedId.update((expanded) => (expanded === id ? null : id));
  }

  protected deadlineText({ completeByTime }: SubTaskRecord): string {
    return completeByTime ? deadlineText(this.locale.getLocale(), completeByTime) : '';
  }

  /** Follows the clock at every redraw. */
  protected deadlineLook(subTask: SubTaskRecord, { date }: OpenTask): string {
    // The signal is read during drawing, so a cut-off that arrives late brings about a new look by
    // itself. The business date comes from the open task, because a deadline after midnight
    // belongs to the day before: with a cut-off of 04:00, '2 am' on the business day 5 March falls
    // on 6 March.
    const cutOff = String(this.day.dayCutOffTime()?.value ?? '');
    return deadlineLook(subTask, { businessDate: date, cutOff, now: this.clock.now() });
  }

  protected launchWizard({ wizard, wizardArguments }: SubTaskRecord): void {
    this.links.open(wizard?.appLink, wizardArguments);
  }

  /**
   * The date that was read before entering is that of the current outlet, which need not be this one. Without it, a task
   * that was just tapped keeps its own, and any other waits for an answer that comes late.
   */
  private async enter(): Promise<void> {
    const { companyId } = this.place;
    const tapped = this.openTask();
    // The date of a task from another outlet is of no use, as outlets may be in different business
    // days.
    const known = tapped?.companyId === companyId ? tapped.date : null;
    // The sources are tried in order, and the service is asked only when the first two give
    // nothing. With no date in the values and a held task of this outlet from 5 March, 5 March is
    // used at once.
    const date = this.day.currentBusinessDate || known || (await this.lateDate(companyId));
    if (date) await this.show(date);
    // This has to come after show, so that the day is compared with the task that is now open. It
    // also runs when no date was found.
    await this.lookForNextDay();
  }

  /** Null when the screen has been left meanwhile. */
  private async lateDate(companyId: string): Promise<string | null> {
    const isLatest = this.loads.start();
    const hideLoading = this.dialogs.showLoading();
    const date = await this.dates.of(companyId);
    // The loading sign is taken away before the check, so that it also disappears when the answer
    // is no longer wanted.
    hideLoading();
    return isLatest() ? date : null;
  }

  /** The task that is open may be another one, or that of another outlet, day or person. */
  private async show(date: string): Promise<void> {
    const { companyId, taskId } = this.place;
    // This address is used three times: to compare with the open task, to ask the service, and to
    // label the answer. The next comparison therefore sees exactly what was asked for.
    const reader = { companyId, personId: this.storage.get('currentPersonId'), date };
    const open = this.openTask();
    // The comparison object borrows the open task and replaces its id with the one from the
    // address, so a difference can only come from outlet, person, date or task id. If the open
    // task has id '2' and the address says '1', it is read anew.
    if (open && isSameTask(open, { ...reader, task: { ...open.task, id: taskId } })) return;
    // The old task is removed before the request, so that nobody ticks off sub-tasks of another
    // day or outlet while the new ones load.
    this.openTask.set(null);
    const isLatest = this.loads.start();
    const hideLoading = this.dialogs.showLoading();
    const task = await this.checklists.getSubTasks(taskId, reader).catch(() => null);
    hideLoading();
    // A newer load or leaving the screen has made this answer void, so neither the task nor the
    // message below may follow from it.
    if (!isLatest()) return;
    if (task) return this.openTask.set({ ...reader, task });
    void this.dialogs.alert(errorPopup('The checklist could not be loaded. Please try again.'));
    // With inherit set to false, the router does not carry the current parameters over, so the
    // list opens without the outlet of this address.
    void this.states.go('tab.checklist', {}, { inherit: false });
  }

  // Setting up sub-tasks

  protected goToItemDetail(itemId: string): void {
    // Passes the task id along with the item id, as the screens for setting up tell a task from a
    // sub-task by comparing the two.
    const { companyId, taskId, appliesTo } = this.place;
    void this.states.go('tab.editItem', { companyId, taskId, itemId, appliesTo });
  }

  protected async addNewItem({ date }: OpenTask): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    try {
      const { taskId } = this.place;
      const subTask = { name: this.newSubTaskName(), taskId, validDays: EVERY_DAY };
      // An answer without an id counts as not saved. Throwing leads it into the same message as a
      // failed request, and the typed name and the form stay as they are.
      if (!(await this.checklists.saveSubTask(subTask))?.id) throw new Error();
      this.newSubTaskName.set('');
      this.addMode.set(false);
      // The shared task has to be emptied first. Outlet, person, date and id are unchanged, so
      // show would otherwise take the old task for the right one and return without reading the
      // new sub-task.
      this.openTask.set(null);
      // A failed read is handled inside show with its own message, so it is not reported as a
      // failed save by the catch below.
      await this.show(date);
    } catch {
      void this.dialogs.alert(errorPopup('The subtask could not be saved. Please try again.'));
    } finally {
      hideLoading();
    }
  }

  protected onReOrder(open: OpenTask, move: MovedItem): void {
    // The indexes of the move refer to the sorted list on the screen, so the same list is
    // reordered here. Ranks are then given anew from 0: with ids 7, 6, 5, a move from 2 to 0 gives
    // 5, 7, 6 with ranks 0, 1, 2.
    const subTasks = reorderedList(this.subTasks(), move).map((subTask, rank) => ({
      ...subTask,
      rank,
    }));
    // The new order is set before the service is asked, so the rows stay where they were dropped.
    // The ranks must be part of it, because subTasks sorts by them and would otherwise bring back
    // the old order.
    this.openTask.set({ ...open, task: { ...open.task, subTasks } });
    this.checklists.reorderSubtasks(subTasks).catch(() => undefined);
  }
}
