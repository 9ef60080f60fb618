import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Dialogs } from './dialogs';
import { guardFromDoubleTap } from './double-tap-guard';

afterEach(() => document.querySelectorAll('ion-modal').forEach((modal) => modal.remove()));

it('says on the loading overlay what was last said, as long as that work lasts', () => {
  const dialogs = TestBed.inject(Dialogs);
  const step = signal('Downloading areas...');
  const hideSteps = dialogs.showLoading(step);
  const hidePlain = dialogs.showLoading();
  step.set('Downloading equipment...');
  expect(dialogs.loadingText()).toBe('Downloading equipment...');

  const hideOther = dialogs.showLoading('Creating Roster');
  expect(dialogs.loadingText()).toBe('Creating Roster');
  hideOther();
  hideOther();
  expect(dialogs.loadingText()).toBe('Downloading equipment...');

  hideSteps();
  dialogs.showLoading('Downloading areas...', { closesWithScreen: true });
  dialogs.screenLeft();
  expect([dialogs.loading(), dialogs.loadingText()]).toEqual([true, 'Please wait']);
  hidePlain();
  expect(dialogs.loading()).toBe(false);
});

it('leaves the next person nothing but what concerns everybody', async () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular({ animated: false })] });
  const dialogs = TestBed.inject(Dialogs);
  const titles = () =>
    [...document.querySelectorAll('popup-view h2')].map((h) => h.textContent.trim());
  const answer = dialogs.confirm({ title: 'Delete order' }, { no: 'Cancel', yes: 'Delete' });
  const update = dialogs.open({ title: 'Out of date', buttons: [], forEverybody: true });
  const hide = dialogs.showLoading();
  await vi.waitFor(() => expect(titles()).toEqual(['Delete order', 'Out of date']), 20_000);
  const buttons = document.querySelectorAll<HTMLElement>('popup-view ion-button');
  dialogs.personLeft();
  // While it closes.
  buttons[1].click();
  expect([await answer, dialogs.loading(), titles()]).toEqual([false, false, ['Out of date']]);
  hide();
  update.close();
  await update.closed;
});

it('says a message also when its popup cannot be fetched', async () => {
  const said = vi.spyOn(window, 'alert').mockReturnValue();
  const dialogs = TestBed.inject(Dialogs);
  vi.spyOn(dialogs as never as { popups(): Promise<never> }, 'popups').mockRejectedValue('offline');
  await dialogs.alert({
    title: 'Error',
    subtitle: 'Order 7',
    markup: '<b>A &amp; B</b><br>is late',
  });
  expect(said).toHaveBeenCalledWith('Error\n\nOrder 7\n\nA & B\nis late');
  said.mockRestore();
});

it('presses no button by Enter while it is held, nor by the second of two once something has come or gone', () => {
  const button = document.body.appendChild(document.createElement('button'));
  const isPressed = (repeat = false) =>
    button.dispatchEvent(
      new KeyboardEvent('keydown', { key: 'Enter', repeat, bubbles: true, cancelable: true }),
    );
  guardFromDoubleTap();
  guardFromDoubleTap();
  expect(isPressed()).toBe(false);
  document.querySelector('.double-tap-guard')!.dispatchEvent(new Event('animationend'));
  expect([isPressed(), isPressed(true)]).toEqual([true, false]);
  button.remove();
});
