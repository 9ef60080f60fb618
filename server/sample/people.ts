import type { PersonRecord } from '../../src/common/employees/employee-records';
import { hashPassword } from '../passwords';
import { HARBOUR, PRAIRIE } from './corporates';
import { backToTablet, tabletTiles, type MenuAction } from './navigation';
import {
  defaultRole,
  flexibleHours,
  generalManager,
  outletManager,
  supervisor,
  type Role,
} from './roles';
import { personalData } from './staff/personal-data';

/** Everything that the service knows about somebody who works for it. */
export interface Employee extends PersonRecord {
  displayName: string;
  /** Who has none gets no roster by e-mail. */
  email: string | null;
  avatarURL: string | null;
  job: string;
  payType: { code: string; description: string };
  /** Four digits, null until the person has chosen them. */
  pin: string | null;
}

export interface Account {
  email: string;
  passwordHash: string;
  disabled: boolean;
  /** Shown after each sign-in. */
  message?: string;
}

export interface Person {
  id: string;
  employee: Employee;
  /** Outlets that the person may work in, their own among them. */
  outletIds: string[];
  /** Another outlet, where they help out at present. */
  lentTo?: string;
  roles: Role[];
  /** Corporates that they look after: their outlets, users and roles. */
  administers?: readonly string[];
  /** None for staff who only clock in. */
  account: Account | null;
  /** Home tiles that only they have. */
  tiles?: readonly MenuAction[];
  /**
   * Nobody, but the account of a shared tablet: it clocks the staff of its outlet, and sees nothing else of them. Whoever
   * wants more shows a PIN.
   */
  isTablet?: boolean;
  /** Their record was deleted. Shifts and requests still name them. */
  gone?: boolean;
}

export const salaried = { code: '1003001', description: 'Salaried' };
export const hourly = { code: '1003002', description: 'Hourly' };

