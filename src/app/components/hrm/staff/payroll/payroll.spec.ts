/*
 * Tests the payroll screen and the one that adds a rate, both against a fake server. The list of
 * rates is shared between the tests' setup and the server's answers, so a rate pushed into it
 * shows up in the next read. That is how a post can be stored although its answer gets lost.
 */
import { TestBed } from '@angular/core/testing';
import type { PersonRecord } from '../../../../../common/employees/employee-records';
import { parseRecords } from '../../../../../common/record-json';
import { textOf } from '../../../../../testing/editor-test';
import { status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { Clock } from '../../../../core/clock';
import { PersonHandOver } from '../person-record/person-hand-over';
import { AddPayRateCtrl } from './add-pay-rate.ctrl';
import { StaffPayrollCtrl } from './staff-payroll.ctrl';

const RATES = 'GET hrm/payRate/person/3';
const ADD = 'POST hrm/payRate';
/**
 * Parsed like an answer of the server: the id reads as "3" in the app but is sent as the number 3.
 */
const ines = parseRecords<PersonRecord>('{"id":3,"firstName":"Ines","lastName":"Duarte"}');
const bar = { id: 12, description: 'Bar' };

describe('pay rates', () => {
  let screen: StaffScreen;
  let rates: object[];
  const rows = () =>
    [...screen.page.querySelectorAll('tbody tr')].map((row) =>
      [...row.querySelectorAll('td')].map(textOf).join(' '),
    );
  const choose = (value: string) =>
    screen.page
      .querySelector('ion-select')!
      .dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));

  beforeEach(() => {
    screen = new StaffScreen();
    // Section 99 belongs to no department, so its row has to show the id instead of a name.
    rates = [
      { rosterSectionId: 12, rate: 12.5, effectiveDate: [2026, 3, 5] },
      { rosterSectionId: 99, rate: 13, effectiveDate: [2026, 12, 31] },
    ];
    // Both departments have section 12 under different names, which tells the first description
    // from the last.
    screen.server
      .on(RATES, () => rates)
      .on('GET hrm/rosterEditor/departmentSectionMap/7', [
        { id: 1, rosterSections: [bar, { id: 13, description: 'Attic' }] },
        { id: 2, rosterSections: [{ ...bar, description: 'Long Bar' }] },
      ]);
  });

  it('name a section as it is described last, and are chosen as it is first', async () => {
    await screen.open(StaffPayrollCtrl, ines);
    expect(rows()).toEqual(['Long Bar 12.5 03/05/2026', '99 13 12/31/2026']);
    await screen.open(AddPayRateCtrl, ines);
    const options = [...screen.page.querySelectorAll('ion-select-option')].map(textOf);
    // The shared section is offered once, and the choices are sorted by description, not in the
    // order of the answer.
    expect(options).toEqual(['Attic', 'Bar']);
  });

  // A refusal hides the rates and the button for adding one. Any other failure is reported, and
  // adding stays possible.
  it.each([
    [403, ['Not Permitted'], false],
    [500, [], true],
  ])('that are refused with %d show %j', async (code, shown, isOffered) => {
    screen.server.on(RATES, status(code));
    await screen.open(StaffPayrollCtrl, ines);
    expect(rows()).toEqual(shown);
    expect(screen.text.includes('The pay rates could not be loaded')).toBe(isOffered);
    expect(screen.text.includes('Add Pay Rate')).toBe(isOffered);
  });

  it('are added with the staff number that was typed before', async () => {
    await screen.open(StaffPayrollCtrl, ines);
    await screen.type('Staff Number', 'S-7');
    await screen.tap('Add Pay Rate');
    expect(screen.go).toHaveBeenCalledWith('tab.addPayRate');
    expect(TestBed.inject(PersonHandOver).take()).toMatchObject({ id: '3', staffNumber: 'S-7' });
  });

  it.each([
    ['the answer was', true, 1],
    ['the post was', false, 2],
  ])('are stored once, also when %s lost', async (_, arrives, posts) => {
    // Half past midnight on 7 March, as months count from 0 here. East of Greenwich it is still 6
    // March in UTC, so a date taken from UTC would be wrong there.
    const night = new Date(2027, 2, 7, 0, 30).getTime();
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(night);
    // Another rate of that section and day does not stand for the new one.
    rates.push({ rosterSectionId: 13, rate: 11, effectiveDate: [2027, 3, 7] });
    // The connection breaks in both cases. Only in the first has the rate been stored by then.
    screen.server.on(ADD, ({ body }: { body: object }) => {
      if (arrives) rates.push({ ...body, effectiveDate: [2027, 3, 7] });
      return Promise.reject(new Error('The connection broke'));
    });
    await screen.open(AddPayRateCtrl, ines);
    expect(screen.text).not.toContain('could not be loaded');
    choose('13');
    // Zero is a valid rate and must not be taken for an empty field.
    await screen.type('Pay Rate* :', '0');
    await screen.tap('Save', 2);
    expect(screen.dialogs.shown.map(({ text }) => text)).toEqual(['POST(add) failed!']);
    screen.server.on(ADD, null);
    // The next try finds the stored rate and posts nothing, which leaves one request. If nothing
    // was stored, it posts the same body again, which makes two.
    await screen.tap('Save');
    expect(screen.goBack).toHaveBeenCalledOnce();
    const sent = screen.server.requests.filter(({ method }) => method === 'POST');
    const added = { personId: 3, companyId: 7, rosterSectionId: 13, rate: 0 };
    expect(sent.map(({ body }) => body)).toEqual(
      Array(posts).fill({ ...added, effectiveDate: '2027-03-07' }),
    );
  });
});
