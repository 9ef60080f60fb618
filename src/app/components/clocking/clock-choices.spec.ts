/*
 * Checks the two screens that ask for a choice before an event is sent: the section at a clock-in
 * and the kind of break. Each test opens a screen on a fresh `SharedTablet`, plants answers on its
 * server or signals in the domain services, and then enters and taps as a person would. The
 * outcome is read from three places: the events the server received, the navigation calls, and the
 * events still kept on the device.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { LastClockEvent } from '../../../common/clocking/clock-records';
import { status } from '../../../testing/fake-server';
import { CLOCK_EVENT, SharedTablet } from '../../../testing/shared-tablet';
import { ClockEvents } from '../../domain/clocking/clock-events';
import { ClockingStaff } from '../../domain/clocking/clocking-staff';
import { OfflineClockInService } from '../../domain/clocking/offline-clock-in.service';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { SQLClockInService } from '../../domain/clocking/sql-clock-in.service';
import { BreakTypeCtrl } from './break-type.ctrl';
import { ClockInConfirmationCtrl } from './clock-in-confirmation.ctrl';

const WAIVER = 'Do you waive your break?';
const ovens = { id: '5', description: 'Ovens' };
const counter = { id: '6', description: 'Counter' };

describe('what somebody chooses at the clock', () => {
  let tablet: SharedTablet;
  // Months count from zero, so this is 5 March, nine in the morning local time. The tests expect
  // the tablet's clock to stand here as well.
  const nineSharp = new Date(2027, 2, 5, 9).getTime();
  const clockedIn = (hoursAgo: number): LastClockEvent => ({
    eventType: 'CLOCK_IN',
    eventTime: nineSharp - hoursAgo * 3_600_000,
  });
  // Replaces the whole staff list with Ana alone, so her status is known without a request.
  const knowsAna = (lastClockEvent: LastClockEvent | null) =>
    TestBed.inject(ClockingStaff).employees.set([
      { person: { id: '31', displayName: 'Ana' }, lastClockEvent },
    ]);
  const options = (page: HTMLElement) =>
    [...page.querySelectorAll('ion-select-option')].map((option) => option.textContent.trim());

  beforeEach(() => (tablet = new SharedTablet()));

  // Each row gives the waiver setting and what the answer adds to the event. With the setting off
  // nothing is asked, and the event has no `breaksWaiverAgreed`.
  it.each([
    ['no question', false, {}],
    ['a waived break', true, { breaksWaiverAgreed: true }],
  ])('goes with the clock-in: a section and %s', async (_, clockingBreakWaive, answer) => {
    tablet.server.on('GET hrm/rosterEditor/workableSections/31', [ovens, counter]);
    const screen = await tablet.open(ClockInConfirmationCtrl, { id: '31' });
    // Changing the settings after the screen has opened is early enough, because they are read
    // when the choice is confirmed.
    TestBed.inject(OfflineClockInService).context.update((settings) => ({
      ...settings,
      clockingBreakWaive,
      clockingBreakWaiveText: WAIVER,
    }));
    tablet.dialogs.answers[''] = ['Yes'];
    // The server listed Ovens first, so this order shows the sorting by text. Confirm stays
    // disabled until something is chosen.
    expect([options(screen.page), screen.button('Confirm').disabled]).toEqual([
      ['Counter', 'Ovens'],
      true,
    ]);
    await screen.enter('5');
    await screen.tap('Confirm');
    await vi.waitFor(() => expect(tablet.go.mock.calls).toEqual([['lockScreen']]));
    const event = { personId: '31', eventTime: tablet.now, eventType: 'CLOCK_IN', sectionId: '5' };
    expect(tablet.events).toEqual([{ ...event, ...answer }]);
  });

  // No workable sections are planted for the person here, which makes the screen fall back to the
  // sections of the outlet.
  it('is any section of the outlet when nobody knows the person, and the device keeps the event', async () => {
    tablet.server.on(CLOCK_EVENT, status(503));
    const screen = await tablet.open(ClockInConfirmationCtrl, { id: '31' });
    TestBed.inject(OfflineClockInService).departmentRosterSection.set([ovens, counter]);
    await screen.enter('6');
    await screen.tap('Confirm');
    await vi.waitFor(() => expect(tablet.go).toHaveBeenCalledTimes(1));
    // The refused request still ends at the lock screen, so the store on the device has to show
    // that the event was not lost.
    const waiting = await TestBed.inject(SQLClockInService).getClockInEvents();
    expect(waiting).toMatchObject([{ eventType: 'CLOCK_IN', sectionId: '6' }]);
  });

  it.each<[string, Type<unknown>, LastClockEvent | null]>([
    ['clocks nobody in twice', ClockInConfirmationCtrl, null],
    ['begins no second break', BreakTypeCtrl, clockedIn(1)],
  ])('%s when a step back leads here again', async (_, choice, lastClockEvent) => {
    const confirm = async () => {
      const screen = await tablet.open(choice, { id: '31' });
      // Only the first round plants a status. Planting it again would bring back the state from
      // before the event, and the second round would then be in turn and send another one.
      if (!tablet.events.length) knowsAna(lastClockEvent);
      await screen.enter('5');
      await screen.tap('Confirm');
      await vi.waitFor(() => expect(tablet.go).toHaveBeenCalled());
      screen.leave();
    };
    await confirm();
    TestBed.inject(PersonAtTablet).leave();
    // Without this the wait in the second round would be met at once by the call from the first,
    // and the last expectation would see both.
    tablet.go.mockClear();
    await confirm();
    expect(tablet.events).toHaveLength(1);
    const options = { location: 'replace' };
    // The second confirmation goes back to the clock instead of sending, and replaces the history
    // entry so that this screen is not stepped back into.
    expect(tablet.go.mock.calls).toEqual([['clockIn', { id: '31' }, options]]);
  });

  it('clocks somebody in without a network who forgot to clock out yesterday', async () => {
    tablet.server.on(CLOCK_EVENT, status(503));
    const screen = await tablet.open(ClockInConfirmationCtrl, { id: '31' });
    // That is nine o'clock yesterday. If it counted as today's last event, CLOCK_IN would be out
    // of turn and the screen would open `clockIn` instead of `lockScreen`.
    knowsAna(clockedIn(24));
    await screen.enter('5');
    await screen.tap('Confirm');
    await vi.waitFor(() => expect(tablet.go.mock.calls).toEqual([['lockScreen']]));

    // The service is back, and knows of yesterday alone.
    tablet.knows('31', { last: 'CLOCK_IN', at: nineSharp - 24 * 3_600_000 });
    tablet.server.on(CLOCK_EVENT, { id: 900 });
    await TestBed.inject(ClockEvents).sendWaiting();
    // An event that waited on the device goes out with its time as digits, hence the string.
    expect(tablet.events.at(-1)).toMatchObject({ personId: '31', eventTime: String(nineSharp) });
    // One is the attempt that met the 503, the other is the same event sent again.
    expect(tablet.events).toHaveLength(2);
    expect(await TestBed.inject(SQLClockInService).getClockInEvents()).toEqual([]);
  });

  it('is dropped with the clock-in only when the person says so', async () => {
    const screen = await tablet.open(ClockInConfirmationCtrl, { id: '31' });
    tablet.dialogs.answers[''] = ['No', 'Yes'];
    await screen.tap('Cancel');
    // The first Cancel is answered with No and must leave the screen where it is; the second is
    // answered with Yes.
    expect(tablet.go).not.toHaveBeenCalled();
    await screen.tap('Cancel');
    expect([tablet.go.mock.calls, tablet.events]).toEqual([[['lockScreen']], []]);
  });

  it('waives no break for somebody who has left the question open', async () => {
    const screen = await tablet.open(ClockInConfirmationCtrl, { id: '31' });
    const settings = { clockingBreakWaive: true, clockingBreakWaiveText: WAIVER };
    TestBed.inject(OfflineClockInService).context.update((before) => ({ ...before, ...settings }));
    await screen.enter('5');
    await screen.tap('Confirm');
    // The question is on screen without an answer. It is awaited before the event is made, so
    // nothing has been sent or opened yet.
    expect(tablet.dialogs.shown).toMatchObject([{ text: WAIVER }]);
    expect([tablet.events, tablet.go.mock.calls]).toEqual([[], []]);
  });

  it('is the kind of break, by name', async () => {
    const types = [
      { id: '2', name: 'Meal' },
      { id: '1', name: 'Coffee' },
    ];
    tablet.server.on('GET hrm/clocking/breakTypes/31', types);
    const screen = await tablet.open(BreakTypeCtrl, { id: '31' });
    expect([options(screen.page), screen.button('Confirm').disabled]).toEqual([
      ['Coffee', 'Meal'],
      true,
    ]);
    await screen.enter('2');
    // Two taps in a row must give one event: `ClockAction.run` returns at once while the first is
    // in progress.
    screen.button('Confirm').click();
    await screen.tap('Confirm');
    await vi.waitFor(() => expect(tablet.go).toHaveBeenCalled());
    expect(tablet.events).toMatchObject([{ eventType: 'CLOCK_OUT_BREAK', breakTypeId: '2' }]);
  });
});
