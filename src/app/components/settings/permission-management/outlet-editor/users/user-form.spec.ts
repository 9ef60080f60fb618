/*
 * Tests the functions that turn entries into faults and into the record to send, then the form
 * itself on a test screen with a fake server. Each test of the form begins with open(), which
 * registers the server's answers before it shows a small host component. The tests then call the
 * users service, tap and type, and judge by the recorded calls, the dialogs and the opened record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { recordsToJson, withTextIds } from '../../../../../../common/record-json';
import { status } from '../../../../../../testing/fake-server';
import { TestScreen } from '../../../../../../testing/test-screen';
import { ScreenWork } from '../../../../../core/dialogs/screen-work';
import { OutletUsers } from './outlet-users';
import { enteredUser, faultsIn } from './user-entries';
import { UserForm } from './user-form';
import { UserOptions } from './user-options';

const DAY = 86_400_000;
/** In no time zone the start of a day. */
const BORN = new Date(1990, 4, 17).getTime() + 5_000;

/**
 * Holds a date and an empty one, a choice kept as an id and an empty one, a choice kept whole, and
 * a hobby, for which the form has no field and which must still come back.
 */
const nora = {
  id: 5,
  firstName: 'Nora',
  lastName: 'Keane',
  email: 'nora@quay.test',
  dateOfBirth: BORN,
  startDate: null,
  username: 'nora',
  password: 'opaque',
  jobId: 3,
  departmentId: null,
  title: { code: 'MS', name: 'Ms' },
  hobby: 'Sailing',
};

describe('what was entered about a user', () => {
  const stored = () => withTextIds(structuredClone(nora)) as unknown as { id: string };
  // Ids are texts inside the program and numbers again in the JSON, so the result can be compared
  // with nora directly.
  const sent = (entries: Parameters<typeof enteredUser>[1]) =>
    JSON.parse(recordsToJson(enteredUser(stored(), entries))) as typeof nora;

  it('leaves the rest of the record as it came, also a date that was looked at', () => {
    // The day entered is the stored one, so the stored moment stays, with its five seconds past
    // midnight. The empty start date remains null and the empty password leaves "opaque" in place.
    // Only the phone changes, trimmed.
    expect(
      sent({ phone: ' 0123 ', dateOfBirth: '1990-05-17', startDate: '', password: '' }),
    ).toEqual({ ...nora, phone: '0123' });
  });

  it('is sent as the service keeps it: days as midnight here, some choices by their ids alone', () => {
    const job = withTextIds({ id: 4 as unknown as string, description: 'Waiter' });
    const title = { code: 'DR', name: 'Dr' };
    // BORN less its five seconds is midnight of the 17th, and a day more is midnight of the 18th.
    // The job shrinks to its id, the title goes whole, and the password keeps its trailing blank.
    expect(sent({ dateOfBirth: '1990-05-18', jobId: job, title, password: 'new ' })).toEqual({
      ...nora,
      dateOfBirth: BORN - 5_000 + DAY,
      jobId: 4,
      title,
      password: 'new ',
    });
    expect(sent({ dateOfBirth: '' }).dateOfBirth).toBeNull();
  });

  it('is complete with what the first slide demands', () => {
    // The stored password counts as given, although the form shows none.
    expect(faultsIn(stored(), { contractor: true })).toEqual({ missing: [], wrong: [] });
    // A blank first name is missing, whereas the email and the end date are filled in and fail
    // their checks, so they are wrong instead.
    expect(faultsIn({}, { firstName: ' ', email: 'nora@quay', endDate: '0002-01-01' })).toEqual({
      missing: ['First Name', 'Last Name', 'Date of birth', 'Username', 'Password'],
      wrong: ['Email', 'End date'],
    });
  });
});

