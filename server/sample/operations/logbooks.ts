/*
 * Builds the sample cases, incidents and diary entries of three outlets in two corporates, and
 * hands them back together. Each kind has its own small builder, which fills in the usual values
 * and then lays the caller's extras over them, so a sample spells out just what sets it apart. All
 * dates are counted from the moment passed in, which keeps a case overdue or due today whenever
 * the function runs. People appear as bare ids in text that match those of the sample people;
 * nothing here looks them up, so a change of id there has to be repeated here.
 */
import type { Dayjs } from 'dayjs';
import type { DiaryEntry } from '../../../src/common/operations/diary-records';
import type { Incident } from '../../../src/common/operations/incident-records';
import type { TrackedCase } from '../../../src/common/operations/case-records';
import { HARBOUR, PRAIRIE } from '../corporates';

export interface CaseRecord extends TrackedCase {
  id: string;
  companyId: string;
}

/**
 * The user is taken out of the shared type and personId put in its place, so a stored record
 * points to a person instead of holding one.
 */
export interface IncidentRecord extends Omit<Incident, 'user'> {
  companyId: string;
  personId: string;
}

export interface DiaryRecord extends Omit<DiaryEntry, 'user'> {
  companyId: string;
  personId: string;
  entryDate: string;
}

const { quayside, lighthouse } = HARBOUR;
/**
 * Serves as an outlet of its own and as the test by which the builders below choose a default
 * person: 4102 for this outlet, 3101 for the others.
 */
const { downtown } = PRAIRIE;

