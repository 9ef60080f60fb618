/*
 * Tests the staff side of the service over HTTP: personal records, new and leaving people, roles,
 * pay, training, disciplinary events and appraisals, then customers, tills and settings. Much of
 * it concerns who may do what, so the same call is often repeated by a manager, a supervisor and a
 * waiter. The helpers send as the manager unless another account is given, and many tests read a
 * record back after saving it to see what was really stored.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { NewEmployee, PersonRecord } from '../src/common/employees/employee-records';
import { HARBOUR, PRAIRIE } from './sample/corporates';
import { ask, server, signIn } from './test-server';

const { quayside, lighthouse } = HARBOUR;
const [priya, ines, callum] = ['3102', '3105', '3108'];

interface Account {
  userId: string;
  token: string;
}

let manager: Account;
beforeEach(async () => (manager = await signIn('manager@harbour.test')));

/** With the headers that staff records demand beside the login token. */
const send = (call: string, body?: unknown, { userId, token }: Account = manager) =>
  ask(call, { token, body, headers: { userId: String(userId), access_token: token } });
/**
 * Leaving out `by` hands `undefined` on to `send`, whose default then picks the manager signed in
 * for the current test.
 */
const statusOf = async (call: string, body?: unknown, by?: Account) =>
  (await send(call, body, by)).status;
const record = async (id: string, by?: Account): Promise<PersonRecord> =>
  (await send(`GET hrm/employees/person?personId=${id}`, undefined, by)).body;
const staffList = async (outletId = quayside, by?: Account): Promise<PersonRecord[]> =>
  (await send(`GET hrm/employees/${outletId}/currentStaffList`, undefined, by)).body;

