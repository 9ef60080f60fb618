import type { Locator, Page } from '@playwright/test';
import { act, answer, choose, popup, row, typePin } from './support/gestures';
import { expect, findAccount, test } from './support/test';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const rows = (page: Page) => page.locator('ion-item-sliding');

async function openInbox(page: Page, first = 'Fridge 2 above its limit'): Promise<void> {
  await button(page, 'Menu').tap();
  await page.locator('ion-menu').getByRole('button', { name: 'Notifications' }).tap();
  await expect(row(page, first)).toBeVisible();
}

/** With a finger, and longer than any guard from a double tap lasts. Tells how far the message has moved. */
async function hold(page: Page, message: Locator): Promise<number> {
  await expect(page.locator('ion-loading')).toBeHidden();
  await message.scrollIntoViewIfNeeded();
  const { x, y } = (await message.boundingBox())!;
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', [{ x: x + 5, y: y + 5 }]);
  await expect(page.getByText('1 Selected')).toBeVisible();
  await page.waitForTimeout(500);
  await touch('touchEnd', []);
  await page.evaluate(() => new Promise(requestAnimationFrame)); // it is handled
  await expect(page.getByText('1 Selected')).toBeVisible();
  return Math.abs((await message.boundingBox())!.y - y);
}

/** Each page lengthens the list, which builds its rows as they are scrolled to. */
async function scrollToEnd(page: Page, length: number): Promise<void> {
  await expect(async () => {
    await rows(page).last().scrollIntoViewIfNeeded();
    await expect(rows(page)).toHaveCount(length, { timeout: 500 });
  }).toPass();
}

test('of 70 messages three are deleted, one of which the service keeps', async ({
  page,
  server,
  signIn,
}) => {
  await signIn('group@harbour.test');
  await openInbox(page);
  await hold(page, row(page, 'Stock count on Sunday').getByText('Stock'));
  await button(page, 'End selection').tap();
  await scrollToEnd(page, 70);

  server.fail('DELETE MessagingWebService/messages/message', 403, 'Not yours', 1);
  expect(await hold(page, row(page, 'Waste report 12').getByText('Waste'))).toBeLessThan(1);
  for (const name of ['Cash-up report 67', 'Temperatures report 65']) {
    await page.getByRole('checkbox', { name }).tap();
  }
  await expect(page.getByText('3 Selected')).toBeVisible();
  await button(page, 'Delete selected messages').tap();
  await answer(page, 'delete selected messages?', 'Yes');
  await answer(page, '1 of 3 messages could not be deleted.', 'OK');
  await expect(page.getByText('0 Selected')).toBeVisible();
  await button(page, 'End selection').tap();
  await scrollToEnd(page, 68);
  await button(page, 'Refresh').tap();
  await scrollToEnd(page, 68);

  server.fail('DELETE MessagingWebService/messages/message', 403, 'Not yours', 1);
  await act(page, 'Stock count on Sunday', 'Delete');
  await answer(page, 'The message could not be deleted.', 'OK');
  await scrollToEnd(page, 68);
  await act(page, 'Stock count on Sunday', 'Delete');
  await scrollToEnd(page, 67);

  await button(page, 'Search').tap();
  await page.getByPlaceholder('Search notification').fill('deliveries');
  await expect(rows(page)).toHaveCount(11);
});

test('a message opens from the inbox and from its push message, also on a hanging connection', async ({
  page,
  server,
  signIn,
}) => {
  const letter = server.world.messages.find(({ id }) => id === '32011')!;
  await signIn('outlet@harbour.test', { device: 'android' });
  await page.evaluate(() =>
    simulatedPhone.push.send({ velmicMessageId: '32011', title: 'Fridge 2', text: 'Too warm' }),
  );
  await popup(page).getByRole('button', { name: 'Open' }).tap();
  await expect(page.getByText('The walk-in showed 9 °C at opening.')).toBeVisible();
  expect(letter.messageRead).toBe(false);
  await button(page, 'Back').tap();
  await expect(button(page, 'Orders')).toBeVisible();

  await openInbox(page);
  server.delay('PUT MessagingWebService/messages/message/markasread', 60_000);
  await row(page, 'Fridge 2 above its limit').tap();
  await expect(page.getByText('The walk-in showed 9 °C at opening.')).toBeVisible({
    timeout: 5000,
  });

  await button(page, 'Delete').tap();
  await expect(row(page, 'Stock count on Sunday')).toBeVisible();
  expect(letter.deleted).toBe(true);
  await expect(row(page, 'Fridge 2 above its limit')).toBeHidden();
  await page.goBack();
  await expect(page).not.toHaveURL(/message/);

  await openInbox(page, 'Stock count on Sunday');
  server.delay('GET MessagingWebService/messages/person', 60_000);
  await button(page, 'Refresh').tap();
  await button(page, 'Home').tap({ timeout: 10_000 });
  await expect(button(page, 'Orders')).toBeVisible();
});

