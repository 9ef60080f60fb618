/*
 * Gathers the example records kept on staff into one object and defines their types. Pay rates are
 * worked out here from the people and the roster sections; training, disciplinary records and
 * appraisals come from the neighbouring modules, dated by the same `now`. Lists typed readonly are
 * handed over as the shared arrays themselves, whereas the appraisal items are cloned so that
 * changes stay within one set of records.
 */
import type { Dayjs } from 'dayjs';
import type {
  Appraisal,
  AppraisalAssessment,
  AppraisalItem,
  AppraisalObjective,
} from '../../../src/common/employees/appraisal-records';
import { PRAIRIE } from '../corporates';
import { sectionsOf } from '../hrm/duties';
import { hourly, makePerson, type Person } from '../people';
import type { StaffGroup } from '../task-groups';
import { appraisalItems, appraisalLevels, sampleAppraisals } from './appraisals';
import { courses, disciplinaryEventTypes, sampleDisciplinary, sampleTraining } from './conduct';

/**
 * A person can have several rates for one section, told apart by the effective date.
 */
export interface PayRateRecord {
  personId: string;
  rosterSectionId: string;
  rate: number;
  /** "yyyy-MM-dd" */
  effectiveDate: string;
}

export interface TrainingRecord {
  personId: string;
  courseId: string | null;
  /** As it was sent. */
  dateCompleted: string | null;
  standardAchieved: number | null;
  passed: boolean;
  trainer: string | null;
  trainerRemarks: string | null;
}

export interface DisciplinaryRecord {
  id: string;
  personId: string;
  /** An instant, like the other dates. */
  issueDate: string | null;
  releaseDate: string | null;
  followUpDate: string | null;
  /** The id of the type. */
  event: string | null;
  letterSent: boolean;
  notes: string | null;
  employeeNotes: string | null;
  /**
   * Lets a record carry further fields; reading one gives `unknown`, so its type has to be checked
   * first.
   */
  [field: string]: unknown;
}

export interface AppraisalRecord {
  appraisal: Appraisal;
  assessments: AppraisalAssessment[];
  objectives: AppraisalObjective[];
}

export interface StaffRecords {
  payRates: PayRateRecord[];
  courses: readonly { id: string; description: string; passMark: number }[];
  training: TrainingRecord[];
  disciplinaryEventTypes: readonly { id: string; description: string }[];
  disciplinary: DisciplinaryRecord[];
  /** Of outlets, and of corporates for all of theirs. */
  appraisalItems: (AppraisalItem & { companyId: string })[];
  appraisalLevels: readonly { id: string; description: string }[];
  appraisals: AppraisalRecord[];
  /** Whom the next synchronisation with the payroll system brings, by outlet. */
  newInPayroll: Record<string, Person[]>;
}

/** What managers keep about their staff beside the person's own record. */
export function sampleStaff(
  people: readonly Person[],
  rosterSections: readonly StaffGroup[],
  now: Dayjs,
): StaffRecords {
  // Rates are made only for those in `people` who are paid by the hour, so the newcomer from
  // payroll gets none here.
  return {
    payRates: people
      .filter(({ employee }) => employee.payType.code === hourly.code)
      .flatMap((person) => ratesOf(person, rosterSections, now)),
    courses,
    training: sampleTraining(now),
    disciplinaryEventTypes,
    disciplinary: sampleDisciplinary(now),
    appraisalItems: structuredClone(appraisalItems),
    appraisalLevels,
    appraisals: sampleAppraisals(now),
    newInPayroll: {
      [PRAIRIE.lakeview]: [makePerson('4204', 'Otis Greene', 'Line Cook', PRAIRIE.lakeview)],
    },
  };
}

/** One for each section at home, and what the first paid a year ago. */
function ratesOf(
  person: Person,
  rosterSections: readonly StaffGroup[],
  now: Dayjs,
): PayRateRecord[] {
  // Sections of other companies are dropped, which can leave none at all; the result is then
  // empty.
  const home = sectionsOf(person, rosterSections).filter(
    ({ companyId }) => companyId === person.employee.companyId,
  );
  // Spreads rates between 11.50 and 14.20: for 3105 the remainder is 4, so 11.5 + 1.80 = 13.30,
  // and a second section gets 13.60.
  const rate = 11.5 + (Number(person.id) % 7) * 0.45;
  // Going to the start of the month first makes each date the first of a month.
  const since = (months: number) => now.startOf('month').subtract(months, 'month');
  const rates = home.map(({ id }, index) => ({
    personId: person.id,
    rosterSectionId: id,
    rate: Math.round((rate + index * 0.3) * 100) / 100,
    effectiveDate: since(3).format('YYYY-MM-DD'),
  }));
  const [first] = rates;
  if (!first) return [];
  // Rounded again, as the subtraction can bring back a floating-point remainder.
  const before = Math.round((first.rate - 0.6) * 100) / 100;
  // The old rate keeps the person and the section. For 3105 that is 12.70 from 15 months ago,
  // followed by 13.30 from 3 months ago.
  return [{ ...first, rate: before, effectiveDate: since(15).format('YYYY-MM-DD') }, ...rates];
}
