/*
 * Builds lookup tables over a roster so that screens can ask for shifts, people and sections
 * without searching. The tables of departments and sections are filled once by the constructor;
 * those of people and shifts are replaced together by each call of parseShiftData and are empty
 * before the first. Lookups of something unknown give undefined, apart from the colours, which
 * have a default. The shifts in the tables are the very objects that were passed in, so a change
 * made through one lookup shows in the others.
 */
import { momentFormat } from '../../app/core/format/locale-dates';
import type {
  ByDay,
  Department,
  OpenShift,
  Roster,
  RosterSection,
  Shift,
} from '../../common/hrm/roster-records';

/** Somebody of the roster week. */
export interface Person {
  personId: string;
  displayName: string;
  avatarURL?: string | null;
}

/**
 * Colour of a section that is unknown or has none of its own, and the lower end of the default
 * gradient.
 */
const GREEN = '#51a351';

/**
 * One week of an outlet's roster, to be looked up by person, section, day and id. It holds the service's own records: a
 * note that one screen changes is seen by the others.
 */
export class Schedule {
  /** The service has been sent a change since. */
  isOutdated = false;

  private readonly departmentsById = new Map<string, Department>();
  private readonly sections = new Map<string, RosterSection>();
  private readonly departmentsBySection = new Map<string, Department>();

  private people = new Map<string, Person>();
  /**
   * Holds each employee's own record of days, keyed by date.
   */
  private shiftsByPerson = new Map<string, ByDay<Shift[]>>();
  /**
   * Keyed by section and date together, in the form that sectionDay makes.
   */
  private shiftsBySection = new Map<string, Shift[]>();
  private shifts = new Map<string, Shift>();
  private openShiftsByDate = new Map<string, OpenShift[]>();
  // An open shift can have the id of an assigned one.
  private openShifts = new Map<string, OpenShift>();

  /**
   * The departments cannot be exchanged later, so another set of them needs another schedule.
   */
  constructor(readonly departments: readonly Department[]) {
    for (const department of departments) {
      this.departmentsById.set(department.id, department);
      for (const section of department.rosterSections) {
        this.sections.set(section.id, section);
        this.departmentsBySection.set(section.id, department);
      }
    }
  }

  /** Takes the place of the week before. */
  parseShiftData({ employees, openShifts }: Roster): void {
    // Both the table by section and the one by id are built from this flat list, so they share
    // their objects with the table by person.
    const shifts = employees.flatMap((employee) => listed(employee.shifts));
    const open = listed(openShifts);
    // A Map keeps the order of insertion, so the staff are later listed in the order of the
    // roster. A missing name becomes an empty one, which keeps displayName a string for everybody
    // found.
    this.people = new Map(
      employees.map(({ id, displayName, avatarURL }) => [
        id,
        { personId: id, displayName: displayName ?? '', avatarURL },
      ]),
    );
    this.shiftsByPerson = new Map(employees.map((employee) => [employee.id, employee.shifts]));
    this.shiftsBySection = grouped(shifts, ({ rosterSectionId, shiftDate }) =>
      sectionDay(rosterSectionId, shiftDate),
    );
    // Should an id occur twice, the later shift wins here, while the grouped table keeps both.
    this.shifts = new Map(shifts.map((shift) => [shift.id, shift]));
    this.openShiftsByDate = grouped(open, ({ shiftDate }) => shiftDate);
    this.openShifts = new Map(open.map((shift) => [shift.id, shift]));
  }

  getShiftsForRosterSection(rosterSectionId: string, date: string): Shift[] | undefined {
    // The key does not pass through the table of sections, so shifts of a section that the outlet
    // has dropped can still be found.
    return this.shiftsBySection.get(sectionDay(rosterSectionId, date));
  }

  getOpenShiftsForDate(date: string): OpenShift[] | undefined {
    return this.openShiftsByDate.get(date);
  }

  getShifts(personId: string, date: string): Shift[] | undefined {
    // Turns a day stored as null into undefined, so callers have one kind of absence to handle.
    return this.shiftsByPerson.get(personId)?.[date] ?? undefined;
  }

  getShiftById(id: string): Shift | undefined {
    return this.shifts.get(id);
  }

  getOpenShiftById(id: string): OpenShift | undefined {
    return this.openShifts.get(id);
  }

  getDisplayName(personId: string): string | undefined {
    return this.people.get(personId)?.displayName;
  }

  getAvatarURL(personId: string): string | null | undefined {
    return this.people.get(personId)?.avatarURL;
  }

  getAllStaff(): Person[] {
    return [...this.people.values()];
  }

  getStaffDisplayNames(): string[] {
    return this.getAllStaff().map(({ displayName }) => displayName);
  }

  getRosterSection(rosterSectionId: string): RosterSection | undefined {
    return this.sections.get(rosterSectionId);
  }

  getRosterSectionNames(): string[] {
    return this.departments.flatMap(({ rosterSections }) =>
      rosterSections.map(({ description }) => description),
    );
  }

  getDepartment(departmentId: string): Department | undefined {
    return this.departmentsById.get(departmentId);
  }

  getDepartmentByRosterSectionId(rosterSectionId: string): Department | undefined {
    return this.departmentsBySection.get(rosterSectionId);
  }

  getDayShortName(date: string): string {
    return momentFormat(date, 'ddd');
  }

  getDayOfMonth(date: string): number {
    // The format 'D' has no leading zero: '2019-08-05' gives '5' and then the number 5.
    return Number(momentFormat(date, 'D'));
  }

  getMonthShort(date: string): string {
    return momentFormat(date, 'MMM').toUpperCase();
  }

  getShiftBackgroundColor(rosterSectionId: string): string {
    return this.sections.get(rosterSectionId)?.displayColor ?? GREEN;
  }

  getShiftBackgroundGradient(rosterSectionId: string): string {
    const colour = this.sections.get(rosterSectionId)?.displayColor;
    // A section shown in red runs from 85 percent red mixed with white at the top to plain red at
    // the bottom. Without a colour, a fixed pair of greens is used.
    const [top, bottom] = colour
      ? [`color-mix(in srgb, ${colour} 85%, white)`, colour]
      : ['#62c462', GREEN];
    return `linear-gradient(to bottom, ${top}, ${bottom})`;
  }

  getShiftBorderColor(): string {
    return 'rgba(0, 0, 0, 0.1)';
  }
}

/**
 * Joins the lists of all days into one, passing over days that have no list.
 */
function listed<T>(days: ByDay<T[]>): T[] {
  return Object.values(days).flatMap((ofDay) => ofDay ?? []);
}

/**
 * The space keeps the two parts apart: section '11' on 2019-08-05 becomes '11 2019-08-05'. Storing
 * and looking up both have to use this function, or the keys would not meet.
 */
function sectionDay(rosterSectionId: string, date: string): string {
  return `${rosterSectionId} ${date}`;
}

/**
 * Items keep their order within a group. A key that no item has gets no entry, which is why the
 * lookups by section and by date give undefined for an empty day.
 */
function grouped<T>(items: readonly T[], keyOf: (item: T) => string): Map<string, T[]> {
  const groups = new Map<string, T[]>();
  for (const item of items) {
    const group = groups.get(keyOf(item));
    if (group) group.push(item);
    else groups.set(keyOf(item), [item]);
  }
  return groups;
}
