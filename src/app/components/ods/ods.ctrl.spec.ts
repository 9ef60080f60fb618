/*
 * Opens the daily summary on a fake server and checks what its panels show, which calls go out and
 * what the dialogs say. The first group of tests covers loading, regeneration and failure; the
 * second covers the choice of outlet and day, with the redirect that completes an address. An
 * answer that is registered again replaces the earlier one, so each test sets it before the tap
 * that fetches it.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { DailySummaryTest } from '../../../testing/daily-summary';
import { textOf } from '../../../testing/editor-test';
import { later, settled, status } from '../../../testing/fake-server';
import { EventBus } from '../../core/event-bus';
import { odsStates } from './ods.states';

const SUMMARIES = 'GET ods/getByCompanyForRange';
const REGENERATION = 'GET ods/regenerate';
const GROUPS = 'GET salesReporting/salesByPostingGroup';
const sold = (gross: number) => [{ desc: 'Food', gross }];
/**
 * The gross total is what a group's share is taken of: 30 of 240 shows as 12.50%.
 */
const made = (gross: number) => ({ businessDate: '2024-03-12', salesGrossTotal: gross });

describe('the daily summary', () => {
  let summary: DailySummaryTest;
  const groups = () => summary.shown('Groups').slice(1);
  const asked = (call: string) => summary.server.calls.filter((one) => one === call).length;
  const said = () => summary.dialogs.shown.map(({ text }) => text);

  beforeEach(() => {
    summary = new DailySummaryTest().panel('salesByPostingGroup', {}, 'Groups').panel('kpi');
    summary.server.on(GROUPS, sold(30));
  });

  it('is made anew once by itself when it is empty, and by hand at any time, with every panel', async () => {
    summary.records = [];
    summary.server.on(REGENERATION, () => {
      // Each regeneration raises the figure, 60 after the first and 120 after the second, so the
      // panel tells which of them it was read after.
      summary.server.on(GROUPS, sold(60 * asked(REGENERATION)));
      return { success: true };
    });
    await summary.open();
    // The reload after the regeneration finds no record either; `hasRegenerated` keeps that from
    // starting another round.
    expect(asked(REGENERATION)).toBe(1);
    // Without a summary there is no total to take a share of, so the last column stays blank.
    expect(groups()).toEqual(['Food | | 60.00 |']);
    expect(textOf(summary.page)).toContain('Generated @ --/--/-- --:--');

    summary.records = [{ ...made(240), updateTime: new Date(2024, 2, 13, 6, 30).getTime() }];
    await summary.tap('Regenerate Report');
    expect(groups()).toEqual(['Food | | 120.00 | 50.00%']);
    expect(textOf(summary.page)).toContain('Generated @ 03/13/2024 6:30 AM');
    expect(summary.server.requests.find(({ path }) => path === 'ods/regenerate')?.query).toEqual({
      companyId: '2',
      date: '2024-03-12',
    });
  });

  it.each<[string, unknown, string]>([
    ['refused', { success: false, message: 'The day is closed' }, 'The day is closed'],
    ['failed', status(504), 'The report could not be regenerated. Please try again.'],
  ])('keeps its figures when a regeneration has %s, and says so', async (_, answer, text) => {
    await summary.open();
    // The groups would answer 60 from here on. Figures that stay at 30 prove that nothing was read
    // again.
    summary.server.on(REGENERATION, answer).on(GROUPS, sold(60));
    await summary.tap('Regenerate Report');
    expect(said()).toEqual([text]);
    expect(groups()).toEqual(['Food | | 30.00 | 12.50%']);
  });

  it('is not made anew by the tap that leaves the field of the day for another one', async () => {
    await summary.open();
    const day = summary.page.querySelector('ion-input')!;
    day.value = '2024-03-11';
    day.dispatchEvent(new CustomEvent('ionBlur'));
    // Leaving the field has begun the move to the other day. Until that settles, `givesWay` makes
    // `regenerateODS` return before it sends anything.
    await summary.tap('Regenerate Report');
    expect(asked(REGENERATION)).toBe(0);
  });

  it('reads nothing more for a screen that was left during a regeneration', async () => {
    await summary.open();
    const slow = later();
    summary.server.on(REGENERATION, slow.promise);
    await summary.tap('Regenerate Report');
    expect(summary.dialogs.loading()).toBe(true);
    summary.leave();
    expect(summary.dialogs.loading()).toBe(false);
    // Counted before the late success arrives. `work.isOver` must end `regenerateODS` ahead of
    // `loadReport`, or the count would grow.
    const { length } = summary.server.calls;
    slow.resolve({ success: true });
    await settled();
    expect(summary.server.calls).toHaveLength(length);
  });

  it('shows no old figures beside new ones while it loads again', async () => {
    await summary.open();
    const slow = later();
    summary.server.on(REGENERATION, { success: true }).on(GROUPS, slow.promise);
    summary.records = [made(480)];
    await summary.tap('Regenerate Report');
    expect(groups()).toEqual([]);
    slow.resolve(sold(60));
    await summary.ready();
    // 60 of the new total of 480. Set against the old 240 it would read 25.00%.
    expect(groups()).toEqual(['Food | | 60.00 | 12.50%']);
  });

  it('tells what could not be loaded from what there is, and tries again', async () => {
    summary.server.on(SUMMARIES, status(500));
    await summary.open();
    const failure = 'The summary could not be loaded';
    // The groups have a request of their own, so their amount shows even now; just the share,
    // which needs the summary, is blank.
    expect(groups()).toEqual(['Food | | 30.00 |', failure]);
    expect(summary.shown('kpi')).toEqual(['Item | Quantity | Value', failure]);
    // A read that failed is not a day without a record: only the latter may set off a regeneration
    // by itself.
    expect(asked(REGENERATION)).toBe(0);

    summary.server.on(SUMMARIES, [made(240)]);
    await summary.tap('Try Again');
    expect(groups()).toEqual(['Food | | 30.00 | 12.50%']);
    expect(summary.shown('kpi')).toHaveLength(5);
  });

  it('keeps its outlet when the frame’s changes', async () => {
    await summary.open({ companyId: '12', date: '2024-03-12' });
    TestBed.inject(EventBus).emit('companyChanged', '2');
    await summary.ready();
    // The request for the format gives false and one without an outlet gives undefined; the filter
    // below drops both before the outlets are compared.
    const outlets = summary.server.requests.map(
      ({ path, query }) => path !== 'dashboard/format' && query['companyId'],
    );
    expect(new Set(outlets.filter(Boolean))).toEqual(new Set(['12']));
  });
});

