/*
 * Keeps the order of the wizard's steps and finds the next one that the settings leave on.
 */
import { type CashUpSettings, isSwitchedOn } from './confirmation';

interface Step {
  name:
    | 'cash'
    | 'credit'
    | 'cheque'
    | 'accounts'
    | 'payouts'
    | 'depositIn'
    | 'depositOut'
    | 'lodgments'
    | 'confirmation';
  /** Switches it off with any value but "true". */
  setting?: string;
}

/**
 * The array order is the order on screen. Both deposit steps share a setting and so go on or off
 * together.
 */
const STEPS: readonly Step[] = [
  { name: 'cash' },
  { name: 'credit' },
  { name: 'cheque', setting: 'OSD_SHOW_CHEQUE_SLIDE' },
  { name: 'accounts', setting: 'OSD_SHOW_ACCOUNTS_SLIDE' },
  { name: 'payouts' },
  { name: 'depositIn', setting: 'OSD_SHOW_DEPOSITS_SLIDES' },
  { name: 'depositOut', setting: 'OSD_SHOW_DEPOSITS_SLIDES' },
  { name: 'lodgments' },
  { name: 'confirmation' },
];

export type StepName = Step['name'];

export const FIRST_STEP: StepName = 'cash';

/** Steps are on until a setting says otherwise. */
export function stepAfter(name: StepName, settings: CashUpSettings | null): StepName {
  const later = STEPS.slice(STEPS.findIndex((step) => step.name === name) + 1);
  const isOn = ({ setting }: Step) =>
    !setting || !settings?.[setting] || isSwitchedOn(settings, setting);
  // From 'payouts' with deposits off this gives 'lodgments'. From the last step it gives that step
  // itself, which callers can take as the end.
  return later.find(isOn)?.name ?? name;
}
