/** The address of a task, or of a sub-task, that is set up. */
export interface ItemPlace {
  /** Where the person works on the checklists. */
  companyId: string;
  taskId: string;
  /** The sub-task, or the task itself. */
  itemId: string;
  /** The outlet to which the task applies; '' for all. */
  appliesTo: string;
}
