import type { Roster, RosterEmployee, Shift } from '../../../common/hrm/roster-records';

/** A shift with the name of its person. */
export type NamedShift = Shift & Pick<RosterEmployee, 'displayName'>;

/** Only these are listed and counted in the views of a day. */
export function isVisible({ hiddenShift, wasCancelled }: Shift): boolean {
  return !hiddenShift && !wasCancelled;
}

/** Staff have not been told of the shift as it is now. */
export function isUnpublished({ publishTime }: Roster, { lastModified }: Shift): boolean {
  return publishTime == null || publishTime < lastModified;
}

/** Every shift of the week, in the roster's order. */
export function shiftsOf(roster: Roster): NamedShift[] {
  return roster.employees.flatMap(({ displayName, shifts }) =>
    Object.values(shifts).flatMap((ofDay) =>
      (ofDay ?? []).map((shift) => ({ ...shift, displayName })),
    ),
  );
}

/** The changed shifts that a publication tells staff about; cancelled ones are among them. */
export function unpublishedShifts(roster: Roster): NamedShift[] {
  return shiftsOf(roster).filter(
    (shift) =>
      isUnpublished(roster, shift) && !shift.hiddenShift && shift.netDuration.allMinutes !== 0,
  );
}

/** The deletions that a publication tells staff about. Nobody knew of the shifts before the first one. */
export function unpublishedDeletions(roster: Roster): number {
  return roster.publishTime == null ? 0 : (roster.unpublishedDeletedShiftsCount ?? 0);
}
