/*
 * Turns rosters into the figures of the labour report. `placeEmployees` first writes people and
 * their shifts into the sections it is given; `departmentRows` then builds a tree of department,
 * section and employee rows from them. While it builds, it also adds the counted shifts to
 * `flatData`, which belongs to the caller. Both work on their arguments in place, so a repeated
 * call adds the same shifts again.
 */
import { exact } from '../../app/core/format/amounts';
import {
  type DataType,
  DAY_FIELDS,
  type FlatRow,
  type LabourDepartment,
  type LabourShift,
  type LabourSwitches,
  type ReportDay,
  type ReportEmployee,
  type SectionEntry,
  type TreeRow,
} from './labour-records';

type Figure = (shift: LabourShift) => number | null | undefined;

/** What of a shift adds up to the figure of a report, each under its switch. */
const SELECTED: Record<DataType, [keyof LabourSwitches, Figure][]> = {
  COSTS: [
    ['baseCost', (shift) => shift.costBase],
    ['overTimeCost', (shift) => shift.costOT],
    ['doubleTimeCost', (shift) => shift.costDT],
    ['holidayAccrualCost', (shift) => shift.costHolidayAccrual],
    ['socialInsuranceCost', (shift) => shift.costNationalInsurance],
    ['socialHolidayAccrualInsuranceCost', (shift) => shift.costHolidayAccrualNationalInsurance],
  ],
  DURATION: [
    ['hoursWorked', (shift) => shift.netDuration?.decimal],
    ['breaks', (shift) => shift.breaksDuration?.decimal],
    ['overTimeHours', (shift) => shift.otDuration?.decimal],
    ['doubleTimeHours', (shift) => shift.dtDuration?.decimal],
    ['holidayHoursEarned', (shift) => shift.holidayAccrualsHoursEarned],
  ],
};

/** The rows of the totals that a shift counts in, from the first one of its kind on. */
const FLAT: Record<DataType, { first: number; figures: Figure[] }> = {
  DURATION: {
    first: 0,
    figures: [
      (shift) => shift.netDuration?.decimal,
      (shift) => shift.grossDuration?.decimal,
      (shift) => shift.breaksDuration?.decimal,
      (shift) => shift.otDuration?.decimal,
      (shift) => shift.dtDuration?.decimal,
      (shift) => shift.holidayAccrualsHoursEarned,
    ],
  },
  COSTS: {
    first: 6,
    figures: [
      (shift) => shift.costOT,
      (shift) => shift.costDT,
      (shift) => shift.costBase,
      (shift) => shift.costHolidayAccrual,
      (shift) => shift.costNationalInsurance,
    ],
  },
};
/**
 * Places in `flatData`, after the five cost rows that start at 6 (6 + 5 = 11). These and `first`
 * in FLAT must follow the order in which the caller lists its rows.
 */
const BONUS_ROW = 11;
const HOLIDAY_ROW = 12;

export const SUMS = [...DAY_FIELDS, 'bonusCost', 'holidayCost', 'total'] as const;

export function emptyRow(name: string): TreeRow {
  const figures = Object.fromEntries(SUMS.map((field) => [field, 0]));
  return { ...(figures as Record<(typeof SUMS)[number], number>), name, children: [] };
}

/**
 * `exact` keeps float noise out of the sums: 0.1 and 0.2 give 0.3, not 0.30000000000000004.
 */
export function addRow(to: TreeRow, row: TreeRow): void {
  for (const field of SUMS) to[field] = exact(to[field] + row[field]);
}