export function samplePeople(): Person[] {
  const passwordHash = hashPassword('harbour');
  const account = (name: string, more: Partial<Account> = {}): Account => ({
    email: `${name}@harbour.test`,
    passwordHash,
    disabled: false,
    ...more,
  });
  const harbour = Object.values(HARBOUR);
  const prairie = Object.values(PRAIRIE);
  const { quayside, lighthouse, bakery } = HARBOUR;
  const { downtown, lakeview } = PRAIRIE;
  const administers = [HARBOUR.headOffice, PRAIRIE.headOffice];
  const manager = { roles: [generalManager], payType: salaried };

  const people = [
    makePerson('3101', 'Nora Keane', 'General Manager', quayside, {
      ...manager,
      outletIds: harbour,
      pin: null,
      account: account('manager'),
    }),
    makePerson('3102', 'Priya Nair', 'Waiter', quayside, { pin: null, account: account('staff') }),
    makePerson('3103', 'Colin Marsh', 'Bar Manager', quayside, {
      roles: [supervisor],
      account: account('closed', { disabled: true }),
    }),
    makePerson('3104', 'Marek Nowak', 'Head Chef', quayside, {
      roles: [supervisor],
      payType: salaried,
    }),
    makePerson('3105', 'Ines Duarte', 'Sous Chef', quayside),
    makePerson('3106', 'Owen Pugh', 'Commis Chef', quayside, { email: null }),
    makePerson('3107', 'Aisha Bello', 'Waiter', quayside, { account: account('waiter') }),
    makePerson('3108', 'Callum Reid', 'Bartender', quayside),

    makePerson('3201', 'Tom Ashby', 'Café Supervisor', lighthouse, {
      roles: [supervisor],
      account: account('outlet'),
    }),
    makePerson('3202', 'Freya Holm', 'Barista', lighthouse, { roles: [defaultRole] }),
    makePerson('3203', 'Jamal Carter', 'Barista', lighthouse),
    makePerson('3204', 'Beth Lowry', 'Kitchen Assistant', lighthouse),
    makePerson('3205', 'Dylan Price', 'Waiter', lighthouse, { lentTo: quayside }),

    makePerson('3301', 'Hannah Boyle', 'Bakery Manager', bakery, {
      roles: [outletManager],
      payType: salaried,
    }),
    makePerson('3302', 'Yusuf Demir', 'Baker', bakery),
    makePerson('3303', 'Alice Tran', 'Pastry Chef', bakery),
    makePerson('3304', 'Piotr Zielinski', 'Driver', bakery),
    makePerson('3305', 'Rosa Lindgren', 'Baker', bakery),
    makePerson('3306', 'Kwame Mensah', 'Kitchen Assistant', bakery),
    makePerson('3307', 'Elif Arslan', 'Shop Assistant', bakery),
    makePerson('3308', 'Jonas Weber', 'Baker', bakery),
    makePerson('3309', 'Maya Fofana', 'Shop Assistant', bakery),
    makePerson('3310', 'Leo Castellano', 'Baker', bakery),
    makePerson('3311', 'Sofia Marin', 'Pastry Chef', bakery, { roles: [flexibleHours] }),

    makePerson('3390', 'Bakery Tablet', '', bakery, {
      isTablet: true,
      account: account('kiosk'),
    }),

    makePerson('3401', 'Grace Lindqvist', 'Group Auditor', quayside, {
      ...manager,
      outletIds: harbour,
      administers,
      account: account('group'),
    }),
    makePerson('4101', 'Grace Lindqvist', 'Group Auditor', downtown, {
      ...manager,
      outletIds: prairie,
      administers,
      account: account('group', {
        message: 'Welcome to Prairie Table.\nThe service is down on Sunday from 2 to 3 am.',
      }),
    }),
    makePerson('4102', 'Luis Romero', 'Store Manager', downtown, {
      ...manager,
      account: account('downtown'),
    }),
    makePerson('4103', 'Emma Novak', 'Line Cook', downtown),
    makePerson('4201', 'Dana Whitfield', 'Store Manager', lakeview, {
      ...manager,
      account: account('lakeview'),
    }),
    makePerson('4202', 'Cody Barnes', 'Server', lakeview, { lentTo: downtown }),
    makePerson('4203', 'Marisol Vega', 'Line Cook', lakeview, { email: null }),
  ];
  for (const { employee } of people) Object.assign(employee, personalData(employee));
  shareTablet(people);
  return people;
}

/** The staff of its outlet clock in there. */
function shareTablet(people: Person[]): void {
  const tablet = people.find(({ isTablet }) => isTablet)!;
  const staff = people.filter(
    ({ account, employee }) => !account && employee.companyId === tablet.employee.companyId,
  );
  tablet.tiles = tabletTiles(staff);
  for (const person of staff) person.tiles = backToTablet;
}

export function makePerson(
  id: string,
  name: string | [firstName: string, lastName: string],
  job: string,
  companyId: string,
  more: Partial<Omit<Person, 'id' | 'employee'> & Pick<Employee, 'pin' | 'payType' | 'email'>> = {},
): Person {
  const [firstName, lastName] = typeof name === 'string' ? name.split(' ') : name;
  const ownEmail = more.account?.email ?? `${firstName}.${lastName}@staff.test`.toLowerCase();
  const { pin = '1234', payType = hourly, email = ownEmail, ...access } = more;
  return {
    id,
    outletIds: [companyId],
    roles: [],
    account: null,
    ...access,
    employee: {
      id,
      firstName,
      lastName,
      displayName: `${firstName} ${lastName}`,
      email,
      avatarURL: null,
      companyId,
      job,
      staffNumber: `S${id}`,
      payType,
      pin,
      // From 1 for everybody to 5 for those who may do everything.
      securityLevelId: String(6 - Math.min(5, ...(access.roles ?? []).map(({ rank }) => rank))),
    },
  };
}
