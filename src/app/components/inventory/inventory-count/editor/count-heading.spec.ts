import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { vi } from 'vitest';
import type { CountDocument } from '../../../../../common/inventory/count-records';
import { CountEditorTest, sampleCount } from '../../../../../testing/count-editor';
import { later } from '../../../../../testing/fake-server';
import { Clock } from '../../../../core/clock';
import { markedCounts } from '../count-list-marks';

const EXISTS = 'Stock take exists!';

describe('date, time and before-trading value of a count', () => {
  let editor: CountEditorTest;

  beforeEach(() => {
    editor = new CountEditorTest();
  });

  /** What the count list handed over. */
  const listed = (...counts: Partial<CountDocument>[]) => {
    editor.counts = counts.map((count) => sampleCount(count));
    const rules = { isJumpCount: false, showJumpCountTime: false };
    editor.handOver.counts.set(markedCounts(editor.counts, rules));
  };
  const asTimedType = () => {
    editor.server.on('GET settings/2/JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY', { value: true });
    editor.handOver.countTypes.set([{ countTypeId: '5', description: 'Drinks', lineCheck: true }]);
  };
  const fill = async (type: 'date' | 'time', value: string, event = 'ionBlur') => {
    const field = editor.page.querySelector<HTMLIonInputElement>(`ion-input[type=${type}]`)!;
    field.value = value;
    field.dispatchEvent(new CustomEvent(event));
    await editor.ready();
    return field.value;
  };
  const toggle = async (checked: boolean) => {
    const field = editor.page.querySelector('ion-toggle')!;
    field.checked = checked;
    field.dispatchEvent(new CustomEvent('ionChange'));
    await editor.ready();
  };
  const canSubmit = () => !editor.button('Submit')!.disabled;
  const period = async () => {
    const { countDate, beforeTrading, countedDateTimeString } = (await editor.stored()).count;
    return [countDate, beforeTrading, countedDateTimeString];
  };

  it('stores each change that meets no other count', async () => {
    listed({ id: '900', beforeTrading: true });
    await editor.open('inventoryCountListView', '5');
    await fill('date', '2024-03-02');
    await toggle(true);
    expect(await period()).toEqual(['03/02/2024', 'true', '']);
    expect(editor.popups).toEqual([]);
  });

  it('takes today for a date that is missing or lies outside the range', async () => {
    await editor.open('inventoryCountListView', '5');
    await fill('date', '2024-03-02');
    expect(await fill('date', '')).toBe('2024-03-05');
    await fill('date', '2024-03-02');
    expect(await fill('date', '2024-03-06')).toBe('2024-03-05');
    expect(await period()).toEqual(['03/05/2024', 'false', '']);
  });

  it('puts a colliding change back on "Cancel", to what was stored last', async () => {
    listed({ id: '900', countDate: [2024, 3, 1] });
    await editor.open('inventoryCountListView', '5');
    // On the way to the 13th, say
    await fill('date', '2024-03-01', 'ionChange');
    expect(editor.popups).toEqual([]);
    await fill('date', '2024-03-03');
    editor.dialogs.answers['Stock Take Exist'] = ['Cancel'];
    await fill('date', '2024-03-01');
    expect(editor.popups).toEqual(['Stock Take Exist']);
    expect(await period()).toEqual(['03/03/2024', 'false', '']);
    expect(editor.page.querySelector('ion-input')?.value).toBe('2024-03-03');
    expect(canSubmit()).toBe(true);
  });

  it('keeps a count from being sent that collided when it began, until that is resolved', async () => {
    listed({ id: '900' });
    editor.dialogs.answers['Stock Take Exist'] = ['Cancel'];
    await editor.open('inventoryCountListView', '5');
    expect(editor.popups).toEqual(['Stock Take Exist']);
    expect(editor.page.textContent).toContain(EXISTS);
    expect(canSubmit()).toBe(false);

    await editor.open('inventoryCountEditLocal', (await editor.stored()).count.id);
    expect(editor.popups).toEqual(['Stock Take Exist']);
    expect(canSubmit()).toBe(false);

    await toggle(true);
    expect(editor.page.textContent).not.toContain(EXISTS);
    expect(canSubmit()).toBe(true);
  });

  it('resumes the other count and leaves the deletion to its arrival', async () => {
    listed({ id: '900', description: 'Bar/Kitchen' });
    editor.dialogs.answers['Stock Take Exist'] = ['Resume'];
    await editor.open('inventoryCountListView', '5');
    const { id } = (await editor.stored()).count;
    expect(editor.wentTo.at(-1)).toEqual([
      'tab.inventoryCountEdit',
      { stateName: 'inventoryCountEdit', countTypeName: 'Bar/Kitchen', id: '900' },
    ]);
    expect(editor.handOver.replacedCount()).toBe(id);
  });

  it('recommends "Resume" only where it deletes nothing', async () => {
    listed({ id: '900', countDate: [2024, 3, 1] });
    await editor.open('inventoryCountListView', '5');
    await fill('date', '2024-03-01');
    const { lines } = await editor.stored();
    await editor.store.updateCountLine(null, 7, null, lines[0].id);
    await fill('date', '2024-03-01');
    const recommended = editor.dialogs.shown.map(({ buttons }) => buttons?.find((one) => one.main));
    expect(recommended).toMatchObject([{ text: 'Resume' }, { text: 'Cancel' }]);
  });

  it('keeps the count when the other one does not open, and puts the change back', async () => {
    listed({ id: '900', countDate: [2024, 3, 1] });
    await editor.open('inventoryCountListView', '5');
    editor.dialogs.answers['Stock Take Exist'] = ['Resume'];
    vi.spyOn(TestBed.inject(StateService), 'go').mockRejectedValue(new Error('No connection'));
    expect(await fill('date', '2024-03-01')).toBe('2024-03-05');
    expect(editor.handOver.replacedCount()).toBeNull();
    expect(canSubmit()).toBe(true);
  });

  it('sends no count before it is known whether another covers its period', async () => {
    listed({ id: '900' });
    await editor.open('inventoryCountListView', '5');
    const setting = later<object>();
    editor.server.on('GET settings/2/JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY', () => setting.promise);
    await editor.open('inventoryCountEditLocal', (await editor.stored()).count.id);
    expect(canSubmit()).toBe(false);
    setting.resolve({ value: false });
    await editor.ready();
    expect(editor.page.textContent).toContain(EXISTS);
    expect(canSubmit()).toBe(false);
  });

  it('sends no count with the tap that leaves a field with a colliding value', async () => {
    listed({ id: '900', countDate: [2024, 3, 1] });
    await editor.open('inventoryCountListView', '5');
    const { lines } = await editor.stored();
    await editor.store.updateCountLine(null, 7, null, lines[0].id);
    const field = editor.page.querySelector<HTMLIonInputElement>('ion-input[type=date]')!;
    field.value = '2024-03-01';
    field.dispatchEvent(new CustomEvent('ionBlur'));
    await editor.tap('Submit');
    expect(editor.server.calls.filter((call) => call.startsWith('POST'))).toEqual([]);
    expect(editor.popups).toEqual(['Stock Take Exist']);
  });

  it('takes the new day after midnight', async () => {
    await editor.open('inventoryCountListView', '5');
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(new Date(2024, 2, 6, 0, 10).getTime());
    expect(await fill('date', '2024-03-06')).toBe('2024-03-06');
  });

  it('offers no "Resume" of a locked count', async () => {
    listed({ id: '900', status: '2' });
    await editor.open('inventoryCountListView', '5');
    expect(editor.dialogs.shown).toMatchObject([{ buttons: [{ text: 'Cancel' }] }]);
  });

  describe('of a timed count', () => {
    const at = (id: string, time: string) => ({
      id,
      countedDateTime: 1,
      countedDateTimeString: `2024-03-05T${time}`,
    });

    beforeEach(asTimedType);

    it('has a time in place of the before-trading value', async () => {
      listed({ id: '900' });
      await editor.open('inventoryCountListView', '5');
      expect(editor.page.querySelector('ion-toggle')).toBeNull();
      await fill('time', '10:30');
      expect(await period()).toEqual(['03/05/2024', 'false', '2024-03-05T10:30:00']);
      await fill('date', '2024-03-04');
      expect((await period())[2]).toBe('2024-03-04T10:30:00');
      await fill('time', '');
      expect((await period())[2]).toBe('');
    });

    it('has its time back after "Cancel" when it was cleared to choose one that is taken', async () => {
      listed(at('900', '10:30:00'));
      await editor.open('inventoryCountListView', '5');
      await fill('time', '09:15');
      await fill('time', '');
      editor.dialogs.answers['Stock Take Exist'] = ['Cancel'];
      expect(await fill('time', '10:30')).toBe('09:15');
      expect((await period())[2]).toBe('2024-03-05T09:15:00');
      expect(canSubmit()).toBe(true);
    });

    it('meets a count of the same minute, also when it begins', async () => {
      listed(at('900', '10:30:40'));
      editor.handOver.newJumpCountTime.set(new Date(2024, 2, 5, 10, 30));
      editor.dialogs.answers['Stock Take Exist'] = ['Cancel', 'Cancel'];
      await editor.open('inventoryCountListView', '5');
      expect(canSubmit()).toBe(false);
      await fill('time', '10:31');
      expect(canSubmit()).toBe(true);
      await fill('time', '10:30');
      expect((await period())[2]).toBe('2024-03-05T10:31:00');
      expect(editor.popups).toEqual(['Stock Take Exist', 'Stock Take Exist']);
    });
  });
});
