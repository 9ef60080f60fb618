import { TestBed } from '@angular/core/testing';
import type { WasteCount } from '../../../../../common/inventory/count-records';
import { later, type SentRequest, status } from '../../../../../testing/fake-server';
import { TrackService } from '../../../../core/log/track.service';
import { ServerService } from '../../../../core/server/server.service';
import { CountEditorTest, sampleCount } from '../../../../../testing/count-editor';
import { fakeTimeLimits, timeUntilEnd } from '../../../../../testing/time-limits';
import { CountHeading } from './count-heading';
import { CountSubmission } from './count-submission';

const POST = 'POST InventoryWebService/v2/inventory/count';
const LIST = 'GET InventoryWebService/inventory/count/list';

describe('submitting a count', () => {
  let editor: CountEditorTest;

  beforeEach(() => {
    editor = new CountEditorTest();
  });

  /** A new count with 3 bottles in the bar. */
  const countBar = async () => {
    await editor.open('inventoryCountListView', '5');
    await editor.choose('Bar');
    await editor.type(0, 'unit', '3');
    editor.wentTo.length = 0;
  };
  const sent = () => editor.server.requests.filter((one) => `${one.method} ${one.path}` === POST);
  const isGone = async () => !(await editor.store.getInProgressCounts()).length;

  it('sends it, deletes the copy and returns to the list', async () => {
    await countBar();
    await editor.tap('Submit');
    expect(sent()).toHaveLength(1);
    expect(sent()[0].body).toMatchObject({
      description: 'Drinks Mar 5, 2024',
      countDate: '2024-03-05',
      beforeTrading: false,
      countLines: [{}, {}, { productId: 'Wine', unitCountQuantity: 3 }],
    });
    expect(await isGone()).toBe(true);
    expect(editor.wentTo).toEqual([['tab.inventoryCount', undefined]]);
    expect(editor.popups).toEqual([]);
  });

  it('has saved the count also when the copy cannot be deleted, which then is no work in progress', async () => {
    const logged = vi.spyOn(TestBed.inject(TrackService), 'error');
    const removal = vi.spyOn(editor.store, 'removeCount').mockRejectedValue(new Error('disk full'));
    await countBar();
    const { id } = (await editor.stored()).count;
    await editor.tap('Submit');
    expect(editor.popups).toEqual([]);
    expect(editor.wentTo).toEqual([['tab.inventoryCount', undefined]]);
    expect(logged.mock.calls.map((entry) => entry[2])).toEqual(['{"message":"disk full"}']);

    await editor.open('inventoryCountEditLocal', id);
    expect(editor.popups).toEqual(['The following error occurred: disk full']);
    removal.mockRestore();
    await editor.open('inventoryCountEditLocal', id);
    expect(editor.popups.at(-1)).toBe('Cannot Load Count');
    expect(await isGone()).toBe(true);
    expect(sent()).toHaveLength(1);
  });

  it('opens a submitted count as the service has it when an older copy could not be deleted', async () => {
    editor.counts = [sampleCount({ id: '900' })];
    await editor.open('inventoryCountEdit', '900');
    await editor.choose('Bar');
    await editor.type(0, 'unit', '3');
    vi.spyOn(editor.store, 'removeCount').mockRejectedValueOnce(new Error('disk full'));
    await editor.tap('Submit');
    editor.counts = [sampleCount({ id: '900' })]; // changed by somebody else
    await editor.open('inventoryCountEdit', '900');
    await editor.choose('Bar');
    expect(editor.lines).toEqual([['Wine', '']]);
  });

  it('is not sent beside one of the same period that somebody else has sent meanwhile', async () => {
    await countBar();
    editor.counts = [sampleCount({ id: '901' })];
    await editor.tap('Submit');
    // No other try would help.
    expect(editor.dialogs.shown[0].text).toMatch(/^You already have a stock take that was saved/);
    expect(editor.counts).toHaveLength(1);
    expect([sent(), await isGone()]).toEqual([[], false]);
    editor.server.on(LIST, () => status(503));
    await editor.tap('Submit');
    expect(sent()).toHaveLength(1);
  });

  it('leaves what somebody else has counted since it was opened, where the service tells', async () => {
    const [wine, ale, barWine] = sampleCount().countLines;
    editor.counts = [sampleCount({ id: '900' })];
    await editor.open('inventoryCountEdit', '900');
    await editor.choose('Bar');
    await editor.type(0, 'unit', '3');
    const rum = { ...ale, id: 'new', productId: 'Rum', stockTakeId: '900', unitCountQuantity: 1 };
    const countLines = [
      wine,
      { ...ale, unitCountQuantity: 7 },
      { ...barWine, unitCountQuantity: 9 },
      rum,
    ];
    const theirs = sampleCount({ id: '900', countLines });
    const figures = () =>
      sent()
        .at(-1)!
        .body.countLines.map((line: typeof wine) => [line.productId, line.unitCountQuantity]);
    editor.counts = [theirs];
    editor.server.on(POST, () => status(503));
    await editor.tap('Submit');
    expect(figures()).toEqual([
      ['Wine', null],
      ['Ale', 7],
      ['Wine', 3],
      ['Rum', 1],
    ]);
    editor.server.on('GET InventoryWebService/v2/inventory/count', () => status(503));
    await editor.tap('Submit');
    expect(figures()).toEqual([
      ['Wine', null],
      ['Ale', null],
      ['Wine', 3],
    ]);
  });

  it('leads nobody away who has left the count while it was sent', async () => {
    await countBar();
    editor.server.on(POST, ({ body }: SentRequest) => {
      editor.leave();
      return editor.save(body);
    });
    await editor.tap('Submit');
    expect(await isGone()).toBe(true);
    expect(editor.wentTo).toEqual([]);
  });

  it('refuses a count without any figure', async () => {
    await editor.open('inventoryCountListView', '5');
    await editor.tap('Submit');
    expect(editor.dialogs.shown).toMatchObject([
      { title: 'Cannot Submit', text: 'There are no items with count figures' },
    ]);
    expect(sent()).toEqual([]);
  });

  it('goes out with the date on screen, also when the device could not store it', async () => {
    await countBar();
    const logged = vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(editor.store, 'updateChangedStockTakeCountDate').mockRejectedValue(new Error('full'));
    await editor.service(CountHeading).change({ day: '2024-03-07', beforeTrading: true });
    await editor.tap('Submit');
    expect(editor.popups).toEqual(['Not Saved']);
    expect(logged).toHaveBeenCalledOnce();
    expect(sent()[0].body).toMatchObject({
      countDate: '2024-03-07',
      description: 'Drinks Mar 7, 2024',
      beforeTrading: true,
    });
  });

  it('never leaves out a figure that the device could not store', async () => {
    await countBar();
    vi.spyOn(console, 'error').mockReturnValue();
    const full = new Error('disk full');
    vi.spyOn(editor.store, 'updateCountLine')
      .mockRejectedValueOnce(full)
      .mockRejectedValueOnce(full);
    await editor.type(0, 'unit', '1');
    await editor.tap('Submit');
    expect(editor.popups).toEqual(['Cannot Submit']);
    expect(sent()).toEqual([]);
    await editor.tap('Submit');
    expect(sent()[0].body.countLines.at(-1)).toMatchObject({ unitCountQuantity: 31 });
  });

  it.each([
    ['another location is chosen', () => editor.choose('Cellar')],
    [
      'the count is opened again',
      async () => editor.open('inventoryCountEditLocal', (await editor.stored()).count.id),
    ],
  ])('still sends such a figure when %s meanwhile', async (_what, goOn) => {
    await countBar();
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(editor.store, 'updateCountLine').mockRejectedValueOnce(new Error('disk full'));
    await editor.type(0, 'unit', '1');
    await goOn();
    await editor.tap('Submit');
    expect(sent()[0].body.countLines.at(-1)).toMatchObject({ unitCountQuantity: 31 });
  });

  it('leads to the missing line when everything has to be counted', async () => {
    editor.newCount = sampleCount({ forceFullCount: true });
    await countBar();
    await editor.tap('Submit');
    expect(editor.popups).toEqual(['Cannot Submit', 'Switch Location']);
    await editor.choose('Cellar');
    const shown: (string | undefined)[] = [];
    vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(function (this: Element) {
      shown.push(this.querySelector('.name')?.textContent?.trim());
    });
    await editor.tap('Go to Item');
    expect(editor.popups).toHaveLength(2);
    expect(shown).toEqual(['Ale']);
    expect(sent()).toEqual([]);
  });

  it('asks for the time of a timed count, also when its rule could not be read at first', async () => {
    const rule = 'GET settings/2/JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY';
    editor.handOver.countTypes.set([{ countTypeId: '5', description: 'Drinks', lineCheck: true }]);
    editor.server.on(rule, () => status(503));
    await countBar();
    editor.server.on(rule, { value: 'true' });
    await editor.tap('Submit');
    expect(editor.popups).toEqual(['Warning']);
    expect(editor.page.textContent).toContain('Time*');
    expect(sent()).toEqual([]);
  });

  it('names counted lines without a stock unit before they are left out', async () => {
    const countLines = sampleCount().countLines.map((line) => ({ ...line, stockUnitId: '' }));
    editor.newCount = sampleCount({ countLines });
    editor.dialogs.answers['No Stock Unit'] = ['Cancel', 'Send Without Them'];
    await countBar();
    await editor.tap('Submit');
    expect(editor.dialogs.shown[0].text).toContain('Wine');
    expect(sent()).toEqual([]);
    await editor.tap('Submit');
    expect(sent()).toHaveLength(1);
  });

  describe('over a connection', () => {
    const pings = (...scores: number[]) =>
      vi.spyOn(editor.service(ServerService), 'checkConnection').mockImplementation(async () => {
        const connectionScore = scores.shift()!;
        return { connected: connectionScore >= 0, connectionScore, ping: 0, status: 'OK' };
      });

    it.each<[string, number[], string[], string[], number]>([
      ['that is missing', [-1], [], ['Cannot Connect To Server'], 0],
      ['that is just good enough', [20], [], [], 1],
      ['that is poor, "OK"', [19], ['OK'], ['Poor Connection'], 0],
      ['that is poor, "Force"', [19], ['Force'], ['Poor Connection'], 1],
      ['that gets better, "Retry"', [19, 50], ['Retry'], ['Poor Connection'], 1],
    ])('%s', async (_what, scores, answers, popups, posts) => {
      await countBar();
      pings(...scores);
      editor.dialogs.answers['Poor Connection'] = answers;
      await editor.tap('Submit');
      expect(editor.popups).toEqual(popups);
      expect(sent()).toHaveLength(posts);
      expect(editor.dialogs.loading()).toBe(false);
    });
  });

  it.each([
    [{ status: 200 }, true],
    [{ status: 200, error: 'Locked' }, false],
    [{ result: 'FAIL', message: 'Stock period is closed' }, false],
    [null, false],
  ])('takes the answer %j as saved: %s', async (answer, isSaved) => {
    editor.server.on(POST, () => answer);
    await countBar();
    await editor.tap('Submit');
    expect(await isGone()).toBe(isSaved);
    expect(editor.wentTo).toEqual([['tab.inventoryCount', undefined]]);
    expect(editor.popups).toEqual(isSaved ? [] : ['Error Saving Count']);
    const reason = answer && 'message' in answer ? answer.message : '';
    expect(editor.dialogs.shown[0]?.text ?? '').toContain(reason);
  });

  it('keeps the count and its screen when the service refuses it; choosing the location goes on', async () => {
    editor.server.on(POST, () => status(500, { message: 'Out of order' }));
    await countBar();
    await editor.tap('Submit');
    expect(editor.dialogs.shown[0].text).toContain('Error: Out of order');
    expect(editor.wentTo).toEqual([]);
    await editor.type(0, 'unit', '');
    expect(editor.page.querySelector('number-keypad')).toBeNull();
    await editor.choose('Bar');
    await editor.type(0, 'unit', '1');
    expect(editor.lines).toEqual([['Wine', '31']]);
  });

  describe('whose post gets no answer', () => {
    const breakConnection = (isStored: boolean) =>
      editor.server.on(POST, ({ body }: SentRequest) => {
        if (isStored) editor.save(body);
        return Promise.reject(new TypeError('Failed to fetch'));
      });
    const mendConnection = () =>
      editor.server.on(POST, ({ body }: SentRequest) => editor.save(body));

    it('updates what the service has stored, even after a restart and with new figures', async () => {
      await countBar();
      breakConnection(true);
      await editor.tap('Submit');
      expect(editor.dialogs.shown).toMatchObject([{ markup: '<b>Error Code: 113</b>' }]);
      mendConnection();

      const { id } = (await editor.stored()).count;
      await editor.open('inventoryCountEditLocal', id);
      await editor.choose('Bar');
      await editor.type(0, 'unit', '1');
      await editor.tap('Submit');
      expect(editor.counts).toHaveLength(1);
      expect(editor.counts[0].countLines.at(-1)).toMatchObject({ unitCountQuantity: 31 });
      expect(await isGone()).toBe(true);
    });

    it.each<[string, (body: SentRequest['body']) => unknown]>([
      ['gets no answer', (body) => editor.save(body) && Promise.reject(new TypeError('Failed'))],
      ['gets an empty answer', (body) => editor.save(body) && null],
      ['is refused', () => status(500)],
      ['is not saved', () => ({ result: 'FAIL' })],
    ])('still updates it after an update that %s', async (_what, answer) => {
      await countBar();
      breakConnection(true);
      await editor.tap('Submit');
      editor.server.on(POST, ({ body }: SentRequest) => answer(body));
      await editor.choose('Bar');
      await editor.type(0, 'unit', '1');
      await editor.tap('Submit');
      mendConnection();
      await editor.tap('Submit');
      expect(editor.counts).toHaveLength(1);
      expect(await isGone()).toBe(true);
    });

    it('looks for a count that got an empty answer', async () => {
      await countBar();
      editor.server.on(POST, ({ body }: SentRequest) => editor.save(body) && null);
      await editor.tap('Submit');
      mendConnection();
      await editor.tap('Submit');
      expect(editor.counts).toHaveLength(1);
    });

    it('sends it anew when the service has nothing, whatever others have sent meanwhile', async () => {
      await countBar();
      breakConnection(false);
      await editor.tap('Submit');
      mendConnection();
      editor.counts = [sampleCount({ id: '901' })];
      await editor.tap('Submit');
      expect(editor.counts.map(({ id }) => id)).toEqual(['s2', '901']);
    });

    it('finds it behind any number of later ones', async () => {
      await countBar();
      breakConnection(true);
      await editor.tap('Submit');
      mendConnection();
      const later = Array.from({ length: 12 }, (_, place) =>
        sampleCount({ id: `90${place}`, countDate: [2024, 3, 6] }),
      );
      editor.counts = [...later, ...editor.counts];
      await editor.tap('Submit');
      expect(editor.counts).toHaveLength(13);
      expect(await isGone()).toBe(true);
    });

    describe('and which is of waste', () => {
      const DAY = '2024-03-05';
      const ASKED = 'Sent Before?';
      /** The service lists transactions, whose ids are none of a count. */
      const transactionOf = ({ id }: { id: string }): WasteCount => ({
        id: `t${id}`,
        altRef: 'Kitchen Waste',
        transactionDate: DAY,
        netTotal: 12,
        userFirstName: 'Ann',
      });
      let others: WasteCount[];

      /** Others enter waste before it, and after it. */
      const sendUnanswered = async (isStored: boolean, ...meanwhile: WasteCount[]) => {
        others = [{ id: 't900', transactionDate: DAY, userFirstName: 'Ann' }];
        editor.server.on('GET InventoryWebService/inventory/waste/list', () => [
          ...editor.counts.map(transactionOf),
          ...others,
        ]);
        editor.newCount = sampleCount({ typeId: '9' });
        await editor.openFromWasteScreens('inventoryCountListView', '9', 'Kitchen Waste');
        await editor.choose('Bar');
        await editor.type(0, 'unit', '2');
        breakConnection(isStored);
        await editor.tap('Submit');
        mendConnection();
        others.push({ id: 't901', transactionDate: DAY, userFirstName: 'Ben' }, ...meanwhile);
        editor.dialogs.shown.length = 0;
      };
      const submit = async (...answers: string[]) => {
        editor.dialogs.answers[ASKED] = answers;
        await editor.tap('Submit');
      };

      it('is sent again without a question when nothing new can be it', async () => {
        await sendUnanswered(false, { id: 't902', transactionDate: '2024-03-04' });
        await submit();
        expect(editor.popups).toEqual([]);
        expect([editor.counts.length, await isGone()]).toEqual([1, true]);
      });

      it.each<[string, boolean, WasteCount[], number, boolean]>([
        ['Yes, It Is Saved', true, [], 1, true],
        ['No, Send It', false, [{ id: 't902', userFirstName: null }], 1, true],
        ['Not Sure', false, [{ id: 't902', userFirstName: 'Ann' }], 0, false],
      ])('asks whether it is there: %s', async (answer, isStored, meanwhile, saved, gone) => {
        await sendUnanswered(isStored, ...meanwhile);
        let isCovered = true;
        const open = editor.dialogs.open.bind(editor.dialogs);
        vi.spyOn(editor.dialogs, 'open').mockImplementation((options) => {
          isCovered = editor.dialogs.loading();
          return open(options);
        });
        await submit(answer);
        expect([editor.popups, isCovered]).toEqual([[ASKED], false]);
        expect([editor.counts.length, await isGone()]).toEqual([saved, gone]);
        expect(editor.wentTo.at(-1)).toEqual(['tab.wasteCount', undefined]);
      });

      it('tells in the question what the list tells, whatever form its day has', async () => {
        const days = [DAY, Date.UTC(2024, 2, 5, 9), [2024, 3, 5] as [number, number, number]];
        const meanwhile = days.map((transactionDate, at) => ({
          id: `t91${at}`,
          altRef: 'Bar',
          transactionDate,
          netTotal: at,
        }));
        await sendUnanswered(false, ...meanwhile);
        await submit('Not Sure');
        for (const at of [0, 1, 2]) {
          expect(editor.dialogs.shown[0].text).toContain(`Bar\n03/05/2024 | Net Total: ${at}`);
        }
      });

      it('stays on the device when it was changed since, until the earlier one is deleted', async () => {
        await sendUnanswered(true);
        await editor.choose('Bar');
        await editor.type(0, 'unit', '1');
        await submit('Yes, It Is Saved');
        expect(editor.popups).toEqual([ASKED, 'Saved Before']);
        expect([editor.counts.length, await isGone()]).toEqual([1, false]);
        editor.counts = [];
        await submit();
        expect(editor.counts[0].countLines).toMatchObject([{ unitCountQuantity: 21 }]);
        expect(await isGone()).toBe(true);
      });
    });

    it('waits for the list that tells what became of it, and before only for five seconds', async () => {
      await countBar();
      const timeout = AbortSignal.timeout.bind(AbortSignal);
      vi.spyOn(AbortSignal, 'timeout').mockImplementation((milliseconds) =>
        milliseconds > 5000 ? new AbortController().signal : timeout(5),
      );
      const list = later();
      editor.server.on(LIST, () => list.promise);
      breakConnection(true);
      await editor.tap('Submit');
      await vi.waitFor(() => expect(editor.popups).toEqual(['Error Saving Count']));

      mendConnection();
      await editor.tap('Submit');
      await new Promise((resolve) => setTimeout(resolve, 50));
      expect(sent()).toHaveLength(1);
      list.resolve(editor.counts);
      await editor.ready();
      expect(editor.counts).toHaveLength(1);
      expect(await isGone()).toBe(true);
    });

    it('sends nothing as long as the list cannot be read', async () => {
      await countBar();
      breakConnection(true);
      await editor.tap('Submit');
      editor.server.on(LIST, () => status(503));
      await editor.tap('Submit');
      expect(sent()).toHaveLength(1);
    });
  });

  it('gives up within a minute when everything hangs but the connection test', async () => {
    const setting = 'GET settings/2/JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY';
    editor.server.on(setting, () => status(503));
    await countBar();
    fakeTimeLimits();
    try {
      const slowPing = () => new Promise((answer) => setTimeout(answer, 2000));
      editor.server.on('GET server/ping', slowPing);
      for (const call of [setting, LIST, POST]) editor.server.on(call, () => later().promise);
      const submission = editor.service(CountSubmission).saveCountAfterCheckConnection();
      expect(await timeUntilEnd(submission)).toBeLessThanOrEqual(60_000);
      expect(editor.popups).toEqual(['Error Saving Count']);
      expect(sent()).toHaveLength(1);
    } finally {
      vi.useRealTimers();
      vi.restoreAllMocks();
    }
  });

  it.each([
    ['is still listed', () => editor.counts, '900'],
    ['is not listed any more', () => [], undefined],
    ['may be listed, as the list could not be read', () => status(503), '900'],
  ])('sends the id of a submitted count that %s: %s', async (_what, list, id) => {
    editor.counts = [sampleCount({ id: '900' })];
    await editor.open('inventoryCountEdit', '900');
    await editor.store.updateCountLine(null, 7, null, 'bar-Wine');
    editor.server.on(LIST, list);
    await editor.tap('Submit');
    expect(sent()[0].body.id).toBe(id);
  });

  it('sends the counted lines of a waste count under the name of its type', async () => {
    editor.handOver.countTypeSelectedDescription.set('Drinks');
    editor.newCount = sampleCount({ typeId: '9' });
    await editor.openFromWasteScreens('inventoryCountListView', '9', 'Kitchen Waste');
    await editor.choose('Bar');
    await editor.type(0, 'unit', '2');
    await editor.tap('Submit');
    expect(sent()[0].body).toMatchObject({
      description: 'Kitchen Waste Mar 5, 2024',
      countLines: [{ unitCountQuantity: 2 }],
    });
    expect(editor.wentTo.at(-1)).toEqual(['tab.wasteCount', undefined]);
    expect(await isGone()).toBe(true);
  });
});
