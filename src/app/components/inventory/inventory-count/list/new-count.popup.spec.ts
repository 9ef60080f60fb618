/*
 * Tests the new count form by itself, with a prepared question and mocks that record what it
 * creates or warns of. The helper form renders the popup and returns functions that change its
 * fields and tap its last button. Changes are awaited so that the form has taken them in before
 * the tap.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { vi } from 'vitest';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { POPUP } from '../../../../core/dialogs/popup-token';
import { NEW_COUNT_QUESTION, NewCountPopup, type NewCountQuestion } from './new-count.popup';

/**
 * With these days an untimed count may be dated from 3 to 5 March. The month in enteredAt counts
 * from zero, so 2 is March, and 9:30 lies before the start of trading at 11.
 */
async function form(timed = false) {
  const create = vi.fn<NewCountQuestion['create']>();
  const question: NewCountQuestion = {
    timed,
    day: '2024-03-05',
    today: '2024-03-05',
    enteredAt: new Date(2024, 2, 5, 9, 30),
    lastCountDay: '2024-03-03',
    dayChosen: () => undefined,
    create,
  };
  const open = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      ...fakePlatform(),
      { provide: NEW_COUNT_QUESTION, useValue: question },
      { provide: POPUP, useValue: { close: () => undefined } },
      { provide: Dialogs, useValue: { open } },
    ],
  });
  const fixture = TestBed.createComponent(NewCountPopup);
  const page = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  return {
    create,
    open,
    page,
    change: async (selector: string, value: string | boolean) => {
      // One event serves both kinds of control: the date and time fields are read by value, the
      // toggle by checked.
      const detail = { value, checked: value };
      page.querySelector(selector)!.dispatchEvent(new CustomEvent('ionChange', { detail }));
      await fixture.whenStable();
    },
    tapCreate: () => page.querySelector<HTMLElement>('ion-button:last-of-type')!.click(),
  };
}

describe('the form for a new count', () => {
  it('takes a date between the last count and today, each with its own period', async () => {
    const { create, page, change, tapCreate } = await form();
    // 2 March is one day before the last count. For either fault the message must show and the tap
    // must create nothing.
    for (const [day, fault] of [
      ['2024-03-02', 'Date should be in range between last count date and today!'],
      ['', 'Count Date is required!'],
    ]) {
      await change('[type=date]', day);
      expect(page.textContent).toContain(fault);
      tapCreate();
    }
    expect(create).not.toHaveBeenCalled();

    // Today, entered at 9:30, starts as before trading. Choosing 4 March sets the period back to
    // after trading, and the toggle then overrides that default.
    await change('[type=date]', '2024-03-05');
    tapCreate();
    await change('[type=date]', '2024-03-04');
    tapCreate();
    await change('ion-toggle', true);
    tapCreate();
    expect(create.mock.calls.map(([period]) => period)).toEqual([
      { day: '2024-03-05', beforeTrading: true, time: '' },
      { day: '2024-03-04', beforeTrading: false, time: '' },
      { day: '2024-03-04', beforeTrading: true, time: '' },
    ]);
  });

  it('asks for a time in place of the period, for any date', async () => {
    const { create, open, page, change, tapCreate } = await form(true);
    expect(page.querySelector('ion-toggle')).toBeNull();
    // 1 March is earlier than the last count of 3 March and would be refused for an untimed count;
    // a timed one takes it.
    await change('[type=date]', '2024-03-01');
    // The time is still empty, so this tap brings the warning. The single call expected at the end
    // shows that it created nothing.
    tapCreate();
    expect(open).toHaveBeenCalledWith(expect.objectContaining({ title: 'Warning' }));
    await change('[type=time]', '14:30');
    tapCreate();
    expect(create).toHaveBeenCalledExactlyOnceWith({
      day: '2024-03-01',
      beforeTrading: false,
      time: '14:30',
    });
  });
});
