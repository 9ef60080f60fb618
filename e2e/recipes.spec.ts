import { HARBOUR } from '../server/sample/corporates';
import { act, answer, popup } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

// The unit tests have ids as text.
test.beforeEach(({ server }) => server.sendNumericIds());

test('a cook reads a method in the middle of a plan, writes to the chef, and finds the plan as it was', async ({
  page,
  openApp,
  signIn,
}) => {
  const planned = page.getByRole('button', { name: '7 x Fish pie mix' });
  const browser = await page.context().newCDPSession(page);
  await browser.send('Page.enable');
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/production/list' });
  await act(page, 'ACTIVE', 'Edit');
  await page.getByRole('button', { name: 'Quantity of Fish pie mix' }).tap();
  await popup(page).getByRole('textbox', { name: 'Quantity' }).fill('7');
  await popup(page).getByRole('button', { name: 'Save' }).tap();
  await planned.tap();
  await page.getByText('See Method').tap();
  await expect(page.getByText('Fish pie mix - Method')).toBeVisible();
  const picture = page.getByAltText('Final Image');
  await expect.poll(() => picture.evaluate((its: HTMLImageElement) => its.naturalWidth)).toBe(480);
  // A mail program would open; the page stays where it is.
  const asked = new Promise((resolve) => browser.on('Page.frameRequestedNavigation', resolve));
  await page.getByRole('link', { name: 'the head chef' }).tap();
  expect(await asked).toMatchObject({
    reason: 'scriptInitiated',
    url: 'mailto:chef@harbour.test',
  });
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(planned).toBeVisible();
});

test('a recipe is the outlet’s own, or none, and a failure is told', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const search = async (text: string) => {
    await openApp({ device, at: '/tab/recipes-search' });
    await page.getByRole('searchbox').fill(text);
    await page.getByRole('searchbox').press('Enter');
  };
  await signIn('manager@harbour.test', { device });
  server.fail('GET inventory/v2/products', 503, 'Down', 1);
  await search('mussels');
  await expect(page.getByText('The products could not be loaded')).toBeVisible();
  await page.getByRole('button', { name: 'Try Again' }).tap();
  server.fail('GET recipes/product/*', 503, 'Down', 1);
  await page.getByText('Mussels in cider').tap();
  await expect(page.getByText('The recipe could not be loaded')).toBeVisible();
  await page.getByRole('button', { name: 'Try Again' }).tap();
  await expect(
    page.getByText("There's no existing recipe method for Mussels in cider!"),
  ).toBeVisible();
  await expect(page.getByText('Mussels, rope grown x 0.5 (kg)')).toBeVisible();
  await search('crab sand');
  await page.getByText('Crab sandwich').tap();
  await expect(page.getByText('There is no existing recipe book for Crab')).toBeVisible();

  server.world.settings[HARBOUR.quayside]['OUTLET_RECIPE_VARIANT'] = '5801';
  await search('fish & ch');
  await page.getByText('Fish & chips').tap();
  await expect(page.getByText('Fish & chips, café portion - Method')).toBeVisible();
  await search('lemon t');
  await page.getByText('Lemon tart').tap();
  await expect(page.getByText('There is no existing recipe book for Lemon tart')).toBeVisible();
});

test('margins are read outlet by outlet, and a product without figures changes nothing', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  await signIn();
  await openApp({ at: '/tab/product-margin-analysis' });
  await page.getByRole('button', { name: 'Browse Categories' }).tap();
  await page.getByText('Food', { exact: true }).tap();
  server.fail('GET inventory/v2/products/tree/*', 503, 'Down', 1);
  await page.getByText('From the Sea').tap();
  await expect(page.getByText('This category could not be loaded')).toBeVisible();
  await expect(page.getByText('From the Sea')).toBeHidden();
  await page.getByRole('button', { name: 'Try Again' }).tap();
  await expect(page.getByText('Fish pie')).toBeVisible();
  for (const level of ['From the Sea', 'Food']) {
    await page.locator('ion-modal').getByRole('button', { name: 'Back' }).tap();
    await expect(page.getByText(level, { exact: true })).toBeVisible();
  }
  await page.getByRole('button', { name: 'Close' }).tap();

  const find = async (text: string, name: string) => {
    await page.getByText('Search for Sales Product').tap();
    await page.getByRole('searchbox').fill(text);
    await page.locator('ion-modal').getByText(name, { exact: true }).tap();
  };
  await find('fish & ch', 'Fish & chips');
  const outlets = page.getByRole('table').last().locator('tbody tr');
  await expect(outlets).toHaveText([/Lighthouse.*17.50/, /^\s*Mill Lane\D*$/, /Quayside.*16.50/]);
  await page.getByRole('button', { name: 'Cost %' }).tap();
  await expect(outlets).toHaveText([/Quayside.*25.31%/, /Lighthouse.*23.87%/, /Mill/]);
  await find('lemons', 'Lemons');
  await answer(page, 'There are no figures for Lemons.', 'OK');
  await expect(page.getByText('Fish & chips')).toBeVisible();
});
