/*
 * Measures a fridge in two ways: offline with a paired thermometer whose own button submits the
 * form, and by keyboard alone. The first test follows a check from the reading through a restart
 * to the upload, and counts what reaches the server. The second makes sure that the form can be
 * filled in and saved without aiming at a field or button.
 */
import { choose, doubleTap } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';
const SEND = 'POST haccp/v1/check/equipment';

test('a fridge is measured offline with the thermometer, and reaches the service once', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const rows = page.locator('check-row');
  const fridge = rows.filter({ hasText: 'Walk-in fridge' });
  const temperature = page.getByRole('textbox', { name: 'Temperature*' });

  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/haccp-equipcheck-list' });
  await popup.getByRole('button', { name: 'Continue' }).tap();
  await choose(page, 'Area', 'Stores');
  // The rows must have arrived before the network goes, because the list cannot be fetched
  // afterwards.
  await expect(rows).toHaveCount(3);
  await page.evaluate(() => simulatedPhone.network.goOffline());

  await fridge.getByRole('button', { name: 'New Check' }).first().tap();
  await page.getByRole('button', { name: 'Thermometer, not connected' }).tap();
  await page.getByRole('button', { name: 'WandBlue 77' }).tap();
  await expect(temperature).toHaveValue('4.2');
  // A reading that is no number empties the field, so the press that follows submits nothing and
  // is refused as invalid.
  await page.evaluate(() => (simulatedPhone.thermometers.wand.temperature = 'low'));
  await expect(temperature).toHaveValue('');
  await page.evaluate(() => simulatedPhone.thermometers.wand.pressButton());
  await expect(popup).toContainText('Invalid Fields');
  await page.evaluate(() => (simulatedPhone.thermometers.wand.temperature = 6.5));
  // Waiting for the field matters: a press before 6.5 has arrived would submit the empty value
  // again.
  await expect(temperature).toHaveValue('6.5');
  await page.evaluate(() => simulatedPhone.thermometers.wand.pressButton());
  // The limit warns but does not refuse: 6.5 is above 5, and the check is recorded all the same.
  await expect(popup).toContainText('Submitted temperature (6.5°) must be below required (5°).');
  // Neither a hotter reading nor a further press changes or repeats what was measured.
  await page.evaluate(() => (simulatedPhone.thermometers.wand.temperature = 20));
  await page.evaluate(() => simulatedPhone.thermometers.wand.pressButton());
  await popup.getByRole('button', { name: 'OK' }).tap();
  await expect(fridge).toContainText('(6.5°)');

  // After a restart nobody knows which fridge the form was for: the list takes its place.
  await page.goto('about:blank');
  await openApp({ device, at: '/tab/haccp-new-equipcheck' });
  await expect(fridge).toContainText('(6.5°)');
  await page.evaluate(() => simulatedPhone.network.goOnline());
  await page.getByRole('button', { name: 'Upload' }).tap();
  await expect(page.getByRole('button', { name: 'Upload' })).toBeHidden();
  // Exactly one post with 6.5 may exist; a second entry would mean that the press behind the
  // warning was saved too.
  expect(server.requests(SEND)).toMatchObject([{ body: { temperature: 6.5 } }]);
});

test('a fridge is measured with wet hands, without a button to find', async ({
  page,
  openApp,
  signIn,
}) => {
  await signIn();
  await openApp({ at: '/tab/haccp-equipcheck-list' });
  await page.getByRole('alertdialog').getByRole('button', { name: 'Continue' }).tap();
  await choose(page, 'Area', 'Stores');
  const fridge = page.locator('check-row').filter({ hasText: 'Walk-in fridge' });
  const temperature = page.getByRole('textbox', { name: 'Temperature*' });
  await doubleTap(page, fridge.getByRole('button', { name: 'New Check' }).first(), temperature);
  // The form has to take the focus itself, since the keys that follow go to whatever holds it.
  // Enter then saves in place of the Done button.
  await expect(temperature).toBeFocused();
  await page.keyboard.type('3.5');
  await page.keyboard.press('Enter');
  await expect(fridge).toContainText('(3.5°)');
});
