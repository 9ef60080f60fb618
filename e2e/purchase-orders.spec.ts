import type { Locator, Page } from '@playwright/test';
import type { LocalServer } from '../server/local-server';
import { HARBOUR } from '../server/sample/corporates';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';
const ACCEPT = 'transaction/accept';

// The unit tests have ids as text.
test.beforeEach(({ server }) => server.sendNumericIds());

test('an order by shelf and par level goes on offline and over a restart', async ({
  page,
  errors,
  openApp,
  signIn,
}) => {
  await page.setViewportSize({ width: 1024, height: 768 });
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/orders' });
  await beginFishOrder(page);
  await page.getByRole('switch', { name: 'Order By Location' }).tap();
  // Its whole caption can be read before a location is chosen.
  const location = page
    .locator('choice-field')
    .filter({ has: page.getByLabel('Select Location:') });
  await expect.poll(async () => (await location.boundingBox())?.width).toBeGreaterThan(200);
  await choose(page, 'Select Location:', 'Fish Fridge');
  await page.getByRole('switch', { name: 'Show Par Level' }).tap();
  // Beside the heading of a phone held sideways, too.
  for (const [width, height] of [
    [800, 360],
    [1024, 768],
  ]) {
    await page.setViewportSize({ width, height });
    await expect(line(page, 'Cod loin').getByText(/Par Level: \d/)).toBeVisible();
  }
  await type(page, 'Cod loin', 'Ordered', '2.5');

  await page.evaluate(() => simulatedPhone.network.goOffline());
  await type(page, 'Hake', 'Ordered', '3');
  await line(page, 'Hake').getByRole('switch', { name: 'Split Case' }).tap();
  await expect(line(page, 'Hake')).not.toContainText('20 x Piece');
  await page.goto('about:blank');
  await openApp({ device, at: '/tab/orders' });
  await answer(page, 'This device is currently not connected to internet.', 'OK');
  await page.getByText('In-Progress (1)').tap();
  await open(page, 'Northgate Fish Market');
  await expect(quantity(page, 'Cod loin', 'Ordered')).toHaveText(/2\.5\s*$/);
  await expect(quantity(page, 'Hake', 'Ordered')).toHaveText(/3\s*$/);
  await expect(line(page, 'Hake').getByRole('switch', { name: 'Split Case' })).toBeChecked();
  errors.length = 0; // settings and par lists could not be read
});

test('a tap beside a switch closes the keypad and changes nothing', async ({
  page,
  openApp,
  signIn,
}) => {
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/orders' });
  await beginFishOrder(page);
  for (const [place, label] of [
    [line(page, 'Hake'), 'Split Case'],
    [page.locator('order-filters'), 'Order By Location'],
  ] as const) {
    await type(page, 'Hake', 'Ordered', '3');
    const toggle = place.locator('ion-toggle').filter({ hasText: label });
    const position = await place.evaluate(
      (area, its) => {
        const { left, top } = area.getBoundingClientRect();
        const track = its!.shadowRoot!.querySelector('[part=track]')!.getBoundingClientRect();
        return { x: track.right + 20 - left, y: track.top - top };
      },
      await toggle.elementHandle(),
    );
    await place.tap({ position });
    await expect(page.locator('number-keypad')).toBeHidden();
    await expect(toggle).toHaveJSProperty('checked', false);
  }
});

test('a double tap that closes the dialog of a product does not send the order behind it', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/orders' });
  await beginFishOrder(page);
  await line(page, 'Hake').getByRole('button', { name: 'Hake' }).tap();
  const close = page.getByRole('button', { name: 'Close' });
  await close.tap({ trial: true });
  const { x, y, width, height } = (await close.boundingBox())!;
  // Long enough for a slow machine's second tap.
  await page.addStyleTag({ content: '.double-tap-guard { animation-duration: 3s !important; }' });
  const pings = server.requests('GET server/ping').length;
  await close.tap();
  await expect(page.getByText('Edit Item')).toBeHidden();
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await type(page, 'Hake', 'Ordered', '3');
  expect(server.requests('GET server/ping')).toHaveLength(pings);
});

