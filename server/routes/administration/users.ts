/*
 * Lists, shows, adds, changes and deletes the staff of an outlet together with the accounts they
 * sign in with. The screens use other field names than the staff record, and two tables translate
 * in both directions: userRecord reads them on the way out and change on the way in. Adding and
 * changing share change, which checks what is sent before it writes to the person. The password
 * itself does not go out; a placeholder stands in its place.
 */
import { randomUUID } from 'node:crypto';
import dayjs from 'dayjs';
import type { OutletRecord } from '../../sample/corporates';
import { dayAfter } from '../../sample/hrm/weeks';
import { hashPassword } from '../../passwords';
import { hourly, makePerson, salaried, type Employee, type Person } from '../../sample/people';
import { breakRules, countries, staffOptions } from '../../sample/staff/options';
import type { StaffGroup } from '../../sample/task-groups';
import type { World } from '../../sample/world';
import { Refusal, type Call, type Service } from '../../service';
import { letGo } from '../staff/person-records';
import { checkEmail, knownCode, knownId } from '../staff/sent-values';
import { administeredOutlet } from './administered';

/** Stands for the password that somebody has: when it comes back, that stays. */
const KEPT_PASSWORD = randomUUID();

/** The staff of an outlet with their accounts, for who administers it. */
export function userAdministrationRoutes(service: Service): void {
  const users = 'hrm/employees/:companyId/users';

  service.get(users, (call) => {
    const { id } = administeredOutlet(call);
    return call.world.staff
      .filter(({ employee }) => employee.companyId === id)
      .map(({ employee: { id, firstName, lastName, email } }) => {
        return { id, firstName, lastName, email };
      });
  });

  service.get(`${users}/:employeeId`, (call) =>
    userRecord(call.world, knownUser(call, call.param('employeeId'))),
  );

  // One that comes twice is stored twice.
  service.post(users, (call) => {
    const { world } = call;
    const outlet = administeredOutlet(call);
    const name: [string, string] = [call.text('firstName'), call.text('lastName')];
    const person = makePerson(world.newId(), name, '', outlet.id, { pin: null });
    // The new person is a bare one that change fills in. It joins the world afterwards, so a
    // refused request leaves nobody half made.
    change(call, outlet, person);
    world.people.push(person);
    return userRecord(world, person);
  });

  service.put(users, (call) =>
    change(call, administeredOutlet(call), knownUser(call, call.id('id'))),
  );

  service.delete(`${users}/:employeeId`, (call) =>
    letGo(call.world, knownUser(call, call.param('employeeId'))),
  );
}

/**
 * Finds somebody of the staff who belongs to the path's outlet. An unknown id gives undefined as
 * the company, which differs from the outlet's id, so it gets the same 404 as a person of another
 * outlet.
 */
function knownUser(call: Call, id: string): Person {
  const outlet = administeredOutlet(call);
  const person = call.world.staff.find((one) => one.id === id);
  if (person?.employee.companyId !== outlet.id) {
    throw new Refusal(404, 'There is no such user in this outlet.');
  }
  return person;
}

/** Fields without a rule, by the names that they have in the staff record. */
const PLAIN_FIELDS: Readonly<Record<string, string>> = {
  ...Object.fromEntries(
    [
      ...['companyId', 'middleName', 'address1', 'address2', 'address3', 'address4'],
      ...['mobile', 'phone', 'bankName', 'bankAddress1', 'bankAddress2', 'bankAddress3'],
      ...['bankPhone', 'bankFax', 'bankAccountName', 'bankAccountNumber', 'bankBIC'],
      ...['staffNumber', 'standardNumberOfDaysInWeek', 'standardNumberOfHoursInWeek'],
      ...['clockingId', 'eposId', 'contractor', 'departmentId', 'rosterSectionId'],
      ...['rosterBreakRuleId', 'startDate'],
    ].map((field) => [field, field]),
  ),
  dateOfBirth: 'birthDate',
  bankSortCode: 'bankAccountSortCode',
  bankIBAN: 'bankAccounIBAN',
};

/**
 * The lists name their options by id or by code; the key in OPTIONS says which of them the staff
 * record holds.
 */
type Option = Partial<Record<'id' | 'code', string>>;

/** Fields whose whole option comes and goes, where the staff record has its id or code. */
const OPTIONS: Readonly<
  Record<string, { field: string; list: readonly Option[]; key: keyof Option }>
> = {
  title: { field: 'titleId', list: staffOptions.titles, key: 'code' },
  gender: { field: 'sexId', list: staffOptions.genders, key: 'code' },
  country: { field: 'countryId', list: countries, key: 'id' },
  employmentType: { field: 'employmentTypeId', list: staffOptions.employmentTypes, key: 'id' },
  employeeStatus: { field: 'statusId', list: staffOptions.statuses, key: 'code' },
  payMethod: { field: 'payMethodId', list: staffOptions.payMethods, key: 'id' },
  payFrequency: { field: 'payFrequencyId', list: staffOptions.payFrequencies, key: 'id' },
};

