/*
 * Answers who works in an outlet, in several selections: its own staff, those lent to it and those
 * who manage. Each route resolves the outlet or person through `call`, filters the staff and then
 * cuts the employee record down with `listed` or `inBrief`. No route returns the record itself,
 * which also holds things like the PIN.
 */
import type { Employee, Person } from '../sample/people';
import type { Role } from '../sample/roles';
import { Refusal, type Service } from '../service';
import { staffOf } from './hrm/rosters';
import { statusesOf } from './staff/person-records';
import { worksIn } from './staff-access';

export function employeeRoutes(service: Service): void {
  service.get('hrm/employees/:personId', (call) => {
    const person = call.staff(call.param('personId'));
    const outletId = call.query('companyId');
    // `companyId` is optional. When it is given, the person must also work in that outlet, or is
    // treated as not found.
    if (outletId && !worksIn(person, call.outlet(outletId).id)) {
      throw new Refusal(404, 'There is no such person in this outlet.');
    }
    return listed(person.employee);
  });

  service.get('hrm/employees/:outletId/currentStaff', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    // Only the exact text "true" narrows the list; any other value, or none, gives everybody.
    const managersOnly = call.query('managersOnly') === 'true';
    return call.world.staff
      .filter(({ employee }) => employee.companyId === outlet.id)
      .filter(({ roles }) => !managersOnly || roles.some(isManager))
      .map((person) =>
        call.query('brief') === 'true' ? inBrief(person) : listed(person.employee),
      );
  });

  // With those whom others have lent.
  service.get('hrm/employees/:outletId/currentStaffList', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    // A person lent to this outlet is marked as such for `statusesOf`, which otherwise sees only
    // the employee record.
    return staffOf(call.world, outlet.id).map(({ employee, lentTo }) => ({
      ...listed(employee),
      statuses: statusesOf(employee, lentTo === outlet.id),
    }));
  });

  service.get('hrm/employees/:outletId/loanedInStaff', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return call.world.staff.filter(({ lentTo }) => lentTo === outlet.id).map(inBrief);
  });

  service.get('hrm/employees/:outletId/managementUsers', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    // Chosen by `outletIds` and not by the company on the employee record, so a manager of three
    // outlets appears in all three. Only a disabled account shuts someone out; a person without an
    // account stays in.
    return call.world.staff
      .filter(({ roles }) => roles.some(isManager))
      .filter(({ outletIds, account }) => outletIds.includes(outlet.id) && !account?.disabled)
      .map(({ employee }) => listed(employee));
  });
}

function isManager({ manages }: Role): boolean {
  return manages;
}

function inBrief({ employee: { id, firstName, lastName, companyId, email } }: Person) {
  return { id, firstName, lastName, companyId, email };
}

/** What colleagues may know too. */
const LISTED_FIELDS = [
  'id',
  'firstName',
  'lastName',
  'displayName',
  'knownAs',
  'email',
  'mobile',
  'avatarURL',
  'companyId',
  'job',
  'staffNumber',
  'payType',
  'securityLevelId',
  'endDate',
];

/**
 * The list names what may go out, so a new field of `Employee` stays back until it is added there.
 * A field that the record lacks is present with the value undefined.
 */
function listed(employee: Employee): Partial<Employee> {
  return Object.fromEntries(LISTED_FIELDS.map((field) => [field, employee[field]]));
}