describe('a person’s record', () => {
  it('tells PIN, bank and contacts to managers who name their account, and lists tell nobody', async () => {
    const waiter = await signIn('waiter@harbour.test');
    // Tested against field names, not values, and anywhere in the name: "bankBIC", "kin_phone" and
    // "emailAddress" would all be caught. A new field in these lists must avoid such names.
    const secrets = /pin|bank|kin|address|serverNumber/i;
    for (const path of [
      `${quayside}/currentStaffList`,
      `${quayside}/currentStaff`,
      `${quayside}/managementUsers`,
    ]) {
      const { body } = await send(`GET hrm/employees/${path}`, undefined, waiter);
      expect(body.flatMap(Object.keys).filter((key: string) => secrets.test(key))).toEqual([]);
    }
    const path = `GET hrm/employees/person?personId=${ines}`;
    // Three ways to fail: a login token without the account headers, and a `userId` that does not
    // belong to the access token, both give 401; a waiter who names their own account properly is
    // known but not entitled, hence 403.
    expect((await ask(path, { token: manager.token })).status).toBe(401);
    expect(await statusOf(path, undefined, { ...manager, userId: ines })).toBe(401);
    expect(await statusOf(path, undefined, waiter)).toBe(403);
    expect(await record(ines)).toMatchObject({
      pin: '1234',
      serverNumber: '1234',
      bankAccountNumber: expect.any(String),
      kin_phone: expect.any(String),
    });
  });

  it('is replaced whole, but for what a manager can’t change', async () => {
    // Takes `address2` out of what is sent. As saving replaces the record instead of merging into
    // it, the field must be gone afterwards.
    const { address2: _, ...ann } = { ...(await record(ines)), firstName: 'Ann', pin: '0007' };
    // The unknown `hobby` is kept, whereas the outlet and the statuses are ignored without an
    // error. The display name is not sent anew but follows the changed first name.
    const sent = { ...ann, hobby: 'Sailing', companyId: lighthouse, statuses: { leaving: true } };
    expect(await statusOf(`POST hrm/employees/${ines}`, sent)).toBe(200);
    const saved = await record(ines);
    expect(saved).toMatchObject({ firstName: 'Ann', displayName: 'Ann Duarte', hobby: 'Sailing' });
    expect(saved).toMatchObject({ pin: '0007', companyId: quayside, statuses: { leaving: false } });
    expect('address2' in saved).toBe(false);

    // A PIN of five digits, a broken email address, an empty name, and an id that differs from the
    // one in the path. The check after the loop shows that a refused save changes nothing.
    for (const wrong of [{ pin: '12345' }, { email: 'ann@' }, { firstName: '' }, { id: priya }]) {
      expect(await statusOf(`POST hrm/employees/${ines}`, { ...ann, ...wrong })).toBe(400);
    }
    expect((await record(ines)).firstName).toBe('Ann');
  });

  it('lets nobody set a security level above their own, or their own', async () => {
    const supervisor = await signIn('outlet@harbour.test');
    // Reads the record as the same account that saves it and sends it back with just the level
    // changed, so a refusal can only come from the level.
    const save = async (id: string, securityLevelId: number, by: Account) => {
      const person = await record(id, by);
      return statusOf(`POST hrm/employees/${id}`, { ...person, securityLevelId }, by);
    };
    expect(await save('3202', 3, supervisor)).toBe(200);
    expect(await save('3202', 4, supervisor)).toBe(403);
    // Level 2 lies below the 3 that the supervisor may give, so this refusal comes from the rule
    // about one's own level.
    expect(await save('3201', 2, supervisor)).toBe(403);
    expect(await save('3202', 5, manager)).toBe(200);
    // The order matters: 3202 has just been raised to 5 by the manager and now stands above the
    // supervisor, who could set this person's level two calls earlier but can't lower it now.
    expect(await save('3202', 1, supervisor)).toBe(403);
  });

  it('comes from a payroll system in one outlet, which brings new people', async () => {
    const dana = await signIn('lakeview@harbour.test');
    const { lakeview } = PRAIRIE;
    const sync = (what: string) => `hrm/employees/externalSync/${lakeview}/${what}`;
    expect((await send(`GET ${sync('exists')}`, undefined, dana)).body.success).toBe(true);
    const { pin, serverNumber } = await record('4202', dana);
    expect([pin, serverNumber]).toEqual([undefined, '1234']);

    const before = await staffList(lakeview, dana);
    // Runs the import twice yet expects one more person, so a second run must recognise whom the
    // first one brought.
    for (const _ of [1, 2]) expect(await statusOf(`POST ${sync('run')}`, {}, dana)).toBe(200);
    expect(await staffList(lakeview, dana)).toHaveLength(before.length + 1);
    // Quayside takes no staff from a payroll system, which is a conflict (409) and not a missing
    // right.
    expect(await statusOf(`POST hrm/employees/externalSync/${quayside}/run`, {})).toBe(409);
  });

  it('shows an uploaded photo', async () => {
    const body = new FormData();
    body.set('file', new File(['a picture'], 'me.jpg', { type: 'image/jpeg' }));
    // No content type is given here, because `fetch` has to write it itself with the boundary of
    // the form.
    const headers = { 'velmic-login-token': manager.token };
    const path = `documents/upload/${quayside}/100/${ines}/10001`;
    await fetch(`${server.url}/rest/${path}`, { method: 'POST', headers, body });
    const { avatarURL } = await record(ines);
    // The photo's address is complete and opens without any token, as an image element would load
    // it.
    expect(await (await fetch(avatarURL!)).text()).toBe('a picture');
  });
});

