/*
 * Describes the sections of a person's record as data: a label, the screen to open and, for some,
 * a function that builds its parameters from the person.
 */
import type { PersonRecord } from '../../../../../common/employees/employee-records';

/** A part of the record that has a screen of its own. It finds the person with `PersonHandOver`. */
export interface RecordSection {
  label: string;
  screen: string;
  /**
   * Without it the screen is opened with no parameters and has the hand-over alone to go by.
   */
  parameters?: (person: PersonRecord) => object;
}

export const APPRAISAL: RecordSection = {
  label: 'Appraisal',
  screen: 'tab.staffAppraisal',
  parameters: ({ id, companyId }) => ({ personId: id, companyId }),
};

export const RECORD_SECTIONS: readonly RecordSection[] = [
  { label: 'Personal', screen: 'tab.staffPersonal' },
  { label: 'Banking', screen: 'tab.staffBanking' },
  { label: 'Payroll', screen: 'tab.staffPayroll' },
  { label: 'Emergency', screen: 'tab.staffEmergency' },
  { label: 'Requests', screen: 'tab.staffRequests', parameters: ({ id }) => ({ id }) },
  APPRAISAL,
  {
    label: 'Security',
    screen: 'tab.staffSecurity',
    // The key differs between screens: the requests take the person as id, this one as personId.
    parameters: ({ id }) => ({ personId: id }),
  },
];

/**
 * Not part of RECORD_SECTIONS, so whoever shows that list has to add it, and can leave it out for
 * people who may not be terminated.
 */
export const TERMINATION: RecordSection = { label: 'Terminate', screen: 'tab.staffTerminate' };