describe('the choice of a daily summary', () => {
  it('offers the outlets by name, and days that are over', async () => {
    const summary = new DailySummaryTest();
    await summary.open({ companyId: '112', date: '2024-03-12' });
    const outlets = summary.page.querySelector('ion-select')!;
    // Somebody else's outlet: the first of their own shows.
    expect([outlets.label, outlets.value]).toEqual(['Outlet Selector', '2']);
    expect([...outlets.querySelectorAll('ion-select-option')].map(textOf)).toEqual([
      'Mill',
      'Quay',
    ]);
    outlets.dispatchEvent(new CustomEvent('ionChange', { detail: { value: '12' } }));

    const day = summary.page.querySelector('ion-input')!;
    // The first day is over and is passed on. The second lies after the latest day, 2024-03-12, so
    // an empty date goes out in its place. The empty field sorts before any day and stays empty.
    // Each time the field gets its own day back, which is why the second blur does nothing.
    for (const value of ['2024-03-11', '2024-03-13', '']) {
      day.value = value;
      day.dispatchEvent(new CustomEvent('ionBlur'));
      expect(day.value).toBe('2024-03-12');
      // Nothing more is chosen when the field is left.
      day.dispatchEvent(new CustomEvent('ionBlur'));
    }
    expect(summary.wentTo).toEqual([
      { companyId: '12', date: '2024-03-12' },
      { companyId: '2', date: '2024-03-11' },
      { companyId: '2', date: '' },
      { companyId: '2', date: '' },
    ]);
  });

  it('opens a day once it is typed, and one that is chosen at once', async () => {
    const summary = new DailySummaryTest();
    await summary.open();
    const day = summary.page.querySelector('ion-input')!;
    const enter = (value: string) => {
      day.value = value;
      day.dispatchEvent(new CustomEvent('ionInput'));
    };
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    try {
      // The second day comes 1000 ms after the first and starts the wait of 1500 ms afresh. 1000
      // ms later nothing has opened; the next 1000 ms complete the wait, and just the second day
      // opens.
      for (const typed of ['2024-03-01', '2024-03-10']) {
        day.dispatchEvent(new KeyboardEvent('keydown', { key: '1' }));
        enter(typed);
        vi.advanceTimersByTime(1000);
      }
      expect(summary.wentTo).toEqual([]);
      vi.advanceTimersByTime(1000);
    } finally {
      vi.useRealTimers();
    }
    // The timer's `dateChanged` has ended the typing, so an input without a key before it opens
    // its day at once.
    enter('2024-03-09');
    expect(summary.wentTo).toMatchObject([{ date: '2024-03-10' }, { date: '2024-03-09' }]);

    day.value = '2024-03-08';
    // Any transition under way makes `dateChanged` stop after it has put the day back, so no third
    // move is recorded.
    Object.assign(TestBed.inject(StateService), { transition: {} });
    day.dispatchEvent(new CustomEvent('ionBlur'));
    // Where the way fails, the field still names the day of the figures.
    expect([summary.wentTo.length, day.value]).toEqual([2, '2024-03-12']);
  });

  it('says when somebody may work in no outlet', async () => {
    const summary = new DailySummaryTest();
    await summary.open({ companyId: '', date: '2024-03-12' }, []);
    expect(textOf(summary.page)).toMatch(/There is no outlet that you may work in/i);
    // Without an outlet the controller neither loads nor listens for a change of outlet.
    expect(summary.server.calls).toEqual([]);
  });

  it.each([
    ['', '', '2', '2024-03-12'],
    ['12', '', '12', '2024-03-12'],
    ['', '2024-02-29', '2', '2024-02-29'],
    ['12', '2024-02-30', '12', '2024-03-12'],
    ['12', '2024-03-01&companyId=9', '12', '2024-03-12'],
    ['12', '2024-03-01', undefined, undefined],
  ])('completes the address %j %j', async (companyId, date, outlet, day) => {
    // Opening a summary first gives the injector the outlets and the clock that `redirectTo` asks
    // for.
    await new DailySummaryTest().open();
    const [{ redirectTo }] = odsStates as { redirectTo: (transition: object) => unknown }[];
    const injector = { get: (service: Type<unknown>) => TestBed.inject(service) };
    const transition = { params: () => ({ companyId, date }), injector: () => injector };
    // 2024-02-29 is a real day and stays; 2024-02-30 and a day with more text behind it give way
    // to yesterday. The last row is complete, and its undefined outlet makes the expected result
    // undefined: no redirect.
    expect(redirectTo(transition)).toEqual(
      outlet && { state: 'tab.ods', params: { companyId: outlet, date: day } },
    );
  });
});
