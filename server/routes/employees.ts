import type { Employee } from '../sample/people';
import type { Service } from '../service';

export function employeeRoutes(service: Service): void {
  service.get('hrm/employees/:personId', (call) =>
    withoutPin(call.staff(call.param('personId')).employee),
  );

  service.get('hrm/employees/:outletId/managementUsers', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return call.world.people
      .filter(({ roles }) => roles.some((role) => role.manages))
      .filter(({ outletIds, account }) => outletIds.includes(outlet.id) && !account?.disabled)
      .map(({ employee }) => withoutPin(employee));
  });
}

function withoutPin(employee: Employee): Partial<Employee> {
  return { ...employee, pin: undefined };
}
