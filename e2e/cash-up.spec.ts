import type { Page, Route } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import type { StoredSheet } from '../server/sample/cash/cash-sheets';
import { choose, tapTwice } from './support/gestures';
import { expect, test } from './support/test';

const calendarDay = (date: Date) =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();
const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());

test('the evening is cashed up after midnight, and booked once', async ({
  page,
  server,
  signIn,
}) => {
  const night = new Date();
  night.setHours(0, 30, 0, 0);
  const evening = new Date(night);
  evening.setDate(evening.getDate() - 1);
  const date = calendarDay(evening);
  const sheets = () =>
    server.world.cashBook.sheets.filter(
      (sheet) =>
        sheet.companyId === HARBOUR.quayside && sheet.businessDate === date && !sheet.disontinued,
    );
  const popup = page.getByRole('alertdialog');
  const field = (name: string) => page.getByLabel(name, { exact: true });
  const till = (name: string) => page.getByRole('group', { name, exact: true });
  const count = async (name: string, notes: string, coins: string) => {
    const other = till(name).getByLabel('Coins', { exact: true });
    await till(name).getByLabel('Notes', { exact: true }).fill(notes);
    await expect(other).toHaveValue('0');
    await other.fill(coins);
  };

  await page.clock.install({ time: night });
  server.answer('companyDates/currentBusinessDate/*', `"${date}"`);
  await signIn('group@harbour.test');
  server.fail('OSDCashManager/osdPayoutCategories', 500, '', 2);
  await page.evaluate(() => (location.hash = '#/tab/cash-management/osd-cash-up'));
  await expect(page.getByRole('heading', { name: 'Quayside' })).toBeVisible();
  await expect(field('Business Date')).toHaveValue(date);
  await tap(page, 'Cash Up');

  await count('Bar', '410.10', '1,006');
  await count('Dining Room', '230', '0');
  await count('Terrace', '-', '5.05');
  await tap(page, 'Next');
  await expect(page.getByText('Is it 1006 or 1.006?')).toBeVisible();
  await till('Bar').getByLabel('Coins', { exact: true }).fill('12,35');
  await expect(till('Totals')).toContainText('£657.50');

  // Neither home nor back takes anything away.
  for (const way of ['Home', 'Back']) {
    await tap(page, way);
    await expect(popup).toContainText('not saved yet');
    await popup.getByRole('button', { name: 'Cancel' }).tap();
    await expect(popup).toBeHidden();
    await expect(page.getByRole('button', { name: 'Back' })).toBeVisible();
  }
  await tapTwice(page, page.getByRole('button', { name: 'Next' }));

  await till('Card Terminal').getByLabel('Total', { exact: true }).fill('550');
  await tap(page, 'Next');
  await expect(page.getByText('Required')).toBeVisible();
  await choose(page, 'Type', 'Visa', till('Card Terminal'));
  await till('Card Terminal').getByLabel('Batch').fill('17');
  // A refund.
  await till('Bar').getByLabel('Total', { exact: true }).fill('20');
  await till('Bar').getByRole('button', { name: 'Change the sign' }).tap();
  await choose(page, 'Type', 'Mastercard', till('Bar'));
  await tap(page, 'Next');
  await expect(page.getByText('issued tonight')).toBeVisible();
  await tap(page, 'Next');

  await expect(page.getByText('The categories could not be loaded')).toBeVisible();
  await tap(page, 'Try Again');
  await choose(page, 'Terminal', 'Bar');
  await choose(page, 'Category', 'Fresh Produce');
  await field('Total').fill('60.20');
  await field('Details').fill('Milk');
  await tap(page, 'Next');

  await choose(page, 'Terminal', 'Terrace');
  await field('Total').fill('30');
  await field('Details').fill('Wedding');
  await tap(page, 'Next');
  await expect(page.getByText('deposits redeemed')).toBeVisible();
  await tap(page, 'Next');
  await expect(page.getByText('dropped to safe or bank')).toBeVisible();
  await tap(page, 'Next');

  await field('Sales').fill('1250');
  await field('Covers').fill('64');
  await field('Closing Time').fill('23:45');
  await page.route('**/OSDCashManager/*/*/v2', loseAnswer, { times: 1 });
  await tap(page, 'Save Cash Sheet');
  await expect(popup).toContainText('Variance: -32.3');
  await popup.getByLabel('Note').fill('A float was short');
  await tap(page, 'Save Note');
  await expect(popup).toContainText('An error occurred while saving Cash Sheet!');
  await tap(page, 'Close');
  await tap(page, 'Save Cash Sheet');
  await expect(popup).toContainText('Cash Sheet Saved');
  await tap(page, 'Close');
  await page.waitForURL(/financial$/);

  const [{ body }, ...others] = sheets() as [StoredSheet, ...StoredSheet[]];
  expect(others).toEqual([]);
  const named = (list: string) =>
    (body[list] as Record<string, unknown>[]).map(({ terminal, ...item }) => ({
      ...item,
      terminal: (terminal as { description: string }).description,
    }));
  expect(named('cashCountItems')).toEqual([
    { terminal: 'Bar', notes: 410.1, coins: 12.35, total: 422.45 },
    { terminal: 'Dining Room', notes: 230, coins: 0, total: 230 },
    { terminal: 'Terrace', notes: 0, coins: 5.05, total: 5.05 },
  ]);
  expect(named('creditCardItems')).toMatchObject([
    { terminal: 'Bar', total: -20, batch: 0, type: { description: 'Mastercard' } },
    { terminal: 'Card Terminal', total: 550, batch: 17, type: { description: 'Visa' } },
  ]);
  expect(named('payoutItems')).toMatchObject([
    { terminal: 'Bar', total: 60.2, details: 'Milk', category: { name: 'Fresh Produce' } },
  ]);
  expect(named('depositInItems')).toMatchObject([{ total: 30, details: 'Wedding' }]);
  expect(body).toMatchObject({
    date,
    sales: 1250,
    covers: 64,
    tax: null,
    closingTime: '23:45',
    note: 'A float was short',
    invoiceItems: [],
    lodgementItems: [],
    lodgementsDirectToBank: true,
  });
  expect(body).not.toHaveProperty('chequeItems');

  // The wizard is over, and the day locked.
  await page.evaluate(() => (location.hash = '#/tab/cash-management/osd-cash-up/slides'));
  await expect(field('Business Date')).toHaveValue(date);
  await expect(page.getByLabel('Locked')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Cash Up' })).toBeDisabled();

  // Another day is typed in one go, and its year asked about when it is whole.
  const before = server.requests('GET cash/cashsheets').length;
  await field('Business Date').focus();
  await page.keyboard.type('12152025', { delay: 50 });
  await expect(field('Business Date')).toHaveValue('2025-12-15');
  await expect(page.getByRole('button', { name: 'Cash Up' })).toBeEnabled();
  const asked = server.requests('GET cash/cashsheets').slice(before);
  expect(asked.filter(({ query }) => query['startDate'] < '1900')).toEqual([]);
});

test('the night is closed from the cashier sessions, though the one-form close fails at first', async ({
  page,
  server,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const close = page.getByRole('button', { name: 'End of Night Cash Close' });
  const before = server.world.cashBook.sheets.length;
  await signIn('group@harbour.test');
  await page.evaluate(() => (location.hash = '#/tab/cashManagement/cashierSessionManagement'));
  await close.tap();
  await expect(popup).toContainText('Please close these first');
  await tap(page, 'OK');
  const open = page.getByText('Opened: ');
  for (let left = await open.count(); left > 0; left--) {
    await open.first().tap();
    await tap(page, 'End Session');
    await expect(popup).toContainText('empty drawer');
    await popup.getByRole('button', { name: 'End Session' }).tap();
    await expect(open).toHaveCount(left - 1);
  }

  // The list asks for the day, too, when somebody comes back to it.
  await expect(close).toBeEnabled();
  server.fail('companyDates/*', 500, '', 1);
  await close.tap();
  await expect(page.getByText('The business date could not be loaded')).toBeVisible();
  await tap(page, 'Try Again');
  await page.getByLabel('Total Cash').fill('1250,5');
  await page.getByLabel('Lodgement Bag #').fill('0042');
  server.fail('POST cash/cashsheet', 500, '', 1);
  await tap(page, 'Save');
  await expect(popup).toContainText('could not be saved');
  await tap(page, 'OK');
  // It arrives, but the answer does not.
  await page.route('**/cash/cashsheet', loseAnswer, { times: 1 });
  await tap(page, 'Save');
  await expect(popup).toContainText('could not be saved');
  await tap(page, 'OK');
  await expect(page.getByLabel('Total Cash')).toHaveValue('1250,5');
  // Nothing leads away before it is certain.
  server.delay('cash/cashsheets', 2000, 1);
  await tap(page, 'Save');
  await page.goBack();
  await expect(page.getByLabel('Total Cash')).toBeVisible();
  await expect(page.getByText('Cash Closed by')).toBeVisible();
  await expect(close).toBeHidden();
  const booked = server.world.cashBook.sheets.slice(before);
  expect(booked).toMatchObject([
    {
      businessDate: server.world.cashBook.drawerSessions[0].businessDate,
      companyId: HARBOUR.quayside,
      salesTotal: 1250.5,
      body: { cashTotal: '1250.5', lodgementBagNumber: '0042' },
    },
  ]);
  expect(booked[0].body).not.toHaveProperty('lodgementSlipNumber');

  // Nothing leads back to the form.
  await page.goBack();
  await expect(page.getByLabel('Total Cash')).toBeHidden();
  await page.evaluate(() => (location.hash = '#/tab/cashManagement/cashierSessionManagement'));
  await tap(page, 'Return to Home Screen');
  await page.waitForURL(/home$/);
});
