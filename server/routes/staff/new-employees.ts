/*
 * Adds a new employee to an outlet that the signed-in person manages. The body is checked against
 * the lists of choices first, and the world is changed only at the end, so a refusal leaves
 * nothing behind. Most of the sent fields go onto the employee record, some of them under another
 * name, while pay rates are kept in a list of their own that refers to the person by id.
 */
import type { NewEmployee } from '../../../src/common/employees/employee-records';
import { dayAfter, today } from '../../sample/hrm/weeks';
import { hourly, makePerson, salaried } from '../../sample/people';
import {
  breakRules,
  countries,
  eligibilityProofs,
  staffOptions,
  visaTypes,
} from '../../sample/staff/options';
import { Refusal, type Call } from '../../service';
import { checkEmail, knownCode, knownId, sentRate } from './sent-values';
import { managedOutlet } from '../staff-access';

/** Fields that the person's record has under other names. */
const RECORD_FIELDS: Record<string, string> = {
  emailAddress: 'email',
  bankAccountBIC: 'bankBIC',
  emergencyContactName: 'kinName',
  emergencyContactPhone: 'kin_phone',
  emergencyContactAddress1: 'kinAddress1',
  emergencyContactAddress2: 'kinAddress2',
  emergencyContactAddress4: 'kinAddress4',
};

/** One that comes twice is stored twice. */
export function createEmployee(call: Call): { id: string } {
  const { world } = call;
  const outlet = managedOutlet(call, call.id('companyId'));
  // The pay rates are split off here, so they do not end up on the employee record as well.
  const { payRates = [], ...sent } = call.body as NewEmployee;
  const fullName: [string, string] = [call.text('firstName'), call.text('lastName')];
  // An empty address counts as none, here and where it is stored.
  checkEmail(sent.emailAddress || null);
  // Jobs belong to the corporate, while sections and departments belong to the outlet.
  const jobs = world.jobs.filter(({ companyId }) => companyId === outlet.corporateId);
  const jobId = knownId(sent.jobId, jobs, 'job');
  const payTypeId = knownId(sent.payTypeId, staffOptions.payTypes, 'pay type');
  checkChoices(call, sent, outlet.id);
  const rates = payRates.map(({ rosterSectionId, rate }) => ({
    rosterSectionId: knownSection(call, outlet.id, rosterSectionId)!,
    rate: sentRate(rate),
    effectiveDate: sent.startDate ? dayAfter(sent.startDate) : today(),
  }));

  const id = world.newId();
  const person = makePerson(
    id,
    fullName,
    jobs.find((job) => job.id === jobId)?.description ?? '',
    outlet.id,
    { pin: null, email: null, payType: payTypeId === salariedId ? salaried : hourly },
  );
  // Renames only what the table lists: emergencyContactName becomes kinName, while birthDate keeps
  // its name.
  const fields = Object.entries(sent).map(([field, value]) => [
    RECORD_FIELDS[field] ?? field,
    value,
  ]);
  // The order matters. What makePerson has set wins over the sent fields, and the email comes
  // after both because makePerson was given none.
  person.employee = {
    ...Object.fromEntries(fields),
    ...person.employee,
    email: sent.emailAddress || null,
    staffNumber: sent.staffNumber ?? null,
  };
  world.people.push(person);
  world.staffRecords.payRates.push(...rates.map((rate) => ({ personId: id, ...rate })));
  return { id };
}

/**
 * Looked up once, when the module loads, which fails if the options have no pay type with this
 * code.
 */
const salariedId = staffOptions.payTypes.find(({ code }) => code === salaried.code)!.id;

/**
 * The results are not used: the calls are here to refuse a bad choice before anything is stored.
 */
function checkChoices(call: Call, sent: Omit<NewEmployee, 'payRates'>, outletId: string): void {
  const { titles, genders, employmentTypes, payMethods, payFrequencies } = staffOptions;
  knownCode(sent.titleId, titles, 'title');
  knownCode(sent.sexId, genders, 'gender');
  knownId(sent.countryId, countries, 'country');
  knownId(sent.employmentTypeId, employmentTypes, 'employment type');
  knownId(sent.payMethodId, payMethods, 'pay method');
  knownId(sent.payFrequencyId, payFrequencies, 'pay frequency');
  knownId(sent.rosterBreakRuleId, breakRules, 'break rule');
  knownId(sent.visa?.visaTypeId, visaTypes, 'type of visa');
  knownId(sent.visa?.eligibilityProofId, eligibilityProofs, 'proof of eligibility');
  knownSection(call, outletId, sent.rosterSectionId);
  const departments = call.world.departments.filter(({ companyId }) => companyId === outletId);
  knownId(sent.departmentId, departments, 'department');
  // Dates travel as whole numbers. A missing one is allowed, but a text or a fraction such as 1.5
  // is refused.
  for (const date of [sent.startDate, sent.birthDate, sent.visa?.startDate, sent.visa?.endDate]) {
    if (date !== undefined && date !== null && !Number.isSafeInteger(date)) {
      throw new Refusal(400, 'This is no date.');
    }
  }
}

/**
 * Only the outlet's own sections are offered, so one of another outlet counts as unknown.
 */
function knownSection({ world }: Call, outletId: string, sent: unknown): string | null {
  const sections = world.rosterSections.filter(({ companyId }) => companyId === outletId);
  return knownId(sent, sections, 'section');
}
