import type { Page } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { answer, choose } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';
const APPROVE = 'PUT TransactionServiceManager/transaction/approve*';

test('a delivery is measured, photographed and approved, and stored once when the approval fails', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  server.sendNumericIds();
  const { settings, transactions } = server.world;
  // Wants temperatures, references, photos and equal totals.
  Object.assign(settings[HARBOUR.quayside], settings[HARBOUR.lighthouse]);
  const known = [...transactions];
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/delivery' });
  await choose(page, 'Supplier', 'Mill Lane Dairy');
  await page.getByRole('button', { name: 'Delivery', exact: true }).tap();

  await line(page, 'Whole milk').getByRole('textbox', { name: 'Qty' }).fill('2');
  await page.getByRole('button', { name: /^Thermometer/ }).tap();
  await page.getByRole('button', { name: 'WandBlue 77' }).tap();
  await line(page, 'Whole milk').getByRole('button', { name: 'Need temperature check' }).tap();
  await page.evaluate(() => (simulatedPhone.thermometers.wand.temperature = 9));
  await expect(page.getByRole('textbox', { name: 'Temperature' })).toHaveValue('9');
  await page.evaluate(() => simulatedPhone.thermometers.wand.pressButton());
  await answer(page, 'Whole milk 2 l temperature non-compliant.', 'OK');

  await line(page, 'Whole milk').getByRole('button', { name: 'Whole milk' }).tap();
  await choose(page, 'Size *', 'Custom');
  await page.getByRole('textbox', { name: 'Case *' }).fill('2');
  await page.getByRole('textbox', { name: 'Pack *' }).fill('3');
  await choose(page, 'Unit *', 'Bottle');
  await page.getByRole('textbox', { name: 'Cost *' }).fill('50');
  await page.getByRole('button', { name: 'Confirm' }).tap();
  await answer(page, 'Confirm Custom Product', 'Confirm');
  await answer(page, 'Whole milk 2 l temperature non-compliant.', 'OK');
  await expect(line(page, 'Whole milk')).toContainText('2x3xBottle');
  await page.getByRole('button', { name: 'Add Tax' }).tap();
  await page.getByRole('button', { name: 'Save' }).tap();

  const submit = async () => {
    await page.getByRole('button', { name: 'Submit', exact: true }).tap();
    await page.getByRole('button', { name: 'Submit & Approve' }).tap();
  };
  await page.getByLabel('Partner Ref').fill('F 17');
  await page.getByLabel('Partner Net').fill('100');
  await page.getByLabel('Partner Tax').fill('20');
  await page.getByRole('button', { name: 'Submit', exact: true }).tap();
  await answer(page, 'This transaction type requires an image upload', 'OK');
  await page.getByText('Take photo').tap();
  server.fail(APPROVE, 503, 'Down', 1);
  await page.getByRole('button', { name: 'Submit & Approve' }).tap();
  await answer(page, 'Photo successfully uploaded!', 'OK');
  await answer(page, 'There is an error with your submission', 'OK');
  await submit();
  await expect(page.getByText('In-Progress (0)')).toBeVisible();

  const [delivery, ...others] = transactions.filter((its) => !known.includes(its));
  expect(others).toEqual([]);
  const { transactionHeader: header, transactionLines, posted } = delivery;
  expect(posted).toBe(true);
  expect(header).toMatchObject({ yourRef: 'F 17', netTotal: 100, taxTotal: 20 });
  expect(transactionLines).toMatchObject([
    { lineItemDescription: 'Tax', taxAmount: 20 },
    {
      quantityIn: 2,
      transactionUnitDescription: '2x3xBottle',
      haccpTemperatureCheck: { temperature: 9 },
    },
  ]);
  const photos = server.requests(`POST documents/upload/${HARBOUR.quayside}/2/${header.id}/202`);
  expect(photos).toHaveLength(1);
});

test('an invoice that was begun offline is sent later, with every figure as typed', async ({
  page,
  server,
  errors,
  openApp,
  signIn,
}) => {
  const { transactions } = server.world;
  const known = [...transactions];
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/invoice' });
  await choose(page, 'Supplier', 'Mill Lane Dairy');
  await page.getByRole('button', { name: 'Invoice', exact: true }).tap();
  await line(page, 'Oat drink').getByRole('textbox', { name: 'Qty' }).fill('2');
  await page.evaluate(() => simulatedPhone.network.goOffline());
  await line(page, 'Whole milk').getByRole('textbox', { name: 'Qty' }).fill('1,5');
  await page.getByLabel('Partner Ref').fill('F 18');
  await page.getByRole('button', { name: 'Submit', exact: true }).tap();
  await answer(page, 'Do you want to upload an image for this transaction!', 'No');
  await answer(page, 'Please move to an area with better internet connection', 'OK');

  await page.evaluate(() => simulatedPhone.network.goOnline());
  await page.goto('about:blank');
  errors.length = 0; // there was no network
  await openApp({ device, at: '/tab/invoice' });
  await page.getByText('In-Progress (1)').tap();
  const draft = page.locator('ion-item-sliding').filter({ hasText: 'Mill Lane Dairy' });
  await draft.getByRole('button', { name: 'Actions' }).tap();
  await draft.getByRole('img', { name: 'Edit' }).tap();
  await page.getByRole('button', { name: 'Submit', exact: true }).tap();
  await answer(page, 'Do you want to upload an image for this transaction!', 'No');
  await expect(page.getByText('In-Progress (0)')).toBeVisible();

  const [invoice, ...others] = transactions.filter((its) => !known.includes(its));
  expect(others).toEqual([]);
  expect(invoice.transactionHeader).toMatchObject({ typeId: '11', yourRef: 'F 18' });
  expect(invoice.transactionLines).toMatchObject([
    { lineItemDescription: 'Whole milk 2 l', quantityIn: 1.5 },
    { lineItemDescription: 'Oat drink 1 l', quantityIn: 2 },
  ]);
});

function line(page: Page, product: string) {
  return page.locator('document-line').filter({ hasText: product }).first();
}
