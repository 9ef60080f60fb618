/*
 * Opens the count editor against a fake service and checks what each kind of address leads to: the
 * locations listed, the copy stored on the device, the pop-ups and the screen gone to. A test sets
 * the hand-over values and the service's answers first, because opening reads them, and then looks
 * at the store or the recorded requests. The first group covers counts begun from the list, the
 * second counts that were submitted. The tests after them cover leaving during a load, a service
 * that does not answer, and missing copies.
 */
import { later, settled, status } from '../../../../../testing/fake-server';
import { CountEditorTest, sampleCount } from '../../../../../testing/count-editor';

/**
 * Months start at 0 here, so this is 03/04/2024. The sample count and the clock of these tests
 * give 03/05/2024, which lets an expectation tell the handed-over date from both.
 */
const COUNT_DATE = new Date(2024, 2, 4);

describe('opening a count', () => {
  let editor: CountEditorTest;

  beforeEach(() => {
    editor = new CountEditorTest();
  });

  describe('that is new', () => {
    it('takes date and before-trading value from the count list', async () => {
      editor.handOver.convertedCountDate.set(COUNT_DATE);
      editor.handOver.beforeTradingStock.set(true);
      // A time is handed over although the type is not timed, so the request checked below must
      // not carry it.
      editor.handOver.newJumpCountTime.set(new Date(2020, 0, 1, 10, 30));
      await editor.open('inventoryCountListView', '5');

      expect(editor.page.textContent).toContain('Drinks Entry');
      expect(await editor.locations()).toEqual([
        'All Locations [0/3]',
        'Bar [0/1]',
        'Cellar [0/2]',
      ]);
      const { count, lines } = await editor.stored();
      expect(count).toMatchObject({
        countDate: '03/04/2024',
        beforeTrading: 'true',
        isNewCount: 'true',
        wasteEntry: 'false',
      });
      expect(lines).toHaveLength(3);
      // The whole query is compared: neither the chosen date nor a time is sent for an untimed
      // type. The date shows up in the stored copy alone.
      expect(editor.server.requests.find(({ path }) => path.endsWith('/new'))?.query).toEqual({
        companyId: '2',
        userId: '77',
        countTypeId: '5',
      });
    });

    it('carries the chosen time on its own day when its type is timed', async () => {
      editor.handOver.countTypes.set([
        { countTypeId: '5', description: 'Drinks', lineCheck: true },
      ]);
      editor.handOver.convertedCountDate.set(COUNT_DATE);
      // The date part differs from COUNT_DATE on purpose. Only 10:30 may be taken from it, which
      // joined to the chosen day gives 2024-03-04T10:30:00.
      editor.handOver.newJumpCountTime.set(new Date(2020, 0, 1, 10, 30));
      await editor.open('inventoryCountListView', '5');
      const asked = editor.server.requests.find(({ path }) => path.endsWith('/new'));
      expect(asked?.query['countedDateTime']).toBe('2024-03-04T10:30:00');
      expect((await editor.stored()).count).toMatchObject({
        countedDateTimeString: '2024-03-04T10:30:00',
        countedDateTime: String(new Date(2024, 2, 4, 10, 30).getTime()),
      });
    });

    // The address held the count type's id 5 before; afterwards it holds the stored copy's id and
    // the local state name.
    it('is then the count that the address names, so that a reload begins no other', async () => {
      await editor.open('inventoryCountListView', '5');
      const { id } = (await editor.stored()).count;
      expect(editor.wentTo).toEqual([
        [
          'tab.inventoryCountEdit',
          { stateName: 'inventoryCountEditLocal', id, countTypeName: 'Drinks' },
        ],
      ]);
    });

    it('takes the place of the old one only when it has arrived', async () => {
      // Looks up the stored count at each call, because the id read earlier belongs to the copy
      // that is to be replaced.
      const counted = async () => {
        const { count } = await editor.stored();
        return (await editor.store.getLinesCounted(count.id))[0].allLinesCounted;
      };
      await editor.open('inventoryCountListView', '5');
      const { count, lines } = await editor.stored();
      // The second argument is the unit quantity, so one line of the old count is now counted.
      await editor.store.updateCountLine(null, 7, null, lines[0].id);

      // A failed download must leave the old count alone, so its one counted line is still there
      // after this opening.
      editor.handOver.replacedCount.set(count.id);
      editor.server.on('GET InventoryWebService/v2/inventory/count/new', () => status(500));
      await editor.open('inventoryCountListView', '5');
      expect(await counted()).toBe(1);

      // The id has to be set again, since every opening clears it. This time the download
      // succeeds, and the counted total falls back to 0 with the new copy.
      editor.handOver.replacedCount.set(count.id);
      editor.server.on('GET InventoryWebService/v2/inventory/count/new', () => editor.newCount);
      await editor.open('inventoryCountListView', '5');
      expect(await counted()).toBe(0);
    });

    // The cellar without a name is listed as C, and the bar without a code keeps its name.
    it('lists a location that lacks its code or name', async () => {
      const [cellar, bar] = sampleCount().locations;
      const locations = [
        { ...cellar, name: null },
        { ...bar, code: null },
      ];
      editor.newCount = sampleCount({ locations });
      await editor.open('inventoryCountListView', '5');
      expect(await editor.locations()).toEqual(['All Locations [0/3]', 'Bar [0/1]', 'C [0/2]']);
    });

    it("takes the service's values as a waste count, whatever an earlier stock count left", async () => {
      // These two values stand for what a stock count left behind. Had the waste count used them,
      // it would be dated 03/04/2024 and be before trading.
      editor.handOver.convertedCountDate.set(COUNT_DATE);
      editor.handOver.beforeTradingStock.set(true);
      editor.newCount = sampleCount({ typeId: '9' });
      await editor.openFromWasteScreens('inventoryCountListView', '9', 'Kitchen Waste');
      expect((await editor.stored()).count).toMatchObject({
        countDate: '03/05/2024',
        beforeTrading: 'false',
        wasteEntry: 'true',
        description: 'Kitchen Waste',
      });
    });

    // Only a type called exactly "Waste", in upper or lower case, is dated today. "Kitchen Waste"
    // keeps the day that the service gives.
    it.each([
      ['WASTE', '03/05/2024'],
      ['Kitchen Waste', '03/04/2024'],
    ])('of the waste type %s is dated %s', async (name, countDate) => {
      // In the service's date array months start at 1, unlike in a Date, so this is 03/04/2024 and
      // differs from the clock's day.
      editor.newCount = sampleCount({ typeId: '9', countDate: [2024, 3, 4] });
      await editor.openFromWasteScreens('inventoryCountListView', '9', name);
      expect((await editor.stored()).count.countDate).toBe(countDate);
    });

    // Either list being empty is enough for a refusal, and it comes before anything is stored, so
    // no count in progress may remain.
    it.each([
      ['no lines', { countLines: [] }],
      ['no locations', { locations: [] }],
    ])('is refused with %s, and the waste list opens', async (_what, lacking) => {
      editor.newCount = sampleCount(lacking);
      await editor.openFromWasteScreens('inventoryCountListView', '9', 'Kitchen Waste');
      expect(editor.popups).toEqual(['Cannot Load Count']);
      expect(editor.wentTo).toEqual([['tab.wasteCount', undefined]]);
      expect(await editor.store.getInProgressCounts()).toEqual([]);
    });

    // With no list to look the type up in, the count's own waste value has to survive, here true.
    it('goes on without the waste types, and says so', async () => {
      editor.server.on('GET InventoryWebService/inventory/waste/types', () => status(500));
      editor.newCount = sampleCount({ wasteEntry: true });
      await editor.open('inventoryCountListView', '5');
      expect(editor.popups).toEqual(['Error Downloading Waste Types']);
      expect((await editor.stored()).count.wasteEntry).toBe('true');
    });

    it('says that it could not be created, and returns to the count list', async () => {
      editor.server.on('GET InventoryWebService/v2/inventory/count/new', () => status(500));
      await editor.open('inventoryCountListView', '5');
      expect(editor.dialogs.shown).toMatchObject([
        {
          title: 'Error Creating Count',
          markup: '<b>Error Code: 118</b>',
          buttons: [{ text: 'Ok' }],
        },
      ]);
      expect(editor.wentTo).toEqual([['tab.inventoryCount', undefined]]);
      expect(editor.dialogs.loading()).toBe(false);
    });

    // The screen is left before the failure arrives. The message is still shown, but the return to
    // the count list must not happen.
    it('leads nobody away who has gone on to another screen meanwhile', async () => {
      editor.server.on('GET InventoryWebService/v2/inventory/count/new', async () => {
        await settled();
        editor.leave();
        return status(500);
      });
      await editor.open('inventoryCountListView', '5');
      expect(editor.popups).toEqual(['Error Creating Count']);
      expect(editor.wentTo).toEqual([]);
    });
  });

  describe('that was submitted', () => {
    beforeEach(() => {
      // One line gets the quantity 0, which counts as counted. That is where 1/3 for all locations
      // and 1/2 for the cellar come from.
      const [first, ...others] = sampleCount().countLines;
      const countLines = [{ ...first, unitCountQuantity: 0 }, ...others];
      editor.counts = [sampleCount({ id: '900', beforeTrading: true, countLines })];
      // A submitted count must ignore this date, so the tests below expect 03/05/2024.
      editor.handOver.convertedCountDate.set(COUNT_DATE);
    });

    it('copies it with its own values and lists every location with the totals', async () => {
      await editor.open('inventoryCountEdit', '900', '');
      expect(await editor.locations()).toEqual([
        'All Locations [1/3]',
        'Bar [0/1]',
        'Cellar [1/2]',
        'OVERALL TOTALS',
      ]);
      expect((await editor.stored()).count).toMatchObject({
        id: '900',
        countDate: '03/05/2024',
        beforeTrading: 'true',
        isNewCount: 'false',
      });
    });

    it('is one of today when it has no day', async () => {
      editor.counts = [sampleCount({ id: '900', countDate: null })];
      await editor.open('inventoryCountEdit', '900');
      expect(editor.popups).toEqual([]);
      expect((await editor.stored()).count.countDate).toBe('03/05/2024');
    });

    it('goes on with the copy that is being edited, without the network', async () => {
      await editor.open('inventoryCountEdit', '900');
      // Together with the line that holds 0 this makes two counted lines, hence 2/3 after
      // reopening.
      await editor.store.updateCountLine(null, 7, null, 'bar-Wine');
      // The service no longer has the count, so a second download would end in a pop-up. The empty
      // pop-up list shows that the copy was used.
      editor.counts = [];
      await editor.open('inventoryCountEdit', '900');
      expect(editor.popups).toEqual([]);
      expect(await editor.locations()).toEqual([
        'All Locations [2/3]',
        'Bar [1/1]',
        'Cellar [1/2]',
      ]);
    });

    it('says that it could not be read, and stays', async () => {
      await editor.open('inventoryCountEdit', '901');
      expect(editor.popups).toEqual(['Error Creating Count Lines']);
      expect(editor.wentTo).toEqual([]);
    });
  });

  // Both ways of downloading must check that the screen is still shown before they touch the
  // store. Otherwise the count holding the 7, which is marked for replacement, would be lost.
  it.each([
    ['new', 'inventoryCountListView', '5'],
    ['submitted', 'inventoryCountEdit', '900'],
  ])('stores no %s count that was left while it loaded, and deletes none', async (_, state, id) => {
    await editor.open('inventoryCountListView', '5');
    const { count, lines } = await editor.stored();
    await editor.store.updateCountLine(null, 7, null, lines[0].id);
    editor.handOver.replacedCount.set(count.id);
    let isCovered = true;
    // Leaves the screen while the request is still open and notes at once whether the loading
    // cover is gone, without waiting for the answer.
    const leave = (answer: unknown) => async () => {
      await settled();
      editor.leave();
      isCovered = editor.dialogs.loading();
      return answer;
    };
    editor.server
      .on('GET InventoryWebService/v2/inventory/count/new', leave(editor.newCount))
      .on('GET InventoryWebService/v2/inventory/count', leave(sampleCount({ id })));
    await editor.open(state, id);
    const quantities = (await editor.stored()).lines.map((line) => line.unitCountQuantity);
    expect(quantities).toContain(7);
    expect(isCovered).toBe(false);
  });

  it('opens a copy on the device while the service does not answer', async () => {
    await editor.open('inventoryCountListView', '5');
    const { id } = (await editor.stored()).count;
    // Each call that the service has seen so far now gets a promise left pending, so the opening
    // below hangs if it waits for one of them.
    for (const call of editor.server.calls) editor.server.on(call, () => later().promise);
    await editor.open('inventoryCountEditLocal', id, '');
    expect(await editor.locations()).toEqual(['All Locations [0/3]', 'Bar [0/1]', 'Cellar [0/2]']);
    expect(editor.dialogs.loading()).toBe(false);
  });

  it('says that a copy is gone with the tables, and loads nothing for an unknown address', async () => {
    // Opening creates the tables again, so the lookup finds no row and the person is told that the
    // count is gone.
    await editor.store.dropStockTakeTable();
    await editor.open('inventoryCountEditLocal', '123');
    expect(editor.popups).toEqual(['Cannot Load Count']);
    expect(editor.wentTo).toEqual([['tab.inventoryCount', undefined]]);
    // An unknown state name matches no branch and must not cause a download. Requests for settings
    // are left out of the check.
    await editor.open('other', '5');
    expect(editor.server.calls.filter((call) => !call.includes('settings'))).toEqual([]);
  });
});
