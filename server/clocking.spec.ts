/*
 * Checks what a clocking tablet in the bakery needs from the server: clock events and their
 * status, breaks, tips, logins for its staff and the wellness questions. `beforeEach` signs in as
 * the kiosk, and `clock` and `status` send and read with that token. Several tests prepare or
 * inspect `server.world` directly, because the outcome depends on times that the sample sets in
 * relation to now. Tests that change the clock or the time zone rely on `afterEach` to put them
 * back.
 */
import dayjs from 'dayjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { HARBOUR } from './sample/corporates';
import { ask, server, signIn } from './test-server';

const { bakery } = HARBOUR;
/** Two have yet to clock in, and one is on a break that has just begun. */
const [yusuf, rosa, jonas] = ['3302', '3305', '3308'];

let token: string;
beforeEach(async () => ({ token } = await signIn('kiosk@harbour.test')));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

const clock = (body: object) => ask('POST hrm/clocking/clockEvent/', { token, body });
const status = async (personId: string) =>
  (await ask(`GET hrm/clocking/personClockStatus/today/${personId}`, { token })).body;

it('stores an event each time it comes, straight from the clock or as the text of a device', async () => {
  const eventTime = Date.now();
  const ovens = server.world.rosterSections.find(({ description }) => description === 'Ovens')!;
  const event = { personId: rosa, eventTime, eventType: 'CLOCK_IN', sectionId: ovens.id };
  await clock({ ...event, breaksWaiverAgreed: false });
  // A device may send numbers and booleans as text. Both forms must be stored alike, so the second
  // event equals the first except for its id.
  await clock({
    ...event,
    eventTime: String(eventTime),
    breaksWaiverAgreed: 'false',
    breakTypeId: null,
    message: null,
  });
  const [first, second] = server.world.clocking.events.filter(({ personId }) => personId === rosa);
  expect(second).toEqual({ ...first, id: second.id });
  expect(first).toMatchObject({ eventTime, breaksWaiverAgreed: false, breakTypeId: null });
  expect((await status(rosa)).lastClockEvent).toMatchObject({
    eventTime,
    eventType: 'CLOCK_IN',
    section: { description: 'Ovens' },
  });
  for (const wrong of [{ eventTime: null }, { eventType: 'LUNCH' }, { sectionId: '1' }]) {
    expect((await clock({ ...event, ...wrong })).status).toBe(400);
  }
});

it('counts what was clocked since the business day began, and a night that goes on', async () => {
  const { clocking, settings } = server.world;
  // The business day is made to begin this very minute, so what was clocked six hours ago belongs
  // to the day before.
  settings[bakery]['DAY_CUT_OFF_TIME'] = dayjs().format('HH:mm');
  const clocked = async (hours: number, eventType: 'CLOCK_IN' | 'CLOCK_OUT') => {
    const eventTime = Date.now() - hours * 3_600_000;
    // One event replaces all others, so the status can come from nothing else.
    clocking.events = [{ ...clocking.events[0], personId: rosa, eventTime, eventType }];
    return !!(await status(rosa)).lastClockEvent;
  };
  // Someone who clocked in six hours ago is still at work and counts across the cut-off. A
  // clock-out at that time is over and done, and a clock-in 20 hours ago is too old for a shift
  // that goes on.
  expect(await clocked(6, 'CLOCK_IN')).toBe(true);
  expect(await clocked(6, 'CLOCK_OUT')).toBe(false);
  expect(await clocked(20, 'CLOCK_IN')).toBe(false);
});

it('has a shift that begins in five minutes, also on the day on which the clocks change', async () => {
  vi.stubEnv('TZ', 'Europe/London');
  // Months count from 0, so this is 28 March, the day on which British clocks go forward: 11:00
  // UTC is 12:00 in London. `Date` alone is faked, as requests need timers that really run.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2027, 2, 28, 11) });
  // The sample is built around the current time and must be made again under the faked clock; the
  // test then signs in anew.
  server.startAfresh();
  ({ token } = await signIn('kiosk@harbour.test'));
  const { shiftText } = server.world.hrm.shifts.find(
    ({ personId, shiftDate }) => personId === yusuf && shiftDate === '2027-03-28',
  )!;
  expect(shiftText).toBe('12:05-20:05');
  // 12:05 in London is 11:05 UTC after the change. With the offset that held at midnight, the time
  // would come out an hour late.
  expect((await status(yusuf)).expectedClockInTime).toBe(Date.UTC(2027, 2, 28, 11, 5));
});

it('lets nobody back from a break before its time', async () => {
  const mayReturn = async () =>
    (await ask(`GET hrm/clocking/breakReturnAllowed/${jonas}`, { token })).body;
  const { breakTypes, events } = server.world.clocking;
  const { eventTime } = events.findLast(({ personId }) => personId === jonas)!;
  // The break lasts 30 minutes from its clock event, whenever the question is asked.
  const returnAllowedTime = eventTime + 30 * 60_000;
  expect(await mayReturn()).toEqual({ canReturnNow: false, returnAllowedTime });
  // The length is read from the break type at each request, so shortening it to 5 minutes also
  // frees someone whose break has already begun.
  breakTypes[0].minutes = 5;
  expect(await mayReturn()).toMatchObject({ canReturnNow: true });
});

