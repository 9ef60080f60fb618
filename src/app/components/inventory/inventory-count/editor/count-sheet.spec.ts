import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { CountEditorTest, sampleCount } from '../../../../../testing/count-editor';
import { CountSheet } from './count-sheet';

describe('counting', () => {
  let editor: CountEditorTest;

  beforeEach(() => {
    editor = new CountEditorTest();
  });

  const quantities = async () =>
    Object.fromEntries(
      (await editor.stored()).lines.map((line) => [
        `${line.locationId}-${line.productId}`,
        [line.caseCountQuantity, line.packCountQuantity, line.unitCountQuantity],
      ]),
    );

  it('lists a location in shelf order or by name, and all locations with their names', async () => {
    await editor.open('inventoryCountListView', '5');
    expect(editor.lines).toEqual([]);
    await editor.choose('Cellar');
    expect(editor.lines).toEqual([
      ['Ale', ''],
      ['Wine', '', ''],
    ]);
    await editor.choose('All');
    expect(editor.lines.map(([name]) => name)).toEqual(['Wine Bar', 'Ale Cellar', 'Wine Cellar']);
  });

  it('stores every key at once and tells what is counted; 0 is a count', async () => {
    await editor.open('inventoryCountListView', '5');
    await editor.choose('Cellar');
    await editor.type(1, 'case', '2');
    await editor.tap('Next field');
    await editor.tap('1');
    await editor.tap('Point');
    expect((await quantities())['cellar-Wine']).toEqual([2, null, 1]);
    await editor.tap('5');
    expect((await quantities())['cellar-Wine']).toEqual([2, null, 1.5]);
    expect(editor.lines[1]).toEqual(['Wine', '2', '1.5']);
    expect(editor.location).toBe('Cellar [1/2]');

    await editor.type(0, 'unit', '0');
    expect(editor.location).toBe('Cellar [2/2]');
    await editor.tap('Delete');
    expect((await quantities())['cellar-Ale']).toEqual([null, null, null]);
    expect(await editor.locations()).toEqual(['All Locations [1/3]', 'Bar [0/1]', 'Cellar [1/2]']);
  });

  it('reckons in the field, whose value follows the expression', async () => {
    await editor.open('inventoryCountListView', '5');
    await editor.choose('Bar');
    await editor.type(0, 'unit', '7');
    await editor.tap('Calculator');
    const steps: unknown[] = [];
    for (const key of ['Times', '3', 'Plus', '2']) {
      await editor.tap(key);
      steps.push((await quantities())['bar-Wine'][2]);
    }
    expect(steps).toEqual([null, 21, null, 23]);
    expect(editor.page.querySelector('output')?.textContent?.trim()).toBe('7x3+2');
  });

  it.each(['Next field', 'Calculator', 'Select Location', 'Submit'])(
    'keeps the figure before an operator when "%s" ends the calculation',
    async (way) => {
      await editor.open('inventoryCountListView', '5');
      await editor.choose('Cellar');
      await editor.type(0, 'unit', '10');
      await editor.tap('Calculator');
      await editor.tap('Plus');
      expect((await quantities())['cellar-Ale']).toEqual([null, null, null]);
      await editor.tap(way);
      const [count] = editor.counts;
      const unitsOfAle = count
        ? count.countLines.find(({ productId }) => productId === 'Ale')?.unitCountQuantity
        : (await quantities())['cellar-Ale'][2];
      expect(unitsOfAle).toBe(10);
    },
  );

  it('refuses a point without a digit before it', async () => {
    await editor.open('inventoryCountListView', '5');
    await editor.choose('Bar');
    await editor.type(0, 'unit', '');
    await editor.tap('Point');
    expect(editor.page.textContent).toContain('Enter valid number');
    await editor.tap('4');
    expect(editor.page.textContent).not.toContain('Enter valid number');
  });

  it('shows the totals of all locations, which cannot be changed', async () => {
    const countLines = sampleCount().countLines.map((line) =>
      line.productId === 'Wine' ? { ...line, unitCountQuantity: 0.1 } : line,
    );
    editor.counts = [sampleCount({ id: '900', countLines })];
    await editor.open('inventoryCountEdit', '900');
    await editor.choose('OVERALL');
    expect(editor.lines).toEqual([['Wine', '', '0.2']]);
    await editor.type(0, 'unit', '');
    expect(editor.page.querySelector('number-keypad')).toBeNull();
  });

  it('walks only through the lines that the search shows', async () => {
    await editor.open('inventoryCountListView', '5');
    await editor.choose('All');
    await editor.tap('Search');
    const search = editor.page.querySelector('ion-searchbar')!;
    search.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'WINE ' } }));
    await editor.ready();
    expect(editor.lines.map(([name]) => name)).toEqual(['Wine Bar', 'Wine Cellar']);
    await editor.type(0, 'unit', '1');
    await editor.tap('Next field');
    await editor.tap('2');
    expect(editor.lines).toEqual([
      ['Wine Bar', '1'],
      ['Wine Cellar', '2', ''],
    ]);

    search.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'gin' } }));
    await editor.ready();
    expect(editor.lines).toEqual([]);
    expect(editor.page.textContent).toContain('No search results for “gin”');
  });

  it('goes on with the figures of a line that is out of view in a new order', async () => {
    await editor.open('inventoryCountListView', '5');
    await editor.choose('Cellar');
    await editor.type(1, 'case', '2');
    await editor.type(1, 'unit', '3');
    const sheet = editor.service(CountSheet);
    sheet.searchText.set('Ale');
    await sheet.sortSelected('Alphabetical Order');
    await editor.ready();
    await editor.tap('1');
    expect((await quantities())['cellar-Wine']).toEqual([2, null, 31]);
  });

  it('names the type of a count in progress, whose address has none', async () => {
    await editor.open('inventoryCountListView', '5');
    const { count } = await editor.stored();
    await editor.open('inventoryCountEditLocal', count.id, '');
    expect(editor.page.textContent).toContain('Drinks Entry');
  });

  it('writes when it opens what an earlier page had no time for', async () => {
    await editor.open('inventoryCountListView', '5');
    const { count, lines } = await editor.stored();
    TestBed.inject(LocalStorageService).set('unsavedQuantities', {
      [lines[2].id]: [null, 42, null],
    });
    await editor.open('inventoryCountEditLocal', count.id);
    await editor.choose('Bar');
    expect(editor.location).toBe('Bar [1/1]');
    expect(editor.lines).toEqual([['Wine', '42']]);
  });

  it('brings no figure of an earlier copy into a new one, and loses none of another count', async () => {
    const notes = () => TestBed.inject(LocalStorageService).getObject('unsavedQuantities');
    await editor.open('inventoryCountListView', '5');
    const { count, lines } = await editor.stored();
    editor.counts = [sampleCount({ id: '900' })];
    TestBed.inject(LocalStorageService).set('unsavedQuantities', {
      'bar-Wine': [null, 42, null],
      [lines[2].id]: [null, 7, null],
    });
    await editor.open('inventoryCountEdit', '900');
    await editor.choose('Bar');
    expect(editor.lines).toEqual([['Wine', '']]);
    expect(await editor.store.getCountedWasteCountLines(count.id)).toMatchObject([
      { unitCountQuantity: 7 },
    ]);

    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(editor.store, 'updateCountLine').mockRejectedValueOnce(new Error('disk full'));
    await editor.type(0, 'unit', '5');
    await editor.store.removeCount('900');
    await editor.open('inventoryCountEdit', '900');
    await editor.choose('Bar');
    expect(editor.lines).toEqual([['Wine', '']]);
    expect(notes()).toEqual({});
  });

  it('says beside the line when a figure could not be stored', async () => {
    await editor.open('inventoryCountListView', '5');
    await editor.choose('Bar');
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(editor.store, 'updateCountLine').mockRejectedValueOnce(new Error('disk full'));
    await editor.type(0, 'unit', '3');
    expect(editor.page.textContent).toContain('Not saved on this device');
    await editor.tap('4');
    expect(editor.page.textContent).not.toContain('Not saved on this device');

    vi.spyOn(editor.store, 'updateCountLine').mockRejectedValueOnce(new Error('disk full'));
    editor.button('5')!.click();
    await editor.tap('6'); // stores both
    expect(editor.page.textContent).not.toContain('Not saved on this device');
    expect((await quantities())['bar-Wine']).toEqual([null, null, 3456]);
  });
});
