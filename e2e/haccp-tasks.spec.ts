import type { Route } from '@playwright/test';
import { doubleTap } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

test('a round of fridges in quick mode, with the thermometer in one hand', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const row = (name: string) => page.locator('ion-item').filter({ hasText: name });
  const measure = async (fridge: string, degrees: number) => {
    await expect(popup).toContainText(fridge);
    await page.evaluate((it) => (simulatedPhone.thermometers.wand.temperature = it), degrees);
    await expect(popup.getByRole('textbox')).toHaveValue(String(degrees));
    // The walk from the fridge before: sooner, a press is the second one of two.
    await page.waitForTimeout(1000);
    await page.evaluate(() => simulatedPhone.thermometers.wand.pressButton());
  };

  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/haccp-task-list' });
  await popup.getByRole('button', { name: 'Continue' }).tap();
  await expect(page.locator('ion-loading')).toBeHidden();
  await page.getByText('Fridges and Freezers').tap();
  await page.getByRole('button', { name: 'Thermometer, not connected' }).tap();
  await page.getByRole('button', { name: 'WandBlue 77' }).tap();
  await page.getByRole('button', { name: 'Quick mode' }).tap();
  // Without an open wizard a press means nothing.
  await page.evaluate(() => simulatedPhone.thermometers.wand.pressButton());
  await row('Fish fridge').getByRole('button', { name: 'Launch' }).tap();

  await measure('Fish fridge', 3);
  // The second press of a double one is not the next fridge's.
  await page.evaluate(() => simulatedPhone.thermometers.wand.pressButton());

  await measure('Meat fridge', 9.5);
  await expect(popup).toContainText('Submitted temperature (9.5°) must be below required');
  await popup.getByRole('button', { name: 'OK' }).tap();

  // The walk-in fridge is signed off already.
  await expect(popup).toContainText('Upright freezer');
  server.fail('POST workflow/subtasks/*', 500, 'Not now', 1);
  await measure('Upright freezer', -20);
  await expect(popup).toContainText('The check is saved, but "Upright freezer" could not be');
  await popup.getByRole('button', { name: 'Try Again' }).tap();
  // Its thermometer is gone before it has measured this one.
  await expect(popup).toContainText('Pastry fridge');
  await page.evaluate(() => simulatedPhone.thermometers.wand.vanish());
  await expect(popup).toContainText('Last reading');
  await popup.getByRole('button', { name: 'Cancel' }).tap();

  for (const done of ['Fish fridge', 'Meat fridge', 'Upright freezer']) {
    await expect(row(done).getByRole('img', { name: 'Done', exact: true })).toBeVisible();
  }
  await expect(row('Pastry fridge').getByRole('img', { name: 'Not done' })).toBeVisible();
  const sent = server.requests('POST haccp/v1/check/equipment');
  expect(sent.map(({ body }) => (body as { temperature: number }).temperature)).toEqual([
    3, 9.5, -20,
  ]);
});

test('a temperature that could not be uploaded waits with its task, and is stored once', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const fridge = page.locator('ion-item').filter({ hasText: 'Fish fridge' });
  const CHECK = 'POST haccp/v1/check/equipment';
  const before = server.world.haccp.equipmentChecks.length;

  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/haccp-task-list' });
  await popup.getByRole('button', { name: 'Continue' }).tap();
  await expect(page.locator('ion-loading')).toBeHidden();
  await page.getByText('Fridges and Freezers').tap();
  const temperature = popup.getByRole('textbox');
  await doubleTap(page, fridge.getByRole('button', { name: 'Launch' }), temperature);
  await expect(temperature).toBeFocused();
  // The service has the check, but its answer gets lost, and then the network is gone.
  const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());
  await page.route('**/haccp/v1/check/equipment', loseAnswer, { times: 1 });
  await page.keyboard.type('3.5');
  await page.keyboard.press('Enter');
  await expect(popup).toContainText('3.5° for "Fish fridge" could not be uploaded.');
  server.fail('GET haccp/v1/check/equipment/*', 503, 'Down', 1);
  await popup.getByRole('button', { name: 'Try Again' }).tap();
  await expect(popup).toContainText('could not be uploaded');

  // The question goes with the screen, the temperature does not.
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(popup).toBeHidden();
  await page.getByText('Kitchen Hygiene').tap();
  await expect(page.getByText('Fill up the hand soap')).toBeVisible();
  await expect(page.getByText('Not uploaded')).toBeHidden();
  await page.goto('about:blank');
  await openApp({ device, at: '/tab/haccp-task-list' });
  await page.getByText('Fridges and Freezers').tap();
  await expect(fridge).toContainText('3.5°');
  await fridge.getByRole('button', { name: 'Try Again' }).tap();
  await expect(fridge.getByRole('img', { name: 'Done', exact: true })).toBeVisible();
  await expect(fridge).not.toContainText('Not uploaded');
  await page.getByRole('button', { name: 'Back' }).tap();
  const fridges = page.locator('ion-item').filter({ hasText: 'Fridges and Freezers' });
  await expect(fridges).toContainText('2/5');

  // The tablet sleeps on the list, and wakes with the tasks of another day.
  await page.route('**/companyDates/currentBusinessDate/*', (route) =>
    route.fulfill({ json: '2030-01-01' }),
  );
  await page.evaluate(() => simulatedPhone.app.resume());
  await expect(fridges).toContainText('0/5');
  expect(server.requests(CHECK)).toHaveLength(1);
  expect(server.world.haccp.equipmentChecks.slice(before)).toMatchObject([{ temperature: 3.5 }]);
});
