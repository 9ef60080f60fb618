/*
 * Removes fields from the server's answers and checks that the screens still show everything else.
 * `leaveOut` names a call and a field, with `*` as a wildcard, and `mend` takes the gaps back. The
 * first test runs through the table of screens; the others set gaps for flows that need more
 * steps, such as opening a check, editing a corporate or using the shared tablet. The expected
 * texts come from parts that the gap should not touch.
 */
import dayjs from 'dayjs';
import type { Page } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { act, choose } from './support/gestures';
import { expect, test } from './support/test';

/**
 * Worked out once at load, so the addresses in the table all speak of the same day.
 */
const yesterday = dayjs().subtract(1, 'day').format('YYYY-MM-DD');
const summary = `/tab/outlet-daily-summary?companyId=${HARBOUR.quayside}&date=${yesterday}`;
const dayParts = `/tab/live-sales/${HARBOUR.quayside}/${yesterday}`;
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Which fields of which answers are missing, and what shows all the same. */
const screens: [address: string, gaps: Record<string, string>, shows: RegExp[]][] = [
  [
    summary,
    {
      'salesReporting/cost/*': 'postingGroup',
      'salesReporting/topUpsellers': 'personUpsells',
      'salesReporting/hourlyCategorySales': 'categories',
      'dayPartSales/*': 'parts',
      'hrm/salesAndWages/*': 'hours',
    },
    [/Cost of Sale.*Beverage/, /Upsells.*Total/, /Day Parts.*Total [\d,]+\.\d\d/, /Key Timings.*:/],
  ],
  [
    summary,
    { 'salesReporting/hourlyCategorySales': 'hourlySales', 'salesReporting/*': 'description' },
    [/Hourly Categories.*Beer & Wine.*12:00.*Total/, /Key Timings.*:/],
  ],
  [summary, { 'salesReporting/hourlyCategorySales': 'hours' }, [/Hourly Categories.*Total/]],
  [dayParts, { 'dayPartSales/*': 'parts' }, [/Mains( [\d,]+\.\d\d)+/]],
  [dayParts, { 'dayPartSales/*': 'description' }, [/Mains( [\d,]+\.\d\d)+/]],
  [
    '/tab/production/printing/categories',
    { 'inventory/labels/categories/*': 'description' },
    [/Fish Section/],
  ],
  [
    '/tab/production/printing/products/',
    { 'inventory/labels/products/*': 'description' },
    [/Cured salmon/],
  ],
];

test('a record that lacks a field costs its screen nothing else', async ({
  page,
  server,
  signIn,
}) => {
  await signIn();
  for (const [address, gaps, texts] of screens) {
    // Gaps stay until they are mended. Without this, each row would also suffer those of the rows
    // before it, and a failure would point at the wrong field.
    server.mend();
    for (const [call, field] of Object.entries(gaps)) server.leaveOut(call, field);
    await page.goto(`#${address}`);
    await page.reload(); // without the answers that the app has kept
    for (const text of texts) {
      // Only visible columns count, and they are read anew at each poll because the panels may
      // fill one after another.
      const shown = () => page.locator('ion-content .column:visible').allInnerTexts();
      await expect
        .poll(async () => (await shown()).join(' ').replace(/\s+/g, ' '), { message: address })
        .toMatch(text);
    }
  }
});

test('a check with a nameless line opens', async ({ page, server, signIn }) => {
  await signIn();
  server.leaveOut('salesReporting/epos/transaction', 'description');
  await page.goto('#/tab/live-sales');
  await button(page, 'Quayside Restaurant').tap();
  await page.locator('outlet-day-overview button').filter({ hasText: 'Checks' }).tap();
  await button(page, 'Previous day').tap();
  await page.locator('outlet-checks tbody button').first().tap();
  // The second line must still show an amount such as 4.50, so a missing description may not take
  // the price or the lines after it along.
  await expect(page.locator('check-line-rows').nth(1)).toContainText(/\d\.\d\d/);
});

test('who administers a corporate can mend and use records with gaps', async ({
  page,
  server,
  signIn,
}) => {
  await signIn('group@harbour.test');
  server.leaveOut('permission/corporates/*', 'code');
  server.leaveOut('permission/corporates/*', 'name');
  server.leaveOut('permission/corporates/*', 'loader');

  await page.goto(`#/tab/corporate/edit/${HARBOUR.headOffice}`);
  // A missing code is shown as an empty field. Saving then asks for it instead of failing, which
  // lets the user mend the record.
  await expect(page.getByLabel('Code')).toHaveValue('');
  await button(page, 'Save').tap();
  await expect(page.getByText('Required')).toBeVisible();

  await page.goto(`#/tab/corporate/${HARBOUR.headOffice}/company/${HARBOUR.quayside}`);
  await choose(page, 'Settings view:', 'Outlet Information');
  await button(page, 'Save').tap();
  // More than one field may be marked as required here, and a strict locator would fail on several
  // matches.
  await expect(page.getByText('Required').first()).toBeVisible();

  await page.goto(`#/tab/corporate/edit/${HARBOUR.headOffice}`);
  await act(page, 'General Manager', 'Edit');
  for (const [kind, entry] of [
    ['Views', 'StockLedgerView'],
    ['Actions', 'Product Management'],
    ['Alerts', 'Deliveries'],
  ]) {
    await choose(page, 'Permissions', kind);
    await button(page, `Add ${kind}`).tap();
    // The alerts are listed by type, so the expected entry appears only after this extra choice.
    if (kind === 'Alerts') await choose(page, 'Alert type', 'Categories');
    await expect(page.getByText(entry, { exact: true }).first()).toBeVisible();
    // The dialog has to go before the next round can reach the choice of permissions behind it.
    await button(page, 'Close').tap();
  }
});

test('the shared tablet lists its staff, though one lacks a name', async ({
  page,
  server,
  signIn,
}) => {
  // Set before signing in, so that the tablet cannot have received a complete list beforehand.
  server.leaveOut('hrm/clocking/companyClockStatus/*', 'displayName');
  await signIn('kiosk@harbour.test', { device: 'android' });
  await page.goto('#/lockScreen');
  await expect(page.getByText('Rosa Lindgren')).toBeVisible();
});

test('the roster, what staff ask and the night show all but the gaps of older records', async ({
  page,
  server,
  signIn,
}) => {
  const outlet = HARBOUR.quayside;
  // The address carries outlet, day, time and type, so the night opens without its start form.
  const night = `${outlet}/${dayjs().format('YYYY-MM-DD')}/23:0/FULL`;
  await signIn();
  // Comes after signing in, so the gaps in staff data cannot get in the way of reaching the app.
  server.leaveOut('hrm/*', '*');
  await page.goto('#/tab/selectSchedulingOutlet/');
  await button(page, 'Quayside Restaurant').tap();
  await page.locator('summary').filter({ hasText: 'Front of House' }).tap();
  await page.locator('summary').filter({ hasText: 'Dining Room' }).tap();
  await expect(page.locator('day-shifts')).toContainText('Callum Reid');
  for (const [address, screen, text] of [
    [`unpublishedShifts/${outlet}`, 'unpublished-shifts', 'Callum Reid'],
    [`pendingRequests/${outlet}`, 'pending-requests', 'Ines Duarte'],
    [`eon/${night}`, 'end-of-night', 'Callum Reid'],
  ]) {
    // Changing the hash moves on within the running app, without a reload. `void` keeps the
    // assigned text from being sent back as a result.
    await page.evaluate((to) => void (location.hash = `#/tab/${to}`), address);
    await expect(page.locator(screen)).toContainText(text);
  }
});
