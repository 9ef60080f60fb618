/*
 * Supplies example training and disciplinary records, with the courses and event types that they
 * refer to by id. Both builders count from the moment passed in, but in opposite directions:
 * training takes months ago as a positive number, disciplinary takes days with the past negative.
 * Training dates are plain days, disciplinary dates are instants in UTC.
 */
import type { Dayjs } from 'dayjs';
import type { DisciplinaryRecord, TrainingRecord } from './staff';

export const courses = [
  { id: '83001', description: 'Food Hygiene, Level 2', passMark: 75 },
  { id: '83002', description: 'Allergen Awareness', passMark: 80 },
  { id: '83003', description: 'First Aid at Work', passMark: 60 },
  { id: '83004', description: 'Fire Warden', passMark: 60 },
];

export function sampleTraining(now: Dayjs): TrainingRecord[] {
  const day = (months: number) => now.subtract(months, 'month').format('YYYY-MM-DD');
  // `passed` is stated by hand and not worked out from the pass mark, so the two must be kept in
  // step: 65 against a mark of 80 is a fail, 95 a pass.
  const course = (
    personId: string,
    courseId: string,
    months: number,
    standardAchieved: number,
    passed: boolean,
    [trainer, trainerRemarks]: [string, string],
  ): TrainingRecord => ({
    personId,
    courseId,
    dateCompleted: day(months),
    standardAchieved,
    passed,
    trainer,
    trainerRemarks,
  });
  // The same person and course can appear twice, as a failed try and its repeat, so that pair does
  // not identify a record.
  return [
    course('3102', '83001', 14, 92, true, ['Coast Training Ltd', 'Sound knowledge']),
    course('3102', '83002', 5, 65, false, ['Marek Nowak', 'Mixed up nuts and sesame: repeat']),
    course('3102', '83002', 4, 95, true, ['Marek Nowak', 'No mistakes this time']),
    course('3105', '83001', 20, 88, true, ['Coast Training Ltd', '']),
    course('4103', '83001', 9, 81, true, ['Luis Romero', 'Keep an eye on glove changes']),
  ];
}

export const disciplinaryEventTypes = [
  { id: '83101', description: 'Verbal Warning' },
  { id: '83102', description: 'Written Warning' },
  { id: '83103', description: 'Final Warning' },
  { id: '83104', description: 'Note to File' },
];

export function sampleDisciplinary(now: Dayjs): DisciplinaryRecord[] {
  // Local midnight, as the app sends chosen days.
  const instant = (days: number) => now.startOf('day').add(days, 'day').toISOString();
  // `more` is spread last so that it replaces the defaults. The follow-up is 30 days after the
  // issue: -70 gives 40 days ago, -9 gives 21 days ahead.
  const record = (
    id: string,
    personId: string,
    event: string,
    days: number,
    notes: string,
    more: Partial<DisciplinaryRecord> = {},
  ): DisciplinaryRecord => ({
    id,
    personId,
    event,
    issueDate: instant(days),
    followUpDate: instant(days + 30),
    releaseDate: null,
    letterSent: false,
    notes,
    employeeNotes: null,
    ...more,
  });
  return [
    record('83201', '3106', '83101', -70, 'Forty minutes late on a Saturday', {
      releaseDate: instant(110),
      employeeNotes: 'The bus did not come.',
    }),
    record('83202', '3106', '83102', -9, 'Late again, without a call', { letterSent: true }),
    record('83203', '4103', '83104', -15, 'Left the walk-in open overnight'),
  ];
}