/** What managers keep about the days of their outlets, and the cases that they follow. */
export function sampleLogbooks(now: Dayjs) {
  // Dayjs values are immutable, so add leaves now as it was and every call counts from the same
  // moment. With now on 1 May, day(-1) gives 30 April, as text without a time.
  const day = (days: number) => now.add(days, 'day').format('YYYY-MM-DD');

  // The extras are spread last and therefore win over the defaults: 76_004 passes status Closed,
  // which replaces New. The case number is what the id has above 76 000, so 76_003 becomes number
  // 3 with the id "76003"; an id of 76 000 or less would give zero or a negative number.
  const aCase = (id: number, companyId: string, type: string, more: TrackedCase): CaseRecord => ({
    id: String(id),
    companyId,
    type,
    status: 'New',
    priority: 'MEDIUM',
    billable: 'NO',
    reporter: 'Nora Keane',
    createdByUserId: companyId === downtown ? '4102' : '3101',
    modifiedUsedId: companyId === downtown ? '4102' : '3101',
    dateReported: day(-4),
    dateEntered: day(-4),
    dateModified: day(-2),
    caseNumber: id - 76_000,
    ...more,
  });
  // The due dates fall before today, on it, after it or are left out, and one case is closed, so
  // that lists sorted or filtered by date and status have something of each.
  const cases: CaseRecord[] = [
    aCase(76_001, quayside, 'ISSUE', {
      subject: 'Walk-in fridge does not hold its temperature',
      description: 'It reads 7 °C in the evening. The door seal is torn at the bottom.',
      priority: 'HIGH',
      assignedUserId: '3104',
      dateDue: day(-1),
      workLog: 'Called the engineer, who comes on Thursday.',
    }),
    aCase(76_002, quayside, 'ISSUE', {
      subject: 'Card reader at the bar loses its connection',
      description: 'Twice on Saturday night, each time for some minutes.',
      assignedUserId: '3101',
      status: 'Work_in_Progress',
      dateDue: day(0),
    }),
    aCase(76_003, quayside, 'ISSUE', {
      subject: 'Loose tile behind the dishwasher',
      description: 'Somebody could trip.',
      priority: 'LOW',
      assignedUserId: '3101',
    }),
    aCase(76_004, quayside, 'ISSUE', {
      subject: 'Broken window in the store room',
      description: 'Replaced by the landlord.',
      status: 'Closed',
      dateDue: day(-6),
      dateClosed: day(-3),
      resolution: 'New pane fitted',
    }),
    aCase(76_005, quayside, 'REQUEST', {
      subject: 'Two more high chairs',
      description: 'Sunday lunch is full of families.',
      priority: 'LOW',
      dateDue: day(7),
      hoursRequired: '1',
    }),
    aCase(76_006, quayside, 'COMPLAINT', {
      subject: 'Guest waited 50 minutes for the main course',
      description: 'Table 14 on Friday. She asks for a call back.',
      priority: 'HIGH',
      reporter: 'Helen Ward',
      reporterContactEmail: 'helen.ward@guest.test',
      reporterContactPhone: '020 7946 0018',
      assignedUserId: '3101',
      dateDue: day(0),
    }),
    aCase(76_007, lighthouse, 'ISSUE', {
      subject: 'Coffee grinder jams',
      description: 'After every second bag of beans.',
      dateDue: day(-1),
    }),
    aCase(76_008, lighthouse, 'REQUEST', {
      subject: 'Awning for the terrace',
      description: 'The south side has no shade after noon.',
      assignedUserId: '3201',
    }),
    aCase(76_009, downtown, 'ISSUE', {
      subject: 'Ice machine leaks',
      description: 'There is a puddle under it every morning.',
      reporter: 'Luis Romero',
      assignedUserId: '4102',
      dateDue: day(-1),
    }),
    aCase(76_010, downtown, 'REQUEST', {
      subject: 'Second fryer for game days',
      description: 'Orders wait for fries from five o’clock.',
      reporter: 'Luis Romero',
      dateDue: day(0),
    }),
  ];

  // By default an incident is closed and needs no follow-up. The flags are the numbers 0 and 1,
  // not booleans. One that is still open has to override closed, and its follow-up flag and text
  // together, as 77_001 does.
  const incident = (
    id: number,
    companyId: string,
    days: number,
    time: string,
    details: string,
    more: Partial<IncidentRecord> = {},
  ): IncidentRecord => ({
    id: String(id),
    companyId,
    personId: companyId === downtown ? '4102' : '3101',
    incidentDate: day(days),
    time,
    details,
    followUpRequired: 0,
    followUpDetails: null,
    closed: 1,
    deleted: 0,
    ...more,
  });
  // The times are free text in several notations, from "09:15" to "7.40 pm" and a bare "11", and
  // are stored as written. Code that reads them can't count on one format.
  const incidents: IncidentRecord[] = [
    incident(77_001, quayside, 0, '09:15', 'A delivery driver slipped on the wet ramp. Not hurt.', {
      followUpRequired: 1,
      followUpDetails: 'Order a non-slip mat for the ramp.',
      closed: 0,
    }),
    incident(
      77_002,
      quayside,
      -2,
      '7.40 pm',
      'Guest with a nut allergy was served pesto by mistake.',
    ),
    incident(77_003, quayside, -30, '22:05', 'Fire alarm set off by a burnt pan.'),
    incident(77_004, lighthouse, -1, '11', 'Cup broken at the counter, small cut on a finger.'),
    incident(77_005, downtown, -1, '6:20 PM', 'Power went out for ten minutes during dinner.'),
  ];

  // An entry has its day twice: entryDate as text, and createTime in milliseconds, nine hours
  // after the start of that same day in the time zone of now. Both come from days, so an extra
  // that moves one should move the other too. The author is the outlet's default person unless the
  // extras name somebody else.
  const entry = (
    id: number,
    companyId: string,
    days: number,
    entryHtml: string,
    more: Partial<DiaryRecord> = {},
  ): DiaryRecord => ({
    id: String(id),
    companyId,
    personId: companyId === downtown ? '4102' : '3101',
    entryHtml,
    entryDate: day(days),
    createTime: now.add(days, 'day').startOf('day').add(9, 'hour').valueOf(),
    lastModifiedTime: null,
    deleted: null,
    ...more,
  });
  // The bodies are HTML with inline styles, lists and links, not plain text. Most entries are a
  // few days old, while 78_003 lies 40 days back, outside a view of the last month.
  const diary: DiaryRecord[] = [
    entry(
      78_001,
      quayside,
      -1,
      '<p><strong>Busy evening</strong>, 142 covers. <span style="color: #b3261e">The sea bass ran out at eight.</span></p>' +
        '<ul><li>Order more for Friday</li><li>Ask <a href="mailto:fish@northsea.test">the fishmonger</a> about turbot</li></ul>',
    ),
    entry(
      78_002,
      quayside,
      -3,
      '<p>Quiet lunch. Cleaned the extraction hood; photos are on <a href="www.harbour.test/photos">our page</a>.</p>',
      { personId: '3104' },
    ),
    entry(78_003, quayside, -40, '<p>New menu printed.</p>'),
    entry(78_004, lighthouse, -2, '<p>The terrace opened for the season.</p>', {
      personId: '3201',
    }),
    entry(
      78_005,
      downtown,
      -1,
      '<p style="text-align: center"><u>Game day</u></p><p>Line out of the door from five to nine.</p>',
    ),
  ];
  return { cases, incidents, diary };
}