test('a thousand products open as fast as a few, and have room beside the heading', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  await page.setViewportSize({ width: 1024, height: 768 });
  await signIn('manager@harbour.test', { device });
  const built = await page.evaluateHandle(() => {
    const lines = new Set<Node>();
    new MutationObserver(() => {
      document.querySelectorAll('order-line, document-line').forEach((its) => lines.add(its));
    }).observe(document.body, { childList: true, subtree: true });
    return lines;
  });
  const count = () => built.evaluate((lines) => lines.size);
  const kitchen = server.world.suppliers.find(
    ({ name, companyId }) => name === 'Central Kitchen' && companyId === HARBOUR.quayside,
  )!;
  await page.evaluate((id) => (location.hash = `/tab/orders/addOrder/${id}`), kitchen.id);
  await expect(page.locator('order-line').nth(4)).toBeInViewport({ ratio: 1 });
  expect(await count()).toBeLessThan(30);

  await page.evaluate(() => (location.hash = '/tab/delivery'));
  await choose(page, 'Supplier', 'Central Kitchen');
  await page.getByRole('button', { name: 'Delivery', exact: true }).tap();
  await page.getByRole('button', { name: 'Show more' }).tap();
  await expect(page.locator('document-line').nth(5)).toBeVisible();
  expect(await count()).toBeLessThan(60);
});

test('the way back from an order leads over the list to where one came from', async ({
  page,
  openApp,
  signIn,
}) => {
  const back = page.getByRole('button', { name: 'Back', exact: true });
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/orders' });
  await open(page, 'Mill Lane Dairy');
  await expect(line(page, 'Oat drink')).toBeVisible();
  await back.tap();
  await expect(row(page, 'Mill Lane Dairy').first()).toBeVisible();
  await back.tap();
  await page.waitForURL(/home$/);
});

test('an order that was refused is sent again, once, with its photo', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const ordersBefore = fishOrders(server).length;
  const send = async () => {
    await save(page);
    await answer(page, 'Do you want to upload an image for this transaction!', 'Yes');
    await page.getByText('Take photo').tap();
  };
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/orders' });
  await beginFishOrder(page);
  await type(page, 'Cod loin', 'Ordered', '2.5');

  const refusal = { result: 'FAIL', message: 'The kitchen has spent its budget.' };
  server.answer(`POST ${ACCEPT}`, JSON.stringify(refusal), 1);
  await send();
  await answer(page, refusal.message, 'OK');
  await page.getByRole('button', { name: 'Edit' }).tap();
  await send();
  await answer(page, 'Photo successfully uploaded!', 'OK');
  await expect(page.getByText('In-Progress (0)')).toBeVisible();

  const [order, ...others] = fishOrders(server).slice(ordersBefore);
  expect(others).toEqual([]);
  expect(order.transactionLines).toMatchObject([
    { lineItemDescription: 'Cod loin, skin on', quantityOrdered: 2.5 },
  ]);
  const { id } = order.transactionHeader;
  expect(server.requests(`POST documents/upload/${HARBOUR.quayside}/2/${id}/202`)).toHaveLength(1);
});

test('a delivery is measured with the thermometer or by hand, and goes on over a restart', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  dairyOrder(server);
  const thermometer = page.getByRole('button', { name: 'Thermometer, not connected' });
  const temperature = page.getByRole('textbox', { name: 'Temperature' });
  const measureFeta = async (degrees: number) => {
    await thermometer.tap();
    await page.getByRole('button', { name: 'WandBlue 77' }).tap();
    await line(page, 'Feta').getByRole('button', { name: 'Temperature' }).tap();
    await page.evaluate((its) => (simulatedPhone.thermometers.wand.temperature = its), degrees);
    await expect(temperature).toHaveValue(String(degrees));
  };
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/orders' });
  await open(page, 'Mill Lane Dairy');
  await page.getByRole('button', { name: 'Receive products' }).tap();
  await measureFeta(9);
  await page.evaluate(() => simulatedPhone.thermometers.wand.pressButton());
  await answer(page, 'Feta 900 g temperature non-compliant.', 'OK');
  // What is typed counts, whatever the thermometer says and when it is gone.
  await line(page, 'Oat drink').getByRole('button', { name: 'Temperature' }).tap();
  await expect(temperature).toBeFocused();
  await temperature.fill('3.5');
  await page.evaluate(() => simulatedPhone.thermometers.wand.vanish());
  await expect(
    page.getByRole('button', { name: /connection lost/, includeHidden: true }),
  ).toBeVisible();
  await expect(temperature).toHaveValue('3.5');
  await temperature.press('Enter');
  await expect(temperature).toBeHidden();
  await type(page, 'Oat drink', 'Received', '4');

  await page.goto('about:blank');
  await openApp({ device, at: '/tab/orders' });
  await page.getByText('In-Progress (1)').tap();
  await open(page, 'Mill Lane Dairy');
  await page.getByRole('button', { name: 'Receive products' }).tap();
  await expect(quantity(page, 'Oat drink', 'Received')).toHaveText(/4\s*$/);
  await expect(line(page, 'Oat drink')).toContainText('Temperature Compliant');
  await expect(line(page, 'Feta')).toContainText('Temperature Non-Compliant');

  // So does what was measured, when the thermometer is switched off before "OK".
  await measureFeta(4);
  await page.evaluate(() => simulatedPhone.thermometers.wand.vanish());
  await expect(page.getByText('Last reading, not connected')).toBeVisible();
  await answer(page, 'Feta', 'OK');
  await expect(line(page, 'Feta')).toContainText('Temperature Compliant');
  // It says nothing about the next product.
  await line(page, 'Oat drink').getByRole('button', { name: 'Temperature' }).tap();
  await expect(temperature).toHaveValue('');
});

