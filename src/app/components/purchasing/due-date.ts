/** Refuses a due date that has just been chosen. */
export const DUE_DATE_IN_PAST = {
  title: 'Warning',
  text: "Can't select a due date in past! Please select a valid date!",
};

/** Days are "yyyy-MM-dd"; none at all counts as one long past. */
export function isInPast(dueDate: string | null | undefined, today: string): boolean {
  return (dueDate ?? '') < today;
}
