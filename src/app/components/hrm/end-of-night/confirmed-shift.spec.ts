/*
 * Checks how a shift changes while a manager confirms it, and what is sent in the end. Each change
 * is a function from one shift to the next, so a test case is a list of changes applied in turn to
 * a freshly prepared shift. The cases cover marking and unmarking, switching the source of the
 * times, typed text that is accepted or refused, and records with gaps.
 */
import { wholeShift } from '../../../../common/hrm/roster-gaps';
import { nightShift } from '../../../../testing/end-of-night';
import {
  accepted,
  type ConfirmedShift,
  initializeShift,
  makePersonShiftResult,
  refused,
  setResetShift,
  toggleStatus,
  typedInto,
  useSource,
} from './confirmed-shift';

const [GRILL, BAR] = [
  { id: '11', description: 'Grill' },
  { id: '12', description: 'Bar' },
];
type Change = (shift: ConfirmedShift) => ConfirmedShift;

/**
 * The last argument picks the 24-hour form, so that expected times need no conversion.
 */
const prepared = (more: Parameters<typeof nightShift>[1] = {}) =>
  initializeShift(nightShift('1', more), '31', [GRILL, BAR], (time24) => time24);
/**
 * Flattens a shift to status, source, requiresAction, times, breaks and duration. The last three
 * follow the order in which the confirmed object was built.
 */
const seen = ({ status, source, requiresAction, confirmed }: ConfirmedShift) => [
  status,
  source,
  requiresAction,
  ...Object.values(confirmed),
];

const sick: Change = (shift) => toggleStatus(shift, 'Sick');
const noShow: Change = (shift) => toggleStatus(shift, 'No Show');
const rostered: Change = (shift) => useSource(shift, 'ROSTERED');
const clocked: Change = (shift) => useSource(shift, 'CLOCKED');
const rules: Change = (shift) => useSource(shift, 'RULES');
const typed: Change = (shift) => typedInto(shift, 'times', '9-5');
const emptied: Change = (shift) => typedInto(shift, 'times', '');
/**
 * Plays the service's answer to typed times: 9:00 to 17:00 is eight hours, less 30 minutes is
 * 7:30.
 */
const read: Change = (shift) =>
  accepted(shift, { times: '9:00-17:00', breaks: 30, duration: '7:30' });

/**
 * The durations are net of breaks: 8:55 to 17:35 is 8:40, less 20 minutes is 8:20.
 */
const PROPOSED = ['8:55-17:35', 20, '8:20'];
const ROSTERED = ['9:00-17:30', 30, '8:00'];
const SICK = ['Sick', 'Sick', 'Sick'];

// A refusal leaves the typed text in place, with the breaks and duration from before. Only a
// reset, a mark, accepted times or the rostered times lift it. In the last case the shift is first
// set to rostered, because choosing the source already in use changes nothing; going to clocked
// then swaps the times but keeps the demand for action.
it.each<[string, Change[], unknown[]]>([
  ['as proposed', [], [null, 'CLOCKED', false, ...PROPOSED]],
  ['sick', [sick], ['Sick', null, false, ...SICK]],
  ['sick, and back', [sick, sick], [null, 'CLOCKED', false, ...PROPOSED]],
  ['no show, then sick', [noShow, sick], ['Sick', null, false, ...SICK]],
  ['sick, then as rostered', [sick, rostered], [null, 'ROSTERED', false, ...ROSTERED]],
  ['by rules that cannot be used', [rules], [null, 'CLOCKED', false, ...PROPOSED]],
  ['typed', [typed, read], [null, 'HAND', false, '9:00-17:00', 30, '7:30']],
  ['emptied', [emptied], [null, 'CLOCKED', true, '', 20, '8:20']],
  ['refused', [typed, refused], [null, 'CLOCKED', true, '9-5', 20, '8:20']],
  ['refused, then reset', [typed, refused, setResetShift], [null, 'CLOCKED', false, ...PROPOSED]],
  ['refused, then as rostered', [refused, rostered], [null, 'ROSTERED', false, ...ROSTERED]],
  ['refused, then as clocked', [rostered, refused, clocked], [null, 'CLOCKED', true, ...PROPOSED]],
])('a shift that is %s', (_, changes, expected) => {
  // The rules have to be marked as missing here, so that choosing them is ignored and the clocked
  // proposal stays.
  const shift = changes.reduce((one, change) => change(one), prepared({ rulesStatus: 'MISSING' }));
  expect(seen(shift)).toEqual(expected);
});

// A mark such as sick needs no times and lifts the demand. Taking it back is a reset, which raises
// it again because the source is "NONE".
it.each<[string, Change[], boolean]>([
  ['at first', [], true],
  ['while sick', [sick], false],
  ['sick no longer', [sick, sick], true],
  ['reset', [rostered, setResetShift], true],
  ['as rostered', [rostered], false],
])('a shift without proposed times needs some: %s', (_, changes, expected) => {
  const nothing = { confirmTimeSource: 'NONE', confirmTime24: '', requiresAction: true } as const;
  const shift = changes.reduce((one, change) => change(one), prepared(nothing));
  expect(shift.requiresAction).toBe(expected);
});

it('goes out with no empty times, whatever its record lacks', () => {
  const { shift } = nightShift('1');
  const lacking = wholeShift({ ...shift!, shiftText: null as never });
  // Without rostered times, choosing them does nothing and a reset restores the proposal, so both
  // changes must end alike.
  const [times, changes] = [{ confirmTime24: null as never }, [rostered, setResetShift]];
  for (const change of changes) {
    expect(seen(change(prepared({ shift: lacking }))).slice(1)).toEqual([
      'CLOCKED',
      false,
      ...PROPOSED,
    ]);
    // With the proposed times gone as well, nothing is left to fall back on, and the manager has
    // to act.
    expect(change(prepared({ shift: lacking, ...times })).requiresAction).toBe(true);
  }
});

it('is sent with its times, or with its status alone', () => {
  // Paid breaks come from the record and not from the accepted times, hence the 10 beside the 30
  // that were read.
  const shift = read(prepared({ paidBreaks: 10 }));
  const expected = {
    personId: '31',
    shiftId: '1',
    rosterSectionId: '11',
    jobId: null,
    shiftText: '9:00-17:00',
    breaks: 30,
    paidBreaks: 10,
    sick: false,
    noShow: false,
    cancelled: false,
    rosteredUsed: false,
    clockedUsed: false,
    rulesUsed: false,
    handUsed: true,
    confirmTimesText: '8:55-17:35',
  };
  expect(makePersonShiftResult(shift)).toEqual(expected);
  // A mark clears the source, so handUsed turns false although times had been typed. The proposed
  // times are still sent along in confirmTimesText.
  expect(makePersonShiftResult(noShow(shift))).toEqual({
    ...expected,
    shiftText: '',
    breaks: 0,
    paidBreaks: 0,
    noShow: true,
    handUsed: false,
  });
});
