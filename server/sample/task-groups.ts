/*
 * Divides the jobs at the outlets into departments and roster sections, and lists the jobs that
 * people hold. Both divisions use the same job lists but cut them differently: bar staff belong to
 * Front of House as a department, yet have a roster section of their own in the restaurants with a
 * Bar. Ids are counted up from a first number given for a set of outlets.
 */
import { HARBOUR, PRAIRIE } from './corporates';
import type { Person } from './people';

/** A department or a section of the roster, with the jobs of those who belong to it. */
export interface StaffGroup {
  id: string;
  companyId: string;
  description: string;
  /**
   * The arrays are shared between groups, so a change to one would show in several.
   */
  jobs: readonly string[];
}

const { quayside, lighthouse, bakery } = HARBOUR;
const { downtown, lakeview } = PRAIRIE;

const kitchen = [
  'Head Chef',
  'Sous Chef',
  'Commis Chef',
  'Kitchen Assistant',
  'Line Cook',
  'Baker',
  'Pastry Chef',
];
const service = [
  'General Manager',
  'Store Manager',
  'Café Supervisor',
  'Waiter',
  'Server',
  'Barista',
];
const bar = ['Bar Manager', 'Bartender'];
const bakehouse = ['Bakery Manager', 'Baker', 'Kitchen Assistant'];
const shop = ['Shop Assistant', 'Driver'];

export function sampleDepartments(): StaffGroup[] {
  const restaurant = { Kitchen: kitchen, 'Front of House': [...service, ...bar] };
  return [
    ...groups(61_001, [quayside, lighthouse, downtown, lakeview], restaurant),
    ...groups(61_101, [bakery], {
      Production: [...bakehouse, 'Pastry Chef'],
      'Shop & Deliveries': shop,
    }),
  ];
}

export function sampleRosterSections(): StaffGroup[] {
  const restaurant = { 'Hot Line': kitchen, 'Dining Room': service, Bar: bar };
  return [
    ...groups(62_001, [quayside, downtown, lakeview], restaurant),
    ...groups(62_101, [lighthouse], { Kitchen: kitchen, Counter: service }),
    ...groups(62_201, [bakery], {
      Ovens: bakehouse,
      Pastry: ['Pastry Chef'],
      Shop: ['Shop Assistant'],
      Deliveries: ['Driver'],
    }),
  ];
}

function groups(
  firstId: number,
  outletIds: string[],
  jobs: Record<string, readonly string[]>,
): StaffGroup[] {
  // Goes outlet by outlet, then group by group: among the departments, quayside gets 61001 and
  // 61002, lighthouse 61003 and 61004. An outlet or group added in the middle renumbers those
  // after it.
  return outletIds
    .flatMap((companyId) =>
      Object.entries(jobs).map(([description, theirs]) => ({
        companyId,
        description,
        jobs: theirs,
      })),
    )
    .map((group, index) => ({ id: String(firstId + index), ...group }));
}

/** Every job that somebody has. */
export function sampleJobs(people: Person[], corporateIdOf: (person: Person) => string) {
  const known = new Map<string, { description: string; companyId: string }>();
  for (const person of people) {
    const companyId = corporateIdOf(person);
    const description = person.employee.job;
    // Keyed by corporate and job, so colleagues with the same job yield one entry, at the place
    // where it first came up.
    known.set(`${companyId} ${description}`, { description, companyId });
  }
  return [...known.values()].map((job, index) => ({ id: String(63_001 + index), ...job }));
}