test('a delivery is booked once, with what came after "Close order now" was taken back', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const order = dairyOrder(server);
  for (const its of order().transactionLines) its.deliveryTemperatureLimitId = null;
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/orders' });
  await open(page, 'Mill Lane Dairy');
  await page.getByRole('button', { name: 'Receive products' }).tap();
  await page.getByRole('button', { name: 'Receive all products below' }).tap();
  // More than was ordered shows to its last digit, beside the warning.
  for (const tooMuch of ['123.75', '1234.75']) {
    await type(page, 'Oat drink', 'Received', ['Delete', ...tooMuch]);
    await expect(quantity(page, 'Oat drink', 'More than outstanding')).toContainText(tooMuch);
    const figure = quantity(page, 'Oat drink', 'Received').locator('.figure');
    const isWhole = await figure.evaluate((its) => {
      its.style.whiteSpace = 'nowrap'; // a digit on a second line would be hidden
      return its.scrollWidth <= its.clientWidth;
    });
    expect(isWhole, tooMuch).toBe(true);
  }
  // With large text on a small phone, the name leaves the figures their room.
  const setPhone = async (width: number, text: string) => {
    await page.evaluate((size) => (document.documentElement.style.fontSize = size), text);
    // Last: the browser looks for room again when the width changes, and not at a change of the text alone.
    await page.setViewportSize({ width, height: 844 });
  };
  const isReadable = () =>
    line(page, 'Oat drink').evaluate((its) => {
      // Digits reach a little over their line.
      const isWhole = (figure: Element) =>
        figure.scrollWidth <= figure.clientWidth && figure.scrollHeight < figure.clientHeight + 5;
      const name = its.querySelector('strong')!;
      return (
        [...its.querySelectorAll('.figure')].every(isWhole) && name.getClientRects().length === 1
      );
    });
  await setPhone(360, '130%');
  await expect.poll(isReadable).toBe(true);
  const isTitleOnOneLine = await page
    .locator('ion-title')
    .getByText('Order')
    .evaluate((its) => its.clientHeight < 2 * parseFloat(getComputedStyle(its).lineHeight));
  expect(isTitleOnOneLine).toBe(true);
  await setPhone(390, '');
  await type(page, 'Oat drink', 'Received', ['Delete', '4']);
  await save(page);
  await expect(page.getByText('Remaining Outstanding Items')).toBeVisible();
  await page.getByRole('button', { name: 'Close order now and continue' }).tap();
  await answer(page, 'This was due on', 'Cancel');

  // The rest has come after all.
  await type(page, 'Oat drink', 'Received', ['Delete', '6']);
  await page.route(
    `**/${ACCEPT}`,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await save(page);
  await answer(page, 'This was due on', 'Save');
  await answer(page, 'There is an issue with your submission', 'OK');
  await save(page);
  await answer(page, 'This was due on', 'Save');
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
  expect(order().transactionLines).toMatchObject([
    { quantityDelivered: 6, quantityWrittenOff: 0 },
    { quantityDelivered: 4, quantityWrittenOff: 0 },
  ]);
});

