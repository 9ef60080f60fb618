/*
 * Looks up finished days in the daily summary and checks the figures, the requests behind them and
 * who may see them. Most steps pick a day or an outlet, wait until the address and the panels have
 * followed, and then read the tables. The first test counts the requests that have a report made,
 * the second compares sums between panels, and the third changes the person at a shared tablet.
 * Reading a table does not wait for it, so the tests first make sure that the figures are there.
 */
import dayjs from 'dayjs';
import type { Page } from '@playwright/test';
import { choose, typePin } from './support/gestures';
import { expect, test } from './support/test';

/**
 * Days are counted back from today, so 1 is yesterday.
 */
const day = (daysAgo: number) => dayjs().subtract(daysAgo, 'day').format('YYYY-MM-DD');
/**
 * Finds a panel by its heading. Part of a title is enough for a match, which is why some callers
 * take the first one.
 */
const panel = (page: Page, title: string) =>
  page.locator('report-panel').filter({ has: page.getByRole('heading', { name: title }) });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function chooseDay(page: Page, date: string): Promise<void> {
  await page.getByLabel('Select Date').fill(date);
  // On Android the chosen date may count only once the field is left, so the focus is taken away
  // before the address is checked.
  await page.getByLabel('Select Date').blur();
  await expect(page).toHaveURL(new RegExp(`date=${date}`));
  await expect(page.getByLabel('Select Date')).toHaveValue(date);
}

test('a manager looks up how finished days went', async ({ page, server, signIn }) => {
  const popup = page.getByRole('alertdialog');
  const summary = panel(page, 'Daily P&L');
  const payments = panel(page, 'Payments').first();
  const generated = page.getByText('Generated @');
  const regenerations = () => server.requests('GET ods/regenerate').length;
  // Android's date field speaks at other moments than that of a browser.
  await signIn(undefined, { device: 'android' });
  await button(page, 'Daily Summary').tap();
  await expect(page).toHaveURL(new RegExp(`companyId=10100000001&date=${day(1)}$`));
  await expect(summary).toContainText('Net Sales');

  await test.step('one that has to be made first, with a panel that fails', async () => {
    // Fails until `mend` is called, so the panel shows its error while the others are filled.
    server.fail('payments/summary/*');
    await chooseDay(page, day(2));
    await expect(generated).toContainText(/\d:\d\d/);
    await expect(summary).toContainText(/Net Sales\s*[\d,]+\.\d\d/);
    await expect(payments).toContainText('The payments could not be loaded');
    // A day without a report has it made once, not once for each panel.
    expect(regenerations()).toBe(1);
    server.mend();
    await payments.getByRole('button', { name: 'Try Again' }).tap();
    await expect(payments).toContainText('Cards');
  });

  await test.step('another outlet, and its report anew', async () => {
    await choose(page, 'Outlet Selector', 'Lighthouse Café');
    // The change of outlet keeps the chosen day.
    await expect(page).toHaveURL(new RegExp(`companyId=10100000002&date=${day(2)}$`));
    await expect(summary).toContainText(/Net Sales\s*[\d,]+\.\d\d/);
    // Taken before the tap, so a higher number shows that the panels read their figures again
    // after the report was made anew.
    const before = server.requests('GET payments/summary/10100000002*').length;
    await button(page, 'Regenerate Report').tap();
    await expect
      .poll(() => server.requests('GET payments/summary/10100000002*').length)
      .toBeGreaterThan(before);
    // One from the first outlet; the change to this one and the button add the other two.
    expect(regenerations()).toBe(3);
  });

  await test.step('a day that is closed', async () => {
    await chooseDay(page, day(3));
    await expect(summary).toContainText(/Net Sales\s*[\d,]+\.\d\d/);
    await button(page, 'Regenerate Report').tap();
    await expect(popup).toContainText('closed by the accounts department');
    await popup.getByRole('button', { name: 'OK' }).tap();
    // After the refusal the figures of the closed day still have to be there.
    await expect(summary).toContainText(/Net Sales\s*[\d,]+\.\d\d/);
  });
});

