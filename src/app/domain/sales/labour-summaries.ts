import type { Department, RosterSection } from '../../../common/hrm/roster-records';
import type { DayPart, WorkedShift } from '../../../common/sales/sales-day-records';
import { totalOf } from '../../core/format/amounts';
import type { DayFigures } from './day-figures';

export interface DayPartSummary {
  /** None for a part that the day does not name. */
  dayPart: DayPart | undefined;
  shiftCount: number;
  cost: number;
  /** In decimal hours. */
  duration: number;
  sales: number;
  transactionCount: number;
}

/** In the order in which the hours come to them. Hours outside every part are in none, or in one with the id 0. */
export function dayPartSummaries(figures: DayFigures): DayPartSummary[] {
  const ids = new Set(figures.hours.map(({ dayPartId }) => dayPartId ?? '0'));
  ids.delete('0');
  return [...ids].map((id) => {
    const hours = figures.hours.filter(({ dayPartId }) => dayPartId === id);
    return {
      dayPart: figures.day.dayParts?.find((part) => part.id === id),
      shiftCount: totalOf(hours.map(({ shiftCount }) => shiftCount)),
      cost: totalOf(hours.map((hour) => figures.getWages(hour))),
      duration: totalOf(hours.map(({ durationWorked }) => durationWorked)),
      sales: totalOf(hours.map((hour) => figures.getSales(hour.sales))),
      transactionCount: totalOf(hours.map(({ transactionCount }) => transactionCount)),
    };
  });
}

/** What a group of shifts comes to. Hidden ones cost and last, but are not counted. */
export interface LabourSummary {
  shiftCount: number;
  cost: number;
  /** In decimal hours. */
  duration: number;
  earliestShift: WorkedShift;
  latestShift: WorkedShift;
}

export interface SectionLabour extends RosterSection {
  /** None without a shift. */
  summary?: LabourSummary;
}

export interface DepartmentLabour extends Department {
  summary?: LabourSummary;
  rosterSections: SectionLabour[];
}

export function departmentSummaries(
  figures: DayFigures,
  departments: readonly Department[],
): DepartmentLabour[] {
  const { shifts } = figures;
  if (shifts.some(({ rosterSectionId }) => !departmentOf(departments, rosterSectionId))) {
    console.warn('Shift section not found!! Not adding to section summary');
  }
  const summaryIn = (sectionIds: string[]) =>
    summaryOf(
      figures,
      shifts.filter(({ rosterSectionId }) => sectionIds.includes(rosterSectionId ?? '')),
    );
  return departments.map((department) => {
    // The shifts of a section that two departments have count for the first one.
    const own = department.rosterSections
      .map(({ id }) => id)
      .filter((id) => departmentOf(departments, id) === department);
    return {
      ...department,
      summary: summaryIn(own),
      rosterSections: department.rosterSections.map((section) => ({
        ...section,
        summary: summaryIn(own.filter((id) => id === section.id)),
      })),
    };
  });
}

/** In the order in which the shifts come to them. */
export function sectionSummaries(
  figures: DayFigures,
  sections: readonly RosterSection[],
): (LabourSummary & { sectionId: string; description?: string })[] {
  const ids = new Set(figures.shifts.map(({ rosterSectionId }) => rosterSectionId ?? ''));
  return [...ids].map((sectionId) => {
    const shifts = figures.shifts.filter((shift) => (shift.rosterSectionId ?? '') === sectionId);
    const description = sections.find(({ id }) => id === sectionId)?.description;
    return { sectionId, description, ...summaryOf(figures, shifts)! };
  });
}

function departmentOf(
  departments: readonly Department[],
  sectionId: string | null | undefined,
): Department | undefined {
  return departments.find(({ rosterSections }) =>
    rosterSections.some(({ id }) => id === sectionId),
  );
}

function summaryOf(figures: DayFigures, shifts: readonly WorkedShift[]): LabourSummary | undefined {
  if (!shifts.length) return undefined;
  const start = ({ startTime }: WorkedShift) => startTime?.orderableTime ?? Infinity;
  const end = ({ endTime }: WorkedShift) => endTime?.orderableTime ?? -Infinity;
  return {
    shiftCount: shifts.filter(({ hiddenShift }) => !hiddenShift).length,
    cost: totalOf(shifts.map((shift) => figures.getShiftCost(shift))),
    duration: totalOf(shifts.map(({ netDuration }) => netDuration?.decimal)),
    earliestShift: shifts.reduce((first, shift) => (start(shift) < start(first) ? shift : first)),
    latestShift: shifts.reduce((last, shift) => (end(shift) > end(last) ? shift : last)),
  };
}
