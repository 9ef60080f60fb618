import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestDialogs } from '../../../testing/test-dialogs';
import { Dialogs } from './dialogs';
import { dialogsForNow, dialogsOfScreen } from './late-dialogs';

it('tells the next person nothing of work that the one before has begun', async () => {
  TestBed.configureTestingModule({ providers: [{ provide: Dialogs, useClass: TestDialogs }] });
  const device = TestBed.inject(Dialogs) as TestDialogs;
  const shown = signal(true);
  const { dialogs, left } = dialogsOfScreen(device, shown);
  const service = dialogsForNow(device);
  const say = async (when: string) => {
    device.answers[when] = ['Delete'];
    const isConfirmed = await dialogs.confirm({ title: when }, { no: 'Cancel', yes: 'Delete' });
    void dialogs.alert({ title: `${when}, with its screen`, closesWithScreen: true });
    void service.alert({ title: `${when}, by a service` });
    const hide = dialogs.showLoading();
    const isCovered = device.loading();
    hide();
    const titles = device.shown.splice(0).map(({ title }) => title);
    return [isConfirmed, isCovered, ...titles];
  };

  const all = (when: string) => [when, `${when}, with its screen`, `${when}, by a service`];
  expect(await say('here')).toEqual([true, true, ...all('here')]);
  shown.set(false);
  left();
  expect(await say('elsewhere')).toEqual([true, true, 'elsewhere', 'elsewhere, by a service']);
  device.personLeft();
  expect(await say('gone')).toEqual([false, false]);
  // A kept screen shows again, for whoever is there now.
  shown.set(true);
  expect(await say('back')).toEqual([true, true, 'back', 'back, with its screen']);
});
