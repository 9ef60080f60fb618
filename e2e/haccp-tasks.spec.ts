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
  await expect(popup).toContainText('Pastry fridge');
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