test('a part of what another outlet ordered is dispatched once the service takes it', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const order = server.world.transactions.find(
    ({ transactionHeader: its }) =>
      its.outletId === HARBOUR.bakery && its.partnerName.startsWith('Quayside') && !its.delivered,
  )!;
  const [first, second] = order.transactionLines;
  const dispatched = page.getByRole('textbox', { name: 'Dispatched' }).first();
  await signIn('manager@harbour.test', { device });
  await page.getByRole('button', { name: 'Menu' }).tap();
  await choose(page, 'Outlet', 'Mill Lane Bakery');
  await openApp({ device, at: '/tab/salesOrders' });
  await open(page, 'Quayside');
  await expect(page.getByRole('button', { name: 'Save' })).toBeDisabled();
  await page.getByRole('button', { name: 'Dispatch all products below' }).tap();
  await dispatched.fill('0.5');
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await answer(page, 'not saved yet', 'Cancel');

  server.answer('POST TransactionServiceManager/transaction', '{"result":"FAIL"}', 1);
  const dispatch = async () => {
    await save(page);
    await page.getByRole('button', { name: 'Leave these items on order' }).tap();
    await answer(page, 'Dispatch date is not the same as the current date.', 'Save');
  };
  await dispatch();
  await answer(page, 'There is an issue with your submission. Please try again.', 'OK');
  expect(order.transactionHeader.delivered).toBe(false);
  await expect(dispatched).toHaveValue('0.5');
  await dispatch();
  await page.locator('ion-segment-button').filter({ hasText: 'Dispatched' }).tap();
  await expect(row(page, 'Quayside')).toHaveCount(2);
  expect(order.transactionHeader.delivered).toBe(true);
  expect(order.transactionLines.slice(0, 2)).toMatchObject([
    { id: first.id, quantityOut: 0.5, quantityWrittenOff: 0 },
    { id: second.id, quantityOut: second.quantityOrdered },
  ]);
});

function popup(page: Page): Locator {
  return page.getByRole('alertdialog');
}

async function answer(page: Page, text: string, button: string): Promise<void> {
  await expect(popup(page)).toContainText(text);
  await popup(page).getByRole('button', { name: button, exact: true }).tap();
  await expect(popup(page).filter({ hasText: text })).toBeHidden();
}

/** An order in the list that is open. */
function row(page: Page, partner: string): Locator {
  return page.locator('ion-item-sliding').filter({ hasText: partner });
}

async function open(page: Page, partner: string): Promise<void> {
  await row(page, partner).first().getByRole('button', { name: 'Actions' }).tap();
  await row(page, partner).first().getByRole('img', { name: 'Edit' }).tap();
}

function line(page: Page, product: string): Locator {
  return page.locator('order-line').filter({ hasText: product });
}

function quantity(page: Page, product: string, caption: string): Locator {
  return line(page, product).getByRole('button', { name: caption });
}

async function type(
  page: Page,
  product: string,
  caption: string,
  keys: string | string[],
): Promise<void> {
  await quantity(page, product, caption).tap();
  const keypad = page.locator('number-keypad');
  for (const key of keys) {
    const name = key === '.' ? 'Point' : key;
    await keypad.getByRole('button', { name, exact: true }).tap();
  }
}

async function save(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Save', exact: true }).tap();
}

async function beginFishOrder(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'New Order' }).tap();
  await page.locator('ion-modal ion-item').filter({ hasText: 'Northgate Fish Market' }).tap();
}

function fishOrders({ world }: LocalServer) {
  return world.transactions.filter(
    ({ transactionHeader: { typeId, partnerName } }) =>
      typeId === '16' && partnerName === 'Northgate Fish Market',
  );
}

/** Six cartons of oat drink and four tubs of feta, which were due yesterday. */
function dairyOrder({ world }: LocalServer) {
  const find = () =>
    world.transactions.find(
      ({ transactionHeader: its }) =>
        its.outletId === HARBOUR.quayside &&
        its.typeId === '16' &&
        its.partnerName === 'Mill Lane Dairy',
    )!;
  find().transactionLines = find().transactionLines.filter(({ lineItemDescription }) =>
    /^(Oat|Feta)/.test(lineItemDescription),
  );
  return find;
}
