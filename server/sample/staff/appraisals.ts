/*
 * Builds example appraisals dated relative to the moment passed in, so that the records keep the
 * same age whenever they are made. Assessments point by id to the fixed lists of items and levels.
 * The records are created anew on each call, while the two lists are shared by whoever imports
 * them.
 */
import type { Dayjs } from 'dayjs';
import { HARBOUR, PRAIRIE } from '../corporates';
import type { AppraisalRecord } from './staff';

const item = (id: string, companyId: string, title: string) => ({ id, companyId, title });

export const appraisalItems = [
  item('82001', HARBOUR.headOffice, 'Punctuality'),
  item('82002', HARBOUR.headOffice, 'Care for guests'),
  item('82003', HARBOUR.headOffice, 'Teamwork'),
  item('82004', HARBOUR.quayside, 'Knows the wine list'),
  item('82005', HARBOUR.bakery, 'Oven safety'),
  item('82011', PRAIRIE.headOffice, 'Attendance'),
  item('82012', PRAIRIE.headOffice, 'Guest Service'),
  item('82013', PRAIRIE.downtown, 'Runs the pass'),
];

export const appraisalLevels = [
  { id: '82101', description: 'Needs help' },
  { id: '82102', description: 'Getting there' },
  { id: '82103', description: 'Good' },
  { id: '82104', description: 'Outstanding' },
];
/**
 * Taken by position, with the first level skipped: a level inserted or moved in the list would
 * silently give these names other ids.
 */
const [, gettingThere, good, outstanding] = appraisalLevels.map(({ id }) => id);

export function sampleAppraisals(now: Dayjs): AppraisalRecord[] {
  // Negative months lie in the past. A day that the target month lacks becomes its last one, so 31
  // March less one month is the end of February.
  const day = (months: number) => now.add(months, 'month').format('YYYY-MM-DD');
  // The next appraisal falls six months after this one: -7 gives a next date one month ago, while
  // -1 gives one five months ahead.
  const appraisal = (
    id: string,
    personId: string,
    companyId: string,
    appraisor: string,
    months: number,
  ) => ({
    id,
    personId,
    companyId,
    appraisor,
    appraisalDate: day(months),
    nextAppraisalDate: day(months + 6),
    appraisalScore: null,
  });
  return [
    {
      appraisal: appraisal('82201', '3102', HARBOUR.quayside, 'Nora Keane', -7),
      assessments: [
        assessment('82301', '82001', good, 'Always early'),
        // What this was about is no longer asked.
        assessment('82302', '82009', gettingThere, 'Carries three plates'),
        assessment('82303', '82003', good, ''),
      ],
      objectives: [
        { id: '82401', dueDate: day(-4), details: 'Learn the new till', results: 'Done' },
        { id: '82402', dueDate: day(1), details: 'Wine course, level 1', results: '' },
      ],
    },
    {
      appraisal: appraisal('82202', '3102', HARBOUR.quayside, 'Marek Nowak', -1),
      assessments: [
        assessment('82304', '82001', outstanding, ''),
        assessment('82305', '82002', good, 'Guests ask for her'),
        assessment('82306', '82003', good, ''),
        assessment('82307', '82004', gettingThere, 'Red wines next'),
      ],
      objectives: [],
    },
    {
      appraisal: appraisal('82203', '4103', PRAIRIE.downtown, 'Luis Romero', -2),
      assessments: [
        assessment('82308', '82011', good, ''),
        assessment('82309', '82012', gettingThere, 'Shy with guests'),
      ],
      objectives: [{ id: '82403', dueDate: day(2), details: 'Run the pass alone', results: '' }],
    },
  ];
}

/**
 * The item and the level are both plain strings, so swapping them would still compile.
 */
function assessment(id: string, appraisalItemId: string, appraisalLevel: string, note: string) {
  return { id, appraisalItemId, appraisalLevel, note };
}
