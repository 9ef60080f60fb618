import { TestBed } from '@angular/core/testing';
import { TestScreen } from '../../../testing/test-screen';
import { phoneWithThermometers } from '../../../testing/thermometers';
import { ProbeService } from '../../domain/probes/probe.service';
import { HaccpBodyCheckEditCtrl } from './body-check/body-check-edit.ctrl';
import { HACCPEquipCheckEditCtrl } from './equipment-check/equipment-check-edit.ctrl';
import { HACCPFoodCheckEditCtrl } from './food-check/food-check-edit.ctrl';

it.each([
  ['a person', HaccpBodyCheckEditCtrl, { prevCheck: null }],
  ['a food', HACCPFoodCheckEditCtrl, { prevCheck: 'undefined' }],
  ['a fridge', HACCPEquipCheckEditCtrl, { equipId: '44', equipName: 'Fish' }],
])('a typed temperature of %s is not lost without a question', async (_, form, params) => {
  const phone = phoneWithThermometers({ settings: { currentCompanyId: '7' } });
  const screen = new TestScreen(params, 'tab.check', phone.providers);
  await screen.open(form);
  const figure = screen.page.querySelector<HTMLIonInputElement>('temperature-field ion-input')!;
  const type = async (value: string) => {
    figure.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    await screen.ready();
  };
  expect(await screen.asksBeforeLeaving()).toBe(false);
  await type('3,5');
  expect(await screen.asksBeforeLeaving()).toBe(true);
  await type('');
  expect(await screen.asksBeforeLeaving()).toBe(false);

  // It measures again as soon as somebody is back.
  const { wand } = phone.thermometers;
  await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
  await screen.ready();
  wand.temperature = 3.5;
  await screen.ready();
  expect([figure.value, await screen.asksBeforeLeaving()]).toEqual(['3.5', false]);
  await type('4');
  expect(await screen.asksBeforeLeaving()).toBe(true);
  wand.pressButton();
  await screen.ready();
  // It switches itself off while its reading still shows.
  wand.vanish();
  await screen.ready();
  expect([figure.value, await screen.asksBeforeLeaving()]).toEqual(['3.5', false]);
});
