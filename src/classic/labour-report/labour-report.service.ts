/*
 * Collects an outlet's rosters and turns them into two tables: a tree by department and section,
 * and a flat list of totals. The loading methods fill `firstStageMapping` and `days`,
 * `stageTwoMapping` works out `treeData` and `flatData` from them, and the table methods wrap
 * these with columns and a CSV export. All of it is kept in fields of one shared service, and the
 * mapping and table methods add to what is there, so `resetTables` has to come before each new
 * round.
 */
import { inject, Injectable } from '@angular/core';
import { calendarDay, Clock } from '../../app/core/clock';
import { AppLocale } from '../../app/core/format/app-locale';
import { exact } from '../../app/core/format/amounts';
import { userLocaleDate } from '../../app/core/format/locale-dates';
import { CompanySettings } from '../../app/core/server/company-settings.service';
import { AppTranslateService } from '../../app/core/vocabulary/app-translate.service';
import { localizationTranslate } from '../../app/core/vocabulary/localization-translate.pipe';
import { ApiService } from '../../common/api.service';
import { forgetWithPerson } from '../../common/http/default-headers';
import { type Reply, ServerHttp } from '../../common/http/server-http';
import type { Outlet } from '../../common/outlet';
import { SecurityManagerService } from '../../common/permissions/security-manager.service';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { addRow, departmentRows, emptyRow, placeEmployees } from './labour-figures';
import {
  type CsvRow,
  type DataType,
  DAY_FIELDS,
  type DepartmentTable,
  type FlatRow,
  type LabourDepartment,
  type LabourSwitches,
  type ReportColumn,
  type ReportDay,
  type ReportEmployee,
  type TotalsTable,
  type TreeRow,
} from './labour-records';

/**
 * In the order in which `Date.getDay()` counts, with Sunday at 0; `dayOfWeek` relies on it.
 */
const WEEKDAYS = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];
const SOCIAL_INSURANCE_ROW = 10;

/**
 * What an outlet's staff cost in a week, or how long they worked. In this order: permissions and settings,
 * `loadStructure`, `loadEmployees` for each roster, `resetTables`, `stageTwoMapping`, then the tables. No
 * screen shows them.
 */
