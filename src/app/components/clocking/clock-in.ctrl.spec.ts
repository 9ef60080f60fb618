/*
 * Checks the clock screen as a person meets it: which buttons are enabled, which notices stand
 * there, what is sent and where the screen leads. The tests cover the roster rules at the first
 * clock-in, events that the service accepts, fails to take or refuses, breaks and the return from
 * them, and tips at the end of work. Time has two parts here: `tablet.now` is the clock, and faked
 * intervals drive whatever repeats. Answers made with `later` stay open until a test resolves
 * them, which fixes the order of events.
 */
import { TestBed } from '@angular/core/testing';
import { NetworkState } from '../../../platform/ports';
import type { SimulatedNetwork } from '../../../platform/simulated/simulated-network';
import { later, type SentRequest, status } from '../../../testing/fake-server';
import { CLOCK_EVENT, SharedTablet } from '../../../testing/shared-tablet';
import { ClockEvents } from '../../domain/clocking/clock-events';
import { OfflineClockInService } from '../../domain/clocking/offline-clock-in.service';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { SQLClockInService } from '../../domain/clocking/sql-clock-in.service';
import { ClockInCtrl } from './clock-in.ctrl';

const MINUTE = 60_000;
const SECTION = { id: '5', description: 'Ovens' };

describe('the clock screen', () => {
  let tablet: SharedTablet;

  beforeEach(() => {
    // Only intervals are faked, so a test can step them by hand. `Date` is left alone, which is
    // why moving the clock means changing `tablet.now` as well.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    tablet = new SharedTablet();
  });
  afterEach(() => vi.useRealTimers());

  const open = (id = '31') => tablet.open(ClockInCtrl, { id });
  type Screen = Awaited<ReturnType<typeof open>>;
  // Names the buttons that can be tapped, in this fixed order, so one comparison also shows that
  // the others are disabled.
  const enabled = ({ button }: Screen) =>
    ['Clock In', 'Clock Out', 'Break', 'Return'].filter((name) => !button(name).disabled);
  const notices = ({ page }: Screen) =>
    [...page.querySelectorAll('.notices p')].map((notice) => notice.textContent);
  const set = (settings: Partial<ReturnType<OfflineClockInService['context']>>) =>
    TestBed.inject(OfflineClockInService).context.update((before) => ({ ...before, ...settings }));
  const waiting = () => TestBed.inject(SQLClockInService).getClockInEvents();
  // Turns on all three roster settings together; tests without this call leave them as they are.
  const enforce = () =>
    set({ enforceSchedule: true, enforceEarlyClockIn: true, enforceLateClockIn: true });

  it('holds people to the roster at the first clock-in, and lets them in when the time comes', async () => {
    enforce();
    // The clock stands at 09:00, so the shift starts at 09:11 and the person is eleven minutes
    // early.
    tablet.knows('31', { expectedClockInTime: tablet.now + 11 * MINUTE });
    const screen = await open();
    expect(enabled(screen)).toEqual([]);
    const said = ['Shift Starts @ 09:11 AM', 'A manager can override your clock in'];
    expect(notices(screen)).toEqual(said);
    tablet.now += MINUTE;
    // Lets the interval run after the clock was moved. The shift is now ten minutes away, and that
    // is near enough to clock in, though the notices remain.
    await vi.advanceTimersByTimeAsync(1000);
    await screen.ready();
    expect([enabled(screen), notices(screen)]).toEqual([['Clock In'], said]);
    screen.leave();

    // Somebody whose shift starts at this very minute sees no notice at all.
    tablet.knows('32', { expectedClockInTime: tablet.now });
    const next = await open('32');
    expect([enabled(next), notices(next)]).toEqual([['Clock In'], []]);
  });

  it('takes a notice back that only an old staff list gave', async () => {
    enforce();
    const person = { id: '31', displayName: 'Person 31' };
    const staff = { personClockStatus: [{ person }] };
    tablet.server.on('GET hrm/clocking/companyClockStatus/today/7', staff);
    // The staff list has no shift for the person, and the person's own status is held back, so the
    // screen first has only the list to go by.
    const answer = later<unknown>();
    tablet.server.on('GET hrm/clocking/personClockStatus/today/31', answer.promise);
    const screen = await open();
    // The notice must be seen before the answer is let go; otherwise the test could pass without
    // it ever having been there.
    await vi.waitFor(() => expect(notices(screen)[0]).toBe('You have no schedule shift today'));
    answer.resolve({ person, expectedClockInTime: tablet.now });
    await screen.ready();
    expect([enabled(screen), notices(screen)]).toEqual([['Clock In'], []]);
  });

  it.each<[string, () => void]>([
    ['with a manager', () => TestBed.inject(PersonAtTablet).overrideBreak.set(true)],
    ['who is exempt', () => tablet.server.on('GET security/isAllowed', { success: true })],
    ['without a network', () => (TestBed.inject(NetworkState) as SimulatedNetwork).goOffline()],
  ])('has no roster for somebody %s', async (_, free) => {
    enforce();
    tablet.knows('31', {});
    // The person arrives before the row's change is made, so a manager's override falls on
    // somebody who is already at the tablet.
    TestBed.inject(PersonAtTablet).arrive('31');
    free();
    expect(enabled(await open())).toEqual(['Clock In']);
  });

  it('asks again who is exempt when an answer was lost', async () => {
    enforce();
    tablet.knows('31', {});
    // The person's first request fails and the second is granted. Requests with the login header
    // get a fixed answer, so they take nothing from this queue.
    const answers = [status(503), { success: true }];
    // The tablet's own account is asked about too.
    tablet.server.on('GET security/isAllowed', ({ headers }: SentRequest) =>
      headers['velmic-login-token'] ? { success: false } : answers.shift(),
    );
    const screen = await open();
    expect(enabled(screen)).toEqual([]);
    // Ten seconds of intervals bring the second request; without it the button would stay
    // disabled.
    await vi.advanceTimersByTimeAsync(10_000);
    await screen.ready();
    // The empty queue shows that both answers were taken.
    expect([enabled(screen), answers]).toEqual([['Clock In'], []]);
  });

  it('keeps an exemption from the next person', async () => {
    enforce();
    tablet.knows('31', {});
    tablet.knows('32', {});
    tablet.server.on('GET security/isAllowed', { success: true });
    const first = await open();
    expect(enabled(first)).toEqual(['Clock In']);
    first.leave();
    // The answer changes between the two people, so an exemption carried over from the first would
    // show as an enabled button.
    tablet.server.on('GET security/isAllowed', { success: false });
    const next = await open('32');
    expect([enabled(next), notices(next)]).toEqual([
      [],
      ['You have no schedule shift today', 'A manager can override your clock in'],
    ]);
  });

  // The last column counts the events left on the device: none when the service answers with an
  // id, one when it fails. The person gets to the lock screen either way.
  it.each([
    ['sends', () => ({ id: 900 }), 0],
    ['keeps', () => status(500), 1],
  ])('%s one event for two taps, and is free for the next', async (_, answer, kept) => {
    tablet.knows('31', {});
    tablet.server.on(CLOCK_EVENT, answer);
    const screen = await open();
    // The second tap comes while the first is still being handled, and must not add an event.
    screen.button('Clock In').click();
    await screen.tap('Clock In');
    await vi.waitFor(() => expect(tablet.go.mock.calls).toEqual([['lockScreen']]));
    const event = { personId: '31', eventTime: tablet.now, eventType: 'CLOCK_IN' };
    expect(tablet.events).toEqual([event]);
    expect(await waiting()).toHaveLength(kept);
  });

  it('tells people what the service will never take, at once or when they come again', async () => {
    tablet.knows('31', {});
    tablet.server.on(CLOCK_EVENT, () => status(400, { message: 'There is no such section.' }));
    const said = () => tablet.dialogs.shown.map(({ text }) => text);
    // The whole notice for one refused event: day, action and time, then the service's message,
    // then the closing advice.
    const refusal =
      'Fri, Mar 5: Clocked In @ 09:00 AM\nThere is no such section.\n\n' +
      'It stays on this device. Please ask a manager to correct your hours.';
    const first = await open();
    await first.tap('Clock In');
    await vi.waitFor(() => expect(tablet.go.mock.calls).toEqual([['lockScreen']]));
    expect(said()).toEqual([refusal]);
    first.leave();
    // The same person comes again and hears nothing more, because the refusal was marked as told
    // after the first alert closed.
    (await open()).leave();

    const events = TestBed.inject(ClockEvents);
    await events.keep({ personId: '32', eventTime: tablet.now, eventType: 'CLOCK_IN' });
    await events.sendWaiting();
    // Person 32 has a refusal by now, but nobody has opened the screen for 32, so the count is
    // still that of person 31.
    expect(said()).toHaveLength(1);
    // Nobody has read what a tablet closes that is put down.
    const closed = later<void>();
    // Holds the next alert open. The mocked call does not reach the fake's own record, so `said`
    // does not count it; later alerts work as before.
    const alert = vi.spyOn(tablet.dialogs, 'alert').mockReturnValueOnce(closed.promise);
    const unread = await open('32');
    await vi.waitFor(() => expect(alert).toHaveBeenCalled());
    // Leaving before the alert closes means that the screen is no longer shown when `tellRefusals`
    // goes on, so the refusal is not marked as told.
    unread.leave();
    closed.resolve();
    await unread.ready();
    await open('32');
    // Both texts are alike because both events have the same type, time and message; the second
    // one belongs to person 32.
    await vi.waitFor(() => expect(said()).toEqual([refusal, refusal]));
  });

  // Each row lists the answers to the requests for the kinds in order, then the event expected, or
  // null when the screen for choosing a kind should open.
  it.each<[string, unknown[], object | null]>([
    ['come late', [[{ id: '1', name: 'Meal' }]], null],
    ['come at the second try', [status(503), [{ id: '1', name: 'Meal' }]], null],
    ['do not come', [status(503), status(503)], { eventType: 'CLOCK_OUT_BREAK' }],
  ])('waits with a break for its kinds, which %s', async (_, answers, sent) => {
    tablet.knows('31', { last: 'CLOCK_IN' });
    const first = later<unknown>();
    // The first request gets a promise that the test resolves later, and the following ones take
    // the remaining answers. With two failures the queue is used up and the break is sent without
    // a choice of kind.
    const kinds = [first.promise, ...answers.slice(1)];
    tablet.server.on('GET hrm/clocking/breakTypes/31', () => kinds.shift());
    const screen = await open();
    await screen.tap('Break');
    // While the first answer is open, the tap has neither sent an event nor left the screen.
    expect([tablet.events, tablet.go.mock.calls]).toEqual([[], []]);
    first.resolve(answers[0]);
    const next = sent ? ['lockScreen'] : ['clockOutForBreakType', { id: '31' }];
    await vi.waitFor(() => expect(tablet.go.mock.calls).toEqual([next]));
    expect(tablet.events).toMatchObject(sent ? [sent] : []);
  });

  it('says when an event could be kept nowhere, and can be tapped again', async () => {
    tablet.knows('31', {});
    tablet.server.on(CLOCK_EVENT, status(500));
    // The service fails and the device cannot store the event either, which makes the work inside
    // `ClockAction.run` reject.
    vi.spyOn(TestBed.inject(SQLClockInService), 'addClockInEvent').mockRejectedValue(new Error());
    const screen = await open();
    await screen.tap('Clock In');
    expect(tablet.dialogs.shown).toMatchObject([{ text: 'POST(add) failed!' }]);
    // The person stays on the screen and the button is enabled again, so the tap can be repeated.
    expect([enabled(screen), tablet.go.mock.calls]).toEqual([['Clock In'], []]);
  });

  it('leaves the next person alone when an answer comes late', async () => {
    tablet.knows('31', {});
    const answer = later<unknown>();
    tablet.server.on(CLOCK_EVENT, answer.promise);
    const screen = await open();
    await screen.tap('Clock In');
    // The screen is left while the event is under way. The answer that follows must not navigate,
    // since the next person may be at the tablet.
    screen.leave();
    answer.resolve({ id: 900 });
    await screen.ready();
    expect(tablet.go).not.toHaveBeenCalled();
  });

  // The section comes from the last event, or from the service when the event has none. If neither
  // names one, the person is told so and still reaches the lock screen.
  it.each<[string, object | undefined, unknown, unknown[]]>([
    ['the last event', SECTION, null, ['declareTips', { src: 'CLOCK', clockedSection: 'Ovens' }]],
    ['the service', undefined, SECTION, ['declareTips', { src: 'CLOCK', clockedSection: 'Ovens' }]],
    ['nobody', undefined, status(404), ['lockScreen']],
  ])('asks for tips after work in the section that %s names', async (_, section, answer, next) => {
    set({ declareTipsOnClockOut: true });
    tablet.knows('31', { last: 'CLOCK_IN', section });
    tablet.server.on('GET hrm/clocking/personClockStatus/31/current/section', answer);
    const screen = await open();
    await screen.tap('Clock Out');
    await vi.waitFor(() => expect(tablet.go.mock.calls).toEqual([next]));
    const said = next[0] === 'lockScreen' ? ['No Valid Section Found'] : [];
    expect(tablet.dialogs.shown.map(({ text }) => text)).toEqual(said);
  });

  describe('on a return from the break', () => {
    const ASK = 'GET hrm/clocking/breakReturnAllowed/31';
    const at = new Date(2027, 2, 5, 9, 5).getTime();

    // The last two columns count events sent and events kept on the device. The text 'true' is not
    // taken as permission, and without a time the person is told "later".
    it.each<[string, unknown, string | null, number, number]>([
      ['is told to wait', { canReturnNow: false, returnAllowedTime: at }, 'at 09:05 am', 0, 0],
      ['is told to wait', { canReturnNow: 'true' }, 'later', 0, 0],
      ['goes to work', { canReturnNow: true }, null, 1, 0],
      ['goes to work without an answer', status(500), null, 0, 1],
    ])('somebody %s', async (_, answer, when, sent, kept) => {
      tablet.knows('31', { last: 'CLOCK_OUT_BREAK' });
      tablet.server.on(ASK, answer);
      const screen = await open();
      await screen.tap('Return');
      const text = `You can not clock in yet, please try again ${when}`;
      await vi.waitFor(() =>
        expect([tablet.dialogs.shown, tablet.go.mock.calls]).toMatchObject(
          when ? [[{ text }], []] : [[], [['lockScreen']]],
        ),
      );
      expect([tablet.events.length, (await waiting()).length]).toEqual([sent, kept]);
      expect(enabled(screen)).toEqual(['Return']);
    });

    it('nobody is asked when a manager allows it', async () => {
      tablet.knows('31', { last: 'CLOCK_OUT_BREAK' });
      const person = TestBed.inject(PersonAtTablet);
      person.arrive('31');
      person.overrideBreak.set(true);
      await (await open()).tap('Return');
      await vi.waitFor(() =>
        expect(tablet.events).toMatchObject([{ eventType: 'CLOCK_IN_BREAK' }]),
      );
      // The override must skip the question itself, not just ignore its answer.
      expect(tablet.server.calls).not.toContain(ASK);
    });
  });
});
