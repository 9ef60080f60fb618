/*
 * Covers the start page for food safety checks: downloading an outlet's data, switching outlets
 * and uploading what waits on the device. The hook signs in and completes a first download, so
 * each test begins with the data of the first outlet stored. Later steps rely on that: a failed
 * download or a lost network must leave it usable. The small helpers answer the download dialog,
 * find a row and enter a temperature.
 */
import type { Page } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

test.beforeEach(async ({ page, signIn }) => {
  await signIn('manager@harbour.test', { device });
  await page.getByRole('button', { name: 'HACCP' }).tap();
  // The helpers below may be used here although they are defined later: the hook runs only after
  // the whole module has been loaded.
  await synchronise(page);
});

const popup = (page: Page) => page.getByRole('alertdialog');
const row = (page: Page, name: string) => page.locator('check-row').filter({ hasText: name });

/**
 * Needs the download dialog on screen. It returns only once the dialog and the loading overlay are
 * gone, since either would catch the next tap.
 */
async function synchronise(page: Page): Promise<void> {
  await popup(page).getByRole('button', { name: 'Continue' }).tap();
  await expect(popup(page)).toBeHidden();
  await expect(page.locator('ion-loading')).toBeHidden();
}

async function measure(page: Page, temperature: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Temperature*' }).fill(temperature);
  await page.getByRole('button', { name: 'Done' }).tap();
}

test('a fridge can still be checked when its area could not be loaded again', async ({
  page,
  server,
}) => {
  const stores = server.world.haccp.areas.find(({ name }) => name === 'Stores')!;
  // Only the list of this one area fails. The fridge must then come from the download made in the
  // hook, which a failed attempt may not have wiped.
  server.fail(`haccp/v1/equipment/${HARBOUR.quayside}/${stores.id}`);
  await page.getByRole('button', { name: 'Sync Data' }).tap();
  // `synchronise` does not fit here, because it expects no popup afterwards and this download ends
  // with an error message.
  await popup(page).getByRole('button', { name: 'Continue' }).tap();
  await expect(popup(page)).toContainText('Error downloading data. Please try again later.');
  await popup(page).getByRole('button', { name: 'OK' }).tap();

  await page.getByRole('button', { name: 'Equipment Checks' }).tap();
  await choose(page, 'Area', 'Stores');
  await row(page, 'Walk-in fridge').getByRole('button', { name: 'New Check' }).tap();
  await measure(page, '3');
  await expect(row(page, 'Walk-in fridge')).toContainText('(3°)');
});

test('food checks of one outlet and a fridge of another leave in one go, each once', async ({
  page,
  server,
}) => {
  const home = () => page.goto('#/tab/haccpHome');
  const banner = page.locator('local-checks-banner');
  const soup = row(page, 'Fish soup').getByRole('button', { name: 'New Check' });
  await page.getByRole('button', { name: 'Food Checks' }).tap();
  await page.getByRole('button', { name: 'New Check' }).tap();
  await page.getByRole('button', { name: 'Fish soup' }).tap();
  await choose(page, 'Process*', 'Cooking');
  await measure(page, '80');
  await soup.tap();
  await measure(page, '76.5');
  // Waits until the second check is stored before the page is left.
  await expect(row(page, 'Fish soup')).toContainText('76.5°');

  await home();
  await page.locator('haccp-home ion-select').tap();
  await page.getByRole('radio', { name: 'Lighthouse Café' }).tap();
  await synchronise(page);
  await page.getByRole('button', { name: 'Equipment Checks' }).tap();
  await choose(page, 'Area', 'Counter');
  await row(page, 'Milk fridge').getByRole('button', { name: 'New Check' }).tap();
  await measure(page, '3');
  await expect(row(page, 'Milk fridge')).toContainText('(3°)');

  // The first food check passes, the second gets a 500, and later posts pass again, so the retry
  // starts with one check already delivered.
  let posts = 0;
  await page.route('**/haccp/v1/check/food', (route) =>
    ++posts === 2 ? route.fulfill({ status: 500 }) : route.continue(),
  );
  const { foodChecks, equipmentChecks } = server.world.haccp;
  // Setting the length empties the arrays in place, so the server keeps writing to the same ones
  // and they hold nothing but the uploads below.
  foodChecks.length = equipmentChecks.length = 0;
  await home();
  await banner.getByRole('button', { name: 'Upload' }).tap();
  await expect(popup(page)).toContainText('Error uploading local checks. Please try again later.');
  await popup(page).getByRole('button', { name: 'OK' }).tap();
  await banner.getByRole('button', { name: 'Upload' }).tap();
  await expect(banner).toBeHidden();
  // Each check keeps the outlet where it was made, although all leave while the second outlet is
  // chosen. Sending the 80 again on the retry would add a fourth entry.
  expect(
    [...foodChecks, ...equipmentChecks].map(({ companyId, temperature }) => [
      companyId,
      temperature,
    ]),
  ).toEqual([
    [HARBOUR.quayside, 80],
    [HARBOUR.quayside, 76.5],
    [HARBOUR.lighthouse, 3],
  ]);
});

test('a fridge at 3 °C still reads 3 after a visit to an outlet in °F, offline too', async ({
  page,
}) => {
  const chooseOutlet = async (name: string) => {
    await page.locator('haccp-home ion-select').tap();
    await page.getByRole('radio', { name }).tap();
  };
  const measured = page.getByRole('textbox', { name: 'Temperature*' });
  // The thermometer stays at 3 °C throughout. In the outlet that uses °F the field must show 3 × 9
  // / 5 + 32 = 37.4.
  await page.evaluate(() => (simulatedPhone.thermometers.wand.temperature = 3));
  await chooseOutlet('Mill Lane Bakery');
  await synchronise(page);
  await page.getByRole('button', { name: 'Equipment Checks' }).tap();
  await choose(page, 'Area', 'Cold Rooms');
  await row(page, 'Cold room 1').getByRole('button', { name: 'New Check' }).tap();
  await page.getByRole('button', { name: 'Thermometer, not connected' }).tap();
  await page.getByRole('button', { name: 'WandBlue 77' }).tap();
  await expect(measured).toHaveValue('37.4');

  // Offline from here, so the unit of the first outlet has to come from what the device kept. No
  // download dialog is answered after the switch back.
  await page.evaluate(() => simulatedPhone.network.goOffline());
  await page.getByRole('button', { name: 'Home' }).tap();
  await page.getByRole('button', { name: 'HACCP' }).tap();
  await chooseOutlet('Quayside Restaurant');
  await page.getByRole('button', { name: 'Equipment Checks' }).tap();
  await choose(page, 'Area', 'Stores');
  await row(page, 'Walk-in fridge').getByRole('button', { name: 'New Check' }).tap();
  // The thermometer was not paired again, so its connection outlives the change of outlet. A 37.4
  // here would mean that the unit of the other outlet had stuck.
  await expect(measured).toHaveValue('3');
});