describe('somebody new', () => {
  // A function, because the world is to be read while a test runs and not when the tests are
  // declared.
  const sectionId = () =>
    server.world.rosterSections.find(({ companyId }) => companyId === quayside)!.id;
  const leo = (more: Partial<NewEmployee> = {}): NewEmployee => ({
    companyId: quayside,
    firstName: 'Leo',
    lastName: 'Grant',
    emailAddress: 'leo@staff.test',
    bankAccountBIC: 'HRBRGB2L',
    emergencyContactName: 'Ida Grant',
    emergencyContactPhone: '01632 960111',
    rosterSectionId: sectionId(),
    payRates: [{ rosterSectionId: sectionId(), rate: '12.50' }],
    ...more,
  });
  const leos = async () => (await staffList()).filter(({ firstName }) => firstName === 'Leo');

  it('is stored as often as they are sent, under the names of the person’s record', async () => {
    // Two equal requests make two people: neither the name nor the email address has to be unique.
    for (const _ of [1, 2]) expect(await statusOf('POST hrm/employees', leo())).toBe(200);
    const [{ id }, second] = await leos();
    expect(second.id).not.toBe(id);
    // What was sent as `emailAddress`, `bankAccountBIC` and `emergencyContactPhone` is read back
    // as `email`, `bankBIC` and `kin_phone`. No PIN was sent, so it is null.
    expect(await record(id)).toMatchObject({
      email: 'leo@staff.test',
      bankBIC: 'HRBRGB2L',
      kinName: 'Ida Grant',
      kin_phone: '01632 960111',
      pin: null,
    });
    const [rate] = (await send(`GET hrm/payRate/person/${id}`)).body;
    // The rate went in as the text "12.50" and comes back as a number.
    expect(rate).toMatchObject({ rosterSectionId: sectionId(), rate: 12.5 });
  });

  it('is refused with anything that the service does not know', async () => {
    // Each entry spoils one field of an otherwise valid person. The department is given the id of
    // a roster section, which exists but is of the wrong kind, and the cast lets a text date past
    // the type checker.
    for (const wrong of [
      { lastName: '' },
      { emailAddress: 'leo' },
      { titleId: 'LORD' },
      { jobId: '1' },
      { departmentId: sectionId() },
      { startDate: '2027-01-04' as unknown as number },
      { payRates: [{ rosterSectionId: sectionId(), rate: 'ten' }] },
      { visa: { visaTypeId: '1' } },
    ]) {
      // Comparing pairs makes a failure show which entry was let through.
      expect([wrong, await statusOf('POST hrm/employees', leo(wrong))]).toEqual([wrong, 400]);
    }
    const waiter = await signIn('waiter@harbour.test');
    expect(await statusOf('POST hrm/employees', leo(), waiter)).toBe(403);
    expect(await leos()).toEqual([]);
  });
});

it('keeps the name of whoever has left for the shifts that they had', async () => {
  // Tells whether Priya is in the staff list and whether the roster of `endDate` names her.
  // `endDate` is declared further down, so this may not be called before that line.
  const isNamed = async (): Promise<boolean[]> => {
    const inList = (await staffList()).some(({ id }) => id === priya);
    const { employees } = (await send(`GET hrm/rosterEditor/roster/${quayside}?date=${endDate}`))
      .body;
    return [inList, employees.some(({ id }: PersonRecord) => id === priya)];
  };
  // The last day is one on which she has a shift, so that day's roster needs her name even after
  // she is deleted.
  const endDate = server.world.hrm.shifts.find(({ personId }) => personId === priya)!.shiftDate;
  const waiter = await signIn('staff@harbour.test');
  const termination = { employeeId: priya, endDate, reasonForLeaving: '', managersComments: 'Sad' };
  // A termination only marks her as leaving; she stays in the list until the record is deleted.
  expect(await statusOf(`POST hrm/employees/${priya}/termination`, termination)).toBe(200);
  expect(await record(priya)).toMatchObject({ endDate, statuses: { leaving: true } });
  expect(await isNamed()).toEqual([true, true]);

  const remove = () => statusOf(`DELETE hrm/employees/${priya}`);
  // The two calls run one after the other, and the second no longer finds her.
  expect([await remove(), await remove()]).toEqual([200, 404]);
  expect(await isNamed()).toEqual([false, true]);
  expect(await statusOf(`GET hrm/employees/person?personId=${priya}`)).toBe(404);
  // Deleting her also ended her session, opened above. Her full record is gone as well, but the
  // plain call below still gives her name.
  expect(await statusOf('GET security/userAccount/current', undefined, waiter)).toBe(401);
  expect((await send(`GET hrm/employees/${priya}`)).body.firstName).toBe('Priya');
});

it('lists who leaves and who is lent in, and the absences of all', async () => {
  const statuses = (await staffList()).map(({ id, statuses }) => [id, statuses]);
  expect(statuses).toContainEqual([callum, { leaving: true, loanedIn: false }]);
  expect(statuses).toContainEqual(['3205', { leaving: false, loanedIn: true }]);
  const { body } = await send(`GET hrm/absences/companyAbsenceRequests?companyId=${quayside}`);
  const names = body.map(({ employee }: { employee: PersonRecord }) => employee.firstName);
  expect(names).toEqual(expect.arrayContaining(['Priya', 'Owen', 'Aisha']));
});

