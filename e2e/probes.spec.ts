import type { Page } from '@playwright/test';
import { answer, choose, row } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

test('one thermometer takes the place of another, gets a name of its own, and measures the soup', async ({
  page,
  openApp,
  signIn,
}) => {
  const marked = (name: string) => row(page, name).getByText('Connected', { exact: true });
  const linked = () =>
    page.evaluate(() =>
      Object.values(simulatedPhone.thermometers)
        .filter((thermometer) => thermometer.linked)
        .map(({ name }) => name),
    );
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/setup' });
  await page.getByRole('button', { name: 'Probes' }).tap();

  await page.evaluate(() => {
    simulatedPhone.bluetooth.switchOff();
    simulatedPhone.bluetooth.userAllows = false;
  });
  const scan = page.getByRole('button', { name: 'Scan' });
  await scan.tap();
  await answer(page, 'To use temperature probe first you have to enable Bluetooth', 'OK');
  await page.evaluate(() => (simulatedPhone.bluetooth.userAllows = true));
  await scan.tap();
  await take(page, 'Blue2 0318', 'Connect');
  await expect(marked('Blue2 0318')).toBeVisible();

  await take(page, 'ThermapenBlue 20417', 'Connect');
  await expect(marked('ThermapenBlue 20417')).toBeVisible();
  await expect(marked('Blue2 0318')).toBeHidden();
  expect(await linked()).toEqual(['ThermapenBlue 20417']);

  await take(page, 'ThermapenBlue 20417', 'Settings');
  await page.getByRole('textbox', { name: 'Title' }).fill('Fish counter');
  await choose(page, 'Measure Unit', 'Fahrenheit °F');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(marked('Fish counter')).toBeVisible();
  await expect
    .poll(() => page.evaluate(() => simulatedPhone.thermometers.thermapen.unit))
    .toBe('F');

  await openApp({ device, at: '/tab/haccp-foodcheck-list' });
  await page.getByRole('alertdialog').getByRole('button', { name: 'Continue' }).tap();
  await page.getByRole('button', { name: 'New Check' }).tap();
  await page.getByRole('searchbox').fill('soup');
  await page.getByRole('button', { name: 'Fish soup' }).tap();
  await page.evaluate(() => (simulatedPhone.thermometers.thermapen.temperature = 75));
  await expect(page.getByRole('textbox', { name: 'Temperature*' })).toHaveValue('75');
  await page.getByRole('button', { name: 'Thermometer, connected' }).tap();
  await expect(page.locator('ion-popover').getByText('Fish counter')).toBeVisible();

  // It is remembered, without its link.
  await page.reload();
  await openApp({ device, at: '/tab/setup/probes' });
  await expect(row(page, 'Fish counter')).toBeVisible();
  await expect(marked('Fish counter')).toBeHidden();
  await take(page, 'Fish counter', 'Remove');
  await answer(page, 'Are you sure you want to remove configuration for Fish counter', 'OK');
  await expect(row(page, 'Fish counter')).toBeHidden();
  await expect(row(page, 'Blue2 0318')).toBeVisible();
});

/** Takes an action that lies under a row, by its caption. */
async function take(page: Page, name: string, action: string): Promise<void> {
  await row(page, name).getByRole('button', { name: 'Actions' }).tap();
  await row(page, name).getByText(action, { exact: true }).tap();
}
