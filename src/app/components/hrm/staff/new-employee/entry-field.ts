import type {
  NewEmployee,
  NewEmployeeVisa,
} from '../../../../../common/employees/employee-records';

/** What can be chosen from, as `EmployeeOptions` reads it. */
export type OptionList =
  | 'titles'
  | 'genders'
  | 'countries'
  | 'departments'
  | 'employmentTypes'
  | 'payTypes'
  | 'jobs'
  | 'payMethods'
  | 'frequencies'
  | 'breakRules'
  | 'sections'
  | 'visaTypes'
  | 'eligibilityProofs';

/** The fields of an option that people see, or that are sent. */
export interface ListedOption {
  id?: string;
  code?: string;
  name?: string;
  description?: string;
}

/** A company setting by which a field has to be filled in. */
export type RequiredSetting = `NEW_${string}`;

/** Something that is entered about somebody new: a line of text, unless it says otherwise. */
export interface EntryField<Key extends string = string> {
  /** The field of the record that it fills. */
  key: Key;
  label: string;
  kind?: 'email' | 'notes' | 'date' | 'check';
  /** What is chosen from, what it says before, and the field of an option that is sent if not the list's usual one. */
  options?: OptionList;
  prompt?: string;
  sends?: keyof ListedOption;
  requiredBy?: RequiredSetting | 'always';
  /** It is also required once this other one is filled in. */
  requiredWith?: string;
  /**
   * Says before anything is typed that it is required: always when it is, or by a setting of its own. Lines of text that
   * a setting makes required do so unasked.
   */
  marked?: true | RequiredSetting;
  /** The latest day, "yyyy-MM-dd". */
  latest?: string;
  /** Vanishes as it is typed. */
  without?: string;
  keypad?: 'tel' | 'decimal';
}

type EmployeeField = EntryField<keyof NewEmployee | 'rate'>;

const titleId: EmployeeField = {
  key: 'titleId',
  label: 'Title',
  options: 'titles',
  prompt: 'Select Title',
  requiredBy: 'NEW_TITLE',
  marked: true,
};
const firstName: EmployeeField = {
  key: 'firstName',
  label: 'First Name',
  requiredBy: 'NEW_FIRST_NAME',
};
const lastName: EmployeeField = { key: 'lastName', label: 'Last Name', requiredBy: 'NEW_SURNAME' };
const emailAddress: EmployeeField = {
  key: 'emailAddress',
  label: 'Email',
  kind: 'email',
  requiredBy: 'NEW_EMAIL',
};
const birthDate: EmployeeField = {
  key: 'birthDate',
  label: 'Date of Birth',
  kind: 'date',
  requiredBy: 'NEW_DOB',
  marked: true,
};
const startDate: EmployeeField = {
  key: 'startDate',
  label: 'Start Date',
  kind: 'date',
  requiredBy: 'NEW_START_DATE',
};
const staffNumber: EmployeeField = {
  key: 'staffNumber',
  label: 'Staff Number',
  requiredBy: 'NEW_STAFF_NUMBER',
};

/** The short form. */
export const basicFields: readonly EmployeeField[] = [
  titleId,
  firstName,
  lastName,
  emailAddress,
  birthDate,
  { ...startDate, marked: true },
  staffNumber,
  {
    key: 'rosterSectionId',
    label: 'Section',
    options: 'sections',
    prompt: 'Select Section',
    requiredBy: 'always',
    marked: 'NEW_ROSTER_SECTION',
  },
  { key: 'rate', label: 'Pay Rate', requiredBy: 'always', marked: true, keypad: 'decimal' },
];

export function personalFields(today: string): readonly EmployeeField[] {
  return [
    titleId,
    { ...firstName, without: '"' },
    { ...lastName, without: '"' },
    { key: 'knownAs', label: 'Known As', requiredBy: 'NEW_KNOWN_AS', without: '"' },
    { ...birthDate, latest: today },
    {
      key: 'sexId',
      label: 'Gender',
      options: 'genders',
      prompt: 'Select Gender',
      requiredBy: 'NEW_SEX',
      marked: true,
    },
    emailAddress,
    { key: 'phone', label: 'Home Phone', requiredBy: 'NEW_PHONE', keypad: 'tel' },
    { key: 'mobile', label: 'Mobile Phone', requiredBy: 'NEW_MOBILE', keypad: 'tel' },
    { key: 'address1', label: 'Address Line 1', requiredBy: 'NEW_ADDRESS_1' },
    { key: 'address2', label: 'Address Line 2', requiredBy: 'NEW_ADDRESS_2' },
    { key: 'address3', label: 'State/County', requiredBy: 'NEW_ADDRESS_3' },
    { key: 'address5', label: 'Zip Code', requiredBy: 'NEW_ADDRESS_5' },
    {
      key: 'countryId',
      label: 'Country',
      options: 'countries',
      prompt: 'Select Country',
      requiredBy: 'NEW_NATIONALITY',
    },
  ];
}

