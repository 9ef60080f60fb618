/*
 * Tests the administration of corporates, outlets, settings and users by calling the server as
 * different people. A group administrator signs in before each test, and calls use that token
 * unless another is given. Changes are mostly read back through other paths than the one that made
 * them, or as another user, to show that they hold for the whole service. A few tests also look
 * into server.world for what no answer tells them.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { HARBOUR, PRAIRIE } from './sample/corporates';
import { ask, server, signIn } from './test-server';

const { headOffice, quayside } = HARBOUR;
const COMPANIES = `permission/corporates/${headOffice}/companies`;

let token: string;
beforeEach(async () => ({ token } = await signIn('group@harbour.test')));

/**
 * The default is evaluated at each call, so it is the token of the current test. get may pass
 * undefined for by, which falls back to it too.
 */
const send = (call: string, body?: unknown, by = token) => ask(call, { token: by, body });
const get = async (path: string, by?: string) => (await send(`GET ${path}`, undefined, by)).body;

it('shows corporates to those who administer them alone, and lets them reach each one', async () => {
  const manager = (await signIn('manager@harbour.test')).token;
  // The list of corporates is empty for a manager rather than refused; the paths below, which name
  // a company directly, answer 403.
  expect(await get('permission/corporates', manager)).toEqual([]);
  for (const path of [
    COMPANIES,
    `${COMPANIES}/${quayside}`,
    `permission/companies/${quayside}/settingGroups/91001`,
    `hrm/employees/${quayside}/users/3105`,
  ]) {
    expect((await send(`GET ${path}`, undefined, manager)).status).toBe(403);
  }

  const corporates = await get('permission/corporates');
  expect(corporates.map((one: { numberOfOutlets: number }) => one.numberOfOutlets)).toEqual([4, 2]);
  const { downtown } = PRAIRIE;
  for (const path of [
    `permission/corporates/${PRAIRIE.headOffice}/companies`,
    `hrm/jobs/${PRAIRIE.headOffice}`,
    `hrm/departments/${downtown}`,
    `hrm/employees/${downtown}/rosterBreakRules`,
  ]) {
    expect(await get(path)).not.toEqual([]);
  }
});

describe('an outlet', () => {
  // A complete record that the server accepts as it is; the test below spoils one field of it at a
  // time.
  const cafe = {
    name: 'Pier Café',
    code: 'PIER',
    email: 'pier@outlets.test',
    country: { id: '81701' },
    currencyId: '92003',
    companyType: 'OUTLET',
    corporateId: headOffice,
    corporateCode: 'HARBOUR',
  };

  it('is there for the whole service once it is created', async () => {
    // Each change replaces a single field, here a cut-off address, the code of another corporate
    // or a different currency. As the unchanged record is accepted afterwards, each 400 is due to
    // that one field.
    for (const wrong of [{ email: 'pier@' }, { corporateCode: 'PRAIRIE' }, { currencyId: '1' }]) {
      expect((await send(`POST ${COMPANIES}`, { ...cafe, ...wrong })).status).toBe(400);
    }
    expect((await send(`POST ${COMPANIES}`, cafe)).status).toBe(200);
    // The new outlet's id is looked up by its name in the server's data, since the calls below
    // need it in their paths.
    const { id } = server.world.outlets.find(({ name }) => name === 'Pier Café')!;
    const mine = await get('permission/allowedCompanies/3401');
    expect(mine).toContainEqual(expect.objectContaining({ id, companyName: 'Pier Café' }));
    // The record named no cut-off time, so this one comes from the server. The currency was given
    // only as the id 92003 and must appear as the euro in the cash and safe answers below.
    expect(await get(`settings/${id}/DAY_CUT_OFF_TIME`)).toEqual({ value: '04:00' });
    expect(await get(`cash/companyCurrency/${id}`)).toEqual({ symbol: '€', code: 'EUR' });
    const { currency } = await get(`safe/transaction/${id}/config`);
    expect([currency.symbol, currency.denominations[0]]).toMatchObject(['€', { display: '€100' }]);
    expect(await get(`cash/config/${id}`)).toMatchObject({ currency: { symbol: '€' } });
  });

  it('keeps what comes back with its record', async () => {
    const path = `${COMPANIES}/${quayside}`;
    const record = await get(path);
    // The whole record goes back with a new name and one more field, parking. The strict
    // comparison below fails if the server drops that field or alters any other.
    await send(`PUT ${path}`, { ...record, name: 'Quay One', parking: 'behind' });
    expect(await get(path)).toEqual({ ...record, name: 'Quay One', parking: 'behind' });
    const [first] = await get(
      'permission/allowedCompanies/3102',
      (await signIn('staff@harbour.test')).token,
    );
    expect(first.companyName).toBe('Quay One');
  });

  it('has settings that hold for everybody once they are edited, all of them or none', async () => {
    const path = `permission/companies/${quayside}/settingGroups/91002`;
    const [unit] = await get(path);
    const change = (...settings: object[]) => send(`PUT ${path}`, settings);
    const inUse = () => get(`settings/${quayside}/TEMPERATURE_MEASUREMENT_UNIT`);
    const wanted = { ...unit, value: 'FAHRENHEIT' };
    // The first setting is fine by itself, as the later call shows, so the second one causes the
    // 400. The unit still being CELSIUS proves that the first was not stored on its own.
    expect((await change(wanted, { key: 'DAY_CUT_OFF_TIME', value: '05:00' })).status).toBe(400);
    expect(await inUse()).toEqual({ value: 'CELSIUS' });
    expect((await change(wanted)).status).toBe(200);
    expect(await inUse()).toEqual({ value: 'FAHRENHEIT' });
  });
});

