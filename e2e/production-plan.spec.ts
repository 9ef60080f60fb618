import type { Locator, Page } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';
const PLANNING = 'productionPlanning';

// The unit tests have ids as text.
test.beforeEach(({ server }) => server.sendNumericIds());

test('a planned quantity waits for its ingredients, and a sign-off is repeated until it is accepted', async ({
  page,
  server,
  signIn,
}) => {
  const plan = server.world.transactions.find(
    ({ transactionHeader: its }) =>
      its.typeId === '34' && its.outletId === HARBOUR.quayside && its.altRef === 'Lunch',
  )!;
  const saved = (product: string) =>
    plan.transactionLines
      .filter(({ lineItemDescription }) => lineItemDescription === product)
      .map(({ quantityIn, quantityOut }) => quantityIn || quantityOut);
  await signIn('manager@harbour.test', { device });
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.getByText('Operations', { exact: true }).tap();
  await page.getByText('Production Planning', { exact: true }).tap();
  await openPlan(page, 'ACTIVE');
  await expect(ingredients(page, 'Cod loin')).toHaveText(/^\s*2 x kg/);

  await page.getByRole('button', { name: 'Add Product' }).tap();
  await page.getByRole('textbox', { name: 'Search products' }).fill('slaw');
  await page.getByRole('textbox', { name: 'Search products' }).press('Enter');
  await page.getByText('Coleslaw').dblclick();
  await expect(page.getByRole('button', { name: 'Quantity of Coleslaw' })).toHaveCount(1);
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await answer(page, 'not saved yet', 'Cancel');
  await page.getByRole('button', { name: /^4 x\s+Fish pie mix/ }).tap();
  await page.getByRole('button', { name: 'See Method' }).tap();
  await expect(page.getByText('Fish pie mix - Method')).toBeVisible();
  await page.getByRole('button', { name: 'Home' }).tap();
  await answer(page, 'not saved yet', 'Cancel');
  await page.getByRole('button', { name: 'Back' }).tap();
  await expect(page.getByRole('button', { name: 'Quantity of Coleslaw' })).toHaveCount(1);

  server.answer(`POST ${PLANNING}/suggestedLines`, 'broken', 1);
  await page.getByRole('button', { name: 'Quantity of Fish pie mix' }).tap();
  await popup(page).getByRole('textbox', { name: 'Quantity' }).fill('6,5 kg');
  await popup(page).getByRole('button', { name: 'Save' }).tap();
  await expect(page.getByText('This is no number.')).toBeVisible();
  await popup(page).getByRole('textbox', { name: 'Quantity' }).fill('6,5');
  await popup(page).getByRole('button', { name: 'Save' }).tap();
  await answer(page, 'The ingredients of Fish pie mix could not be loaded.', 'OK');
  await expect(ingredients(page, 'Cod loin')).toHaveText(/^\s*2 x kg/);
  await expect(popup(page).getByRole('textbox', { name: 'Quantity' })).toHaveValue('6.5');
  await popup(page).getByRole('button', { name: 'Save' }).tap();
  await expect(ingredients(page, 'Cod loin')).toHaveText(/^\s*3.25 x kg/);
  // One dish takes grams, the other kilos.
  await expect(ingredients(page, 'Shallots')).toHaveText([/^\s*120 x g/, /^\s*1 x kg/]);

  await page.evaluate(() => simulatedPhone.app.pressBack());
  await answer(page, 'not saved yet', 'Cancel');
  const refusal = { result: 'FAIL', payload: 'The kitchen is being counted.' };
  server.answer('POST TransactionServiceManager/transaction', JSON.stringify(refusal), 1);
  const signOff = async () => {
    await page.getByRole('button', { name: 'Sign Off Production' }).tap();
    await answer(page, 'mark it as completed?', 'Yes');
  };
  await signOff();
  await answer(page, refusal.payload, 'OK');
  expect([plan.transactionHeader.delivered, saved('Fish pie mix')]).toEqual([false, [4]]);
  await signOff();
  await expect(row(page, 'PP85003')).toContainText('COMPLETED');
  expect([saved('Fish pie mix'), saved('Cod loin, skin on')]).toEqual([[6.5], [3.25]]);
  // Nobody made any.
  expect(saved('Cured salmon')).toEqual([]);
});

test('labels of a planned product come from the printer that somebody picks', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/production/list' });
  await openPlan(page, 'ACTIVE');
  const printer = page.getByRole('button', { name: /^Printer, / });
  await expect(printer).toHaveAccessibleName(/none chosen/);
  await printer.click({ delay: 700 });
  await choose(page, 'Printer', 'Pass');
  await popup(page).getByRole('button', { name: 'Save' }).tap();

  await page.getByRole('button', { name: 'Quantity of Fish pie mix' }).tap();
  await popup(page).getByRole('textbox', { name: 'Quantity' }).fill('2');
  await popup(page).getByRole('button', { name: 'Print Labels' }).tap();
  await choose(page, 'Template', 'Use by, with weekday');
  await popup(page).getByRole('button', { name: 'Save' }).tap();
  const labels = () => page.evaluate(() => simulatedPhone.labelPrinters.pass.labels);
  await expect.poll(labels).toHaveLength(2);
  expect((await labels())[0]).toContain('^FDFish pie mix^FS');
  await expect(printer).toHaveAccessibleName(/, connected/);
  expect(server.world.labels.printed).toEqual([]);
});

function popup(page: Page): Locator {
  return page.getByRole('alertdialog');
}

async function answer(page: Page, text: string, button: string): Promise<void> {
  await popup(page).filter({ hasText: text }).getByRole('button', { name: button }).tap();
  await expect(popup(page).filter({ hasText: text })).toBeHidden();
}

function row(page: Page, text: string): Locator {
  return page.locator('ion-item-sliding').filter({ hasText: text });
}

async function openPlan(page: Page, badge: string): Promise<void> {
  await row(page, badge).getByRole('button', { name: 'Actions' }).tap();
  await row(page, badge).getByRole('img', { name: 'Edit' }).tap();
}

function ingredients(page: Page, name: string): Locator {
  const section = page.locator('section').filter({ hasText: 'Raw Ingredients' });
  return section.locator('ion-item').filter({ hasText: name });
}
