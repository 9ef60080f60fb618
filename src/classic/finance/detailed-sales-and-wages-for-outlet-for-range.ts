/*
 * Loads the shifts and sales of one outlet for a range of days and works out wages, hours, sales
 * and the ratios between them. loadRangeData notes the request in range and fills the record;
 * departments is computed from that record and attaches to the sections their shifts and
 * employees. Wages and hours add up from section to department to outlet along that tree, while
 * sales are read straight from the record by day. The ratios join both sums for the same day.
 * Without a record the sums run over empty lists.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { LoadedRecord } from '../../app/core/async/loaded-record';
import { totalOf } from '../../app/core/format/amounts';
import { WindowSize } from '../../app/core/frame/window-size';
import { salesFigure, typesOf } from '../../app/domain/sales/figure-types';
import { getPercent, getSPLHByFigures } from '../../app/domain/sales/ratios';
import { forgetWithPerson } from '../../common/http/default-headers';
import { SalesAndWagesService } from '../../common/sales/sales-and-wages.service';
import type { SalesFigures } from '../../common/sales/sales-day-records';
import type { DatedShift, DetailedOutlet } from '../../common/sales/sales-range-records';
import { type ItemsPerPage, itemsPerPageOptions, passesFilter, weeksAfter } from './range-overview';

type Employee = DetailedOutlet['employees'][number];
type Department = DetailedOutlet['departments'][number];

/** A section with the shifts of the range, and who worked them. */
export type StaffedSection = Department['rosterSections'][number] & {
  /**
   * Covers the whole range; methods that take a day filter this list again.
   */
  shifts: DatedShift[];
  /**
   * People without an employee record are missing here, though their shifts are in the list above.
   */
  employees: Employee[];
};

export interface StaffedDepartment extends Department {
  shiftCount: number;
  rosterSections: StaffedSection[];
}

/**
 * Wages of one outlet over a range, by department, section, employee and day. They are the basic costs, whatever the
 * outlet's wage type. A figure without a day is that of the whole range. No screen shows them.
 */
@Injectable({ providedIn: 'root' })
export class DetailedSalesAndWagesForOutletForRange {
  private readonly client = inject(SalesAndWagesService);
  private readonly window = inject(WindowSize);

  readonly detailedSalesAndWagesData = new LoadedRecord<DetailedOutlet>();
  /** What was asked for last. */
  readonly range = signal<{ companyId: string; start: string; end: string } | null>(null);

  readonly view = signal('DEPT_DETAIL');
  readonly companyNameFilter = signal('');
  readonly itemsPerPageOptions = itemsPerPageOptions;
  readonly itemsPerPage = signal<ItemsPerPage>(itemsPerPageOptions[0]);

  readonly smallScreen = computed(() => this.window.width() < 800);
  readonly dateFormat = computed(() => (this.smallScreen() ? 'shortDate' : 'MMM d'));
  /**
   * At a width of 1449 this is 0 and wpDecimalPlaces is 1; from 1450 on both are 2.
   */
  readonly decimalPlaces = computed(() => (this.window.width() < 1450 ? 0 : 2));
  readonly wpDecimalPlaces = computed(() => (this.window.width() < 1450 ? 1 : 2));

  /**
   * Built anew when the record changes, so a section kept from an earlier load still holds the old
   * shifts.
   */
  readonly departments = computed(() =>
    (this.detailedSalesAndWagesData.record()?.departments ?? []).map((department) =>
      this.staffed(department),
    ),
  );
  /** Of the shifts that belong to a section. */
  readonly shiftCount = computed(() => totalOf(this.departments().map((its) => its.shiftCount)));

  constructor() {
    // Record and range go together: a range left behind would let changeWeek load again for the
    // outlet chosen by the person before.
    forgetWithPerson(() => {
      this.detailedSalesAndWagesData.clear();
      this.range.set(null);
    });
  }

  /** False when it could not be loaded and is still wanted. */
  loadRangeData(companyId: string, start: string, end: string): Promise<boolean> {
    // Set before the answer arrives, so that a second change of week counts from here and not from
    // what is loaded.
    this.range.set({ companyId, start, end });
    return this.detailedSalesAndWagesData.load(`${companyId} ${start} ${end}`, () =>
      this.client.getDetailedOutlet(companyId, start, end),
    );
  }

  incrementWeek(): void {
    this.changeWeek(1);
  }

  decrementWeek(): void {
    this.changeWeek(-1);
  }

  /** Moves the range by whole weeks. */
  changeWeek(weekChange: number): void {
    const range = this.range();
    // Nothing has been asked for yet, so there is no outlet and no day to count from.
    if (!range) return;
    // Both ends move alike, which keeps the length of the range: March 6 to 7, 2017 with -1
    // becomes February 27 to 28.
    const [start, end] = [range.start, range.end].map((day) => weeksAfter(day, weekChange));
    void this.loadRangeData(range.companyId, start, end);
  }

