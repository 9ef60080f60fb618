import { textOf } from '../../../../../testing/editor-test';
import { later, status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { StaffListCtrl } from './staff-list.ctrl';

const SYNC = 'POST hrm/employees/externalSync';
const staff = [
  { id: 2, firstName: 'rosa', lastName: 'Lind', mobile: 'NULL', email: 'rosa@staff.test' },
  { id: 3, firstName: 'Kwame', lastName: 'Mensah', mobile: '07700 900123', email: 'k@staff.test' },
  { id: 4, firstName: 'Rosa', lastName: 'Abel', mobile: null, email: 'NULL' },
];

describe('the staff list', () => {
  let screen: StaffScreen;
  const rows = () =>
    [...screen.page.querySelectorAll('ion-list ion-label')].map((row) =>
      [...row.querySelectorAll('h3, p')].map(textOf).join(' '),
    );
  const choose = (value: string) =>
    screen.page
      .querySelector('ion-select')!
      .dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));

  beforeEach(() => {
    screen = new StaffScreen();
    screen.server.on('GET hrm/employees/7/currentStaffList', staff);
  });

  it('orders by first name, with one way to reach each, also when only the sync check fails', async () => {
    screen.server.on('GET hrm/employees/externalSync/7/exists', () => status(500));
    await screen.open(StaffListCtrl);
    expect(rows()).toEqual(['Kwame Mensah 07700 900123', 'rosa Lind rosa@staff.test', 'Rosa Abel']);
    await screen.tap('Add Employee');
    expect(screen.go).toHaveBeenLastCalledWith('tab.newEmployee');
  });

  it('never shows the staff of the outlet before, and says when they cannot be loaded', async () => {
    await screen.open(StaffListCtrl);
    const late = later<unknown>();
    screen.server.on('GET hrm/employees/7/currentStaffList', late.promise);
    choose('7');
    choose('8');
    late.resolve(staff);
    await vi.waitFor(() => expect(screen.text).toContain('The staff could not be loaded'));
    expect([rows(), screen.text.includes('No employees.')]).toEqual([[], false]);
  });

  it('syncs the first outlet and the one chosen here, says how each ended, and reads the list again', async () => {
    vi.spyOn(console, 'info').mockImplementation(() => undefined);
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    screen.server
      .on('GET hrm/employees/externalSync/7/exists', { success: true })
      .on('GET hrm/employees/8/currentStaffList', [])
      .on(`${SYNC}/7/run`, { success: true })
      .on(`${SYNC}/8/run`, () => status(409));
    await screen.open(StaffListCtrl);
    choose('8');
    screen.dialogs.answers['Employee Sync'] = ['Yes', 'Yes'];
    await vi.waitFor(() => expect(screen.text).toContain('No employees.'));
    screen.server.requests.length = 0;
    await screen.tap('Sync Employees');
    expect(screen.server.calls.filter((call) => call.startsWith('POST'))).toEqual([
      `${SYNC}/7/run`,
      `${SYNC}/8/run`,
    ]);
    const ends = screen.dialogs.shown.slice(2).map(({ subtitle, text }) => `${subtitle}: ${text}`);
    expect(ends.toSorted()).toEqual([
      'Mill: The employees could not be synced. Please try again later.',
      'Quay: The employees are up to date.',
    ]);
    expect(screen.server.calls).toContain('GET hrm/employees/8/currentStaffList');
    expect(screen.page.querySelector<HTMLIonButtonElement>('ion-button')!.disabled).toBe(true);
    vi.restoreAllMocks();
  });
});
