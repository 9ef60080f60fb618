/*
 * Walks the wizard from its first step to its last under various settings and compares the steps
 * passed with those expected.
 */
import type { CashUpSettings } from './confirmation';
import { FIRST_STEP, stepAfter } from './wizard-steps';

const ALL = [
  'credit',
  'cheque',
  'accounts',
  'payouts',
  'depositIn',
  'depositOut',
  'lodgments',
  'confirmation',
];

it.each<[string, CashUpSettings | null, string[]]>([
  ['no settings are known', null, []],
  ['nothing is said of them', { OSD_SHOW_DEPOSITS_SLIDES: null }, []],
  [
    'deposits are off',
    { OSD_SHOW_DEPOSITS_SLIDES: { value: 'false' } },
    ['depositIn', 'depositOut'],
  ],
  [
    'two steps in a row have anything but "true"',
    { OSD_SHOW_CHEQUE_SLIDE: {}, OSD_SHOW_ACCOUNTS_SLIDE: { value: 'TRUE' } },
    ['cheque', 'accounts'],
  ],
])('passes every step that is on when %s', (_, settings, off) => {
  const passed = [];
  // With no step left, stepAfter gives back the step it was given, which ends the loop. The first
  // step is never pushed, so ALL begins with 'credit'.
  for (let step = FIRST_STEP, next; (next = stepAfter(step, settings)) !== step; step = next) {
    passed.push(next);
  }
  expect(passed).toEqual(ALL.filter((step) => !off.includes(step)));
});
