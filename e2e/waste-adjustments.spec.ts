import type { Page } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { act, answer, choose, row } from './support/gestures';
import { expect, test } from './support/test';

const SEND = 'POST TransactionServiceManager/transaction';
const device = 'android';

// The unit tests have ids as text.
test.beforeEach(({ server }) => server.sendNumericIds());

test('waste is written off once, though the first answer is lost, and stays with its outlet', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const written = () =>
    server.world.transactions
      .filter(
        ({ transactionHeader: { typeId, yourRef } }) => typeId === '30' && yourRef === 'Fridge',
      )
      .map(({ transactionHeader: { outletId, netTotal }, transactionLines }) => [
        outletId,
        netTotal,
        ...transactionLines.map((line) => `${line.lineItemDescription}: ${line.quantityOut}`),
      ]);
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryHome' });
  await page.getByText('Waste Adjustments', { exact: true }).tap();
  const add = page.getByRole('button', { name: 'New Waste Adjustment' });
  await expect(row(page, 'WA86001')).toContainText('Net Total: 15.28');
  await expect(add).toBeDisabled();
  await choose(page, 'Adjustment Type', 'Staff Meals');
  await expect(row(page, 'WA86001')).toBeHidden();
  await add.tap();

  const ref = page.getByRole('textbox', { name: 'Ref *' });
  await expect(ref).toHaveValue('Staff Meals');
  await ref.fill('Fridge');
  await addProduct(page, 'fish & chips');
  await page.getByRole('textbox', { name: 'Quantity *' }).fill('0');
  await page.getByRole('button', { name: 'Save' }).tap();
  await answer(page, 'Quantity field is required.', 'OK');
  await page.getByRole('textbox', { name: 'Quantity *' }).fill('3');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(row(page, 'Fish & chips')).toContainText(/Unit@3\.48\s*\| Quantity: 3/);

  // Whoever goes back from a new product has not written it off.
  await addProduct(page, 'sardines');
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(page.getByRole('textbox', { name: 'Quantity *' })).toBeHidden();
  await expect(row(page, 'Sardines')).toBeHidden();
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await answer(page, 'not saved yet, and will be lost', 'Cancel');
  await expect(row(page, 'Fish & chips')).toBeVisible();

  await addProduct(page, 'cod loin');
  await choose(page, 'Unit *', 'kg');
  await page.getByRole('textbox', { name: 'Quantity *' }).fill('2');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(row(page, 'Cod loin')).toContainText(/kg@17\.80\s*\| Quantity: 2/);

  const submit = page.getByRole('button', { name: 'Submit' });
  const refusal = { result: 'FAILED', payload: 'The books are closed.' };
  server.answer(SEND, JSON.stringify(refusal), 1);
  await submit.tap();
  await answer(page, refusal.payload, 'OK');
  expect(written()).toEqual([]);
  // The service stores it, and its answer gets lost.
  await page.route(
    '**/TransactionServiceManager/transaction',
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await submit.tap();
  await answer(page, 'There is an error with your submission.', 'OK');
  await submit.tap();
  await expect(row(page, 'Fridge')).toBeVisible();
  expect(written()).toEqual([[HARBOUR.quayside, 46.04, 'Cod loin, skin on: 2', 'Fish & chips: 3']]);

  await act(page, 'Fridge', 'Edit');
  await act(page, 'Fish & chips', 'Delete');
  await answer(page, 'delete product Fish & chips?', 'Delete');
  await act(page, 'Cod loin', 'Edit');
  await page.getByRole('textbox', { name: 'Quantity *' }).fill('0,5');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(row(page, 'Cod loin')).toContainText('Quantity: 0.5');
  // The same weight in another unit costs the same.
  await act(page, 'Cod loin', 'Edit');
  await choose(page, 'Unit *', 'gram');
  await page.getByRole('textbox', { name: 'Quantity *' }).fill('500');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(row(page, 'Cod loin')).toContainText('Quantity: 500');
  await submit.tap();
  await expect(row(page, 'Fridge')).toContainText('Net Total: 8.9 ');
  expect(written()).toEqual([[HARBOUR.quayside, 8.9, 'Cod loin, skin on: 500']]);

  await choose(page, 'Adjustment Type', 'Spoilage');
  await page.locator('waste-adjustments outlet-select ion-select').tap();
  await page.getByRole('radio', { name: 'Lighthouse' }).tap();
  await expect(row(page, 'WA86004')).toBeVisible();
  await expect(add).toBeDisabled();
  await page.reload();
  await expect(row(page, 'WA86004')).toBeVisible();

  server.answer('DELETE TransactionServiceManager/transaction/86004', JSON.stringify(refusal), 1);
  for (const text of [refusal.payload, '']) {
    await act(page, 'WA86004', 'Delete');
    await answer(page, 'delete waste adjustment: WA86004', 'Delete');
    if (text) await answer(page, text, 'OK');
  }
  await expect(page.getByText('No waste')).toBeVisible();
});

async function addProduct(page: Page, text: string): Promise<void> {
  await page.getByRole('button', { name: 'Add Product' }).tap();
  await page.getByRole('textbox', { name: 'Search products' }).fill(text);
  await page.getByRole('textbox', { name: 'Search products' }).press('Enter');
  await page.locator('ion-modal').getByText(new RegExp(text, 'i')).first().tap();
  await expect(page.getByRole('textbox', { name: 'Quantity *' })).toBeVisible();
}
