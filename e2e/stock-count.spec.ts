import type { Locator, Page } from '@playwright/test';
import type { LocalServer } from '../server/local-server';
import { HARBOUR } from '../server/sample/corporates';
import { field, openLocation, press, type } from './support/counting';
import { choose, doubleTap } from './support/gestures';
import { expect, test } from './support/test';

const COUNT = 'InventoryWebService/v2/inventory/count';
const device = 'android';

// The other tests have ids as text.
test.beforeEach(({ server }) => server.sendNumericIds());

test('a count begun online goes on offline, over a restart, and is sent once as it was typed', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await beginCount(page);
  await page.evaluate(() => simulatedPhone.network.goOffline());
  await openLocation(page, 'Counter Fridge');
  await type(page, 'Whole milk', 'Case of 6', '2');
  await type(page, 'Whole milk', 'Bottle', '0');
  await type(page, 'Natural yoghurt', 'Tub', '12.5');
  await expect(page.getByRole('status')).toHaveText('Natural yoghurt 5 kg, Tub: 12.5');

  await page.goto('about:blank');
  await openApp({ device, at: '/tab/inventoryCount' });
  await resumeCount(page);
  await openLocation(page, 'Counter Fridge');
  await expect(field(page, 'Natural yoghurt', 'Tub')).toHaveText(/12\.5$/);
  await openLocation(page, 'Coffee Station');
  await type(page, 'Hot chocolate', 'Tub', '0');
  await submit(page);
  await expect(popup(page)).toContainText('Cannot Connect To Server');
  await popup(page).getByRole('button').tap();

  await page.evaluate(() => simulatedPhone.network.goOnline());
  server.delay('server/ping', 2600);
  await submit(page);
  await expect(popup(page)).toContainText('Your connection is poor and may affect your upload.');
  await popup(page).getByRole('button', { name: 'Force' }).tap();
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
  expect(countsOfToday(server)).toEqual([
    [
      ['Whole milk 2 l', 2, null, 0],
      ['Natural yoghurt 5 kg', null, null, 12.5],
      ['Hot chocolate 2 kg', null, null, 0],
    ],
  ]);
});

test('a count that somebody else has sent meanwhile takes nothing from the one in hand', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const trading = page.getByRole('switch', { name: 'Before Trading' });
  const milk = field(page, 'Whole milk', 'Bottle');
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await beginCount(page);
  await openLocation(page, 'Counter Fridge');
  await type(page, 'Whole milk', 'Bottle', '77');
  countByFreya(server, await trading.isChecked());

  await submit(page);
  await expect(popup(page)).toContainText('Error Saving Count');
  await expect(popup(page)).toContainText('You already have a stock take that was saved');
  await popup(page).getByRole('button').tap();
  await expect(page.getByText('Counted by Freya Holm')).toBeVisible();
  await resumeCount(page);
  await expect(page.getByText('Stock take exists!')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Submit' })).toBeDisabled();

  // The other part of the day is free, until it is changed back.
  await trading.tap();
  await expect(page.getByText('Stock take exists!')).toBeHidden();
  const isFree = await trading.isChecked();
  await trading.tap();
  await expect(popup(page)).toContainText('What you have counted here will be deleted');
  await popup(page).getByRole('button', { name: 'Cancel' }).tap();
  await expect(trading).toBeChecked({ checked: isFree });
  await openLocation(page, 'Counter Fridge');
  await expect(milk).toHaveText(/77$/);

  server.fail(`GET ${COUNT}`, 503, 'Down', 1);
  await trading.tap();
  await popup(page).getByRole('button', { name: 'Resume' }).tap();
  await expect(popup(page)).toContainText('Error Creating Count Lines');
  await popup(page).getByRole('button').tap();
  await leaveCount(page);
  await resumeCount(page);
  await openLocation(page, 'Counter Fridge');
  await expect(milk).toHaveText(/77$/);

  await trading.tap();
  await popup(page).getByRole('button', { name: 'Resume' }).tap();
  await openLocation(page, 'Counter Fridge');
  await expect(milk).toHaveText(/31$/);
  await leaveCount(page);
  await expect(page.getByText('In-Progress (1)')).toBeVisible();
});

