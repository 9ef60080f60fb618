/*
 * Checks the heading and the details of clock events, including records that lack most fields.
 */
import type { MatchedClockEvent } from '../../../../common/hrm/end-of-night-records';
import { getClockEventParametersText, getClockEventText } from './clock-event-texts';

const bar = { description: 'Bar' };
const waiter = { description: 'Waiter' };

// A waiver that was not agreed is still reported, as "NO". With neither section, job nor break,
// the details are a single space and not empty brackets.
it.each<[Partial<MatchedClockEvent>, string, string]>([
  [{ eventType: 'CLOCK_IN', section: bar, job: waiter }, 'Clock In', '( Bar - Waiter )'],
  [
    { eventType: 'CLOCK_IN', section: bar, breaksWaiverAgreed: false },
    'Clock In',
    '( Bar - Breaks Waiver Agreed: NO )',
  ],
  [{ eventType: 'CLOCK_OUT_BREAK', breakType: { name: 'Meal' } }, 'Clock Out Break', '( Meal )'],
  [{ eventType: 'CLOCK_OUT', section: null }, 'Clock Out', ' '],
  [{}, 'Unknown', ' '],
])('says what happened at the clock: %o', (event, text, parameters) => {
  expect([getClockEventText(event), getClockEventParametersText(event)]).toEqual([
    text,
    parameters,
  ]);
});