/** Where somebody worked, they are placed with their shifts; with a bonus or a holiday, in their own section too. */
export function placeEmployees(
  departments: readonly LabourDepartment[],
  employees: readonly ReportEmployee[],
  days: readonly ReportDay[],
): void {
  const sections = departments.flatMap(({ rosterSections }) => rosterSections);
  for (const { id, displayName: name, bonus, holidayRequest, ...employee } of employees) {
    // Finds or makes the person's entry in the section with this id; an id that matches no section
    // gives an empty list, and nothing is placed. The id is made a string because `defaultSection`
    // can be a number.
    const entriesIn = (sectionId: unknown, more: { salaried?: boolean }) =>
      sections
        .filter((section) => section.id === String(sectionId))
        .map((section) => {
          const entries = (section.employees ??= {});
          // An entry that exists is kept, so a second roster adds its shifts to it instead of
          // replacing it.
          return (entries[id] ??= { name, id, shifts: {}, bonus, holidayRequest, ...more });
        });
    for (const { date } of days) {
      const shifts = employee.shifts?.[date] ?? [];
      for (const shift of shifts) {
        const { salaried } = employee;
        for (const entry of entriesIn(shift.rosterSectionId, { salaried })) {
          (entry.shifts[date] ??= []).push(shift);
        }
      }
      // A day without shifts puts a bonus or a holiday into the default section. With shifts on
      // Monday only, Tuesday does this, even for somebody who works in another section.
      if (shifts.length || !(bonus || holidayRequest)) continue;
      for (const entry of entriesIn(employee.defaultSection, {})) {
        Object.assign(entry, { bonus, holidayRequest });
      }
    }
  }
}

/** Adds up departments, sections and employees. What a shift counts in the totals goes into `flatData`. */
export function departmentRows(
  departments: readonly LabourDepartment[],
  report: {
    type: DataType;
    switches: LabourSwitches;
    days: readonly ReportDay[];
    flatData: readonly FlatRow[];
  },
): TreeRow[] {
  return departments.map(({ description, rosterSections }) => {
    const department = emptyRow(description);
    for (const { description: name, employees = {} } of rosterSections) {
      const section = emptyRow(name);
      // Ids such as "31" come out in ascending order, whatever the order in which people were
      // placed.
      for (const entry of Object.values(employees)) {
        if (isPassedOver(entry, report)) continue;
        const row = employeeRow(entry, report);
        section.children.push(row);
        addRow(section, row);
      }
      department.children.push(section);
      addRow(department, section);
    }
    return department;
  });
}

type Report = Parameters<typeof departmentRows>[1];

/**
 * Only cost reports leave people out. With hourly costs on and salaried ones off, a `salaried` of
 * true is left out; the other way round, false is. An unknown one equals neither, so it stays
 * unless both switches are off.
 */
function isPassedOver({ salaried }: SectionEntry, { type, switches }: Report): boolean {
  const { showHourlyCosts, showSalariedCosts } = switches;
  if (type !== 'COSTS' || (showHourlyCosts && showSalariedCosts)) return false;
  if (!showHourlyCosts && !showSalariedCosts) return true;
  return salaried === showHourlyCosts;
}

/**
 * Gives one person's row and raises `flatData` on the way. Needs at most seven days, one for each
 * of DAY_FIELDS.
 */
function employeeRow(entry: SectionEntry, { type, switches, days, flatData }: Report): TreeRow {
  const row = emptyRow(entry.name);
  const bonus = entry.bonus?.value ?? 0;
  const holiday = entry.holidayRequest?.cost ?? 0;
  if (type === 'COSTS' && switches.bonus) row.bonusCost = bonus;
  if (type === 'COSTS' && switches.holidayRequested) row.holidayCost = holiday;
  row.total = exact(row.bonusCost + row.holidayCost);

  for (const [index, { date }] of days.entries()) {
    const field = DAY_FIELDS[index];
    for (const shift of entry.shifts[date] ?? []) {
      row[field] = exact(row[field] + selectedFigure(shift, type, switches));
      // The switches do not matter here: the totals take each figure of the report's type. For
      // COSTS, `costBase` has place 2 and so goes to row 6 + 2 = 8.
      const { first, figures } = FLAT[type];
      for (const [place, figure] of figures.entries()) {
        const flat = flatData[first + place];
        flat[field] = exact((flat[field] ?? 0) + (figure(shift) ?? 0));
      }
    }
    row.total = exact(row.total + row[field]);
  }
  // Added whatever the type and the switches are, once for each section entry of the person that
  // is not passed over.
  flatData[BONUS_ROW].total = exact(flatData[BONUS_ROW].total + bonus);
  flatData[HOLIDAY_ROW].total = exact(flatData[HOLIDAY_ROW].total + holiday);
  return row;
}

function selectedFigure(shift: LabourShift, type: DataType, switches: LabourSwitches): number {
  return SELECTED[type].reduce(
    (sum, [name, figure]) => (switches[name] ? exact(sum + (figure(shift) ?? 0)) : sum),
    0,
  );
}