test('a phone held sideways shows the line that is typed into, and every key', async ({
  page,
  openApp,
  signIn,
}) => {
  const yoghurt = field(page, 'Natural yoghurt', 'Tub');
  const key = (name: string) => page.getByRole('button', { name, exact: true });
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await beginCount(page);
  await openLocation(page, 'Counter Fridge');
  await type(page, 'Natural yoghurt', 'Tub', '7');
  await key('Calculator').tap();
  for (const [width, height] of [
    [740, 360],
    [844, 390],
  ]) {
    await page.setViewportSize({ width, height });
    await expect(yoghurt).toBeInViewport({ ratio: 0.9 });
    for (const name of ['Next field', '1', 'Divided by']) await key(name).tap({ trial: true });
  }
  // What opens above takes height from the keys.
  await key('Sort').tap();
  for (const name of ['Next field', '1', '0']) await key(name).tap({ trial: true });
});

test('a new count takes the place of the one in progress when it has arrived', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const milk = field(page, 'Whole milk', 'Bottle');
  const overwrite = async () => {
    await page.getByRole('button', { name: 'New Count' }).tap();
    await expect(popup(page)).toContainText('You already have a count of this type in progress.');
    await popup(page).getByRole('button', { name: 'Overwrite' }).tap();
  };
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await beginCount(page);
  await openLocation(page, 'Counter Fridge');
  await type(page, 'Whole milk', 'Bottle', '7');
  await leaveCount(page);

  server.fail(`GET ${COUNT}/new`, 503, 'Down', 1);
  await overwrite();
  await expect(popup(page)).toContainText('Error Creating Count');
  await popup(page).getByRole('button').tap();
  await page.getByRole('button', { name: 'New Count' }).tap();
  await popup(page).getByRole('button', { name: 'Resume' }).tap();
  await openLocation(page, 'Counter Fridge');
  await expect(milk).toHaveText(/7$/);
  await leaveCount(page);

  await overwrite();
  await openLocation(page, 'Counter Fridge');
  await expect(milk).toHaveText(/Bottle\s*$/);
  await leaveCount(page);
  await expect(page.getByText('In-Progress (1)')).toBeVisible();
});

test('a timed count has a minute of its own', async ({ page, server, openApp, signIn }) => {
  const create = popup(page).getByRole('button', { name: 'Create' });
  const yesterday = server.world.counts
    .find(({ header }) => header.countedDateTimeString?.endsWith('T10:30:00'))!
    .header.countedDateTimeString!.slice(0, 10);
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await choose(page, 'Count Type', 'Line Check');
  await expect(page.getByText('10:30')).toBeVisible();

  await page.getByRole('button', { name: 'New Count' }).tap();
  await popup(page).getByLabel('Date').fill(yesterday);
  await create.tap();
  await expect(popup(page).last()).toContainText('Please enter all required (*) fields!');
  await popup(page).last().getByRole('button', { name: 'Ok' }).tap();
  await popup(page).getByLabel('Time*').fill('10:30');
  await create.tap();
  await expect(popup(page)).toContainText('Please resume that count.');
  await popup(page).getByRole('button', { name: 'Back' }).tap();

  await page.getByRole('button', { name: 'New Count' }).tap();
  await popup(page).getByLabel('Time*').fill('10:31');
  await create.tap();
  await openLocation(page, 'Fish Fridge');
  await page.locator('count-line').getByRole('button').first().tap();
  await press(page, '3');
  await submit(page);
  await expect(page.getByText('10:31')).toBeVisible();
  const sent = server.world.counts.at(-1)!.header;
  expect(sent.countedDateTimeString).toBe(`${yesterday}T10:31:00`);
  expect(sent.countedDateTime).toBe(new Date(`${yesterday}T10:31`).getTime());
});

test('a count stays on the device until the service has saved it, and is saved once', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await beginCount(page);
  await openLocation(page, 'Counter Fridge');
  await type(page, 'Whole milk', 'Bottle', '7');

  const refusal = { result: 'FAIL', message: 'The books of this day are closed.' };
  server.answer(`POST ${COUNT}`, JSON.stringify(refusal), 1);
  await submit(page);
  await expect(popup(page)).toContainText('Error Saving Count');
  await expect(popup(page)).toContainText(refusal.message);
  await popup(page).getByRole('button').tap();
  expect(countsOfToday(server)).toEqual([]);

  await resumeCount(page);
  await page.route(
    `**/${COUNT}`,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await submit(page);
  await expect(popup(page)).toContainText('Error Saving Count');
  expect(countsOfToday(server)).toEqual([[['Whole milk 2 l', null, null, 7]]]);

  await page.goto('about:blank');
  await openApp({ device, at: '/tab/inventoryCount' });
  await resumeCount(page);
  await openLocation(page, 'Counter Fridge');
  await type(page, 'Whole milk', 'Bottle', '5');
  await submit(page);
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
  expect(countsOfToday(server)).toEqual([[['Whole milk 2 l', null, null, 75]]]);
  // Not every service knows a device's count again: the app names the one to update.
  const stored = server.world.counts.at(-1)!.header.id;
  expect(server.requests(`POST ${COUNT}`).at(-1)!.body.id).toBe(stored);
});

