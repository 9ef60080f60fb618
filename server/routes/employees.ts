import type { Employee, Person } from '../sample/people';
import type { Role } from '../sample/roles';
import { Refusal, type Service } from '../service';

export function employeeRoutes(service: Service): void {
  service.get('hrm/employees/:personId', (call) => {
    const person = call.staff(call.param('personId'));
    const outletId = call.query('companyId');
    if (outletId && !worksIn(person, call.outlet(outletId).id)) {
      throw new Refusal(404, 'There is no such person in this outlet.');
    }
    return withoutPin(person.employee);
  });

  service.get('hrm/employees/:outletId/currentStaff', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    const managersOnly = call.query('managersOnly') === 'true';
    return call.world.people
      .filter(({ employee }) => employee.companyId === outlet.id)
      .filter(({ roles }) => !managersOnly || roles.some(isManager))
      .map((person) =>
        call.query('brief') === 'true' ? inBrief(person) : withoutPin(person.employee),
      );
  });

  service.get('hrm/employees/:outletId/loanedInStaff', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return call.world.people.filter(({ lentTo }) => lentTo === outlet.id).map(inBrief);
  });

  service.get('hrm/employees/:outletId/managementUsers', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return call.world.people
      .filter(({ roles }) => roles.some(isManager))
      .filter(({ outletIds, account }) => outletIds.includes(outlet.id) && !account?.disabled)
      .map(({ employee }) => withoutPin(employee));
  });
}

/** Also for those whom another outlet has lent. */
export function worksIn({ outletIds, lentTo }: Person, outletId: string): boolean {
  return outletIds.includes(outletId) || lentTo === outletId;
}

function isManager({ manages }: Role): boolean {
  return manages;
}

function inBrief({ employee: { id, firstName, lastName, companyId, email } }: Person) {
  return { id, firstName, lastName, companyId, email };
}

function withoutPin(employee: Employee): Partial<Employee> {
  return { ...employee, pin: undefined };
}