it('gives and takes roles only within one’s own', async () => {
  const supervisor = await signIn('outlet@harbour.test');
  const roles = 'permission/roles/person';
  const give = (personId: string, id: string, by?: Account) =>
    statusOf(`POST ${roles}/${personId}`, { id }, by);
  const take = (personId: string, id: string, by?: Account) =>
    statusOf(`DELETE ${roles}/${personId}/${id}`, undefined, by);
  const [generalManager, shiftSupervisor, byDefault] = ['1', '2', '5'];

  // The supervisor may hand out the supervisor's role but not the general manager's, and can't
  // take the latter away either. A role already held gives 409, and the default role stays even
  // when the manager tries to remove it.
  expect(await give('3203', generalManager, supervisor)).toBe(403);
  expect(await give('3203', shiftSupervisor, supervisor)).toBe(200);
  expect(await give('3203', shiftSupervisor)).toBe(409);
  expect(await give('3203', generalManager)).toBe(200);
  expect(await take('3203', generalManager, supervisor)).toBe(403);
  expect(await take('3202', byDefault)).toBe(403);
  expect(await take('3203', generalManager)).toBe(200);
  const { body } = await send(`GET ${roles}/3203`);
  // An array must match in length too, so the supervisor's role is the only one left.
  expect(body).toMatchObject([{ id: shiftSupervisor, roleRank: 3 }]);
});

it('shows pay rates to managers alone, and keeps one that comes twice', async () => {
  const supervisor = await signIn('outlet@harbour.test');
  const path = 'GET hrm/payRate/person/3202';
  expect(await statusOf(path, undefined, supervisor)).toBe(403);
  const [{ rosterSectionId }, ...others] = (await send(path)).body;
  const rate = { rosterSectionId, rate: 0, effectiveDate: '2027-02-03' };
  const added = { ...rate, personId: '3202', companyId: lighthouse };
  // The same rate on the same date is stored twice. `others` leaves out the first of the existing
  // rates, so two more make `others.length + 3`.
  for (const _ of [1, 2]) expect(await statusOf('POST hrm/payRate', added)).toBe(200);
  const after = (await send(path)).body;
  expect(after).toHaveLength(others.length + 3);
  // The date is sent as text and returned as year, month and day, with January as 1. A rate of
  // zero is accepted; the negative one below is not.
  expect(after.at(-1)).toEqual({ ...rate, effectiveDate: [2027, 2, 3] });
  expect(await statusOf('POST hrm/payRate', { ...added, rate: -1 })).toBe(400);
});

it('keeps courses and disciplinary records, their events as ids', async () => {
  const american = await signIn('group@harbour.test', 'harbour', 1);
  const emma = 4103;
  const about = `personId=${emma}`;
  const entry = { userId: american.userId, personId: emma };
  const course = { ...entry, courseId: 83001, standardAchieved: 40 };
  await send('POST HRMServicesManager/training/course/completed', course, american);
  const training = `GET HRMServicesManager/training/completed?${about}`;
  const last = (await send(training, undefined, american)).body.at(-1);
  expect(last).toMatchObject({ standardAchieved: 40, passed: false, trainer: null });
  const waiter = await signIn('staff@harbour.test');
  // Cutting at the question mark keeps the method and path, to which the id is added. Staff may
  // read their own courses, but not those of a colleague.
  const own = (id: string) => send(`${training.split('?')[0]}/${id}`, undefined, waiter);
  expect([(await own(priya)).body.length, (await own(ines)).status]).toEqual([3, 403]);

  const path = 'HRMServicesManager/disciplinary/event';
  const list = async () => (await send(`GET ${path}s?${about}`, undefined, american)).body;
  const [stored] = await list();
  expect(stored.event).toBe(83104);
  // The event is sent as text and must come back as a number. As the stored id is included, this
  // changes the record, while the call without an id further down adds a second one.
  const changed = { ...stored, event: '83101', issueDate: null };
  expect(await statusOf(`POST ${path}`, changed, american)).toBe(200);
  expect(await statusOf(`POST ${path}`, { notes: 'About whom?' }, american)).toBe(400);
  await send(`POST ${path}`, { personId: emma, notes: 'Thank you!' }, american);
  expect(await list()).toMatchObject([
    { id: stored.id, event: 83101, issueDate: null, notes: stored.notes },
    { event: null, letterSent: false, notes: 'Thank you!' },
  ]);
});

