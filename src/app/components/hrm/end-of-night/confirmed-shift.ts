import type {
  PersonShiftResult,
  RosterEONShift,
} from '../../../../common/hrm/end-of-night-records';
import type { RosterSection } from '../../../../common/hrm/roster-records';
import { idAs, onlyFields } from '../../../../common/record-json';

/** Whose times a shift can take. */
export type TimeSource = 'ROSTERED' | 'CLOCKED' | 'RULES';
export type ShiftStatus = 'Sick' | 'No Show' | 'Cancelled';

export interface WorkedTimes {
  times: string;
  /** Minutes, or what was typed. */
  breaks: number | string;
  duration: string;
}

/** A shift of the end of night, as its manager is about to confirm it. */
export interface ConfirmedShift {
  readonly personId: string;
  /** As the service sent it. */
  readonly record: RosterEONShift;
  readonly proposal: WorkedTimes;
  readonly sources: Record<TimeSource, WorkedTimes & { canUse: boolean }>;

  /** What the fields show. Another object with every choice and every typed text. */
  readonly confirmed: WorkedTimes;
  /** Null for a shift that was worked. */
  readonly status: ShiftStatus | null;
  readonly source: TimeSource | 'HAND' | null;
  /** The times are framed in red, and nothing can be saved. */
  readonly requiresAction: boolean;
  readonly userConfirmedSection: RosterSection | null;
  /** An earlier end of night has confirmed the shift, and it was opened again. */
  readonly reconfirming: boolean;
}

/** Chooses between the 24-hour and the 12-hour form of a time. */
type TimeChoice = (time24: string, time12: string) => string;

export function initializeShift(
  record: RosterEONShift,
  personId: string,
  allowedSections: readonly RosterSection[],
  choose: TimeChoice,
): ConfirmedShift {
  const { shift } = record;
  const proposal = {
    times: choose(record.confirmTime24, record.confirmTime12),
    breaks: record.confirmTimeAutoBreaks,
    duration: record.confirmTimeDuration?.display ?? '',
  };
  const status = statusOf(record);
  return {
    personId,
    record,
    proposal,
    sources: {
      ROSTERED: {
        times: shift ? choose(shift.shiftText.time24Hr, shift.shiftText.time12Hr) : '',
        breaks: shift?.breaksDuration?.allMinutes ?? 0,
        duration: shift?.netDuration.display ?? '',
        canUse: record.rosteredStatus === 'OK' && !!shift?.shiftText.time24Hr,
      },
      CLOCKED: {
        times: choose(record.clockText24, record.clockText12),
        breaks: record.clockedAutoBreaks,
        duration: record.clockedDuration?.display ?? '',
        canUse: record.clockDataStatus === 'OK' && !!record.clockText24,
      },
      RULES: {
        times: choose(record.rulesApplied24, record.rulesApplied12),
        breaks: record.rulesAppliedAutoBreaks,
        duration: record.rulesAppliedDuration?.display ?? '',
        canUse: record.rulesStatus === 'OK' && !!record.rulesApplied24,
      },
    },
    confirmed: status ? inWords(status) : proposal,
    status,
    source: status ? null : proposedSource(record),
    requiresAction: record.requiresAction || (!status && !proposal.times),
    userConfirmedSection:
      allowedSections.find(({ id }) => id === record.confirmRosterSectionId) ?? null,
    reconfirming: false,
  };
}

/** Marks the shift; the same mark again takes it back. */
export function toggleStatus(shift: ConfirmedShift, status: ShiftStatus): ConfirmedShift {
  if (shift.status === status) return setResetShift(shift);
  return {
    ...shift,
    status,
    source: null,
    requiresAction: false,
    confirmed: inWords(status),
  };
}

/** Back to what the service proposed. Without a proposal, the manager has to say what was worked. */
export function setResetShift(shift: ConfirmedShift): ConfirmedShift {
  return {
    ...shift,
    status: null,
    source: proposedSource(shift.record),
    requiresAction: shift.record.confirmTimeSource === 'NONE' || !shift.proposal.times,
    confirmed: { ...shift.proposal },
  };
}

/** Nothing changes where the source cannot be used, or is in use already. */
export function useSource(shift: ConfirmedShift, source: TimeSource): ConfirmedShift {
  const { canUse, ...confirmed } = shift.sources[source];
  if (!canUse || shift.source === source) return shift;
  const requiresAction = source !== 'ROSTERED' && shift.requiresAction;
  return { ...shift, status: null, source, requiresAction, confirmed };
}

/** What was typed counts only once the service has read it. */
export function typedInto(
  shift: ConfirmedShift,
  field: 'times' | 'breaks',
  text: string,
): ConfirmedShift {
  const isEmptied = field === 'times' && !text;
  return {
    ...shift,
    confirmed: { ...shift.confirmed, [field]: text },
    requiresAction: shift.requiresAction || isEmptied,
  };
}

export function accepted(shift: ConfirmedShift, confirmed: WorkedTimes): ConfirmedShift {
  return { ...shift, source: 'HAND', requiresAction: false, confirmed };
}

export function refused(shift: ConfirmedShift): ConfirmedShift {
  return { ...shift, requiresAction: true };
}

/** An earlier end of night has confirmed the shift: it cannot be changed, and is not saved again. */
export function isLocked({ record, reconfirming }: ConfirmedShift): boolean {
  return record.shift?.eonConfirmed === true && !reconfirming;
}

export function makePersonShiftResult(shift: ConfirmedShift): PersonShiftResult {
  const { record, status, source, confirmed } = shift;
  return {
    ...onlyFields(shift, ['personId']),
    ...(record.shift ? idAs('shiftId', record.shift) : { shiftId: null }),
    ...idAs('rosterSectionId', shift.userConfirmedSection!),
    jobId: null,
    shiftText: status ? '' : confirmed.times,
    breaks: status ? 0 : confirmed.breaks,
    paidBreaks: status ? 0 : record.paidBreaks,
    sick: status === 'Sick',
    noShow: status === 'No Show',
    cancelled: status === 'Cancelled',
    rosteredUsed: source === 'ROSTERED',
    clockedUsed: source === 'CLOCKED',
    rulesUsed: source === 'RULES',
    handUsed: source === 'HAND',
    confirmTimesText: record.confirmTime24,
  };
}

function statusOf({ sick, noShow, cancelled }: RosterEONShift): ShiftStatus | null {
  if (cancelled) return 'Cancelled';
  if (noShow) return 'No Show';
  return sick ? 'Sick' : null;
}

function proposedSource({ confirmTimeSource }: RosterEONShift): TimeSource | null {
  return confirmTimeSource === 'NONE' ? null : confirmTimeSource;
}

function inWords(status: ShiftStatus): WorkedTimes {
  return { times: status, breaks: status, duration: status };
}