function userRecord(world: World, person: Person): Record<string, unknown> {
  const { id, employee, account } = person;
  const { firstName, lastName, email, endDate, payType } = employee;
  // The name is that of the screen and the field that of the staff record: dateOfBirth is read
  // from birthDate. What is missing goes out as null.
  const plain = Object.entries(PLAIN_FIELDS).map(([name, field]) => [
    name,
    employee[field] ?? null,
  ]);
  // The record holds just an id or code, and the whole option is looked up for it. A value that is
  // not in its list gives null.
  const chosen = Object.entries(OPTIONS).map(([name, { field, list, key }]) => [
    name,
    list.find((option) => option[key] === employee[field]) ?? null,
  ]);
  // The employee holds the description of the job and not its id, so jobId is searched by
  // description among the jobs of the corporate.
  return {
    ...Object.fromEntries([...plain, ...chosen]),
    id,
    firstName,
    lastName,
    email,
    username: employee['username'] ?? account?.email ?? `${firstName}.${lastName}`.toLowerCase(),
    password: KEPT_PASSWORD,
    endDate: endDate ? dayjs(endDate).valueOf() : null,
    payType: staffOptions.payTypes.find(({ code }) => code === payType.code) ?? null,
    jobId:
      jobsOf(world, person).find(({ description }) => description === employee.job)?.id ?? null,
  };
}

/** What is not sent stays as it is. */
function change(call: Call, outlet: OutletRecord, person: Person): void {
  // Names, email, username and password are read on each save, and the checks follow before
  // anything is written. The email is put in lower case for both the record and the account.
  const { body, world } = call;
  const [firstName, lastName] = [call.text('firstName'), call.text('lastName')];
  const [email, username] = [call.text('email').toLowerCase(), call.text('username')];
  const password = call.text('password');
  checkEmail(email);
  checkDates(body);
  const jobId = knownId(body['jobId'], jobsOf(world, person), 'job');
  checkGroup(body['departmentId'], world.departments, outlet, 'department');
  checkGroup(body['rosterSectionId'], world.rosterSections, outlet, 'section');
  knownId(body['rosterBreakRuleId'], breakRules, 'break rule');
  const payTypeCode = knownCode(body['payType']?.code, staffOptions.payTypes, 'pay type');

  // Collected apart from the person, because an unknown option further down can still refuse the
  // request.
  const changes: Partial<Employee> = {};
  for (const [name, field] of Object.entries(PLAIN_FIELDS)) {
    // A field that is sent as null is cleared, and one that is not in the body keeps its value.
    if (name in body) changes[field] = body[name];
  }
  for (const [name, { field, list, key }] of Object.entries(OPTIONS)) {
    // Just the id or code of the option counts; its other fields are ignored. With country null,
    // sent is undefined, so no list is searched and countryId becomes null.
    const sent = body[name]?.[key];
    if (sent && !list.some((option) => option[key] === sent)) {
      throw new Refusal(400, `There is no such ${name}.`);
    }
    if (name in body) changes[field] = sent ?? null;
  }
  // The job is stored by its description. Without a matching jobId the present one stays.
  const job = world.jobs.find(({ id }) => id === jobId)?.description ?? person.employee.job;
  // The later fields win over the changes. So companyId is the outlet of the path, even if the
  // body names another. A pay type is one of two shared objects: the code of salaried gives that
  // one, and any other known code gives hourly.
  Object.assign(person.employee, changes, {
    firstName,
    lastName,
    displayName: `${firstName} ${lastName}`,
    email,
    username,
    job,
    companyId: outlet.id,
    ...('endDate' in body && { endDate: body['endDate'] ? dayAfter(body['endDate']) : null }),
    ...(payTypeCode && { payType: payTypeCode === salaried.code ? salaried : hourly }),
  });
  // A new password makes an account or renews the one there is. disabled comes before the spread,
  // so it applies to a new account, while a disabled one stays disabled. With the placeholder the
  // hash stays and the account just follows the email; somebody without an account gets none.
  if (password !== KEPT_PASSWORD) {
    person.account = {
      disabled: false,
      ...person.account,
      email,
      passwordHash: hashPassword(password),
    };
  } else if (person.account) {
    person.account.email = email;
  }
}

/**
 * The companyId of a job holds the id of a corporate, not of an outlet, so the outlets of a
 * corporate share their jobs.
 */
function jobsOf(world: World, person: Person) {
  const { corporateId } = world.homeOf(person);
  return world.jobs.filter(({ companyId }) => companyId === corporateId);
}

/**
 * Narrows the groups to those of the outlet first, so a department of another outlet counts as
 * unknown.
 */
function checkGroup(sent: unknown, groups: StaffGroup[], outlet: OutletRecord, what: string): void {
  const theirs = groups.filter(({ companyId }) => companyId === outlet.id);
  knownId(sent, theirs, what);
}

/**
 * Dates come as whole numbers, so a text such as '2024-01-31' is refused. The date of birth has to
 * be there on each save; the other two may be null or left out. Negative numbers pass.
 */
function checkDates({ dateOfBirth, startDate, endDate }: Record<string, unknown>): void {
  if (!Number.isSafeInteger(dateOfBirth)) throw new Refusal(400, 'When was this person born?');
  for (const date of [startDate, endDate]) {
    const isDate = date === undefined || date === null || Number.isSafeInteger(date);
    if (!isDate) throw new Refusal(400, 'This is no date.');
  }
}
