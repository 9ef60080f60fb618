/** Tasks and their results as the service keeps them. Fields that the app does not know go back as they came. */

/** Checklists for the running of an outlet, and the tasks of food safety. */
export type TaskList = 'CHECK_LIST' | 'HACCP_TASKS';

/** What a task and its sub-tasks have in common. */
interface TaskItem {
  id: string;
  name: string;
  description?: string | null;
  /** The days on which it applies, such as "montuewed". */
  validDays?: string | null;
  lastDayOfMonth?: boolean | null;
  rank?: number;
  /** False when its filters leave it out for the person and the day. */
  show?: boolean;
  [field: string]: unknown;
}

export interface TaskRecord extends TaskItem {
  /** The outlet that it applies to; none for all outlets. */
  companyId?: string | null;
  alertRecipients?: string | null;
  /** With their results of the day that was asked for. */
  subTasks?: SubTaskRecord[] | null;
}

export interface SubTaskRecord extends TaskItem {
  taskId?: string;
  important?: boolean | null;
  urgent?: boolean | null;
  /** "18:30"; also "18" or "6:30 pm" from elsewhere. */
  completeByTime?: string | null;
  /** The screen that does what the sub-task asks for. */
  wizard?: { id?: string; appLink?: string | null; [field: string]: unknown } | null;
  wizardArguments?: Record<string, unknown> | null;
  wizardMarksComplete?: boolean | null;
  /** Its completion, which the service also tells here for some. */
  complete?: boolean | null;
  result?: SubTaskResult | null;
}

/** What was done about a sub-task on one business date. */
export interface SubTaskResult {
  /** Once the service has it. */
  id?: string;
  subTaskId?: string;
  companyId?: string;
  person?: { id?: string; firstName?: string | null; lastName?: string | null } | null;
  /** The business date, "yyyy-MM-dd". */
  taskDate?: string;
  completedTime?: string;
  completedDateTime?: string;
  completed?: boolean | null;
  /** Does not apply today. */
  na?: boolean | null;
  note?: string | null;
  /** A manager has signed it off. */
  approvalRecordId?: string | null;
  [field: string]: unknown;
}

export type FilteredItem = 'WORKFLOW_TASK' | 'WORKFLOW_SUBTASK';

/** Limits a task or a sub-task to a job, role, department, roster section or person. */
export interface TaskFilter {
  id: string;
  filterTaskType: FilteredItem;
  filterTaskId: string;
  /** "JOB", "ROLE", "DEPARTMENT", "ROSTER_SECTION" or "PERSON". */
  filterType: string;
  /** The id of what it names. */
  filterValue: string;
  filterValueDisplay?: string | null;
  companyId?: string | null;
  [field: string]: unknown;
}
