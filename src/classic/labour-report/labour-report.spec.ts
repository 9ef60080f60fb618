/*
 * Runs the report service against a fake server with one department, two sections and two people,
 * one paid by the hour and one salaried. Each test starts with the structure and one roster
 * loaded. They check the sums in the tree and in the totals, the order of the CSV rows, whose
 * outlets are asked for, and where a week begins and ends.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../common/api.service';
import { DefaultHeaders } from '../../common/http/default-headers';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { fakePlatform } from '../../testing/fake-platform';
import { FakeServer } from '../../testing/fake-server';
import { LabourReportService } from './labour-report.service';

const [MONDAY, TUESDAY] = ['2027-03-01', '2027-03-02'];
/**
 * Carries only a base cost and net hours; the figures it lacks count as 0.
 */
const shift = (rosterSectionId: number, costBase: number, hours: number) => ({
  rosterSectionId,
  costBase,
  netDuration: { decimal: hours },
});

describe('the labour report', () => {
  let server: FakeServer;
  let report: LabourReportService;

  beforeEach(async () => {
    server = new FakeServer()
      .on('GET hrm/rosterEditor/departmentSectionMap/7', [
        {
          description: 'Kitchen',
          rosterSections: [
            { id: 1, description: 'Grill' },
            { id: 2, description: 'Pastry' },
          ],
        },
      ])
      .on('GET hrm/roster/reporting/7/roster/5', {
        days: [{ date: MONDAY }, { date: TUESDAY }],
        employees: [
          {
            id: 31,
            displayName: 'Ann',
            salaried: false,
            defaultSection: 1,
            bonus: { value: 5 },
            shifts: { [MONDAY]: [shift(1, 0.1, 4), shift(2, 0.2, 2)] },
          },
          {
            id: 32,
            displayName: 'Ben',
            salaried: true,
            defaultSection: 2,
            holidayRequest: { cost: 7 },
            shifts: { [MONDAY]: [shift(1, 50, 8)] },
          },
        ],
      });
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        fakePlatform({ settings: { currentCompanyId: '7', currentPersonId: '31' } }),
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    // Made after the settings are in place, as it reads the stored ids at once.
    report = TestBed.inject(LabourReportService);
    // The structure goes first, because the roster's people are placed into its sections.
    await report.loadStructure('7');
    await report.loadEmployees('7', '5');
  });

  it('counts a bonus in each section, and nothing of who is passed over', () => {
    const switches = { ...report.selectedForView, bonus: true, holidayRequested: true };
    // With salaried costs off, Ben's 50 in Grill is left out, and so is his holiday in that
    // section.
    report.stageTwoMapping({ ...switches, showSalariedCosts: false });
    const [grill, pastry] = report.treeData[0].children;
    // A base cost of 0.1 and the bonus of 5.
    expect(grill.children.map(({ name, total }) => [name, total])).toEqual([['Ann', 5.1]]);
    // Ben has no shift there, and so nobody knows how he is paid.
    expect(pastry.children.map(({ name, total }) => [name, total])).toEqual([
      ['Ann', 5.2],
      ['Ben', 7],
    ]);
    // Ann's bonus counts in both sections, so the total is 0.3 + 10 + 7 = 17.3.
    expect(report.treeData[0]).toMatchObject({ date1: 0.3, bonusCost: 10, total: 17.3 });
    const totals = report.loadTotalsCalculationBreakdownTable();
    // From row 8 on: base cost, accruals, social insurance, bonus and holiday.
    expect(totals.flatData.slice(8).map(({ total }) => total)).toEqual([0.3, 0, 0, 10, 7]);
    expect(totals.downloadTcbCSV(totals).at(-1)).toEqual({
      breakdownType: 'Holiday Taken Cost',
      ...Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((day) => [`date${day}`, ''])),
      total: '7.00',
    });
  });

  it('shows durations to who may not see pay rates, and lists each row before those below it', async () => {
    server.on('GET security/isAllowed', { success: false });
    // The refusal switches the report to durations, so Ben's hours count although he is salaried.
    expect(await report.getCanViewHourlyCost()).toBe(false);
    report.stageTwoMapping(report.selectedForView);
    const table = report.loadDepartmentSectionBreakdownTable();
    expect(table.downloadDsbCSV(table).map(({ name, total }) => `${name} ${total}`)).toEqual([
      'Kitchen 14.00',
      'Grill 12.00',
      'Ann 4.00',
      'Ben 8.00',
      'Pastry 2.00',
      'Ann 2.00',
      'Ben 0.00',
      'Total 14.00',
    ]);
    // Without the reset, the old departments and the first Total would be added up again, and the
    // new Total would not be 14.
    report.resetTables();
    report.stageTwoMapping(report.selectedForView);
    report.refreshDepartmentSectionBreakdownTable(table);
    expect(table.treeData.at(-1)).toMatchObject({ name: 'Total', total: 14 });
  });

  it('asks for the outlets of who has signed in since', async () => {
    server.on('GET permission/allowedCompaniesOfType', []);
    // In the order of a sign-in.
    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'ben');
    // Stored only after the service has forgotten the last person; the request carries 32 because
    // the ids are read again when they are next needed.
    TestBed.inject(LocalStorageService).set('currentPersonId', '32');
    await report.getAllowedCompanies();
    expect(server.requests.at(-1)!.query).toEqual({ typeId: '1', userId: '32' });
  });

  // The cases are a date in the middle of its week, the last day of a week, a week that spans the
  // new year, and a start day that is no weekday's name.
  it.each([
    ['SUNDAY', [2020, 6, 24], '2020-06-21', '2020-06-27'],
    ['MONDAY', [2020, 6, 21], '2020-06-15', '2020-06-21'],
    ['SATURDAY', [2021, 1, 1], '2020-12-26', '2021-01-01'],
    ['SUN', [2020, 6, 21], '2020-06-15', '2020-06-21'],
  ])('a week that starts on %s has the day %s', (start, [year, month, day], first, last) => {
    report.startOfWeekDay = start;
    // The Date constructor counts months from 0, hence the minus 1.
    const date = new Date(year, month - 1, day);
    expect([report.getFirstDayOfWeek(date), report.getLastDayOfWeek(date)]).toEqual([first, last]);
  });
});