describe('a user', () => {
  const USERS = `hrm/employees/${quayside}/users`;
  const signsIn = async (email: string, password: string) =>
    (await signIn(email, password)).success as boolean;

  it('keeps the password that came with the record, until another one is sent', async () => {
    // Months count from 0, so this is 3 May 2030, in milliseconds as the record holds it.
    const endDate = new Date(2030, 4, 3).getTime();
    const priya = { ...(await get(`${USERS}/3102`)), endDate };
    await send(`PUT ${USERS}`, priya);
    // Takes three fields out of the record, to send it once without them. middleName and endDate
    // must then keep their stored values, and phone gets a new one.
    const { middleName, phone, endDate: _, ...others } = priya;
    // The record that the administrator reads must not carry the stored hash, though it goes back
    // to the server as it came.
    expect(JSON.stringify(priya)).not.toContain(server.world.person('3102')!.account!.passwordHash);
    // A jobId of null must not change the record either: the comparison below expects the fields
    // in others as they were.
    await send(`PUT ${USERS}`, { ...others, phone: '01632 960001', jobId: null });
    expect(await get(`${USERS}/3102`)).toEqual({
      ...others,
      middleName,
      endDate,
      phone: '01632 960001',
    });
    // Makes sure that the new number differs from the old one, or the comparison above would not
    // show a change.
    expect(phone).not.toBe('01632 960001');
    expect(await signsIn('staff@harbour.test', 'harbour')).toBe(true);

    // Only a password that differs from what the record came with replaces the old one, which then
    // stops working.
    await send(`PUT ${USERS}`, { ...priya, password: 'low tide' });
    expect(await signsIn('staff@harbour.test', 'harbour')).toBe(false);
    expect(await signsIn('staff@harbour.test', 'low tide')).toBe(true);
  });

  it('can sign in and work, until somebody deletes them', async () => {
    const leo = {
      firstName: 'Leo',
      lastName: 'Grant',
      email: 'leo@staff.test',
      dateOfBirth: 922_575_600_000,
      username: 'leo',
      password: 'high tide',
      title: { code: 'MR', name: 'Mr' },
    };
    // Blanks one field at a time; the complete record is accepted right after, so each of the
    // three is required.
    for (const missing of ['lastName', 'password', 'dateOfBirth']) {
      expect((await send(`POST ${USERS}`, { ...leo, [missing]: undefined })).status).toBe(400);
    }
    const { id } = (await send(`POST ${USERS}`, leo)).body;
    // The password in the answer only has to be a string; whether it works is tested by signing in
    // below.
    expect(await get(`${USERS}/${id}`)).toMatchObject({ ...leo, password: expect.any(String) });
    const staff = await get(`hrm/employees/${quayside}/currentStaffList`);
    expect(staff).toContainEqual(expect.objectContaining({ id, displayName: 'Leo Grant' }));
    expect(await signsIn('leo@staff.test', 'high tide')).toBe(true);
    // This token is taken before the deletion and used on both sides of it: it gets 200 first and
    // 401 afterwards, so deleting a user also ends a session that is already open. A second
    // deletion finds nobody and gets 404.
    const { token: his } = await signIn('leo@staff.test', 'high tide');
    expect((await send('GET permission/personNavigation', undefined, his)).status).toBe(200);

    expect((await send(`DELETE ${USERS}/${id}`)).status).toBe(200);
    expect((await send('GET permission/personNavigation', undefined, his)).status).toBe(401);
    expect((await send(`DELETE ${USERS}/${id}`)).status).toBe(404);
  });
});
