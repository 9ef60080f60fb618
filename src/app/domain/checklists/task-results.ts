import { inject, Injectable, signal, type WritableSignal } from '@angular/core';
import type { SubTaskRecord, SubTaskResult } from '../../../common/checklists/checklist-records';
import { ChecklistsService } from '../../../common/checklists/checklists.service';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { momentFormat } from '../../core/format/locale-dates';
import { SendOnce } from '../../core/server/send-once';
import { isSameTask, type OpenTask, subTaskOf, withResult } from './open-task';

type StoredResult = SubTaskResult & { id: string };

/**
 * Writes what people did about the sub-tasks of an open task. The row shows it at once, and is put back when the service
 * does not take it. A row takes no second change before the first one is saved.
 *
 *     this.results.toggle(this.openTask, subTask, 'completed');
 */
@Injectable({ providedIn: 'root' })
export class TaskResults {
  private readonly checklists = inject(ChecklistsService);
  private readonly sendOnce = inject(SendOnce);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly underWay = signal<ReadonlyMap<string, Promise<SubTaskResult>>>(new Map());
  /** New results that the service has taken, perhaps after a row was read that lacks its own. */
  private readonly created = new Set<string>();

  isSaving(open: OpenTask, subTaskId: string): boolean {
    return this.underWay().has(keyOf(open, subTaskId));
  }

  /** Settles once the service has answered to what is on its way now. */
  async answered(): Promise<void> {
    await Promise.allSettled(this.underWay().values());
  }

  /** Marks a sub-task as done or as not applicable, or takes the mark back. */
  async toggle(
    held: WritableSignal<OpenTask | null>,
    { id, name, result }: SubTaskRecord,
    mark: 'completed' | 'na',
  ): Promise<void> {
    const open = held();
    if (!open || result?.approvalRecordId || this.isSaving(open, id)) return;
    const change = { [mark]: !result?.[mark], ...this.signature(open) };
    if (await this.save(held, open, id, change)) return;
    await this.dialogs.alert(errorPopup(`"${name}" could not be saved. Please try again.`));
  }

  /** False when the service does not have the note now. `open` is the task as it was when the note was asked for. */
  async saveNote(
    held: WritableSignal<OpenTask | null>,
    open: OpenTask,
    subTaskId: string,
    note: string,
  ): Promise<boolean> {
    return !this.isSaving(open, subTaskId) && this.save(held, open, subTaskId, { note });
  }

  private async save(
    held: WritableSignal<OpenTask | null>,
    open: OpenTask,
    subTaskId: string,
    change: SubTaskResult,
  ): Promise<boolean> {
    const key = keyOf(open, subTaskId);
    const now = held();
    const before = subTaskOf(isSameTask(now, open) ? now : open, subTaskId)?.result ?? null;
    const start = { subTaskId, companyId: open.companyId, ...this.signature(open) };
    const shown = { ...(before ?? start), ...change };
    // A reload may have replaced the rows meanwhile, or the screen shows another day.
    const show = (result: SubTaskResult | null, onlyInPlaceOf?: SubTaskResult) =>
      held.update((latest) => {
        if (!isSameTask(latest, open)) return latest;
        const isReplaced = onlyInPlaceOf && subTaskOf(latest, subTaskId)?.result !== onlyInPlaceOf;
        return isReplaced ? latest : withResult(latest, subTaskId, result);
      });

    const answer = this.send(key, open, before, { subTaskId, start, change });
    this.underWay.update((answers) => new Map(answers).set(key, answer));
    show(shown);
    try {
      show(await answer);
      return true;
    } catch {
      show(before, shown);
      return false;
    } finally {
      this.underWay.update((answers) => new Map([...answers].filter(([other]) => other !== key)));
    }
  }

  private async send(
    key: string,
    open: OpenTask,
    before: SubTaskResult | null,
    {
      subTaskId,
      start,
      change,
    }: { subTaskId: string; start: SubTaskResult; change: SubTaskResult },
  ): Promise<StoredResult> {
    const find = () => this.read(open, subTaskId);
    // The service may have a mark whose answer was lost: a new one takes its place.
    const shownMarks = 'note' in change ? {} : { completed: !!before?.completed, na: !!before?.na };
    const post = async (stored: StoredResult | null) => {
      const sent = { ...(stored ? { ...stored, ...shownMarks } : start), ...change };
      const result = stored
        ? ((await this.checklists.updateSubTaskResult(stored.id, sent)) ?? sent)
        : await this.checklists.createSubTaskResult(sent);
      return { isSaved: isStored(result), result };
    };
    // What the completion by another screen answers is not the whole record.
    const isWhole = isStored(before) && !!before.taskDate;
    const mayBeStored = isStored(before) || this.created.has(key);
    const known = isWhole ? before : mayBeStored && (await find());
    const { result } = known
      ? await post(known)
      : await this.sendOnce.send(key, { mark: {}, find, post });
    if (!isStored(result)) throw new Error('The service did not store the result');
    if (!known) this.created.add(key);
    return result;
  }

  private async read(open: OpenTask, subTaskId: string): Promise<StoredResult | null> {
    const task = await this.checklists.getSubTasks(open.task.id, open);
    const result = subTaskOf({ ...open, task }, subTaskId)?.result;
    return isStored(result) ? result : null;
  }

  /** Who does something now, and when. */
  private signature({ personId, date }: OpenTask): SubTaskResult {
    const now = this.clock.now();
    return {
      person: { id: personId ?? undefined },
      taskDate: date,
      completedTime: momentFormat(now, 'hh:mm DD/MM/YYYY'),
      completedDateTime: momentFormat(now, 'YYYY-MM-DDTHH:mm:ss[.000]ZZ'),
    };
  }
}

/** Tasks can apply to several outlets, and come back every day. */
function keyOf({ companyId, date }: OpenTask, subTaskId: string): string {
  return `result ${companyId} ${date} ${subTaskId}`;
}

function isStored(result: SubTaskResult | null | undefined): result is StoredResult {
  return !!result?.id;
}
