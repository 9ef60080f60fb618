/*
 * Describes the form for a new employee as data and turns what was entered into the record to be
 * sent. The form draws its slides from `slides` and keeps each entry as text under the field's
 * key. `isMissing` judges a single field, and `newStaffMember` builds the record once no field is
 * missing.
 */
import type { NewStaffMember } from './new-staff-member';

interface Option {
  id: string;
  description: string;
}

/** A line of text, unless it says otherwise. */
export interface StaffField {
  /**
   * Serves as the name of the entry and, but for `rate`, as the property sent to the service, so
   * it cannot be renamed freely.
   */
  key: string;
  label: string;
  /**
   * Also the `type` of the input in the form, except for "amount", which has a field of its own.
   */
  kind?: 'amount' | 'date' | 'email' | 'tel';
  /** What is chosen from; the corporate's positions are read. */
  options?: readonly Option[] | 'positions';
}

/** One list for each slide. What ends in "*" has to be filled in. */
export const slides: readonly { title: string; fields: readonly StaffField[] }[] = [
  {
    title: 'Personal Information',
    fields: [
      {
        key: 'titleId',
        label: 'Title',
        options: [
          { id: '1001001', description: 'Mr.' },
          { id: '1001002', description: 'Ms.' },
          { id: '1001003', description: 'Mrs.' },
          { id: '1001004', description: 'Miss' },
        ],
      },
      { key: 'firstName', label: 'First Name*' },
      { key: 'middleName', label: 'Middle Name' },
      { key: 'lastName', label: 'Last Name*' },
      { key: 'knownAs', label: 'Known As' },
      { key: 'birthDate', label: 'Date Of Birth*', kind: 'date' },
      {
        key: 'sexId',
        label: 'Sex',
        options: [
          { id: '1008001', description: 'Female' },
          { id: '1008002', description: 'Male' },
        ],
      },
      { key: 'phone', label: 'Home Phone', kind: 'tel' },
      { key: 'mobile', label: 'Cell Phone', kind: 'tel' },
      { key: 'email', label: 'Email', kind: 'email' },
    ],
  },
  {
    title: 'Employment Information',
    fields: [
      { key: 'jobTitleId', label: 'Position*', options: 'positions' },
      {
        key: 'payTypeId',
        label: 'Pay Type*',
        options: [
          { id: '1003001', description: 'Salary' },
          { id: '1003002', description: 'Hourly' },
        ],
      },
      { key: 'serverNumber', label: 'PIN Code*' },
      { key: 'startDate', label: 'Start Date*', kind: 'date' },
      { key: 'rate', label: 'Pay Rate*', kind: 'amount' },
    ],
  },
];

export type Entries = Readonly<Record<string, string>>;

export function isMissing({ key, kind, label }: StaffField, entries: Entries): boolean {
  const entry = entries[key]?.trim();
  // Blanks count as nothing. For the pay rate "abc" is missing as well, while "0" and "12.5" are
  // accepted. A field without "*" is never missing.
  return label.endsWith('*') && (!entry || (kind === 'amount' && Number.isNaN(Number(entry))));
}

/** A permanent member of the staff, as the service takes somebody new. */
export function newStaffMember({ rate: _, ...entries }: Entries, companyId: string) {
  // The entries come last and would win over a fixed value with the same key. `rate` is left out,
  // as it is saved by a call of its own.
  return {
    permitRequired: 0,
    status: 1005002,
    employmentTypeId: 1004002,
    personTypeId: 1,
    companyId,
    ...entries,
  } as unknown as NewStaffMember;
}