export const emergencyFields: readonly EmployeeField[] = [
  { key: 'emergencyContactName', label: 'Contact Name' },
  { key: 'emergencyContactPhone', label: 'Phone', keypad: 'tel' },
  { key: 'emergencyContactAddress1', label: 'Address' },
  { key: 'emergencyContactAddress2', label: 'City' },
  {
    key: 'emergencyContactAddress4',
    label: 'Country',
    options: 'countries',
    prompt: 'Select Country',
    sends: 'name',
  },
  { key: 'medicalCondition', label: 'Medical Conditions', kind: 'notes' },
];

export const bankingFields: readonly EmployeeField[] = [
  { key: 'bankAccountName', label: 'A/C Name', requiredBy: 'NEW_ACC_NAME' },
  { key: 'bankAccountNumber', label: 'A/C Number', requiredBy: 'NEW_ACC_NUMBER' },
  { key: 'bankAccountSortCode', label: 'Sort Number', requiredBy: 'NEW_ACC_SORT' },
  { key: 'bankAccountBIC', label: 'Routing/BIC', requiredBy: 'NEW_ACC_BANK_BIC' },
  { key: 'bankAccounIBAN', label: 'IBAN', requiredBy: 'NEW_ACC_BANK_IBAN' },
  { key: 'bankName', label: 'Bank Name', requiredBy: 'NEW_ACC_BANK_NAME' },
  { key: 'bankAddress1', label: 'Bank Street Address', requiredBy: 'NEW_ACC_BANK_ADDRESS_1' },
  { key: 'bankAddress2', label: 'Bank Address', requiredBy: 'NEW_ACC_BANK_ADDRESS_2' },
  { key: 'bankAddress3', label: 'Bank City', requiredBy: 'NEW_ACC_BANK_ADDRESS_3' },
  { key: 'bankPhone', label: 'Bank Phone', requiredBy: 'NEW_ACC_BANK_PHONE', keypad: 'tel' },
];

export const payrollFields: readonly EmployeeField[] = [
  staffNumber,
  { key: 'payTypeId', label: 'Pay Type', options: 'payTypes', requiredBy: 'NEW_PAY_TYPE' },
  {
    key: 'employmentTypeId',
    label: 'Employee Type',
    options: 'employmentTypes',
    requiredBy: 'NEW_EMP_TYPE',
  },
  {
    key: 'departmentId',
    label: 'Department',
    options: 'departments',
    requiredBy: 'NEW_DEPARTMENT',
  },
  {
    key: 'rosterSectionId',
    label: 'Default Section',
    options: 'sections',
    requiredBy: 'NEW_ROSTER_SECTION',
  },
  { key: 'jobId', label: 'Primary Duty', options: 'jobs', requiredBy: 'NEW_POSITION' },
  { key: 'payMethodId', label: 'Pay Method', options: 'payMethods', requiredBy: 'NEW_PAY_METHOD' },
  {
    key: 'payFrequencyId',
    label: 'Pay Frequency',
    options: 'frequencies',
    requiredBy: 'NEW_PAY_FREQUENCY',
  },
  { key: 'rosterBreakRuleId', label: 'Break Rule', options: 'breakRules' },
  startDate,
  { key: 'taxFileNumber', label: 'Tax Number' },
  { key: 'p45Received', label: 'P45 Received', kind: 'check' },
  { key: 'form12A', label: '12A Form', kind: 'check' },
  { key: 'welfareNotified', label: 'Welfare/Revenue Notified', kind: 'check' },
];

/** One of the rates: neither half says anything alone. */
export const payRateFields: readonly EntryField[] = [
  { key: 'rosterSectionId', label: 'Section', options: 'sections', requiredWith: 'rate' },
  { key: 'rate', label: 'Rate', requiredWith: 'rosterSectionId', keypad: 'decimal' },
];

export const visaFields: readonly EntryField<keyof NewEmployeeVisa>[] = [
  { key: 'visaTypeId', label: 'Visa Type', options: 'visaTypes', requiredBy: 'always' },
  {
    key: 'eligibilityProofId',
    label: 'Eligibility Proof',
    options: 'eligibilityProofs',
    requiredBy: 'always',
  },
  { key: 'reference', label: 'Reference', requiredBy: 'always' },
  { key: 'startDate', label: 'Start Date', kind: 'date', requiredBy: 'always' },
  { key: 'endDate', label: 'End Date', kind: 'date', requiredBy: 'always' },
  { key: 'notes', label: 'Notes', kind: 'notes', requiredBy: 'always' },
];
