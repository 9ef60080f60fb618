/*
 * Fills in the form for a new employee against a fake server and checks which requests leave, with
 * what bodies, and what the user is told. Each test of the group starts from filledIn(), which
 * hands back the screen and a way to look up sent requests; the answers to the two POST requests
 * are registered after that and before the taps. The failing cases change the staff list between
 * two tries, since that list is how a record made earlier is found again. The last test stands
 * apart and covers the choice of the staff area.
 */
import { status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import { staffAreaOf } from './hrm-access';
import { NewEmployeeCtrl } from './new-employee.ctrl';

describe('somebody new, in two steps', () => {
  const CREATE = 'POST hrm/employees/create';
  const RATE = 'POST hrm/employees/payrate';
  const STAFF = 'GET hrm/employees/7/currentStaffList';

  // Also called a second time on the same screen, to fill a newly opened form with the same
  // person.
  async function fillIn(screen: TestScreen) {
    await screen.open(NewEmployeeCtrl);
    await screen.type('First Name*', 'Ada');
    await screen.type('Last Name*', 'Lund');
    await screen.type('Date Of Birth*', '2001-02-03');
    await screen.choose('Position*', '4');
    await screen.choose('Pay Type*', '1003002');
    await screen.type('PIN Code*', '0042');
    await screen.type('Start Date*', '2027-01-04');
    await screen.type('Pay Rate*', '12,50');
  }

  // The job's id 4 is the position chosen in fillIn(), and the one person listed has no first
  // name, so the comparison of names has to cope with null.
  async function filledIn() {
    const screen = new TestScreen();
    screen.server
      .on('GET hrm/jobs/1', [{ id: 4, description: 'Waiter' }])
      .on(STAFF, [{ id: 87, firstName: null, lastName: 'Byrne' }]);
    await fillIn(screen);
    // Filters the recorded requests at each call, so it can be asked again after later taps.
    const sent = (call: string) =>
      screen.server.requests.filter(({ method, path }) => `${method} ${path}` === call);
    return { screen, sent };
  }

  it('makes the record first, and then its pay rate', async () => {
    const { screen, sent } = await filledIn();
    screen.server
      .on(CREATE, { id: 88, rosterSectionId: 11, startDate: '2027-01-04' })
      .on(RATE, { success: true });
    await screen.tap('Next');
    await screen.tap('Done', 2);
    // Comparing the whole list also proves that a single create request was sent.
    expect(sent(CREATE).map(({ body }) => body as object)).toEqual([
      expect.objectContaining({ companyId: '7', birthDate: '2001-02-03', status: 1005002 }),
    ]);
    // The pay rate belongs to the second request alone.
    expect(sent(CREATE)[0].body).not.toHaveProperty('rate');
    // "12,50" as typed goes out as "12.5". The person, the section and the date are those in the
    // answer to the create request.
    expect(sent(RATE).map(({ body }) => body as object)).toEqual([
      {
        rate: '12.5',
        companyId: '7',
        rosterSectionId: 11,
        personId: 88,
        effectiveDate: '2027-01-04',
      },
    ]);
    expect(screen.goBack).toHaveBeenCalledOnce();
  });

  it('names what is missing, and sends nothing without it', async () => {
    const { screen, sent } = await filledIn();
    // A lone space counts as missing, like an empty field.
    await screen.type('Last Name*', ' ');
    await screen.tap('Next');
    await screen.tap('Done');
    expect(sent(CREATE)).toEqual([]);
    const names = [...screen.page.querySelectorAll('ion-input')];
    const faulty = names.filter((field) => field.getAttribute('error-text') === 'Required');
    expect(faulty.map(({ label }) => label)).toEqual(['Last Name*']);
  });

  it('makes nobody twice, and says when what was changed since is missing', async () => {
    const { screen, sent } = await filledIn();
    // The create request fails without an answer, so whether the record exists can be learnt only
    // from the staff list.
    screen.server
      .on(CREATE, () => Promise.reject(new Error('lost')))
      .on(RATE, { success: true })
      .on('GET hrm/employees/person', { id: 88, rosterSectionId: 11 });
    await screen.tap('Next');
    await screen.tap('Done');
    expect(screen.dialogs.shown.at(-1)?.text).toContain('Creating Staff member Failed');
    expect(screen.goBack).not.toHaveBeenCalled();

    // The list now has the person, in other capitals, while the form has moved on from "Ada" to
    // "Adah". The record must still be recognised, and the difference reported.
    screen.server.on(STAFF, [{ id: 88, firstName: 'ADA', lastName: 'Lund' }]);
    await screen.type('First Name*', 'Adah');
    await screen.tap('Done');
    expect(sent(CREATE)).toHaveLength(1);
    // The person's record has no start date here, so the entered one becomes the effective date.
    expect(sent(RATE)[0].body).toMatchObject({
      personId: 88,
      rosterSectionId: 11,
      effectiveDate: '2027-01-04',
    });
    expect(screen.dialogs.shown.at(-1)?.title).toBe('Saved Before');
    expect(screen.goBack).toHaveBeenCalledOnce();
  });

  it('finds in a new form whom an earlier one has made, and says when only the pay rate fails', async () => {
    const { screen, sent } = await filledIn();
    screen.server.on(CREATE, () => Promise.reject(new Error('lost'))).on(RATE, () => status(500));
    await screen.tap('Next');
    await screen.tap('Done');
    // Leaving and opening again gives a new form, which has to find the record by its name in the
    // staff list.
    screen.leave();
    screen.server
      .on(STAFF, [{ id: 88, firstName: 'Ada', lastName: 'Lund' }])
      .on('GET hrm/employees/person', { id: 88 });
    await fillIn(screen);
    await screen.tap('Next');
    await screen.tap('Done');
    expect(sent(CREATE)).toHaveLength(1);
    const text = 'Staff member created but Pay Rate Creation Failed.';
    expect(screen.dialogs.shown.at(-1)?.text).toBe(text);
    // The screen is left even though the pay rate failed, because the staff member exists by then.
    expect(screen.goBack).toHaveBeenCalledOnce();
  });
});

it('opens the staff area for those alone who may do something there', () => {
  expect(staffAreaOf({ actionGroups: [{ code: 'STOCK' }, { code: 'HRM' }] })).toBe(
    'tab.hrm-dashboard',
  );
  // No navigation at all, one without groups and one with other groups all lead to the home
  // screen.
  for (const navigation of [null, {}, { actionGroups: [{ code: 'STOCK' }] }]) {
    expect(staffAreaOf(navigation)).toBe('staffportal.home');
  }
});
