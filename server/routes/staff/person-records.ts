import type { Employee, Person } from '../../sample/people';
import type { World } from '../../sample/world';
import { Refusal, type Call, type Service } from '../../service';
import { createEmployee } from './new-employees';
import { checkEmail, sentNote } from './sent-values';
import { managedOutlet, ownStaff, managedStaff } from '../staff-access';
import { sentDay } from '../sent-day';

/** Everything about one person. The staff lists, which colleagues read too, have no more than their names and jobs. */
export function personRecordRoutes(service: Service): void {
  service.get('hrm/employees/person', (call) => {
    call.requireAccount();
    if (call.world.person(call.query('personId'))?.gone) {
      throw new Refusal(404, 'This person has left.');
    }
    return personRecord(call.world, ownStaff(call, call.query('personId')));
  });

  service.post('hrm/employees', createEmployee);

  // The whole record comes back: what it no longer holds is deleted.
  service.post('hrm/employees/:id', (call) => {
    const person = managedStaff(call, call.param('id'));
    if (call.id('id') !== person.id) throw new Refusal(400, 'Whose record is this?');
    person.employee = sentRecord(call, person);
    return { id: person.id };
  });

  service.post('hrm/employees/:id/termination', (call) => {
    const { id, employee } = managedStaff(call, call.param('id'));
    if (call.id('employeeId') !== id) throw new Refusal(400, 'Whose employment ends?');
    Object.assign(employee, {
      endDate: sentDay(call.body['endDate']),
      reasonForLeaving: sentNote(call.body['reasonForLeaving']),
      managersComments: sentNote(call.body['managersComments']),
    });
  });

  service.delete('hrm/employees/:id', (call) =>
    letGo(call.world, managedStaff(call, call.param('id'))),
  );

  service.get('hrm/employees/externalSync/:outletId/exists', (call) => {
    const { id } = call.outlet(call.param('outletId'));
    return { success: comesFromPayroll(call.world, id) };
  });
  service.post('hrm/employees/externalSync/:outletId/run', (call) => {
    const { world } = call;
    const { id } = managedOutlet(call, call.param('outletId'));
    if (!comesFromPayroll(world, id)) {
      throw new Refusal(409, 'The staff of this outlet come from nowhere else.');
    }
    world.people.push(...(world.staffRecords.newInPayroll[id]?.splice(0) ?? []));
    return { success: true };
  });
}

/** Deletes somebody's record, and with it every way into the service. */
export function letGo(world: World, person: Person): void {
  person.gone = true;
  person.employee.pin = null;
  person.roles = [];
  if (person.account) person.account.disabled = true;
  world.sessions.expireOf(person.id);
  // Nobody clocks them in at a shared tablet any more.
  for (const other of world.people) {
    other.tiles = other.tiles?.filter(({ id }) => String(id) !== person.id);
  }
}

/** The staff of some outlets are kept in a payroll system, from which their records come. */
function comesFromPayroll({ settings }: World, outletId: string): boolean {
  return settings[outletId]?.['ENABLE_EMPLOYEE_SYNCING'] === 'true';
}

function personRecord(world: World, { employee, lentTo }: Person): Partial<Employee> {
  const { pin, ...record } = employee;
  // A payroll system knows the PIN as the number by which tills know their servers.
  const ownPin = comesFromPayroll(world, employee.companyId) ? {} : { pin };
  return { ...record, ...ownPin, serverNumber: pin, statuses: statusesOf(employee, lentTo) };
}

export function statusesOf({ endDate }: Employee, isLoanedIn: unknown) {
  return { leaving: Boolean(endDate), loanedIn: Boolean(isLoanedIn) };
}

function sentRecord(call: Call, person: Person): Employee {
  const { employee } = person;
  const { statuses: _, serverNumber, ...record } = call.body as Partial<Employee>;
  const firstName = call.text('firstName');
  const lastName = call.text('lastName');
  checkSecurityLevel(call, person, record.securityLevelId);
  const email = record.email || null;
  if (email !== employee.email) checkEmail(email);
  // What a manager can't change here stays as it is.
  const { id, companyId, avatarURL, job, payType, securityLevelId } = employee;
  return {
    securityLevelId,
    ...record,
    id,
    companyId,
    avatarURL,
    job,
    payType,
    firstName,
    lastName,
    displayName: `${firstName} ${lastName}`,
    email,
    pin: sentPin(record.pin === undefined ? serverNumber : record.pin),
  };
}

function sentPin(pin: string | null | undefined): string | null {
  if (!pin) return null;
  if (!/^\d{4}$/.test(pin)) throw new Refusal(400, 'A PIN has four digits.');
  return pin;
}

/** Nobody changes their own level, nor one above it, nor lifts anybody higher. */
function checkSecurityLevel(call: Call, person: Person, sent: unknown): void {
  const now = Number(person.employee.securityLevelId ?? 0);
  if (sent === undefined || sent === null || Number(sent) === now) return;
  const own = Number(call.person.employee.securityLevelId ?? 0);
  if (!/^\d+$/.test(String(sent))) throw new Refusal(400, 'There is no such security level.');
  if (person === call.person || now > own || Number(sent) > own) {
    throw new Refusal(403, 'You may not set this security level.');
  }
}