  /**
   * Reads the record and not departments, because staffed calls this while departments is being
   * computed; reading it here would be circular.
   */
  getShiftsInSection(sectionId: string, date?: string): DatedShift[] {
    const { dateToShifts = {} } = this.detailedSalesAndWagesData.record() ?? {};
    // A day that the record lacks gives a list holding undefined, which flatMap turns into no
    // shifts. An empty date counts as none and gives the whole range.
    const lists = date ? [dateToShifts[date]] : Object.values(dateToShifts);
    return lists
      .flatMap((shifts) => shifts ?? [])
      .filter((its) => its.rosterSectionId === sectionId);
  }

  /**
   * A missing personId or date leaves that side open; the department sums pass null for the person
   * to take in everyone.
   */
  getShifts(section: StaffedSection, personId?: string | null, date?: string): DatedShift[] {
    // The day is compared with the shift's own shiftDate, while sales are looked up by their key
    // in dateToSales. Both must spell a day alike, or a ratio would join wages and sales of
    // different days.
    return section.shifts.filter(
      (shift) => (!personId || shift.personId === personId) && (!date || shift.shiftDate === date),
    );
  }

  /** Each once; those without a record are left out. */
  getEmployeesInShiftList(shifts: readonly DatedShift[]): Employee[] {
    const { employees = [] } = this.detailedSalesAndWagesData.record() ?? {};
    // A Set keeps the order of first occurrence, so people come in the order of their first shift
    // in the list.
    const ids = new Set(shifts.map(({ personId }) => personId));
    // The empty array vanishes in flatMap: ids 7 and 8 with a record for 7 alone give one
    // employee.
    return [...ids].flatMap((personId) => employees.find(({ id }) => id === personId) ?? []);
  }

  getSalesFigures(dateKey?: string): SalesFigures[] {
    const { dateToSales = {} } = this.detailedSalesAndWagesData.record() ?? {};
    const figures = dateKey ? [dateToSales[dateKey]] : Object.values(dateToSales);
    return figures.flatMap((its) => its ?? []);
  }

  getWagesInSection(section: StaffedSection, personId?: string | null, date?: string): number {
    return totalOf(this.getShifts(section, personId, date).map(({ costBase }) => costBase));
  }

  getDurationInSection(section: StaffedSection, personId?: string | null, date?: string): number {
    const shifts = this.getShifts(section, personId, date);
    return totalOf(shifts.map(({ netDuration }) => netDuration?.decimal));
  }

  getWagesInDepartment({ rosterSections }: StaffedDepartment, date?: string): number {
    return totalOf(rosterSections.map((section) => this.getWagesInSection(section, null, date)));
  }

  getDurationInDepartment({ rosterSections }: StaffedDepartment, date?: string): number {
    return totalOf(rosterSections.map((section) => this.getDurationInSection(section, null, date)));
  }

  /**
   * Adds over the departments, so a shift whose section is in none of them does not count, here or
   * in getDurationTotal.
   */
  getWagesTotal(date?: string): number {
    return totalOf(this.departments().map((its) => this.getWagesInDepartment(its, date)));
  }

  getDurationTotal(date?: string): number {
    return totalOf(this.departments().map((its) => this.getDurationInDepartment(its, date)));
  }

  getSales(dateKey?: string): number {
    // The outlet's default sales type picks the figure: with GROSS, a day of net 1 and gross 3
    // adds 3.
    const { sales } = typesOf(this.detailedSalesAndWagesData.record() ?? {});
    return totalOf(this.getSalesFigures(dateKey).map((figures) => salesFigure(figures, sales)));
  }

  /**
   * Held against the sales of the whole outlet, as the record does not split sales by section.
   */
  getWagePercentInSection(section: StaffedSection, date?: string): number {
    return getPercent(this.getWagesInSection(section, null, date), this.getSales(date));
  }

  getWagePercentInDepartment(department: StaffedDepartment, date?: string): number {
    return getPercent(this.getWagesInDepartment(department, date), this.getSales(date));
  }

  getWagePercentTotal(date?: string): number {
    return getPercent(this.getWagesTotal(date), this.getSales(date));
  }

  /** As `getWagePercentTotal`, but 100 without sales, also when nobody worked. */
  getWagePercent(dateKey?: string): number {
    // Zero sales are caught here because getPercent gives 0 when there are no wages either.
    return this.getSales(dateKey) === 0 ? 100 : this.getWagePercentTotal(dateKey);
  }

  getSPLH(dateKey?: string): number {
    return this.getSPLHFromDayDuration(dateKey, this.getDurationTotal(dateKey));
  }

  /**
   * Takes the hours from the caller, who may have summed them already. Sales of 3 over 8 hours
   * give 0.375.
   */
  getSPLHFromDayDuration(dateKey: string | undefined, hoursWorked: number): number {
    return getSPLHByFigures(this.getSales(dateKey), hoursWorked);
  }

  filterFunction({ company }: { company: { name: string } }): boolean {
    return passesFilter(company.name, this.companyNameFilter());
  }

  /**
   * Copies the department and its sections and adds the new fields to the copies, so the loaded
   * record stays as it came.
   */
  private staffed(department: Department): StaffedDepartment {
    const rosterSections = department.rosterSections.map((section) => {
      const shifts = this.getShiftsInSection(section.id);
      return { ...section, shifts, employees: this.getEmployeesInShiftList(shifts) };
    });
    const shiftCount = totalOf(rosterSections.map(({ shifts }) => shifts.length));
    return { ...department, shiftCount, rosterSections };
  }
}
