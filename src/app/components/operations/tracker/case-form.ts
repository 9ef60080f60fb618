import type { TrackedCase } from '../../../../common/operations/case-records';

export interface Choice {
  id: string;
  text: string;
}

export type CaseFieldName = keyof TrackedCase;

export interface CaseField {
  name: CaseFieldName;
  label: string;
  kind: 'text' | 'long text' | 'date' | 'choice';
  /** Fixed ones, or those of the people and outlets that the screen knows. */
  choices?: readonly Choice[] | 'outlets' | 'people';
  required?: boolean;
  readOnly?: boolean;
  placeholder?: string;
  /** The keyboard that a phone shows. */
  keyboard?: 'email' | 'tel' | 'decimal';
}

export interface CaseSection {
  name: string;
  fields: readonly CaseField[];
}

export const NO_CHOICE: Choice = { id: '', text: '-Select-' };

const choices = (texts: Record<string, string>): Choice[] => [
  NO_CHOICE,
  ...Object.entries(texts).map(([id, text]) => ({ id, text })),
];

const TYPES = choices({ ISSUE: 'Issue', REQUEST: 'Request', COMPLAINT: 'Complaint' });
const STATUSES = choices({
  New: 'New',
  Work_in_Progress: 'Work In Progress',
  Pending: 'Pending',
  Resolved: 'Resolved',
  Closed: 'Closed',
});

export const CASE_SECTIONS: readonly CaseSection[] = [
  {
    name: 'Basic Details',
    fields: [
      { name: 'companyId', label: 'Company', kind: 'choice', choices: 'outlets', required: true },
      { name: 'subject', label: 'Subject of Issue', kind: 'text', required: true },
      {
        name: 'description',
        label: 'Describe Issue',
        kind: 'long text',
        required: true,
        placeholder: 'Enter Description',
      },
      { name: 'type', label: 'Type', kind: 'choice', choices: TYPES, required: true },
      {
        name: 'billable',
        label: 'Billable',
        kind: 'choice',
        choices: choices({ YES: 'Yes', NO: 'No' }),
      },
      {
        name: 'priority',
        label: 'Priority',
        kind: 'choice',
        choices: choices({ LOW: 'Low', MEDIUM: 'Medium', HIGH: 'High' }),
        required: true,
      },
      { name: 'status', label: 'Status', kind: 'choice', choices: STATUSES, required: true },
      { name: 'hoursRequired', label: 'Estimated Hours', kind: 'text', keyboard: 'decimal' },
    ],
  },
  {
    name: 'Reporter',
    fields: [
      { name: 'reporter', label: 'Reporter', kind: 'text', required: true },
      {
        name: 'reporterContactEmail',
        label: 'Reporter Contact Email',
        kind: 'text',
        keyboard: 'email',
      },
      {
        name: 'reporterContactPhone',
        label: 'Reporter Contact Phone',
        kind: 'text',
        keyboard: 'tel',
      },
    ],
  },
  {
    name: 'Assignee',
    fields: [
      { name: 'assignedUserId', label: 'Assigned User', kind: 'choice', choices: 'people' },
      {
        name: 'createdByUserId',
        label: 'Created User',
        kind: 'choice',
        choices: 'people',
        readOnly: true,
      },
      {
        name: 'modifiedUsedId',
        label: 'Last Modified User',
        kind: 'choice',
        choices: 'people',
        readOnly: true,
      },
    ],
  },
  {
    name: 'Date',
    fields: [
      { name: 'dateReported', label: 'Date Reported', kind: 'date' },
      { name: 'dateEntered', label: 'Date Entered', kind: 'date', readOnly: true },
      { name: 'dateModified', label: 'Date Modified', kind: 'date', readOnly: true },
      { name: 'dateDue', label: 'Due Date', kind: 'date' },
      { name: 'dateClosed', label: 'Close Date', kind: 'date' },
    ],
  },
  {
    name: 'Work',
    fields: [
      { name: 'resolution', label: 'Resolution', kind: 'text', readOnly: true },
      {
        name: 'lastUpdate',
        label: 'Work Update',
        kind: 'text',
        placeholder: 'Enter Work Update',
      },
      {
        name: 'workLog',
        label: 'Work Log',
        kind: 'long text',
        readOnly: true,
        placeholder: 'Description',
      },
    ],
  },
];
