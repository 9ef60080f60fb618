/*
 * Drives NewCount.addCount without rendering a popup: a fake Dialogs records the options of each
 * dialog, and the tests answer by calling the recorded question or a button's tapped function.
 * Counts on the device sit in an in-memory database, while submitted ones are put straight into
 * CountHandOver. NewCount is created by the first add of a test, so that is its moment of entry,
 * and later adds in the same test share the day it remembers.
 */
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import type { CountHeader } from '../../../../../common/inventory/count-records';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { settled } from '../../../../../testing/fake-server';
import { memoryDatabase } from '../../../../../testing/memory-database';
import { Clock } from '../../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import type { StockTakeRecord } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { CountHandOver } from '../count-hand-over';
import { markedCounts } from '../count-list-marks';
import { CountList } from './count-list';
import { CountLinks } from './count-list-links';
import { NewCount } from './new-count';
import { NEW_COUNT_QUESTION } from './new-count.popup';

const TYPE = { countTypeId: '5', description: 'Bar/Kitchen' };
const today = { day: '2024-03-05', beforeTrading: true, time: '' };

describe('a new count', () => {
  let popups: PopupOptions[];
  let closed: Promise<void>;
  let store: StockTakes;
  let handOver: CountHandOver;
  const links = { openNew: vi.fn(), openLocal: vi.fn(), openSubmitted: vi.fn() };
  const list = { outletId: () => '2', hasCounts: vi.fn(), isTimed: async () => false };

  const titles = () => popups.map(({ title }) => title);
  // Presses a button of the newest popup. Popups stay recorded after a tap, so one popup can be
  // answered twice; a button that is not there is passed over silently.
  const tap = (text: string) =>
    popups
      .at(-1)
      ?.buttons?.find((button) => button.text === text)
      ?.tapped?.();
  // The popup component is never built here, so its question is read from the injector that was
  // passed along for it.
  const question = () => popups.at(-1)!.injector!.get(NEW_COUNT_QUESTION);
  const add = () => TestBed.inject(NewCount).addCount(TYPE);
  // Stores a count of outlet 2 and type 5, the ones that add asks about; fields passed in win over
  // these defaults.
  const hold = (count: StockTakeRecord) =>
    store.addStockTake({
      corporateId: '1',
      companyId: '2',
      typeId: '5',
      countDate: '03/04/2024',
      isNewCount: true,
      wasteEntry: false,
      ...count,
    });

  beforeEach(() => {
    vi.clearAllMocks();
    popups = [];
    list.hasCounts.mockResolvedValue(true);
    closed = Promise.resolve();
    // A dialog takes the promise that closed holds when it opens, so a test that wants it to stay
    // open must replace closed before adding.
    const popup = (options: PopupOptions) => {
      popups.push(options);
      return { closed };
    };
    TestBed.configureTestingModule({
      providers: [
        memoryDatabase(),
        ...fakePlatform(),
        NewCount,
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
        { provide: CountList, useValue: list },
        { provide: CountLinks, useValue: links },
        {
          provide: Dialogs,
          useValue: { open: popup, alert: (text: PopupOptions) => popup(text).closed },
        },
        {
          provide: Clock,
          useValue: { now: () => new Date(2024, 2, 5, 9, 30).getTime(), today: () => '2024-03-05' },
        },
      ],
    });
    store = TestBed.inject(StockTakes);
    handOver = TestBed.inject(CountHandOver);
    void store.createStockTakeTable();
  });

  it('hands its date and period over, and begins with the date chosen last', async () => {
    await add();
    question().dayChosen('2024-03-04');
    await add();
    // The clock still says 5 March; the day comes from the dayChosen call before it.
    expect(question().day).toBe('2024-03-04');
    question().create({ day: '2024-03-04', beforeTrading: false, time: '14:30' });
    expect(links.openNew).toHaveBeenCalledWith(TYPE);
    // Date counts months from 0, so 2 is March.
    expect(handOver.convertedCountDate()).toEqual(new Date(2024, 2, 4));
    expect(handOver.beforeTradingStock()).toBe(false);
    expect(handOver.newJumpCountTime()).toEqual(new Date(2024, 2, 4, 14, 30));
  });

  it('is of the new day when the list stayed open overnight', async () => {
    await add();
    const clock = TestBed.inject(Clock);
    // The day was never changed from the entry day, 5 March, so the next add moves both the day
    // and the time of entry to 6 March.
    vi.spyOn(clock, 'today').mockReturnValue('2024-03-06');
    vi.spyOn(clock, 'now').mockReturnValue(new Date(2024, 2, 6, 17, 15).getTime());
    await add();
    expect(question()).toMatchObject({
      day: '2024-03-06',
      enteredAt: new Date(2024, 2, 6, 17, 15),
    });
  });

  it.each<[string, Partial<CountHeader>, string[]]>([
    ['resumed', {}, ['Back', 'Resume']],
    ['left alone when it is locked', { status: 2 }, ['Back']],
  ])('gives way to a submitted count, which is %s', async (_how, more, buttons) => {
    const submitted: CountHeader = {
      id: '9',
      typeId: '5',
      countDate: [2024, 3, 5],
      status: 1,
      beforeTrading: false,
      description: 'Monday',
      ...more,
    };
    const rules = { isJumpCount: false, showJumpCountTime: false };
    // The submitted count is of the same day, 5 March, but not before trading, whereas the period
    // asked for is. It stands in the way all the same.
    handOver.counts.set(markedCounts([submitted], rules));
    await add();
    question().create(today);
    expect(links.openNew).not.toHaveBeenCalled();
    expect(titles()).toEqual(['New Count', 'Stock Take Exist']);
    expect(popups.at(-1)?.buttons?.map(({ text }) => text)).toEqual(buttons);
    // The locked count offers no such button, so this tap does nothing and openSubmitted must stay
    // uncalled.
    tap('Resume');
    expect(links.openSubmitted.mock.calls).toEqual(buttons.length > 1 ? [['9', 'Monday']] : []);
  });

  it('resumes the one in progress or takes its place, deleting nothing itself', async () => {
    await hold({ id: '71' });
    await hold({ id: '72', wasteEntry: true, typeId: '9' });
    await add();
    // A count of the same type is asked about before the waste count is even looked for, so only
    // one dialog appears.
    expect(titles()).toEqual(['Resuming Counts']);
    tap('Resume');
    expect(links.openLocal).toHaveBeenCalledWith('71', 'Bar/Kitchen');

    tap('Overwrite');
    expect(links.openNew).toHaveBeenCalledWith(TYPE, '71');
    expect(handOver.convertedCountDate()).toEqual(new Date(2024, 2, 5));
    expect(handOver.beforeTradingStock()).toBe(true);
    await settled();
    // The old id merely travels along to openNew; the record is still stored once all pending work
    // has settled.
    expect(await store.getStockTake('71')).toHaveLength(1);
  });

  // The waste check goes by outlet and not by type: a waste count of type 9 blocks a count of type
  // 5 in outlet 2, but not when it belongs to outlet 3.
  it.each([
    ['this outlet', '2', 'Local Waste Count Exist'],
    ['another outlet', '3', 'New Count'],
  ])('beside a waste count of %s', async (_whose, companyId, title) => {
    await hold({ id: '72', wasteEntry: true, typeId: '9', companyId });
    await add();
    expect(titles()).toEqual([title]);
  });

  it('takes no notice of counts that are saved and only wait to be deleted', async () => {
    await hold({ id: '71' });
    await hold({ id: '72', wasteEntry: true, typeId: '9' });
    // This is the key that SavedCounts works under, so isUnsent drops both ids and neither
    // question is asked.
    TestBed.inject(LocalStorageService).set('savedCounts', { 71: true, 72: true });
    await add();
    expect(titles()).toEqual(['New Count']);
  });

  it('asks once, however often it is tapped, and again when the popup is closed', async () => {
    let close!: () => void;
    closed = new Promise((resolve) => (close = resolve));
    const first = add();
    // The first call has already set its flag, so this one returns at once. The call after settled
    // finds the popup open and returns too.
    await add();
    await settled();
    await add();
    close();
    await first;
    expect(titles()).toEqual(['New Count']);
    await add();
    expect(titles()).toEqual(['New Count', 'New Count']);
  });

  it('does not begin while the submitted counts are unknown', async () => {
    list.hasCounts.mockResolvedValue(false);
    await add();
    expect(popups).toEqual([]);
  });
});
