/*
 * Describes the user form as a table of slides, each with a heading and its fields in order. The
 * functions that read, check and send entries go through all fields of this table, so a field
 * added here takes part in them without a change there. The form itself moves through the slides
 * by their index.
 */
import type { OptionList } from './user-options';

/** A line of text, unless it says otherwise. */
export interface UserField {
  /**
   * Key in the user record and in the entries of the form alike, so it has to be unique across all
   * slides. With a list its ending counts too: jobId is sent as the id alone, title as the whole
   * option.
   */
  name: string;
  /**
   * Also what faultsIn() reports: a blank firstName comes back as "First Name".
   */
  label: string;
  /**
   * A date is milliseconds in the record but a "yyyy-MM-dd" text among the entries, and is
   * converted only if the day has changed. An email has its form checked. A password is neither
   * shown from the record nor trimmed, and left empty it keeps the stored one. A switch is entered
   * as a boolean. For reading and sending, a tel is plain text.
   */
  kind?: 'email' | 'password' | 'date' | 'tel' | 'switch';
  /** What is chosen from. */
  list?: OptionList;
  /**
   * Blanks alone do not fulfil it, a stored password does. It has no effect on a field with a
   * list, because faultsIn() passes over those.
   */
  required?: true;
}

/**
 * Its place in the table is the number by which the form asks for the lists of a slide, so
 * reordering slides changes that number.
 */
export interface UserSlide {
  heading: string;
  fields: readonly UserField[];
}

/** The form, slide by slide. */
export const USER_SLIDES: readonly UserSlide[] = [
  {
    heading: 'Basic info',
    fields: [
      { name: 'title', label: 'Title', list: 'titles' },
      { name: 'firstName', label: 'First Name', required: true },
      { name: 'middleName', label: 'Middle Name' },
      { name: 'lastName', label: 'Last Name', required: true },
      { name: 'email', label: 'Email', kind: 'email', required: true },
      { name: 'gender', label: 'Gender', list: 'genders' },
      { name: 'dateOfBirth', label: 'Date of birth', kind: 'date', required: true },
      { name: 'username', label: 'Username', required: true },
      { name: 'password', label: 'Password', kind: 'password', required: true },
    ],
  },
  {
    heading: 'Contact info',
    fields: [
      { name: 'country', label: 'Country', list: 'countries' },
      { name: 'address1', label: 'Address' },
      { name: 'address2', label: 'Address' },
      { name: 'address3', label: 'Address' },
      { name: 'address4', label: 'Address' },
      { name: 'mobile', label: 'Mobile', kind: 'tel' },
      { name: 'phone', label: 'Phone', kind: 'tel' },
    ],
  },
  {
    heading: 'Bank info',
    fields: [
      { name: 'bankName', label: 'Bank name' },
      { name: 'bankAddress1', label: 'Bank address' },
      { name: 'bankAddress2', label: 'Bank address' },
      { name: 'bankAddress3', label: 'Bank address' },
      { name: 'bankPhone', label: 'Bank phone', kind: 'tel' },
      { name: 'bankFax', label: 'Bank fax', kind: 'tel' },
      { name: 'bankAccountName', label: 'Bank account name' },
      { name: 'bankAccountNumber', label: 'Bank account number' },
      { name: 'bankSortCode', label: 'Bank sort code' },
      { name: 'bankIBAN', label: 'Bank IBAN' },
      { name: 'bankBIC', label: 'Bank BIC' },
    ],
  },
  {
    heading: 'HR info',
    fields: [
      { name: 'staffNumber', label: 'Staff number' },
      { name: 'jobId', label: 'Job', list: 'jobs' },
      { name: 'departmentId', label: 'Department', list: 'departments' },
      { name: 'rosterSectionId', label: 'Roster section', list: 'rosterSections' },
      { name: 'employmentType', label: 'Employment type', list: 'employmentTypes' },
      { name: 'employeeStatus', label: 'Employee status', list: 'employeeStatuses' },
      { name: 'payType', label: 'Pay type', list: 'payTypes' },
      { name: 'payMethod', label: 'Pay method', list: 'payMethods' },
      { name: 'payFrequency', label: 'Pay frequency', list: 'payFrequencies' },
    ],
  },
  {
    heading: 'HR details',
    fields: [
      { name: 'rosterBreakRuleId', label: 'Roster break rule', list: 'rosterBreakRules' },
      { name: 'standardNumberOfDaysInWeek', label: 'Standard number of days in week' },
      { name: 'standardNumberOfHoursInWeek', label: 'Standard number of hours in week' },
      { name: 'clockingId', label: 'Clocking Id' },
      { name: 'eposId', label: 'Epos Id' },
      { name: 'startDate', label: 'Start date', kind: 'date' },
      { name: 'endDate', label: 'End date', kind: 'date' },
      { name: 'contractor', label: 'Contractor', kind: 'switch' },
    ],
  },
];