test('yesterday’s sales are the same in every panel, to the penny', async ({ page, signIn }) => {
  // Columns count from 1, and an empty `row` matches all rows of the table.
  const amounts = async (title: string, row: string, column: number) => {
    const rows = panel(page, title).first().locator('tbody tr').filter({ hasText: row });
    const texts = await rows.locator(`td:nth-child(${column})`).allInnerTexts();
    // Takes out the thousands comma, as `Number` cannot read it: 1,234.50 becomes 1234.5.
    return texts.map((text) => Number(text.replace(',', '')));
  };
  // Rounds to pennies, since sums of decimals drift: 0.1 + 0.2 gives 0.30000000000000004 and comes
  // out as 0.3.
  const total = (parts: number[]) => Math.round(parts.reduce((a, b) => a + b, 0) * 100) / 100;
  await signIn();
  await button(page, 'Menu').tap();
  await page.locator('ion-menu').getByText('Finance').tap();
  await page.locator('ion-menu').getByText('Daily Summary').tap();
  await expect(panel(page, 'Sales by Till')).toContainText('Not Setup');
  // `allInnerTexts` takes what is there at that moment, so no panel may still be loading when the
  // amounts are read.
  await expect(page.getByRole('img', { name: 'Loading' })).toHaveCount(0);

  const [net] = await amounts('Daily P&L', 'Net Sales', 2);
  // Rules out that the panels agree merely because they are all empty or zero.
  expect(net).toBeGreaterThan(300);
  expect(total(await amounts('Sales by Till', '', 4))).toBe(net);
  // The comparison with a list also demands that exactly one row matches.
  expect(await amounts('Hourly Sales & Wages', 'ALL', 5)).toEqual([net]);
  const [gross] = await amounts('Daily P&L', 'Gross Sales', 2);
  expect(total(await amounts('Sales by Group', '', 3))).toBe(gross);
  expect(await amounts('Day Parts', 'Total', 2)).toEqual([gross]);

  await chooseDay(page, day(5));
  await expect(panel(page, 'Daily P&L')).toContainText(/Net Sales\s*[\d,]+\.\d\d/);
});

test.describe('at a shared tablet', () => {
  test.use({ viewport: { width: 1024, height: 768 } });

  test('the next person finds nothing of the former one’s figures', async ({
    page,
    server,
    signIn,
  }) => {
    const enterAddress = () =>
      page.evaluate((date) => {
        // Changes the address in place, without a reload, so whatever the app keeps in memory
        // survives from one person to the next.
        location.hash = `/tab/outlet-daily-summary?date=${date}`;
      }, day(4));
    const come = async (name: string) => {
      await button(page, name).tap();
      await expect(page.getByPlaceholder('Enter PIN')).toBeVisible();
      await typePin(page, '1234');
      await button(page, 'Continue').tap();
      await button(page, 'Dashboard').tap();
      await expect(button(page, 'Lock Screen')).toBeVisible();
    };
    await signIn('kiosk@harbour.test', { device: 'android' });
    await come('Hannah Boyle');
    await enterAddress();
    await expect(page.getByRole('row', { name: 'Net Sales' })).toContainText(/\d\.\d\d/);
    await button(page, 'Home').tap();
    await button(page, 'Lock Screen').tap();

    await come('Sofia Marin');
    await enterAddress();
    // Sofia is refused the summary, so any figure on her page could only be left over from Hannah.
    await expect(panel(page, 'Daily P&L')).toContainText('The summary could not be loaded');
    await expect(page.getByRole('img', { name: 'Loading' })).toHaveCount(0);
    // Looks for digits in the figure cells of all panels, not just in the one that failed.
    await expect(page.locator('report-panel td.figure').filter({ hasText: /\d/ })).toHaveCount(0);
    const reads = server.requests('GET ods/getByCompanyForRange');
    const people = reads.map(({ headers }) => headers['velmic-login-token']);
    // Both visits read the summary from the server, each under the person's own token. A figure
    // kept from the first visit would save the second request and show up here.
    expect(people).toEqual(['Hannah Boyle', 'Sofia Marin']);
  });
});