it('knows the tips that were charged, once more after the tills have been polled', async () => {
  const isUnder = async (employeeId: string, amount: number) => {
    const body = { employeeId, amount };
    return (await ask('POST tips/declare/check', { token, body })).body.underdeclared;
  };
  const driver = '3304';
  // Before the poll a declaration of 10 is too low for both; afterwards it is enough for the
  // driver, while the other employee stays under.
  expect([await isUnder(driver, 10), await isUnder(rosa, 10)]).toEqual([true, true]);
  await ask(`GET payments/poll/${bakery}/synchronous`, { token });
  expect([await isUnder(driver, 10), await isUnder(rosa, 10)]).toEqual([false, true]);

  const declare = (authorisedBy: string | null) => {
    const body = { employeeId: rosa, amount: 10, authorisedBy, previousAttempts: [10, 10] };
    return ask('POST tips/declare', { token, body });
  };
  // A colleague without the right to authorise is refused, and nothing is stored: the list checked
  // below has one entry, that of 3301.
  expect((await declare(jonas)).status).toBe(403);
  await declare('3301');
  expect(server.world.clocking.tipDeclarations).toMatchObject([
    { amount: 10, authorisedBy: '3301' },
  ]);
});

it('lets the tablet act for its staff, who keep to the roster', async () => {
  const isExempt = async (login: string) => {
    const call = 'GET security/isAllowed?action=BYPASS_MANAGE_OVERRIDE';
    return (await ask(call, { token: login })).body.success;
  };
  // The tablet exchanges its own token for one of an employee, whose rights then apply, whether
  // wider or narrower than the tablet's.
  const sofia = await ask('POST security/subUserLoginToken/3311', { token, body: {} });
  expect([await isExempt(token), await isExempt(sofia.body.token)]).toEqual([false, true]);

  // The answer is passed on as the options of the request, which works because it has a `token`
  // field.
  const list = await ask(`GET hrm/clocking/companyClockStatus/today/${bakery}`, sofia.body);
  expect(list.status).toBe(403);

  const letters = 'GET MessagingWebService/messages/person?personId=';
  expect((await ask(letters + rosa, { token })).status).toBe(200);
  // With her own login an employee cannot read a colleague's messages, though the tablet can.
  expect((await ask(letters + rosa, { token: sofia.body.token })).status).toBe(403);

  // Fetched without a token, as an image element in a page sends none.
  const photo = await fetch(`${server.url}/rest/hrm/employees/avatar/${rosa}?v=1`);
  expect(photo.headers.get('Content-Type')).toContain('image/');
});

it('judges the answers to its wellness questions, and refuses a part of them', async () => {
  const path = 'wellness/check/lastActive/company/';
  const { body: check } = await ask(`GET ${path}${bakery}`, { token });
  const send = (temperature: number | null, choice: number) => {
    // A copy is marked, otherwise the choice of one call would still be selected in the next.
    const [symptoms, wounds, heat] = structuredClone(check.wellnessCheckItems);
    symptoms.itemOptionRequests[choice].selected = 'true';
    wounds.itemOptionRequests[0].selected = 'true';
    const body = {
      ...check,
      companyId: bakery,
      checkedByUser: '3301',
      personId: rosa,
      wellnessCheckItems: [symptoms, wounds, { ...heat, value: temperature }],
    };
    return ask('POST wellness/check/validate-answers', { token, body });
  };
  // The first option of the symptoms fails the check and the second passes it; a temperature of
  // 98.2 passes and 101 fails. One bad answer is enough.
  expect((await send(98.2, 1)).body.checkPassed).toBe(true);
  expect((await send(98.2, 0)).body.checkPassed).toBe(false);
  expect((await send(101, 1)).body.checkPassed).toBe(false);
  expect(await send(null, 1)).toMatchObject({ status: 400, body: { errors: expect.any(String) } });

  const { body } = await ask(`GET hrm/clocking/companyClockWellnessStatus/today/${bakery}`, {
    token,
  });
  const staff: { person: { id: string }; wellnessCheckResultList: { checkPassed: boolean }[] }[] =
    body.personClockStatus;
  const results = staff.find(({ person }) => person.id === rosa)!.wellnessCheckResultList;
  // The three complete checks are kept in the order sent, the failed ones too, while the refused
  // one left no result.
  expect(results.map(({ checkPassed }) => checkPassed)).toEqual([true, false, false]);

  const manager = await signIn('manager@harbour.test');
  expect((await ask(`GET ${path}${HARBOUR.quayside}`, { token: manager.token })).text).toBe('');
});