describe('the form of a user', () => {
  afterEach(() => void vi.unstubAllGlobals());

  // The form is created anew with each opening, because it reads the opened user only once. The
  // services are provided here and outlive it, which lets a second form find the lists that the
  // first has read.
  @Component({
    imports: [UserForm],
    providers: [OutletUsers, ScreenWork, UserOptions],
    template: `
      @if (users.opened()) {
        <user-form />
      }
    `,
    changeDetection: ChangeDetectionStrategy.OnPush,
  })
  class Form {
    readonly users = inject(OutletUsers);
  }

  const USERS = 'hrm/employees/7/users';
  const LISTS = [
    ...['titles', 'genders', 'employmentTypes', 'statuses', 'payTypes', 'payMethods'],
    'payFrequencies',
  ].map((list) => `GET hrm/employees/options/${list}`);

  async function open() {
    // The page has no layout.
    vi.stubGlobal(
      'ResizeObserver',
      class {
        observe = () => undefined;
        disconnect = () => undefined;
      },
    );
    const screen = new TestScreen({ corporateId: '1', companyId: '7' });
    screen.server.on(`GET ${USERS}`, []).on(`GET ${USERS}/5`, nora).on(`PUT ${USERS}`, null);
    const lists = [
      ...LISTS,
      'GET utility/countries',
      'GET hrm/jobs/1',
      'GET hrm/departments/7',
      'GET hrm/employees/7/rosterSections',
    ];
    // One and the same option does for every list; a test that needs another answer registers it
    // over this one.
    for (const list of lists) screen.server.on(list, [{ id: 1, code: 'A', name: 'A' }]);
    await screen.open(Form);
    const { users } = screen.moments as Form;
    const count = (call: string) => screen.server.calls.filter((one) => one === call).length;
    return { screen, users, count };
  }

  it('reads the lists of a slide once a visit, all of them or none', async () => {
    const { screen, users, count } = await open();
    const [jobs, statuses] = ['GET hrm/jobs/1', 'GET hrm/employees/options/statuses'];
    screen.server.on(statuses, () => status(503));
    users.add();
    await screen.ready();
    // Three steps lead from the first slide to "HR info", which needs both the jobs and the
    // statuses.
    for (let step = 0; step < 3; step++) await screen.tap('Next');
    expect(screen.text).toContain('Some choices could not be loaded');
    screen.server.on(statuses, []);
    await screen.tap('Back');
    await screen.tap('Next');
    // The jobs had been answered the first time and are still asked for again: one failed list
    // makes the whole slide load anew.
    expect([count(jobs), count(statuses)]).toEqual([2, 2]);
    expect(screen.text).not.toContain('Some choices could not be loaded');

    users.close();
    await screen.ready();
    users.add();
    await screen.ready();
    for (let step = 0; step < 3; step++) await screen.tap('Next');
    // The second form adds no calls: the jobs stay at the two from before, the titles at one.
    expect([count(jobs), count(LISTS[0])]).toEqual([2, 1]);
  });

  it('closes with "Cancel" only when somebody gives up what is entered', async () => {
    const { screen, users } = await open();
    users.add();
    await screen.ready();
    await screen.type('First Name', 'Leo');
    // Given in turn: the first tap on "Cancel" keeps the form, the second gives the entries up.
    screen.dialogs.answers['Discard Changes'] = ['Cancel', 'Discard'];
    await screen.tap('Cancel');
    expect(users.opened()).toEqual({});
    await screen.tap('Cancel');
    expect(users.opened()).toBeNull();
  });

  it('opens for the last user tapped, but for none deleted since, and keeps its entries when it is refused', async () => {
    const { screen, users, count } = await open();
    // Not awaited, so that add() overtakes it.
    const slow = users.edit({ id: '5' });
    users.add();
    await slow;
    await screen.ready();
    expect(users.opened()).toEqual({});
    users.close();
    await screen.ready();
    screen.server.on(`DELETE ${USERS}/5`, null);
    const gone = users.edit({ id: '5' });
    screen.dialogs.answers['Delete User'] = ['Delete'];
    await users.delete({ id: '5' });
    await gone;
    expect(users.opened()).toBeNull();

    await users.edit({ id: '5' });
    await screen.ready();
    await screen.type('First Name', 'Norah');
    for (let step = 0; step < 4; step++) await screen.tap('Next');
    screen.server.on(`PUT ${USERS}`, () => status(409, { message: 'Norah is taken.' }));
    await screen.tap('Save', 2);
    expect(count(`PUT ${USERS}`)).toBe(1);
    expect(screen.dialogs.shown.at(-1)!.text).toBe('Norah is taken.');
    screen.server.on(`PUT ${USERS}`, null);
    await screen.tap('Save');
    // A successful save is followed by reading the list, which makes the PUT the last request but
    // one.
    expect(screen.server.requests.at(-2)!.body).toEqual({ ...nora, firstName: 'Norah' });
    expect([users.opened(), screen.server.calls.at(-1)]).toEqual([null, `GET ${USERS}`]);
  });
});
