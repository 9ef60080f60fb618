import type { Page, Route } from '@playwright/test';
import { act, answer, choose, popup, row, tapTwice } from './support/gestures';
import { expect, test } from './support/test';

async function openFromMenu(page: Page, group: string, entry: string): Promise<void> {
  const menu = page.locator('ion-menu');
  await page.getByRole('button', { name: 'Menu', exact: true }).tap();
  await menu.getByText(group, { exact: true }).tap();
  await menu.getByText(entry, { exact: true }).tap();
}

async function editOutlet(page: Page): Promise<void> {
  await openFromMenu(page, 'Operations', 'Permissions');
  await act(page, 'Harbour Kitchens', 'Info');
  await act(page, 'Quayside Restaurant', 'Edit');
}

test('an outlet gets a user once, though an answer is lost and the back button is pressed', async ({
  page,
  server,
  signIn,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const field = (name: string) => page.getByLabel(name, { exact: true });
  const form = page.locator('user-form');
  const back = form.getByRole('button', { name: 'Back' });
  const pressBack = () => page.evaluate(() => simulatedPhone.app.pressBack());
  await page.clock.install();
  await signIn('group@harbour.test', { device: 'android' });
  await editOutlet(page);

  await button('Add User').tap();
  await field('First Name').fill('Leo');
  await field('Last Name').fill('Grant');
  await field('Email').fill('leo@staff');
  await field('Date of birth').fill('1999-03-28');
  await field('Username').fill('leo');
  await tapTwice(page, button('Next'));
  await expect(form.getByText('Contact info')).toBeInViewport();
  await choose(page, 'Country', 'Ireland', form);
  for (const heading of ['Bank info', 'HR info', 'HR details']) {
    await button('Next').tap();
    await expect(form.getByText(heading)).toBeInViewport();
  }
  await button('Save').tap();
  await answer(page, 'Please fill in: Password.\nNot valid: Email.', 'OK');
  await back.tap();
  await choose(page, 'Job', 'Waiter', form);
  for (const heading of ['Bank info', 'Contact info', 'Basic info']) {
    await pressBack();
    await expect(form.getByText(heading)).toBeInViewport();
  }
  await field('Email').fill('leo@staff.test');
  await field('Password').tap();
  await page.setViewportSize({ width: 390, height: 508 }); // the keyboard is there
  await expect(field('Password')).toBeInViewport({ ratio: 1 });
  await field('Password').fill('high tide');
  for (const heading of ['Contact info', 'Bank info', 'HR info', 'HR details']) {
    await button('Next').tap();
    await expect(form.getByText(heading)).toBeInViewport();
  }
  const loseAnswer = async (route: Route) => {
    await pressBack();
    await route.fetch();
    await route.abort();
  };
  await page.route('**/users', loseAnswer, { times: 1 });
  await button('Save').tap();
  await answer(page, 'The server has not said whether the user is saved', 'OK');
  await button('Save').tap();
  await expect(form).toBeHidden();
  await expect(row(page, 'Leo Grant')).toHaveCount(1);
  const added = server.world.people.filter(({ employee }) => employee.lastName === 'Grant');
  expect(added.map(({ employee }) => employee)).toMatchObject([{ job: 'Waiter', username: 'leo' }]);
});

test('a setting of an outlet holds as soon as it is saved', async ({ page, signIn }) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await signIn('group@harbour.test');
  await editOutlet(page);
  await button('Add User').tap();
  await button('Next').tap();
  await expect(page.getByText('Contact info')).toBeInViewport();
  await page.goBack();
  await act(page, 'Quayside Restaurant', 'Edit');
  await choose(page, 'Settings view:', 'Outlet Settings');
  await choose(page, 'Settings group:', 'Staff');
  await page.getByLabel('New staff are added in steps (true or false)').fill('false');
  await button('Save').tap();
  await expect(popup(page)).toBeHidden();
  for (const screen of ['corporate-view', 'corporate-list']) {
    await button('Back').tap();
    await expect(page.locator(screen)).toBeVisible();
  }
  await openFromMenu(page, 'Staff', 'Staff Records');
  await button('Add Employee').tap();
  await expect(page.getByLabel('Pay Rate')).toBeVisible();
});