test('two quick taps count as one, and a new order or search starts at the top', async ({
  page,
  openApp,
  signIn,
}) => {
  const scrollDown = () => page.locator('.scroller').evaluate((list) => (list.scrollTop = 1500));
  const firstLine = page.locator('count-line').first();
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await beginCount(page);
  await openLocation(page, 'Counter Fridge');
  // The keypad opens under the finger; then the list moves to show what lies behind the line.
  for (const product of ['Double cream', 'Whipping cream']) {
    const quantity = field(page, product, 'Bottle');
    await doubleTap(page, quantity, page.locator('number-keypad'));
    await press(page, '5');
    await expect(quantity).toHaveText(/Bottle\s*5$/);
  }

  await page.getByRole('button', { name: 'Sort' }).tap();
  await scrollDown();
  await expect(firstLine).not.toBeInViewport();
  await choose(page, 'Sort Items By', 'Alphabetical Order');
  await expect(firstLine).toBeInViewport();
  await scrollDown();
  await expect(firstLine).not.toBeInViewport();
  await page.getByRole('button', { name: 'Search' }).tap();
  await page.getByRole('searchbox').fill('e');
  await expect(firstLine).toBeInViewport();
});

test('a count in progress is deleted by a button that has a name', async ({
  page,
  openApp,
  signIn,
}) => {
  const actions = page.getByRole('button', { name: 'Actions' });
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await beginCount(page);
  await leaveCount(page);
  await page.getByText('In-Progress (1)').tap();
  await expect(actions).toHaveCount(1); // the completed ones have gone
  await actions.tap();
  await expect(page.getByRole('button', { name: 'Edit' })).toBeVisible();
  await page.getByRole('button', { name: 'Delete' }).tap();
  await popup(page).getByRole('button', { name: 'Delete' }).tap();
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
});

function popup(page: Page): Locator {
  return page.getByRole('alertdialog');
}

async function beginCount(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'New Count' }).tap();
  await popup(page).getByRole('button', { name: 'Create' }).tap();
  await expect(page.getByRole('button', { name: 'Select Location' })).toBeVisible();
}

async function leaveCount(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Back', exact: true }).tap();
}

async function resumeCount(page: Page): Promise<void> {
  const counts = page.getByRole('heading', { name: 'Weekly Stock Count' });
  await page.getByText('In-Progress (1)').tap();
  // Those that were sent are no longer listed.
  await expect(counts).toHaveCount(1);
  await counts.tap();
}

async function submit(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Submit' }).tap();
}

/** The counted lines of each count that the service has of today: product, cases, packs, units. */
function countsOfToday({ world }: LocalServer) {
  return world.counts
    .filter(({ header }) => String(header.countDate) === String(today()))
    .map(({ lines }) =>
      lines
        .map((line) => [
          line.productDescription,
          line.caseCountQuantity,
          line.packCountQuantity,
          line.unitCountQuantity,
        ])
        .filter(([, ...quantities]) => quantities.some((quantity) => quantity !== null)),
    );
}

/** A count of today with 31 of everything. */
function countByFreya({ world }: LocalServer, beforeTrading: boolean): void {
  const { header, ...count } = world.counts.find(
    ({ header: { companyId, typeId } }) => companyId === HARBOUR.lighthouse && typeId === '2101',
  )!;
  const id = world.newId();
  world.counts.push({
    ...count,
    header: { ...header, id, countDate: today(), beforeTrading, counterName: 'Freya Holm' },
    lines: count.lines.map((line) => ({ ...line, stockTakeId: id, unitCountQuantity: 31 })),
  });
}

function today(): [number, number, number] {
  const now = new Date();
  return [now.getFullYear(), now.getMonth() + 1, now.getDate()];
}
