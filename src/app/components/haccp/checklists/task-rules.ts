import type { SubTaskRecord } from '../../../../common/checklists/checklist-records';
import { isDone, type OpenTask, progressOf } from '../../../domain/checklists/open-task';

export interface TaskRow {
  open: OpenTask;
  done: number;
  /** Null for a task that has no list of sub-tasks. */
  all: number | null;
}

/** The tasks that are meant for the person, in their order. Those without sub-tasks are never incomplete. */
export function taskRows(tasks: readonly OpenTask[], showAll: boolean): TaskRow[] {
  return tasks
    .filter(({ task }) => task.show)
    .map((open) => {
      const { done, all } = progressOf(open.task);
      return { open, done, all: open.task.subTasks ? all : null };
    })
    .filter(({ done, all }) => showAll || (all !== null && all !== done))
    .sort((a, b) => (a.open.task.rank ?? 0) - (b.open.task.rank ?? 0));
}

export function inOrder(subTasks: readonly SubTaskRecord[] | null | undefined): SubTaskRecord[] {
  return (subTasks ?? []).toSorted((a, b) => (a.rank ?? 0) - (b.rank ?? 0));
}

export function shownSubTasks(open: OpenTask | null, showAll: boolean): SubTaskRecord[] {
  return inOrder(open?.task.subTasks).filter(
    (subTask) => subTask.show && (showAll || !isDone(subTask)),
  );
}

/** One with a wizard is completed by it alone, and one of which nobody knows whether it has one by nothing. */
export function canTick({ wizard, wizardArguments, result }: SubTaskRecord): boolean {
  if (result?.approvalRecordId) return false;
  return wizard !== undefined && !wizard?.id && wizardArguments === null;
}

/**
 * The sub-task that quick mode measures after another. What is signed off stays as it is; at one that is marked as not
 * applicable quick mode ends.
 */
export function nextToMeasure(
  subTasks: readonly SubTaskRecord[] | null | undefined,
  afterId: string,
): SubTaskRecord | null {
  const all = inOrder(subTasks);
  const place = all.findIndex(({ id }) => id === afterId);
  if (place < 0) return null;
  const next = all
    .slice(place + 1)
    .find((it) => it.wizard && it.wizardArguments && !it.result?.approvalRecordId);
  return next && !next.result?.na ? next : null;
}

interface StatusLook {
  icon: string;
  label: string;
  look: 'open' | 'done' | 'signed' | 'refused';
}

export function statusOf({ result }: SubTaskRecord): StatusLook {
  const isSigned = !!result?.approvalRecordId;
  if (result?.completed) {
    return isSigned
      ? { icon: 'checkmark-circle', label: 'Done and signed off', look: 'signed' }
      : { icon: 'checkmark-circle', label: 'Done', look: 'done' };
  }
  return isSigned
    ? { icon: 'close-circle', label: 'Signed off, not done', look: 'refused' }
    : { icon: 'ellipse-outline', label: 'Not done', look: 'open' };
}
