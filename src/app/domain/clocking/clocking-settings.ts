import { isTrue } from '../../core/database/rows';
import type { CompanySetting } from '../../core/server/company-settings.service';
import type { StoredClockingSettings } from './sql-clock-in.service';

/** How an outlet wants its staff to clock. */
export interface ClockingSettings {
  /** Ask at the clock-in where the person works today. */
  clockingWorkingSection: boolean;
  /** Ask at the clock-in whether the person waives the break. */
  clockingBreakWaive: boolean;
  clockingBreakWaiveText: string;
  /** The account of the tablet frees everybody from the roster. */
  bypassManagerOverride: boolean;
  declareTipsOnClockOut: boolean;
  /** The first clock-in of the day must fit the roster. */
  enforceSchedule: boolean;
  enforceEarlyClockIn: boolean;
  enforceLateClockIn: boolean;
  /** Minutes, as the service sent them. */
  graceClockInPeriod: CompanySetting['value'];
  /** Notices of the clock screen: outside the grace period, and no shift today. */
  showStartTimeEnforce: boolean;
  showNoStartTimeIndicated: boolean;
}

export const BEFORE_THE_FIRST_ANSWER: ClockingSettings = {
  clockingWorkingSection: false,
  clockingBreakWaive: false,
  clockingBreakWaiveText: '',
  bypassManagerOverride: false,
  declareTipsOnClockOut: false,
  enforceSchedule: false,
  enforceEarlyClockIn: false,
  enforceLateClockIn: false,
  graceClockInPeriod: 10,
  showStartTimeEnforce: false,
  showNoStartTimeIndicated: false,
};

type Value = CompanySetting['value'];

/** The company settings, and what each says. */
export const COMPANY_SETTINGS: Record<string, (value: Value) => Partial<ClockingSettings>> = {
  DECLARE_TIPS_AT_CLOCKOUT: (value) => ({ declareTipsOnClockOut: isOn(value) }),
  ENFORCE_ROSTER_CLOCK_IN: (value) => ({ enforceSchedule: isOn(value) }),
  ENFORCE_ROSTER_CLOCK_IN_RULE: (value) => ({
    enforceEarlyClockIn: value === 'EARLY' || value === 'BOTH',
    enforceLateClockIn: value === 'LATE' || value === 'BOTH',
  }),
  ENFORCE_ROSTER_CLOCK_IN_GRACE_PERIOD: (value) => ({ graceClockInPeriod: value }),
  CLOCKING_CONFIRM_WORKING_SECTION: (value) => ({ clockingWorkingSection: isOn(value) }),
  CLOCKING_SHOW_BREAK_WAIVER: (value) => ({ clockingBreakWaive: isOn(value) }),
  CLOCKING_BREAK_WAIVER_TEXT: (value) => ({ clockingBreakWaiveText: String(value ?? '') }),
};

function isOn(value: Value): boolean {
  return value === true || value === 'true';
}

/** Without the notices: those concern whoever stood at the clock when the row was written. */
export function settingsIn(row: StoredClockingSettings): Partial<ClockingSettings> {
  return {
    clockingWorkingSection: isTrue(row.clockingWorkingSection),
    clockingBreakWaive: isTrue(row.clockingBreakWaive),
    clockingBreakWaiveText: row.clockingBreakWaiveText ?? '',
    bypassManagerOverride: isTrue(row.bypassManagerOverride),
    declareTipsOnClockOut: isTrue(row.declareTipsOnClockOut),
    enforceSchedule: isTrue(row.enforceSchedule),
    enforceEarlyClockIn: isTrue(row.enforceEarlyClockIn),
    enforceLateClockIn: isTrue(row.enforceLateClockIn),
    graceClockInPeriod: row.graceClockInPeriod,
  };
}
