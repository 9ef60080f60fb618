/*
 * Runs the new-employee screen against a fake server and checks its requests, messages and
 * navigation. `beforeEach` builds a fresh screen with the usual answers, and a test overrides one
 * with `on` before the step that needs it. `staff` is what the server has stored, and tests
 * replace it to let an employee appear. Answers made with `later` stay open until resolved, which
 * lets a test act while a save is under way.
 */
import { later, settled, status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { StaffListCtrl } from '../staff-list/staff-list.ctrl';
import { StaffAddEditEmployeeCtrl } from './new-employee.ctrl';

const WIZARD = 'GET settings/7/DEFAULT_ADVANCE_ADD_WIZARD_IN_WEB_UI';
const REQUIRED = 'GET settings/group/7/NEW_EMPLOYEE_WIZARD_REQUIRED_F';
const SAVE = 'POST hrm/employees';

describe('the new employee', () => {
  let screen: StaffScreen;
  let staff: object[];
  const calls = (call: string) => screen.server.calls.filter((one) => one === call).length;
  // Labels are matched by their beginning, since a marked field has " (required)" after its name.
  const choose = async (label: string, value: string) => {
    const fields = [...screen.page.querySelectorAll('ion-select')];
    const field = fields.find((one) => one.label?.startsWith(label))!;
    field.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await screen.tap('Save', 0);
  };
  const fillIn = async () => {
    await screen.type('First Name', 'Leo');
    await screen.type('Last Name', 'Grant');
    await choose('Section', '12');
    await screen.type('Pay Rate', '9.50');
  };
  const messages = () => screen.dialogs.shown.map(({ text }) => text);

  beforeEach(() => {
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    Element.prototype.scrollIntoView ??= () => undefined;
    screen = new StaffScreen();
    // Has the very name that `fillIn` enters, so a namesake who was there before must not keep the
    // new one from being sent.
    staff = [{ id: 1, firstName: 'Leo', lastName: 'Grant', email: 'NULL' }];
    // The staff list is answered by a function, so a later assignment to `staff` shows in the next
    // answer. NEW_EMAIL is "TRUE", which does not count as on, so `fillIn` can leave the email
    // out.
    screen.server
      .on(WIZARD, { value: 'false' })
      .on(REQUIRED, { settings: { NEW_SURNAME: { value: 'true' }, NEW_EMAIL: { value: 'TRUE' } } })
      .on('GET hrm/employees/options/titles', [{ code: 'MS', name: 'Ms' }])
      .on('GET hrm/employees/7/rosterSections', [{ id: 12, description: 'Bar' }])
      .on('GET hrm/employees/7/currentStaffList', () => staff);
  });

  // An empty or null `value` opens the long form like "true"; a missing `value`, a null answer or
  // an error leads to the short one.
  it.each([
    [{ value: 'true' }, 'Next'],
    [{ value: '' }, 'Next'],
    [{ value: null }, 'Next'],
    [{ value: 'false' }, 'Save'],
    [{}, 'Save'],
    [null, 'Save'],
    [status(500), 'Save'],
  ])('opens by the answer %j the form that ends in "%s"', async (answer, button) => {
    screen.server.on(WIZARD, answer);
    await screen.open(StaffAddEditEmployeeCtrl);
    await screen.tap(button, 0);
  });

  it('reads each list once, and again only one that did not come', async () => {
    const lists = ['GET hrm/employees/options/titles', 'GET utility/countries'];
    const genders = 'GET hrm/employees/options/genders';
    screen.server.on(WIZARD, { value: 'true' }).on(lists[1], [{ id: 1, name: 'Ireland' }]);
    await screen.open(StaffAddEditEmployeeCtrl);
    expect(screen.text).toContain('Some of this form could not be loaded');
    screen.server.on(genders, [{ code: 'F', name: 'Female' }]);
    await screen.tap('Try Again');
    expect(screen.text).not.toContain('could not be loaded');
    // NEW_SURNAME is on, so "Next" needs a last name. The emergency fields then use the countries
    // again, which are still read only once.
    await screen.type('Last Name', 'Grant');
    await screen.tap('Next');
    expect(screen.text).toContain('Emergency');
    expect([REQUIRED, ...lists, genders].map(calls)).toEqual([1, 1, 1, 2]);
  });

  it('sends the short form once, though "Save" is tapped twice', async () => {
    const answer = later<unknown>();
    screen.server.on(SAVE, answer.promise);
    await screen.open(StaffAddEditEmployeeCtrl);
    await screen.tap('Save');
    expect(calls(SAVE)).toBe(0);
    await fillIn();
    await screen.tap('Save', 2);
    answer.resolve({});
    await screen.tap('Save');
    expect(screen.go).toHaveBeenCalledExactlyOnceWith('tab.staffList', {}, { location: 'replace' });
    expect(calls(SAVE)).toBe(1);
    // The section was chosen as "12" but goes out as the number 12, as the list had it. Fields
    // nobody touched, such as the title, are absent.
    expect(screen.server.requests.at(-1)!.body).toEqual({
      companyId: '7',
      firstName: 'Leo',
      lastName: 'Grant',
      rosterSectionId: 12,
      payRates: [{ rosterSectionId: 12, rate: '9.50' }],
    });
  });

  it('is in the list of those who have left before the answer', async () => {
    const answer = later<unknown>();
    screen.server.on(SAVE, answer.promise);
    await screen.open(StaffAddEditEmployeeCtrl);
    await fillIn();
    await screen.tap('Save');
    screen.leave();
    // Not awaited, since the list is expected to wait for the save. Ida joins `staff` only
    // afterwards, so a list read too early would lack her.
    const opened = screen.open(StaffListCtrl);
    await settled();
    staff = [...staff, { id: 2, firstName: 'Ida', lastName: 'Grant' }];
    answer.resolve({});
    await opened;
    await vi.waitFor(() => expect(screen.text).toContain('Ida Grant'));
    expect(screen.go).not.toHaveBeenCalled();
  });

  it('says why somebody was refused, and sends them again', async () => {
    screen.server.on(SAVE, () => status(400, { message: 'This is no pay rate.' }));
    await screen.open(StaffAddEditEmployeeCtrl);
    await fillIn();
    await screen.tap('Save', 1);
    expect([messages(), screen.go.mock.calls]).toEqual([['This is no pay rate.'], []]);
    // A refusal is a definite answer, so the next tap posts again, unlike after a lost connection.
    screen.server.on(SAVE, {});
    await screen.tap('Save');
    expect([calls(SAVE), screen.go.mock.calls.length]).toEqual([2, 1]);
  });

  it('finds whom a save without an answer has added, and says when more was entered since', async () => {
    screen.server.on(SAVE, () => {
      // The record is stored although the answer is lost. Its first name differs in case from the
      // one typed, and must still be recognised.
      staff = [...staff, { id: 2, firstName: 'LEO', lastName: 'Grant', email: '' }];
      return Promise.reject(new Error('The connection broke'));
    });
    await screen.open(StaffAddEditEmployeeCtrl);
    await fillIn();
    await screen.tap('Save');
    expect(screen.go).not.toHaveBeenCalled();
    // The name typed is no longer the one that was sent, yet the stored record must be found and
    // no second one posted.
    await screen.type('First Name', 'Leon');
    await screen.tap('Save');
    expect([calls(SAVE), screen.go.mock.calls.length]).toEqual([1, 1]);
    expect(messages()).toEqual([
      expect.stringContaining('The server has not said'),
      expect.stringContaining('An earlier try has already saved this employee.'),
    ]);
  });
});
