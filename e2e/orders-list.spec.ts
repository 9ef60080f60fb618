import type { Page } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { tapTwice } from './support/gestures';
import { expect, test } from './support/test';

test('orders are sent to their suppliers or deleted, with the reason when that is refused', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  server.sendNumericIds();
  const sent = () =>
    server.world.transactions
      .filter(({ transactionHeader: its }) => its.outletId === HARBOUR.quayside && its.sent)
      .map(({ transactionHeader: its }) => its.partnerName);
  await signIn('manager@harbour.test', { device: 'android' });
  await openApp({ device: 'android', at: '/tab/orders' });

  await act(page, 'Lantern Street Roasters', 'Send');
  await answer(page, 'Due date is not defined', 'Ok');
  await act(page, 'Brightwater Supplies', 'Send');
  await answer(page, 'Brightwater Supplies takes orders by telephone only.', 'OK');
  expect(sent()).not.toContain('Brightwater Supplies');

  await act(page, 'Orchard Road Greengrocers', 'Send');
  await expect(row(page, 'Orchard Road Greengrocers')).not.toContainText('NOT SENT');
  expect(sent()).toContain('Orchard Road Greengrocers');

  await act(page, 'Breakwater Drinks', 'Delete');
  await answer(page, 'Are you sure you wish to delete?', 'Delete');
  await expect(row(page, 'Breakwater Drinks')).toBeHidden();
});

test('a second quick tap on "Actions" leaves the order alone', async ({
  page,
  openApp,
  signIn,
}) => {
  await page.clock.install();
  await signIn('manager@harbour.test', { device: 'android' });
  await openApp({ device: 'android', at: '/tab/orders' });
  const order = row(page, 'Breakwater Drinks');
  await tapTwice(page, order.getByRole('button', { name: 'Actions' }));
  // A tap on the order closes its row again.
  const deletion = order.getByRole('img', { name: 'Delete' });
  await deletion.tap({ trial: true });
  const { y, height } = (await deletion.boundingBox())!;
  await page.touchscreen.tap(40, y + height / 2);
  await expect(deletion).toBeHidden();
  await order.getByRole('button', { name: 'Actions' }).tap();
  await order.getByRole('img', { name: 'Edit' }).tap();
  await expect(page.locator('orders-edit')).toBeVisible();
});

function row(page: Page, supplier: string) {
  return page.locator('ion-item-sliding').filter({ hasText: supplier }).first();
}

async function act(page: Page, supplier: string, action: string): Promise<void> {
  await row(page, supplier).getByRole('button', { name: 'Actions' }).tap();
  await row(page, supplier).getByRole('img', { name: action }).tap();
}

async function answer(page: Page, text: string, button: string): Promise<void> {
  const popup = page.locator('popup-view');
  await expect(popup).toContainText(text);
  await popup.getByRole('button', { name: button }).tap();
  await expect(popup).toBeHidden();
}
