import dayjs from 'dayjs';
import { HARBOUR } from '../server/sample/corporates';
import { field, openLocation, type } from './support/counting';
import { act, answer, choose, popup, row } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

// The unit tests have ids as text.
test.beforeEach(({ server }) => server.sendNumericIds());

test('a waste count goes on without the network, and gives way to a new one only when that has come', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  // A name with which no address could be put together by hand.
  const meals = server.world.countTypes.find(({ description }) => description === 'Staff Meals')!;
  meals.description = 'Staff/Guest Meals';
  const milk = field(page, 'Whole milk', 'Bottle');
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/wasteCount' });
  await expect(page.getByText('There are no waste entry counts of this type')).toBeVisible();
  await choose(page, 'Waste Type', 'Staff/Guest Meals');
  await page.getByRole('button', { name: 'New Waste Count' }).tap();
  await openLocation(page, 'Counter Fridge');
  await page.evaluate(() => simulatedPhone.network.goOffline());
  await type(page, 'Whole milk', 'Bottle', '3');
  await page.getByRole('button', { name: 'Back', exact: true }).tap();
  await answer(page, 'not connected to internet', 'OK');
  await expect(page.getByRole('button', { name: 'New Waste Count' })).toBeDisabled();

  await page.evaluate(() => simulatedPhone.network.goOnline());
  await page.getByRole('button', { name: 'Try Again' }).tap();
  await choose(page, 'Waste Type', 'Staff/Guest Meals');
  server.fail('GET InventoryWebService/v2/inventory/count/new', 503, 'Down', 1);
  await page.getByRole('button', { name: 'New Waste Count' }).tap();
  await answer(page, 'You already have a waste count of this type in progress.', 'Overwrite');
  await answer(page, 'Error Creating Count', 'Ok');
  await choose(page, 'Waste Type', 'Staff/Guest Meals');
  await page.getByText('In-Progress (1)').tap();
  await act(page, 'Staff/Guest Meals', 'Edit');
  await openLocation(page, 'Counter Fridge');
  await expect(milk).toHaveText(/3$/);
  await page.getByRole('button', { name: 'Submit' }).tap();

  await choose(page, 'Waste Type', 'Staff/Guest Meals');
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
  await expect(row(page, 'Sys Ref: W')).toContainText('Recorded by Tom');
  const sent = () =>
    server.world.counts.filter(({ header }) => header.typeId === meals.countTypeId);
  expect(sent()).toHaveLength(1);
  await act(page, 'Sys Ref: W', 'Delete');
  await answer(page, 'Are you sure you wish to remove waste count?', 'Yes');
  await expect(page.getByText('There are no waste entry counts of this type')).toBeVisible();
  expect(sent()).toEqual([]);
});

test("waste that never reached the service is not taken for somebody else's", async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const submit = () => page.getByRole('button', { name: 'Submit' }).tap();
  const question = popup(page).filter({ hasText: 'Is your waste already there?' });
  const sent = () => server.requests('POST InventoryWebService/v2/inventory/count').length;
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/wasteCount' });
  await page.getByRole('button', { name: 'New Waste Count' }).tap();
  await openLocation(page, 'Counter Fridge');
  await type(page, 'Whole milk', 'Bottle', '3');
  server.drop('POST InventoryWebService/v2/inventory/count', 1);
  await submit();
  await answer(page, 'Error Saving Count', 'OK');
  const today = dayjs();
  const { world } = server;
  const other = world.counts.find(({ header }) => header.wasteEntry)!;
  const countDate: [number, number, number] = [today.year(), today.month() + 1, today.date()];
  const companyId = HARBOUR.lighthouse;
  const header = { ...other.header, id: '8999', companyId, countDate, counterName: 'Tom Ashby' };
  world.counts.push({ ...other, header });

  await submit();
  await expect(question).toContainText('Recorded by Tom | Sys Ref: W8999');
  await page.goBack();
  await expect(question).toBeHidden();
  await page.getByText('In-Progress (1)').tap();
  await act(page, 'Waste', 'Edit');
  await openLocation(page, 'Counter Fridge');
  const before = sent();
  await submit();
  await answer(page, 'Is your waste already there?', 'No, Send It');
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
  await expect(row(page, 'Sys Ref: W')).toHaveCount(2);
  expect(sent() - before).toBe(1);
});

test('the earlier entry sends what was typed', async ({ page, server, openApp, signIn }) => {
  const milk = page.getByRole('textbox', { name: 'Whole milk 2 l' });
  const sent = () =>
    server.world.counts
      .at(-1)!
      .lines.filter(({ unitCountQuantity }) => unitCountQuantity !== null)
      .map((line) => [line.productDescription, line.unitCountQuantity]);
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/wasteCount' });
  await expect(page.getByText('Waste Entries')).toBeVisible();
  await openApp({ device, at: '/tab/waste/wasteCountAdd/2201' });
  await milk.fill('ten');
  await page.getByRole('button', { name: 'Submit Count' }).tap();
  await answer(page, 'Whole milk 2 l: Not a number', 'OK');
  await milk.fill('1,5');
  await page.getByRole('button', { name: 'Submit Count' }).tap();
  await expect(page.getByText('Waste Entries')).toBeVisible();
  expect(sent()).toEqual([['Whole milk 2 l', 1.5]]);
});