it('saves an appraisal whole, and reports on it beside the service', async () => {
  const list = async () => (await send(`GET hrm/appraisals/person/${priya}`)).body;
  const [{ id }, { id: otherId }] = await list();
  const load = async () => (await send(`GET hrm/appraisals/${id}`)).body;
  const { appraisal, appraisalAssessmentsExtended, apprisalObjectives } = await load();
  // Sends the loaded appraisal back with the second objective and a new one. The first is left
  // out, and since the lists are saved whole, that removes it.
  const save = (more: object = {}) =>
    statusOf('POST hrm/appraisals', {
      appraisal,
      appraisalAssessments: appraisalAssessmentsExtended,
      apprisalObjectives: [
        apprisalObjectives[1],
        { dueDate: '', details: 'Juggling', results: '' },
      ],
      ...more,
    });
  expect(await save()).toBe(200);
  const details = (await load()).apprisalObjectives.map(
    (objective: { details: string }) => objective.details,
  );
  expect(details).toEqual([apprisalObjectives[1].details, 'Juggling']);
  const [assessment] = appraisalAssessmentsExtended;
  const unknown = { appraisalAssessments: [{ ...assessment, appraisalLevel: 7 }] };
  expect(await save(unknown)).toBe(400);
  // Without an id the appraisal is stored as a new one, and the signed-in manager is entered as
  // its `appraisor`.
  const isNew = { personId: priya, companyId: quayside, appraisalDate: '2027-01-04' };
  expect(await save({ appraisal: isNew })).toBe(200);
  expect((await list()).at(-1)).toMatchObject({ ...isNew, appraisor: 'Nora Keane' });
  await send(`DELETE hrm/appraisals/${otherId}`);
  // Two at the start, one added and one deleted.
  expect(await list()).toHaveLength(2);

  // The report lies beside "/rest/" and is fetched without a token. Finding "Juggling" in the raw
  // answer requires that the PDF holds its text uncompressed.
  const query = `reportId=10000113123&mimeType=application%2Fpdf&APPRAISAL_ID=${id}`;
  const report = await fetch(`${server.url}/hrm/employee-appraisal.report?${query}`);
  expect(report.headers.get('Content-Type')).toBe('application/pdf');
  expect(await report.text()).toContain('Juggling');
});

it('names the tills of an outlet and its customers', async () => {
  const tills = (await send(`GET OSDCashManager/posSiteItems/${quayside}`)).body;
  expect(tills.at(-1)).toMatchObject({ internalId: '04', isCreditCard: true });
  const path = `GET companies?companyType=CUSTOMER&ownerCompanyId=${quayside}`;
  const [full, basic] = [await send(path), await send(`${path}&view=BASIC`)];
  expect(full.body[0]).toMatchObject({ name: 'Cash Customer', accountNumber: expect.any(String) });
  // The short view is compared key by key, in order and letter for letter, so any further field
  // would fail here.
  expect(Object.keys(basic.body[0])).toEqual(['id', 'name', 'disontinued']);
  const supervisor = await signIn('outlet@harbour.test');
  expect(await statusOf(path, undefined, supervisor)).toBe(403);
});

it('leaves settings that an outlet lacks out of their group', async () => {
  const group = async (outletId: string, by?: Account) =>
    (await send(`GET settings/group/${outletId}/STAFF_MANAGEMENT`, undefined, by)).body.settings;
  // A group without settings is an empty object, not a list of empty values.
  expect(await group(quayside)).toEqual({});
  const american = await signIn('group@harbour.test', 'harbour', 1);
  const { LEAVER_REASON_FOR_LEAVING_LIST: reasons } = await group(PRAIRIE.downtown, american);
  // The reasons are one text parted by commas; the blank after each comma stays with the next
  // entry, hence the leading space.
  expect(reasons.value.split(',')).toContain(' Dismissed');
});
