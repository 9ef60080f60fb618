import type { Route } from '@playwright/test';
import { answer, choose, tapTwice } from './support/gestures';
import { expect, test } from './support/test';

test('somebody is added with the wizard once, though an answer is lost, and gets a PIN and a second rate', async ({
  page,
  server,
  signIn,
}) => {
  const field = (name: string) => page.getByLabel(name, { exact: true });
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const section = (name: string) => page.locator('staff-detail ion-item').filter({ hasText: name });
  await page.clock.install();
  await signIn();
  await button('Menu').tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('Staff Records').tap();
  await button('Add Employee').tap();

  await field('Last Name').fill('Grant');
  await button('Back').tap();
  await answer(page, 'not saved yet', 'Cancel');
  await button('Next').tap();
  await expect(field('First Name')).toBeInViewport();
  await field('First Name').fill('Leo "Lee"');
  await field('Date of Birth (required)').fill('1999-03-28');
  await field('Email').fill('leo@staff.test');
  await field('Mobile Phone').fill('07700 900456');
  await field('Address Line 1').fill('12 High Street');
  await choose(page, 'Country', 'Ireland');
  await tapTwice(page, button('Next'));
  await field('Contact Name').fill('Ida Grant');
  await button('Next').tap();
  await field('A/C Number').fill('12345678');
  await button('Next').tap();
  await choose(page, 'Pay Type', 'Hourly');
  await choose(page, 'Department', 'Kitchen');
  await choose(page, 'Default Section', 'Bar');
  await choose(page, 'Primary Duty', 'Waiter');
  await field('Start Date').fill('2026-02-01');
  await button('Next').tap();
  await choose(page, 'Section', 'Bar');
  await field('Rate').first().fill('12.50');
  await button('Next').tap();
  await page.getByText('Requires Visa').tap();

  // A step that was completed is spoilt, and left by another one's header.
  await page.getByText('Personal').tap();
  await field('Email').fill('leo@staff');
  await page.getByText('Pay Rates').tap();
  await button('Next').tap();
  await button('Save').tap();
  await expect(page.getByText('Not valid!')).toBeInViewport();
  await field('Email').fill('leo@staff.test');
  for (let step = 0; step < 5; step++) await button('Next').tap();

  const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());
  await page.route('**/hrm/employees', loseAnswer, { times: 1 });
  await button('Save').tap();
  await expect(
    page.getByText('The server has not said whether the employee is saved'),
  ).toBeVisible();
  await button('OK').tap();
  await button('Save').tap();
  await expect(page.getByText('Leo Lee Grant')).toHaveCount(1);

  await page.getByText('Leo Lee Grant').tap();
  await section('Personal').tap();
  await field('PIN*').fill('0042');
  await button('Save').tap();
  await section('Payroll').tap();
  await expect(page.getByRole('row', { name: 'Bar 12.5' })).toBeVisible();
  await field('Staff Number').fill('S-77');
  await button('Add Pay Rate').tap();
  await choose(page, 'Section', 'Hot Line');
  await field('Pay Rate* :').fill('13');
  await button('Save').tap();
  await expect(page.getByRole('row', { name: 'Hot Line 13' })).toBeVisible();
  await button('Save').tap();
  await expect(section('Payroll')).toBeVisible();

  const added = server.world.people.filter(({ employee }) => employee.lastName === 'Grant');
  expect(added.map(({ employee }) => employee)).toMatchObject([
    { firstName: 'Leo Lee', kinName: 'Ida Grant', pin: '0042', staffNumber: 'S-77' },
  ]);
});
