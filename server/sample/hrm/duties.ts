import type { Person } from '../people';
import type { StaffGroup } from '../task-groups';

/** What people do beside their own job. */
const helpsAs: Record<string, readonly string[]> = {
  'General Manager': ['Bartender', 'Waiter'],
  'Bar Manager': ['Bartender', 'Waiter'],
  Bartender: ['Waiter'],
  'Head Chef': ['Sous Chef', 'Commis Chef'],
  'Sous Chef': ['Commis Chef'],
  'Café Supervisor': ['Barista'],
  'Bakery Manager': ['Baker', 'Shop Assistant'],
  Baker: ['Kitchen Assistant'],
  'Store Manager': ['Server'],
};

/** The jobs that somebody may do, their own first. */
export function dutiesOf({ employee: { job } }: Person): string[] {
  return [job, ...(helpsAs[job] ?? [])];
}

/** The sections in which somebody may work, in the outlets where they do. */
export function sectionsOf(person: Person, sections: readonly StaffGroup[]): StaffGroup[] {
  const duties = dutiesOf(person);
  const { companyId: home, rosterSectionId: usual } = person.employee;
  const outletIds = [home, person.lentTo];
  return sections.filter(
    ({ id, companyId, jobs }) =>
      outletIds.includes(companyId) && (id === usual || duties.some((duty) => jobs.includes(duty))),
  );
}
