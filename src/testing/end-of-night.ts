/*
 * Builds end-of-night records for tests: `endOfNight` makes one entry for each person from shifts
 * that `nightShift` can supply. Both spread the caller's partial record last, so a test states
 * only what differs.
 */
import type { RosterEON, RosterEONShift } from '../common/hrm/end-of-night-records';
import { MONDAY, shift } from './roster';

/**
 * Only `display` carries the time; the numbers stay 0, even for '8:20'.
 */
const duration = (display: string) => ({ hours: 0, allMinutes: 0, display });

/** Rostered from 9:00 to 17:30 in section 11, clocked a little longer, and proposed as clocked. */
export function nightShift(id: string, more: Partial<RosterEONShift> = {}): RosterEONShift {
  // The durations fit the times: 9:00-17:30 is 8:30, less a 30 minute break 8:00; 8:55-17:35 is
  // 8:40, less 20 minutes 8:20. Nothing is calculated, so a test that overrides a time also
  // overrides the texts and durations that belong to it.
  return {
    shift: shift(id, '9:00-17:30', {
      breaksDuration: { hours: 0.5, allMinutes: 30, display: '0:30' },
      netDuration: duration('8:00'),
    }),
    confirmTime24: '8:55-17:35',
    confirmTime12: '8:55 AM - 5:35 PM',
    confirmTimeAutoBreaks: 20,
    confirmTimeDuration: duration('8:20'),
    confirmTimeSource: 'CLOCKED',
    confirmRosterSectionId: '11',
    rosteredStatus: 'OK',
    clockDataStatus: 'OK',
    rulesStatus: 'OK',
    clockText24: '8:55-17:35',
    clockText12: '8:55 AM - 5:35 PM',
    clockedAutoBreaks: 20,
    clockedDuration: duration('8:20'),
    rulesApplied24: '9:00-17:30',
    rulesApplied12: '9:00 AM - 5:30 PM',
    rulesAppliedAutoBreaks: 30,
    rulesAppliedDuration: duration('8:00'),
    paidBreaks: 0,
    sick: false,
    noShow: false,
    cancelled: false,
    requiresAction: false,
    matchedEvents: [],
    ...more,
  };
}

/** The end of night of outlet 7. */
export function endOfNight(
  people: Record<string, RosterEONShift[]>,
  more: Partial<RosterEON> = {},
): RosterEON {
  // One array shared by all entries and by `notRostered`: changing it in place for one person
  // changes it for everybody.
  const allowedSections = [
    { id: '11', description: 'Grill' },
    { id: '12', description: 'Bar' },
  ];
  // Ids follow the order of the keys in `people`: the first person gets 31, the second 32.
  return {
    hasLoadError: false,
    loadErrors: [],
    companyId: '7',
    company: { name: 'Quay' },
    date: MONDAY,
    closingTime: { display24: '23:05' },
    eonType: 'FULL',
    entries: Object.entries(people).map(([displayName, shifts], index) => ({
      person: { id: String(31 + index), displayName },
      shifts,
      allowedSections,
    })),
    notRostered: [{ id: '41', knownAs: 'Bea', allowedSections }],
    ...more,
  };
}
