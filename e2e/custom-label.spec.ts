/*
 * Designs a label on the device, prints it on a simulated printer and reads the raw commands that
 * the printer got. The first print asks for a printer and remembers it, the second goes there
 * without asking. Holding the button in between brings the question back.
 */
import { choose } from './support/gestures';
import { expect, test } from './support/test';

test('a label with a text of its own is printed on the printer that somebody picks', async ({
  page,
  signIn,
  openApp,
}) => {
  await signIn('manager@harbour.test', { device: 'android' });
  await openApp({ device: 'android', at: '/tab/production/printing/categories/new' });
  const print = page.getByRole('button', { name: 'Print', exact: true });
  // The labels live in the simulated phone inside the page, so they are read there anew each time.
  const labels = () => page.evaluate(() => simulatedPhone.labelPrinters.pass.labels);

  await page.getByLabel('Date & Time:').fill('2026-12-19T15:05');
  await page.locator('ion-segment-button').filter({ hasText: 'Include' }).last().tap();
  await page.getByRole('textbox', { name: 'Label text' }).fill('Stock ^ 5 l\nfor Sunday');
  await page.getByRole('button', { name: 'Select Style' }).tap();
  await page.getByRole('button', { name: 'Centre' }).tap();
  await page.getByRole('button', { name: 'Size 14' }).tap();
  await page.getByRole('button', { name: 'Close' }).tap();

  await print.tap();
  await choose(page, 'Printer', 'Pass');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect.poll(labels).toHaveLength(1);
  const [label] = await labels();
  // 15:05 is printed as 03:05 PM. In ZPL a caret starts a command, so the one in the text has to
  // travel as its hex code 5E, and the line break becomes `\&`.
  for (const part of ['2026', '03:05 PM', 'Nora Keane', ',C,0\n^A0,30,30', 'Stock _5E 5 l\\&for']) {
    expect(label).toContain(part);
  }

  await expect(page.getByText('Please wait')).toBeHidden();
  // Held, the button asks for another printer and prints nothing.
  const { x, y } = (await print.boundingBox())!;
  await page.mouse.move(x + 20, y + 20);
  await page.mouse.down();
  await expect(page.getByText('Select Printer')).toBeVisible();
  await page.mouse.up();
  await page.getByRole('button', { name: 'Cancel' }).tap();
  await print.tap();
  // Two labels in all: one for each tap, none for the long press that was cancelled.
  await expect.poll(labels).toHaveLength(2);
});
