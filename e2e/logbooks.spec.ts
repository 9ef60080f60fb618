import type { Page } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

/** The service gets the next request to that address, but its answer is lost. */
function loseAnswer(page: Page, address: string): Promise<void> {
  return new Promise((arrived) => {
    void page.route(
      address,
      async (route) => {
        await route.fetch();
        arrived();
        await route.abort();
      },
      { times: 1 },
    );
  });
}

test('a case of another outlet is assigned to somebody who works there, and is stored once', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const save = page.getByRole('button', { name: 'Save' });
  const section = (name: string) => page.locator('summary', { hasText: name });
  const ofLighthouse = () =>
    server.world.logbooks.cases.filter(({ companyId }) => companyId === HARBOUR.lighthouse);
  const before = ofLighthouse().length;

  await signIn();
  await openApp({ at: '/tab/operations/request-tracker/tracker' });
  await expect(page.getByText('Walk-in fridge')).toBeVisible();
  await choose(page, 'Outlet', 'Lighthouse Café', page.locator('request-tracker'));
  await expect(page.getByText('Coffee grinder jams')).toBeVisible();

  await page.getByRole('button', { name: 'New case' }).tap();
  await save.tap();
  await expect(page.getByText('Required!')).toHaveCount(5);
  await page.getByLabel('Subject of Issue').fill('No hot water');
  await page.getByLabel('Describe Issue').fill('Since this morning, at every tap.');
  await choose(page, 'Priority', 'High');
  await choose(page, 'Status', 'New');
  await page.getByRole('textbox', { name: 'Reporter *' }).fill('Tom Ashby');
  await section('Assignee').tap();
  await choose(page, 'Assigned User', 'Freya');

  const isStored = loseAnswer(page, '**/gateway/operations/case');
  await save.tap();
  await popup.getByRole('button', { name: 'OK' }).tap();
  await isStored;
  await save.tap();
  await expect(page.getByText('No hot water')).toBeVisible();
  await expect(page.getByText('Assigned: Freya Holm')).toBeVisible();
  expect(ofLighthouse()).toHaveLength(before + 1);
});

test('a diary entry with colour and link outlives a failure, and looks the same in list and editor', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const device = 'android';
  const popup = page.getByRole('alertdialog');
  const text = page.getByRole('textbox', { name: 'Diary content' });
  const save = page.getByRole('button', { name: 'Save' });
  const { logbooks } = server.world;
  const before = logbooks.diary.length;

  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/operations/request-tracker/manager-diary' });
  await page.getByText('Busy evening').tap();
  await expect(page.getByRole('link', { name: 'the fishmonger' })).toBeVisible();

  await page.getByRole('button', { name: 'New entry' }).tap();
  await save.tap();
  await expect(popup).toContainText('Diary entry must contain content!');
  await popup.getByRole('button', { name: 'OK' }).tap();
  await text.fill('Menu');
  await text.press('ControlOrMeta+a');
  await choose(page, 'Colour', 'Red');
  await page.getByRole('button', { name: 'Link' }).tap();
  await expect(popup).toBeVisible();
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await popup.getByRole('textbox').fill('mailto:chef@harbour.test');
  await popup.getByRole('button', { name: 'OK' }).tap();
  await expect(popup).toBeHidden();

  const isStored = loseAnswer(page, '**/operations/diary');
  await save.tap();
  await expect(popup).toContainText('Error occurred when creating a new entry.');
  await popup.getByRole('button', { name: 'OK' }).tap();
  await isStored;
  await save.tap();

  const link = page.getByRole('link', { name: 'Menu' });
  const looksAsWritten = async () => {
    await expect(link).toHaveAttribute('href', 'mailto:chef@harbour.test');
    await expect(link).toHaveCSS('color', 'rgb(179, 38, 30)');
  };
  await expect(page.getByText('Content: Menu')).toBeVisible();
  await page.getByText('Content: Menu').tap();
  await looksAsWritten();
  expect(logbooks.diary).toHaveLength(before + 1);
  await page.getByRole('button', { name: 'Actions' }).first().tap();
  await page.getByRole('button', { name: 'Edit' }).first().tap();
  const edit = page.getByRole('button', { name: 'Edit' });
  await expect(edit).toBeVisible();
  await looksAsWritten();

  const colour = page.locator('ion-select').filter({ has: page.getByLabel('Colour') });
  await edit.tap();
  await text.press('ControlOrMeta+a');
  await expect(colour).toContainText('Red');
  await text.press('ArrowRight');
  await choose(page, 'Colour', 'Black');
  await page.keyboard.type(' for Friday');
  await text.press('ControlOrMeta+a');
  await expect(colour).toContainText('Mixed');
  await choose(page, 'Colour', 'Red');
  await expect(colour).toContainText('Red');
});

test('an incident is written down once, found by its text, and closed later', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const save = page.getByRole('button', { name: 'Save' });
  const { logbooks } = server.world;
  const before = logbooks.incidents.length;

  await signIn();
  await openApp({ at: '/tab/operations/request-tracker/incident-log-book' });
  await expect(page.getByText('slipped on the wet ramp')).toBeVisible();
  await page.getByRole('button', { name: 'New incident' }).tap();
  await save.tap();
  await expect(popup).toContainText('You need to enter incident details');
  await popup.getByRole('button', { name: 'OK' }).tap();
  await page.getByLabel('Incident Description').fill('Oil spilled in the yard');
  await page.getByLabel('Date').fill('2026-01-05');
  await page.getByLabel('Time').fill('14:30');
  await page.getByRole('checkbox', { name: 'Follow Up Required' }).tap();
  const isStored = loseAnswer(page, '**/operations/incidents');
  await save.tap();
  await popup.getByRole('button', { name: 'OK' }).tap();
  await isStored;
  await save.tap();

  await page.getByRole('button', { name: 'Search', exact: true }).tap();
  await page.getByRole('searchbox').fill('oil');
  await page.getByRole('searchbox').press('Enter');
  await page.getByText('Oil spilled').tap();
  await expect(page.getByText('Closed: No')).toBeVisible();
  await page.getByRole('button', { name: 'Actions' }).tap();
  await page.getByRole('button', { name: 'Edit' }).tap();
  await page.getByText('Incident details').tap();
  await page.getByRole('checkbox', { name: 'Closed' }).tap();
  await save.tap();
  await expect(page.getByRole('button', { name: 'New incident' })).toBeVisible();
  expect(logbooks.incidents).toHaveLength(before + 1);
  expect(logbooks.incidents.at(-1)).toMatchObject({
    time: '14:30',
    followUpRequired: 1,
    closed: 1,
  });
});

test('a reload leads from a stored record to its list, and keeps who can be assigned to a new one', async ({
  page,
  openApp,
  signIn,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await signIn();
  const logs = [
    ['manager-diary', 'New entry'],
    ['incident-log-book', 'New incident'],
    ['tracker', 'New case'],
  ];
  for (const [log, add] of logs) {
    await openApp({ at: `/tab/operations/request-tracker/${log}` });
    await button('Actions').first().tap();
    await button('Edit').first().tap();
    await expect(button('Save')).toBeVisible();
    await page.reload();
    await expect(button(add)).toBeVisible();
  }
  await button('New case').tap();
  await expect(button('Save')).toBeVisible();
  await page.reload();
  await page.locator('summary', { hasText: 'Assignee' }).tap();
  await choose(page, 'Assigned User', 'Nora');
});