@Injectable({ providedIn: 'root' })
export class LabourReportService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly settings = inject(CompanySettings);
  private readonly security = inject(SecurityManagerService);
  private readonly storage = inject(LocalStorageService);
  private readonly translate = inject(AppTranslateService);
  private readonly locale = inject(AppLocale);
  private readonly clock = inject(Clock);

  /** Person and outlet of when the service was made. */
  private own: { personId: string | null; outletId: string } | null = this.readOwn();

  allowedCompanies: Outlet[] = [];
  startOfWeekDay = 'MONDAY';
  selectedDataType: DataType = 'COSTS';
  selectedForView: LabourSwitches = {
    baseCost: true,
    overTimeCost: false,
    doubleTimeCost: false,
    holidayAccrualCost: false,
    socialInsuranceCost: false,
    socialHolidayAccrualInsuranceCost: false,
    bonus: false,
    holidayRequested: false,
    hoursWorked: true,
    breaks: false,
    overTimeHours: false,
    doubleTimeHours: false,
    holidayHoursEarned: false,
    showHourlyCosts: true,
    showSalariedCosts: true,
  };
  canViewHourlyCost = false;
  canViewSalariedCost = false;
  firstStageMapping: LabourDepartment[] = [];
  treeData: TreeRow[] = [];
  /**
   * Calls `flatRows`, which needs `translate`, so it has to stay below that field: fields are set
   * in the order in which they are written.
   */
  flatData: FlatRow[] = this.flatRows();
  /** Those of the first roster that was read, until somebody empties them. */
  days: ReportDay[] = [];
  showBonusColumn = false;
  showHolidayColumn = false;

  constructor() {
    forgetWithPerson(() => {
      // The next person's ids are not stored yet.
      this.own = null;
      this.canViewHourlyCost = this.canViewSalariedCost = false;
      this.allowedCompanies = [];
      this.firstStageMapping = [];
      // `loadEmployees` fills the days only while they are empty, so the old ones have to go.
      this.days = [];
      this.resetTables();
    });
  }

  /**
   * Also picks the kind of report: without the permission it shows durations, for which nobody is
   * passed over. When the request rejects, the earlier values stay.
   */
  async getCanViewHourlyCost(): Promise<boolean> {
    const isAllowed = await this.isAllowed('HRM_VIEW_PAY_RATES');
    this.canViewHourlyCost = isAllowed;
    this.selectedDataType = isAllowed ? 'COSTS' : 'DURATION';
    this.selectedForView.showHourlyCosts = isAllowed;
    return isAllowed;
  }

  async getCanViewSalariedCost(): Promise<boolean> {
    const isAllowed = await this.isAllowed('HRM_CAN_VIEW_SALARIED_COST');
    this.canViewSalariedCost = isAllowed;
    this.selectedForView.showSalariedCosts = isAllowed;
    return isAllowed;
  }

  async getSocialInsuranceName(companyId = this.ids().outletId): Promise<string> {
    const setting = await this.settings.getSettingPromise(companyId, 'PRSI_TAX_NAME');
    const name = String(setting?.value ?? '');
    this.flatData[SOCIAL_INSURANCE_ROW].breakdownType = name;
    return name;
  }

  async getPRSISetting(companyId = this.ids().outletId): Promise<void> {
    const switches = this.selectedForView;
    const read = async (key: string, name: 'holidayAccrualCost' | 'socialInsuranceCost') => {
      const setting = await this.settings.getSettingPromise(companyId, key);
      // Just the text "true" turns a switch on; a missing setting turns it off.
      switches[name] = setting?.value === 'true';
    };
    const reads = [
      read('ROSTER_INCLUDE_HOLIDAY_COST', 'holidayAccrualCost'),
      read('ROSTER_INCLUDE_PRSI', 'socialInsuranceCost'),
    ];
    // When one fails, the other has its new value all the same.
    await Promise.allSettled(reads);
    // Passes a failure on to the caller. The combined switch below is then not worked out and
    // keeps its earlier value.
    await Promise.all(reads);
    switches.socialHolidayAccrualInsuranceCost =
      switches.holidayAccrualCost && switches.socialInsuranceCost;
  }

  async getWeekStartDay(companyId = this.ids().outletId) {
    const setting = await this.settings.getSettingPromise(companyId, 'WEEK_START_DAY');
    const day = setting?.value;
    // Upper case makes "Sunday" match WEEKDAYS. A blank or missing setting leaves the start day as
    // it was.
    if (typeof day === 'string' && day) this.startOfWeekDay = day.toUpperCase();
    return setting;
  }

  async getAllowedCompanies(): Promise<Reply<Outlet[] | null>> {
    const reply = await this.http.get<Outlet[] | null>(
      this.api.getUrl('permission/allowedCompaniesOfType'),
      { params: { typeId: 1, userId: this.ids().personId }, cache: true },
    );
    this.allowedCompanies = reply.data ?? [];
    return reply;
  }

  /**
   * Replaces the structure, and with it everybody who was placed so far, so it has to come before
   * `loadEmployees`.
   */
  async loadStructure(companyId: string): Promise<Reply<LabourDepartment[] | null>> {
    const reply = await this.http.get<LabourDepartment[] | null>(
      this.url('hrm/rosterEditor/departmentSectionMap', companyId),
    );
    this.firstStageMapping = reply.data ?? [];
    return reply;
  }

  loadRosters(outletId: string, rangeStart: unknown, rangeEnd: unknown): Promise<Reply<unknown>> {
    const url = this.url('hrm/roster/reporting', outletId, 'list');
    return this.http.post(url, { rangeStart, rangeEnd });
  }

  /**
   * Meant to be called once for each roster: placing appends, so reading one twice would count its
   * shifts twice.
   */
  async loadEmployees(companyId: string, rosterId: string) {
    const reply = await this.http.get<{
      days?: ReportDay[] | null;
      employees?: ReportEmployee[] | null;
    } | null>(this.url('hrm/roster/reporting', companyId, 'roster', rosterId));
    // Later rosters keep the first one's days, and their shifts on other dates are not placed.
    if (!this.days.length) this.days = reply.data?.days ?? [];
    placeEmployees(this.firstStageMapping, reply.data?.employees ?? [], this.days);
    return reply;
  }

  /** "yyyy-MM-dd" */
  getFirstDayOfWeek(date = new Date(this.clock.now())): string {
    return this.dayOfWeek(date, 0);
  }

  /** "yyyy-MM-dd" */
  getLastDayOfWeek(date = new Date(this.clock.now())): string {
    return this.dayOfWeek(date, 6);
  }

  /** Tables made before show the old figures until they are refreshed. */
  resetTables(): void {
    // A new array, so a department table keeps the rows it has. The rows of `flatData` are zeroed
    // in place instead, so a totals table made earlier holds the zeros at once.
    this.treeData = [];
    for (const row of this.flatData) {
      row.total = 0;
      // The bonus and holiday rows have no day fields; giving them some would turn their blank CSV
      // cells into "0.00".
      for (const field of DAY_FIELDS) if (field in row) row[field] = 0;
    }
  }

  /**
   * Appends departments and adds to `flatData`, so a second call without `resetTables` counts
   * everything twice. The switches come from the caller, but the type and the days are those of
   * the service.
   */
  stageTwoMapping(selectedForView: LabourSwitches): void {
    const { selectedDataType: type, days, flatData } = this;
    const report = { type, switches: selectedForView, days, flatData };
    this.treeData.push(...departmentRows(this.firstStageMapping, report));
  }

  /**
   * Expects `treeData` fresh from `stageTwoMapping`. The Total row is pushed into that same array,
   * so a second call without a reset would add the first Total into a new one.
   */
  loadDepartmentSectionBreakdownTable(): DepartmentTable {
    const columnDefinitions = this.getDsbColumnDefinitions();
    const expandOn = { field: 'name', displayName: 'Area/Staff' } as const;
    this.addTotalRow();
    return {
      treeControl: {},
      expandOn,
      columnDefinitions,
      treeData: this.treeData,
      csvHeader: [expandOn.displayName, ...columnDefinitions.map((column) => column.displayName)],
      columnOrder: ['name', ...DAY_FIELDS, 'bonusCost', 'holidayCost', 'total'],
      downloadDsbCSV: (table) => this.downloadDsbCSV(table),
    };
  }

  /**
   * Swaps only the rows; columns and header stay as they were made. Comes after `resetTables` and
   * `stageTwoMapping`, for the same reason as the first load.
   */
  refreshDepartmentSectionBreakdownTable(table: DepartmentTable): void {
    this.addTotalRow();
    table.treeData = this.treeData;
  }

  loadTotalsCalculationBreakdownTable(): TotalsTable {
    const columnDefinitions = this.getTcbColumnDefinitions();
    // Days are added to the row totals only here, so `stageTwoMapping` has to run first. One pass
    // for each reset: 0.3 on Monday gives a total of 0.3, and a second pass would make it 0.6.
    this.addDaysToTotals();
    return {
      columnDefinitions,
      flatData: this.flatData,
      csvHeader: columnDefinitions.map(({ displayName }) => displayName),
      columnOrder: ['breakdownType', ...DAY_FIELDS, 'total'],
      downloadTcbCSV: (table) => this.downloadTcbCSV(table),
    };
  }

  refreshTotalsCalculationBreakdownTable(table: TotalsTable): void {
    this.addDaysToTotals();
    table.flatData = this.flatData;
  }

  /** Each row before those below it. */
  downloadDsbCSV({ treeData, columnDefinitions }: DepartmentTable): CsvRow[] {
    const withChildren = (row: TreeRow): TreeRow[] => [row, ...row.children.flatMap(withChildren)];
    return treeData.flatMap(withChildren).map((row) => ({
      name: row.name,
      ...Object.fromEntries(
        columnDefinitions.map(({ field }) => [field, cellText(row[field as 'total'])]),
      ),
    }));
  }

  downloadTcbCSV({ flatData }: TotalsTable): CsvRow[] {
    // `flatData` holds durations and costs together. The type selected at the time of the export
    // decides, not the one at the time the table was made.
    return flatData
      .filter(({ type }) => type === this.selectedDataType)
      .map((row) => ({
        breakdownType: row.breakdownType,
        ...Object.fromEntries(
          [...DAY_FIELDS, 'total' as const].map((field) => [field, cellText(row[field])]),
        ),
      }));
  }

  private getDsbColumnDefinitions(): ReportColumn[] {
    const extra = { class: 'a-r lr-border-left-right' };
    const [bonus, holiday] = [this.showBonusColumn, this.showHolidayColumn];
    return [
      ...this.dayColumns(),
      { field: 'bonusCost', displayName: 'Bonus', showColumn: bonus, ...extra },
      { field: 'holidayCost', displayName: this.holidayWord(), showColumn: holiday, ...extra },
      TOTAL_COLUMN,
    ];
  }

  private getTcbColumnDefinitions(): ReportColumn[] {
    const name = { field: 'breakdownType', displayName: 'Breakdown Type', showColumn: true };
    return [name, ...this.dayColumns(), TOTAL_COLUMN];
  }

  /**
   * Only days that were loaded get a column, the first one as `date1`. The day's own fields are
   * spread first, so that `field` and `displayName` win over any of the same name.
   */
  private dayColumns(): ReportColumn[] {
    return this.days.map((day, index) => ({
      ...day,
      field: DAY_FIELDS[index],
      displayName: userLocaleDate(this.locale.getLocale(), day.date, 'ddd L'),
      class: 'a-r',
      showColumn: true,
    }));
  }

  /**
   * Adds up the top rows only, since a department already contains its sections and people.
   */
  private addTotalRow(): void {
    const total = emptyRow('Total');
    for (const row of this.treeData) addRow(total, row);
    this.treeData.push(total);
  }

  private addDaysToTotals(): void {
    for (const row of this.flatData) {
      for (const field of DAY_FIELDS) row.total = exact(row.total + (row[field] ?? 0));
    }
  }

  private dayOfWeek(date: Date, place: number): string {
    const named = WEEKDAYS.indexOf(this.startOfWeekDay);
    // A name that is no weekday, such as "SUN", counts as Monday.
    const start = named < 0 ? WEEKDAYS.indexOf('MONDAY') : named;
    // Adding 7 keeps the remainder from going negative. For Sunday 2020-06-21 and a start on
    // MONDAY, (0 - 1 + 7) % 7 = 6, so the week began on day 21 - 6 = 15.
    const sinceStart = (date.getDay() - start + 7) % 7;
    const day = date.getDate() - sinceStart + place;
    // Days outside the month roll over: 2021-01-01 with a start on SATURDAY gives day 1 - 6 = -5
    // of January, which is 2020-12-26.
    return calendarDay(new Date(date.getFullYear(), date.getMonth(), day));
  }

  /**
   * The order is a contract with labour-figures, which finds rows by their index: durations from
   * 0, costs from 6, the bonus at 11 and the holiday at 12. SOCIAL_INSURANCE_ROW depends on it
   * too, so a row put in between shifts them.
   */
  private flatRows(): FlatRow[] {
    const row = (type: DataType, breakdownType: string): FlatRow => ({
      ...Object.fromEntries(DAY_FIELDS.map((field) => [field, 0])),
      breakdownType,
      type,
      total: 0,
    });
    const holiday = this.holidayWord();
    return [
      row('DURATION', 'Duration Worked'),
      row('DURATION', 'Duration Gross'),
      row('DURATION', 'Duration Breaks'),
      row('DURATION', 'Duration Over Time'),
      row('DURATION', 'Duration Double Time'),
      row('DURATION', `${holiday} Accruals Earned`),
      row('COSTS', 'Over Time Cost'),
      row('COSTS', 'Double Time Cost'),
      row('COSTS', 'Basic Cost'),
      row('COSTS', 'Accruals Earned Cost'),
      row('COSTS', 'Social Insurance Cost'),
      { breakdownType: 'Bonus Cost', type: 'COSTS', total: 0 },
      { breakdownType: `${holiday} Taken Cost`, type: 'COSTS', total: 0 },
    ];
  }

  /**
   * Reads the stored ids again on the first use after a change of person, and then keeps them.
   */
  private ids() {
    return (this.own ??= this.readOwn());
  }

  private readOwn() {
    return {
      personId: this.storage.get('currentPersonId'),
      outletId: this.storage.get('currentCompanyId') ?? '',
    };
  }

  private holidayWord(): string {
    return localizationTranslate(this.translate.translations(), 'HOLIDAY');
  }

  private async isAllowed(action: string): Promise<boolean> {
    return (await this.security.isActionAllowed(action)).data?.success === true;
  }

  /**
   * Encodes the segments but not `path`, so an id with a slash in it stays one segment.
   */
  private url(path: string, ...segments: string[]): string {
    return this.api.getUrl([path, ...segments.map(encodeURIComponent)].join('/'));
  }
}

const TOTAL_COLUMN: ReportColumn = {
  field: 'total',
  displayName: 'Total',
  class: 'a-r',
  showColumn: true,
};

function cellText(figure: number | undefined): string {
  return figure === undefined ? '' : figure.toFixed(2);
}
