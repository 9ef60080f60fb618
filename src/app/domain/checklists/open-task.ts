import type {
  SubTaskRecord,
  SubTaskResult,
  TaskRecord,
} from '../../../common/checklists/checklist-records';
import type { TaskReader } from '../../../common/checklists/checklists.service';

/** A task that somebody works on, with the results of one outlet's business date. */
export interface OpenTask extends Readonly<TaskReader> {
  readonly task: TaskRecord;
}

/** The same task of the same outlet, day and person, perhaps read again since. */
export function isSameTask(one: OpenTask | null, other: OpenTask): one is OpenTask {
  return (
    one?.task.id === other.task.id &&
    one.companyId === other.companyId &&
    one.personId === other.personId &&
    one.date === other.date
  );
}

export function subTaskOf({ task }: OpenTask, id: string): SubTaskRecord | undefined {
  return task.subTasks?.find((subTask) => subTask.id === id);
}

export function withResult(open: OpenTask, id: string, result: SubTaskResult | null): OpenTask {
  const subTasks = open.task.subTasks?.map((subTask) =>
    subTask.id === id ? { ...subTask, result } : subTask,
  );
  return { ...open, task: { ...open.task, subTasks } };
}

/** Done, or marked as not applicable. */
export function isDone({ result }: Pick<SubTaskRecord, 'result'>): boolean {
  return !!(result?.completed || result?.na);
}

/** How far a task has come, counted in the sub-tasks that are shown. */
export function progressOf({ subTasks }: TaskRecord): { done: number; all: number } {
  const shown = (subTasks ?? []).filter(({ show }) => show);
  return { done: shown.filter(isDone).length, all: shown.length };
}

/** When the result was last changed; the service writes the offset from UTC in a form that not every browser reads. */
export function changedAt({ completedDateTime }: SubTaskResult): string | undefined {
  return completedDateTime?.replace(/([+-]\d\d)(\d\d)$/, '$1:$2');
}
