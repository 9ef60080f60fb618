import dayjs from 'dayjs';
import { HARBOUR } from '../server/sample/corporates';
import { netOf } from '../server/sample/sales/checks';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';
const id = HARBOUR.quayside;

test('a manager looks behind the sales of an outlet, and every screen shows one day', async ({
  page,
  server,
  signIn,
}) => {
  const { sales } = server.world;
  const daysAgo = (days: number) => dayjs(sales.today).subtract(days, 'day').format('YYYY-MM-DD');
  const net = (date: string, decimals = 2) => {
    const pence = sales.checks(id, date).reduce((sum, { items }) => sum + netOf(items), 0);
    const digits = { minimumFractionDigits: decimals, maximumFractionDigits: decimals };
    return (pence / 100).toLocaleString('en-US', digits);
  };
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  const tile = (text: string | RegExp) =>
    page.locator('outlet-day-overview button').filter({ hasText: text });
  const pressBack = () => page.evaluate(() => simulatedPhone.app.pressBack());
  const total = page.locator('dd').first();

  await signIn('manager@harbour.test', { device });
  await button('Menu').tap();
  await page.locator('ion-menu').getByText('Finance', { exact: true }).tap();
  // The second page alone
  const second = '**/liveSales/all?page=2*';
  await page.route(second, (route) => route.fulfill({ status: 503 }), { times: 1 });
  await page.locator('ion-menu').getByText('Live Sales').tap();
  await expect(page.getByText('The sales could not be loaded')).toBeVisible();
  await expect(total).toHaveText('');
  await button('Try Again').tap();
  await expect(page.getByText('Net Sales (2/3 Outlets)')).toBeVisible();

  await button('Search').tap();
  await page.getByPlaceholder('Filter Outlets').fill('quay');
  await expect(page.getByText('Net Sales (1/1 Outlets)')).toBeVisible();
  await expect(total).toHaveText(net(daysAgo(0)));
  await button('Quayside Restaurant').tap();
  await expect(tile(/^\s*Sales\s*\d/)).toContainText(net(daysAgo(0), 0));

  // Three days back, whose answers come in the wrong order
  const firstAnswer = page.waitForResponse(`**/hrm/salesAndWages/${id}/${daysAgo(1)}`);
  for (const [days, delay] of [1500, 1000, 300].entries()) {
    server.delay(`hrm/salesAndWages/${id}/${daysAgo(days + 1)}`, delay, 1);
  }
  for (let step = 0; step < 3; step++) await button('Previous day').tap();
  await expect(tile(/^\s*Sales\s*\d/)).toContainText(net(daysAgo(3), 0));
  await firstAnswer;
  const isShown = async (date: string) => {
    await expect(page.locator('day-heading input')).toHaveValue(date);
    await expect(tile(/^\s*Sales\s*\d/)).toContainText(net(date, 0));
    await expect(tile('Avg. Amount')).toContainText(String(sales.checks(id, date).length));
  };
  await isShown(daysAgo(3));

  const screen = page.locator('.column').filter({ has: page.locator('day-heading') });
  const read = (date: string) => dayjs(date).format('MM/DD/YYYY');
  const goBack = () => page.goBack();
  const chain = [
    { open: tile('Sales Labor'), shows: net(daysAgo(3)), leave: goBack },
    { open: tile(/^\s*Sales\s*\d/), shows: net(daysAgo(3)), leave: pressBack },
    { open: tile('Staff'), shows: 'of total wages', leave: () => button('Back').tap() },
    { open: tile('Discounts'), shows: 'PROMO', leave: goBack },
  ];
  for (const { open, shows, leave } of chain) {
    await open.tap();
    await expect(screen).toContainText(read(daysAgo(3)));
    await expect(screen).toContainText(shows);
    await leave();
    await isShown(daysAgo(3));
  }

  await choose(page, 'Compare to', 'Trend');
  await expect(tile('N/A')).toBeVisible();

  // A later screen turns to another day, and the earlier ones are on it too
  await tile('Checks').tap();
  await button('Next day').tap();
  await expect(screen).toContainText(read(daysAgo(2)));
  await expect(page.getByText(`Total: ${net(daysAgo(2))}`)).toBeVisible();
  const [check] = sales.checks(id, daysAgo(2)).slice(-1);
  await button(String(check.number)).tap();
  await expect(page.getByText(`Check # ${check.number}`)).toBeVisible();
  await expect(page.locator('outlet-check-detail')).toContainText(read(daysAgo(2)));
  await page.goBack();
  await expect(screen).toContainText(read(daysAgo(2)));
  await pressBack();
  await isShown(daysAgo(2));
  await expect(tile('N/A')).toBeVisible();

  // The list is as it was left, and opens the outlet on its own day
  const list = page.getByText('Net Sales (1/1 Outlets)');
  await pressBack();
  await expect(list).toBeVisible();
  await button('Quayside Restaurant').tap();
  await isShown(daysAgo(0));
  await page.goBack();
  await expect(list).toBeVisible();
  expect(server.requests('GET salesReporting/v2/liveSales/all')).toHaveLength(4);

  // After a reload nobody knows the outlet
  await page.goForward();
  await isShown(daysAgo(0));
  await page.reload();
  await expect(page.getByText('Net Sales (2/3 Outlets)')).toBeVisible();
});
