/*
 * Holds the lists of choices for employee records, built from short tables when the module loads.
 * Small helpers turn a table into entries with a code and a name, the same with an id, or an id
 * and a description. Ids come from an entry's position, so new entries belong at the end of a list
 * if existing ids are to stay the same.
 */
import type {
  CodedOption,
  Country,
  EmploymentOption,
} from '../../../src/common/employees/employee-records';
import { hourly, salaried } from '../people';

/**
 * Entries keep the order in which they are written, but keys that look like whole numbers would
 * move to the front in ascending order.
 */
const coded = (options: Record<string, string>): CodedOption[] =>
  Object.entries(options).map(([code, name]) => ({ code, name }));

/**
 * Counts up from `firstId`: with 81001, FULL gets "81001" and CASUAL, the third, "81003".
 */
const numbered = (firstId: number, options: Record<string, string>): EmploymentOption[] =>
  coded(options).map((option, index) => ({ id: String(firstId + index), ...option }));

const described = (firstId: number, ...descriptions: string[]) =>
  descriptions.map((description, index) => ({ id: String(firstId + index), description }));

/** The lists behind "options/", by their last segment. */
export const staffOptions = {
  titles: coded({ MR: 'Mr', MRS: 'Mrs', MS: 'Ms', MISS: 'Miss', MX: 'Mx', DR: 'Dr' }),
  genders: coded({ F: 'Female', M: 'Male', X: 'Other' }),
  employmentTypes: numbered(81_001, {
    FULL: 'Full Time',
    PART: 'Part Time',
    CASUAL: 'Casual',
    SEASONAL: 'Seasonal',
  }),
  statuses: coded({ ACTIVE: 'Active', PROBATION: 'On Probation', LEAVE: 'On Leave' }),
  payTypes: numbered(81_101, {
    [salaried.code]: salaried.description,
    [hourly.code]: hourly.description,
  }),
  payMethods: numbered(81_201, { BANK: 'Bank Transfer', CHEQUE: 'Cheque', CASH: 'Cash' }),
  payFrequencies: numbered(81_301, {
    WEEKLY: 'Weekly',
    FORTNIGHTLY: 'Fortnightly',
    MONTHLY: 'Monthly',
  }),
} satisfies Record<string, CodedOption[]>;

/**
 * The lists start 100 ids apart, so one can hold 100 entries before it runs into the next.
 */
export const breakRules = described(
  81_401,
  '20 minutes after 6 hours',
  '30 minutes after 5 hours, unpaid',
  'No automatic breaks',
);
export const visaTypes = described(
  81_501,
  'Skilled Worker',
  'Student',
  'Working Holiday',
  'Family',
);
export const eligibilityProofs = described(
  81_601,
  'Passport',
  'Residence Permit',
  'Share Code',
  'Birth Certificate',
);

const COUNTRY_NAMES = [
  'Australia',
  'Bangladesh',
  'Brazil',
  'Bulgaria',
  'Canada',
  'China',
  'Denmark',
  'France',
  'Germany',
  'Ghana',
  'Greece',
  'India',
  'Ireland',
  'Italy',
  'Mexico',
  'Nepal',
  'Netherlands',
  'Nigeria',
  'Norway',
  'Pakistan',
  'Philippines',
  'Poland',
  'Portugal',
  'Romania',
  'South Africa',
  'Spain',
  'Sweden',
  'Türkiye',
  'Ukraine',
  'United Kingdom',
  'United States',
  'Vietnam',
];
/**
 * Australia is "81701" and Brazil "81703"; a name added in its alphabetical place renumbers those
 * after it.
 */
export const countries: Country[] = COUNTRY_NAMES.map((name, index) => ({
  id: String(81_701 + index),
  name,
}));