test('a delivery under way waits in its list for whoever has read a push message', async ({
  page,
  openApp,
  signIn,
}) => {
  await signIn('manager@harbour.test', { device: 'android' });
  await openApp({ device: 'android', at: '/tab/delivery' });
  await choose(page, 'Supplier', 'Mill Lane Dairy');
  await page.getByRole('button', { name: 'Delivery', exact: true }).tap();
  await page.getByRole('textbox', { name: 'Qty' }).first().fill('2');
  await page.getByLabel('Partner Ref').fill('F 17');
  await page.evaluate(() =>
    simulatedPhone.push.send({ velmicMessageId: '32011', title: 'Fridge 2', text: 'Too warm' }),
  );
  await answer(page, 'Do you want to open message?', 'Open');
  await page.waitForURL(/message/);
  await button(page, 'Back').tap();
  await page.getByText('In-progress (1)').tap();
  await expect(page.getByText('F 17')).toBeVisible();
});

test('the next person on a phone sees no message of the one before', async ({
  page,
  server,
  signIn,
}) => {
  const text = page.getByText('We count after closing.');
  await signIn('waiter@harbour.test', { device: 'android' });
  await openInbox(page);
  await row(page, 'Stock count on Sunday').tap();
  await expect(text).toBeVisible();
  await button(page, 'Home').tap();
  await button(page, 'Menu').tap();
  await button(page, 'Logout').tap();
  await expect(page).toHaveURL(/login$/);
  await page.evaluate(() => simulatedPhone.push.tap({ velmicMessageId: '31072', text: 'Count' }));

  // The service lets her read what her staff receive.
  await findAccount(page, 'group@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await button(page, 'Log In').tap();
  await expect(button(page, 'Orders')).toBeVisible();
  // Behind her home are the sign-in, his home and his message.
  await page.evaluate(() => history.go(-3));
  await expect(row(page, 'Cash-up report 67')).toBeVisible();
  expect(server.requests('GET MessagingWebService/messages/message')).toHaveLength(1);
});

test('a shared tablet shows nobody the message of the person before', async ({
  page,
  server,
  signIn,
}) => {
  const [letter] = server.world.messages;
  server.world.messages.push({ ...letter, id: '33119', personId: '3311', subject: 'Your warning' });
  const warning = { velmicMessageId: '33119', title: 'Your warning', text: 'Read it' };
  await page.setViewportSize({ width: 1024, height: 768 });
  await signIn('kiosk@harbour.test', { device: 'android' });
  await button(page, 'Sofia Marin').tap();
  await typePin(page, '1234');
  await button(page, 'Continue').tap();
  // Nobody is asked at the clock, where each stays a moment only.
  await expect(page.getByRole('heading', { name: 'Sofia Marin' })).toBeVisible();
  await page.evaluate((message) => simulatedPhone.push.send(message), warning);
  await expect(popup(page)).toBeHidden();
  await button(page, 'Dashboard').tap();
  await expect(button(page, 'Lock Screen')).toBeVisible();
  await page.evaluate((message) => simulatedPhone.push.send(message), warning);
  await expect(popup(page)).toContainText('Your warning');

  // She goes, and the question with her.
  await page.evaluate(() => simulatedPhone.app.resume());
  await expect(button(page, 'Rosa Lindgren')).toBeVisible();
  await expect(popup(page)).toBeHidden();
  await page.evaluate((message) => simulatedPhone.push.tap(message), warning);
  await expect(page).toHaveURL(/inbox$/);
  await expect(page.getByText('Your warning')).toBeHidden();
  await page.evaluate((to) => void (location.hash = to), '/tab/message/33119');
  await expect(page).toHaveURL(/inbox$/);
  expect(server.requests('GET MessagingWebService/messages/message')).toEqual([]);
});
