import { inject, Injectable, type WritableSignal } from '@angular/core';
import type {
  SubTaskRecord,
  SubTaskResult,
  TaskRecord,
} from '../../../common/checklists/checklist-records';
import { ChecklistsService } from '../../../common/checklists/checklists.service';
import { AppLifecycle } from '../../../platform/ports';
import { inTime } from '../../core/async/in-time';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { momentFormat } from '../../core/format/locale-dates';
import { SendOnce } from '../../core/server/send-once';
import { isSameTask, type OpenTask, subTaskOf, withResult } from './open-task';

type StoredResult = SubTaskResult & { id: string };

/** What the service has of a result, as far as it has told, after a change was sent. */
interface Answer {
  result: SubTaskResult | null;
  isSaved: boolean;
}

/**
 * Writes what people did about the sub-tasks of an open task. The row shows it at once, and is put back when the service
 * does not take it. Changes of a row are sent one after the other.
 *
 *     this.results.toggle(this.openTask, subTask, 'completed');
 */
@Injectable({ providedIn: 'root' })
export class TaskResults {
  private readonly checklists = inject(ChecklistsService);
  private readonly sendOnce = inject(SendOnce);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly lifecycle = inject(AppLifecycle);
  /** The latest change of each row. */
  private readonly underWay = new Map<string, Promise<Answer>>();
  /** New results that the service has taken, perhaps after a row was read that lacks its own. */
  private readonly created = new Set<string>();
  /** The latest mark that somebody has set or taken back in each row. */
  private readonly marks = new Map<string, SubTaskResult>();
  /** Rows whose mark could not be saved, which nobody has been told yet; a later person at the device never is. */
  private readonly failed = new Map<string, { name: string; departures: number }>();
  private isTelling = false;
  /** Tasks that are being read: rows ticked in quick succession share one answer. None of them outlives a write. */
  private readonly reads = new Map<string, Promise<TaskRecord>>();

  /** Settles once the service has answered to what is on its way now. */
  async answered(): Promise<void> {
    await Promise.all(this.underWay.values());
  }

  /** Marks a sub-task as done or as not applicable, or takes the mark back. `subTask` is the row that was tapped. */
  async toggle(
    held: WritableSignal<OpenTask | null>,
    { id, name, result }: SubTaskRecord,
    mark: 'completed' | 'na',
  ): Promise<void> {
    const open = held();
    if (!open || result?.approvalRecordId) return;
    const isMarked = !result?.[mark];
    // The second tap of a double one can come before the row shows the first.
    if (!!subTaskOf(open, id)?.result?.[mark] === isMarked) return;
    const change = { [mark]: isMarked, ...this.signature(open) };
    const { departures } = this.dialogs;
    const key = keyOf(open, id);
    this.failed.delete(key);
    this.marks.set(key, change);
    const isSaved = await this.save(held, open, id, change);
    // A later mark tells by itself what became of it; a later note says nothing of this one.
    if (isSaved || this.marks.get(key) !== change) return;
    this.failed.set(key, { name: name ?? '', departures });
    if (!this.isTelling) await this.tellFailed();
  }

  /** False when the service does not have the note now. `open` is the task as it was when the note was asked for. */
  saveNote(
    held: WritableSignal<OpenTask | null>,
    open: OpenTask,
    subTaskId: string,
    note: string,
  ): Promise<boolean> {
    return this.save(held, open, subTaskId, { note });
  }

  /** What the service has of a sub-task now; without an answer in time, what the row has. */
  async latest(open: OpenTask, { id, result }: SubTaskRecord): Promise<SubTaskResult | null> {
    const latest = await inTime(this.read(open, id)).catch(() => null);
    return latest ?? result ?? null;
  }

  /** What fails together is said together. */
  private async tellFailed(): Promise<void> {
    this.isTelling = true;
    while (this.failed.size) {
      await inTime(this.answered());
      const names = [...this.failed.values()]
        .filter(({ departures }) => departures === this.dialogs.departures)
        .map(({ name }) => `"${name}"`);
      this.failed.clear();
      if (!names.length) continue;
      const all = new Intl.ListFormat('en-GB').format(names);
      await this.dialogs.alert(errorPopup(`${all} could not be saved. Please try again.`));
    }
    this.isTelling = false;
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

    const earlier = this.underWay.get(key) ?? Promise.resolve({ result: before });
    const answer = earlier.then(async ({ result }) => {
      try {
        const stored = await this.send(key, open, result, { subTaskId, start, change });
        return { result: stored, isSaved: true };
      } catch {
        return { result, isSaved: false };
      } finally {
        this.reads.clear();
      }
    });
    this.underWay.set(key, answer);
    show(shown);
    const { result, isSaved } = await answer;
    // Otherwise the row shows a later change.
    if (this.underWay.get(key) === answer) {
      this.underWay.delete(key);
      show(result, isSaved ? undefined : shown);
    }
    return isSaved;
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
    // Somebody else may have changed it since the row was read, or begun it: only this change goes over theirs.
    const reading = this.read(open, subTaskId);
    const latest = await this.untilPause(inTime(reading)).catch(() => null);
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
    const known = isWhole ? before : mayBeStored && (await reading);
    const { result } = known
      ? await post(latest ?? known)
      : await this.sendOnce.send(key, {
          mark: {},
          find: () => reading,
          post: (stored) => post(stored ?? latest),
        });
    if (!isStored(result)) throw new Error('The service did not store the result');
    if (!known) this.created.add(key);
    return result;
  }

  /** Null once the app pauses: a phone that is put away may end it, and what was ticked has to be on its way by then. */
  private async untilPause<T>(work: Promise<T>): Promise<T | null> {
    let stop = () => {};
    const pause = new Promise<null>((resolve) => {
      stop = this.lifecycle.onPause(() => resolve(null));
    });
    try {
      return await Promise.race([work, pause]);
    } finally {
      stop();
    }
  }

  private async read(open: OpenTask, subTaskId: string): Promise<StoredResult | null> {
    const task = await this.readTask(open);
    const result = subTaskOf({ ...open, task }, subTaskId)?.result;
    return isStored(result) ? result : null;
  }

  private readTask(open: OpenTask): Promise<TaskRecord> {
    const key = `${keyOf(open, open.task.id)} ${open.personId}`;
    const underWay = this.reads.get(key);
    if (underWay) return underWay;
    const reading = this.checklists.getSubTasks(open.task.id, open);
    this.reads.set(key, reading);
    const forget = () => this.reads.get(key) === reading && this.reads.delete(key);
    inTime(reading).then(forget, forget);
    return reading;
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
