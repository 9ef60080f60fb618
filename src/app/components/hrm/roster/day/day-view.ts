import type { DescribedRecord } from '../../../../../common/described-record';
import type {
  Department,
  OpenShift,
  Roster,
  RosterAbsence,
  RosterEmployee,
  Shift,
} from '../../../../../common/hrm/roster-records';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { isUnpublished, isVisible, type NamedShift } from '../../roster-rules';

export interface ShiftRow {
  shift: Shift;
  employee: RosterEmployee;
  isUnpublished: boolean;
}

export interface ShiftCounts {
  open: number;
  unpublished: number;
  published: number;
}

/** The shifts of a day in one roster section, or with one job. */
export interface ShiftGroup {
  id: string;
  description: string;
  openShifts: OpenShift[];
  shifts: ShiftRow[];
  counts: ShiftCounts;
}

export interface DepartmentGroup {
  id: string;
  description: string;
  /** Those with shifts on the day. */
  sections: ShiftGroup[];
  counts: ShiftCounts;
}

/** In the order of their names. A department without sections has no place in the roster. */
export function departmentGroups(
  roster: Roster,
  departments: readonly Department[],
  date: string,
): DepartmentGroup[] {
  return departments
    .filter(({ rosterSections }) => rosterSections.length)
    .map(({ id, description, rosterSections }) => {
      const sections = shiftGroups(
        roster,
        rosterSections,
        date,
        ({ rosterSectionId }) => rosterSectionId,
      );
      return { id, description, sections, counts: sumOf(sections.map(({ counts }) => counts)) };
    })
    .toSorted(inOrderOf(({ description }) => description));
}

export function jobGroups(
  roster: Roster,
  jobs: readonly DescribedRecord[],
  date: string,
): ShiftGroup[] {
  return shiftGroups(roster, jobs, date, ({ jobId }) => jobId);
}

/** The shifts of the day that the service warns about, in the order of the departments. */
export function warningsOf(
  roster: Roster,
  departments: readonly Department[],
  date: string,
): NamedShift[] {
  const rows = visibleRows(roster, date);
  return departments
    .flatMap(({ rosterSections }) => rosterSections)
    .flatMap(({ id }) => rows.filter(({ shift }) => shift.rosterSectionId === id))
    .filter(({ shift }) => shift.warnings?.length)
    .map(({ shift, employee }) => ({ ...shift, displayName: employee.displayName }));
}

/** Each approved absence once, though the roster may list it for several people. */
export function absencesOf(
  { employees }: Roster,
  date: string,
): (RosterAbsence & Pick<RosterEmployee, 'displayName'>)[] {
  const absences = employees.flatMap((employee) => {
    const absence = employee.absences[date];
    return absence ? [{ ...absence, displayName: employee.displayName }] : [];
  });
  return absences.filter(({ id }, i) => absences.findIndex((other) => other.id === id) === i);
}

function shiftGroups(
  roster: Roster,
  owners: readonly { id: string; description: string }[],
  date: string,
  ownerOf: (shift: Shift | OpenShift) => string | null,
): ShiftGroup[] {
  const rows = visibleRows(roster, date);
  return owners
    .map(({ id, description }) => {
      const openShifts = (roster.openShifts[date] ?? []).filter((shift) => ownerOf(shift) === id);
      const shifts = rows.filter(({ shift }) => ownerOf(shift) === id);
      const unpublished = shifts.filter((row) => row.isUnpublished).length;
      const published = shifts.length - unpublished;
      const counts = { open: openShifts.length, unpublished, published };
      return { id, description, openShifts, shifts, counts };
    })
    .filter(({ openShifts, shifts }) => openShifts.length || shifts.length)
    .toSorted(inOrderOf(({ description }) => description));
}

/** By person, in the roster's order; of one person the latest shift first. */
function visibleRows(roster: Roster, date: string): ShiftRow[] {
  return roster.employees.flatMap((employee) =>
    (employee.shifts[date] ?? [])
      .filter(isVisible)
      .toSorted(
        (a, b) =>
          minutes(b.startTime) - minutes(a.startTime) || minutes(b.endTime) - minutes(a.endTime),
      )
      .map((shift) => ({ shift, employee, isUnpublished: isUnpublished(roster, shift) })),
  );
}

function minutes({ hour24, minute }: Shift['startTime']): number {
  return (hour24 ?? 0) * 60 + (minute ?? 0);
}

function sumOf(counts: readonly ShiftCounts[]): ShiftCounts {
  return counts.reduce(
    (sum, { open, unpublished, published }) => ({
      open: sum.open + open,
      unpublished: sum.unpublished + unpublished,
      published: sum.published + published,
    }),
    { open: 0, unpublished: 0, published: 0 },
  );
}
