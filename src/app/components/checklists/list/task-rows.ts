import type { SubTaskRecord } from '../../../../common/checklists/checklist-records';
import { type OpenTask, progressOf } from '../../../domain/checklists/open-task';

export interface TaskRow {
  open: OpenTask;
  done: number;
  all: number;
  /** Sub-tasks that deserve a mark on the row. */
  important: number;
  urgent: number;
}

/** The checklists that are shown, with what their rows say. Those without sub-tasks count as completed. */
export function taskRows(
  tasks: readonly OpenTask[],
  { showFilteredOut, showAll }: { showFilteredOut: boolean; showAll: boolean },
): TaskRow[] {
  const rows = tasks
    .filter(({ task }) => showFilteredOut || task.show !== false)
    .map((open) => {
      const counts = ({ show }: SubTaskRecord) => showFilteredOut || show;
      const subTasks = (open.task.subTasks ?? []).filter(counts);
      return {
        open,
        ...progressOf(open.task),
        important: subTasks.filter(({ important }) => important).length,
        urgent: subTasks.filter(({ urgent }) => urgent).length,
      };
    });
  return showAll ? rows : rows.filter(({ done, all }) => done !== all);
}
