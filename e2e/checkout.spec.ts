/*
 * Takes the closing of a day, and the correction of a closed one, through the checkout pages while
 * payments, server and network fail in turn. After each failure the test goes on with the button
 * the page offers, and what was typed has to be still there. The first test ends in the cash book
 * of the test server, where one single checkout with the corrected sums must be found. The second
 * one leaves a correction half done and changes the outlet.
 */
import type { Route } from '@playwright/test';
import dayjs from 'dayjs';
import { HARBOUR } from '../server/sample/corporates';
import { answer, choose, popup, tapTwice } from './support/gestures';
import { expect, test } from './support/test';

test('a day is closed once and corrected, though the tills and the network fail', async ({
  page,
  server,
  signIn,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  // The server does the work before the request is aborted, so the page sees a failure for
  // something that has been stored.
  const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());
  const failed = page.getByText('There seems to be an error with your');

  // No midnight comes while the clock is moved.
  await page.clock.install({ time: dayjs().hour(12).toDate() });
  await signIn();
  await page.evaluate(() => (location.hash = '#/tab/financial'));
  await button('Team Member Checkout').tap();

  // The payments stay unprocessed for good, so the page has to stop polling by itself and go on
  // with a warning.
  server.answer('payments/poll/status/*', '{"processed":false}');
  await button('Checkout').tap();
  const unmatched = page.getByText('Unmatched EPOS Ids');
  await expect
    .poll(async () => {
      // Runs the page's timers ten seconds ahead at each try, until it has given up on the
      // payments. Real waiting would take as long as the polling does.
      await page.clock.runFor(10_000);
      return unmatched.isVisible();
    })
    .toBe(true);
  const warning = page.getByText('Unable to poll payments at this time');
  await expect(warning).toBeVisible();
  await choose(page, 'Employee of', 'Callum Reid');
  await expect(page.getByText('(Not Linked)')).toBeVisible();
  await page.route(/\/unmatched/, loseAnswer, { times: 1 });
  await button('Save Changes').tap();

  await expect(page.getByText('Callum Reid').first()).toBeVisible();
  await page.getByText('Check out and close (lock) day').tap();
  // Under "Next" lies "Submit".
  await tapTwice(page, button('Next'));
  await page.getByLabel('Cash Paid To Safe').fill('120.10');
  await page.getByLabel('Cash Deposit To Bank').fill('50');
  await page.getByLabel('Deposit Number').fill('L7');
  await expect(warning).toBeVisible();
  await button('Home').tap();
  const question = page.getByRole('alertdialog').filter({ hasText: 'will be lost' });
  await question.getByRole('button', { name: 'Cancel' }).tap();
  // The first of three attempts is refused with a 500. The second is stored but loses its answer,
  // and the third has to find its way to the end.
  server.fail('POST cash/cashout/*', 500, '', 1);
  await button('Submit').tap();
  await expect(failed).toBeVisible();
  // The service is asked at the same address whether somebody else was first.
  await page.route(/cashout\/\d+\?/, (route) =>
    route.request().method() === 'POST' ? loseAnswer(route) : route.fallback(),
  );
  // Long enough to be seen.
  server.delay('POST cash/cashout/*', 1000, 1);
  await button('Re-submit').tap();
  await expect(page.getByText('Saving Cashout')).toBeVisible();
  await expect(page.getByText('Saving Cashout')).toBeHidden();
  // The route above has no limit, so another POST to that address would lose its answer too.
  // Finish has to be reached without one.
  await button('Re-submit').tap();
  await button('Finish').tap();

  await button('Team Member Checkout').tap();
  await button('View').tap();
  await button('Edit').tap();
  await page.getByLabel('Cash Paid To Safe').fill('100.10');
  await page.getByLabel('Reason for edit').fill('Counted again');
  // The first correction is answered with `null` after a second, which leaves time to go back
  // while it is being saved. The page has to treat that answer as a failure.
  server.answer('PUT cash/cashout/edit/*', 'null', 1);
  server.delay('PUT cash/cashout/edit/*', 1000, 1);
  await button('Save Changes').tap();
  await page.goBack();
  await expect(failed).toBeVisible();
  await button('Retry').tap();
  await expect(button('Save Changes')).toBeInViewport();
  // Retry leads back to the form with the corrected amount, not with the 120.10 of the first
  // checkout.
  await expect(page.getByLabel('Cash Paid To Safe')).toHaveValue('100.10');
  server.fail('PUT cash/cashout/edit/*', 500, '', 1);
  await button('Save Changes').tap();
  await expect(failed).toBeVisible();
  await button('Retry').tap();
  await button('Save Changes').tap();
  await expect(page.getByText('Cash counts successfully submitted.')).toBeVisible();

  const { cashouts } = server.world.cashBook;
  // The deposit number typed above picks out the checkout of this test. Sending it again after a
  // lost answer must not leave a second one.
  const made = cashouts.filter(({ bankLodgementNumber }) => bankLodgementNumber === 'L7');
  expect(made).toMatchObject([
    {
      companyId: HARBOUR.quayside,
      closeDay: true,
      editReason: 'Counted again',
      bankDepositSafeTransaction: { notesBanking: 50 },
    },
  ]);
  const { balance, previousCounted } = made[0].eodSafeTransaction!;
  // The corrected 100.10 for the safe and the 50 for the bank make 150.10; without the correction
  // it would be 170.10. The difference of two decimal numbers may be off by a tiny fraction, hence
  // the tolerance.
  expect(balance! - previousCounted!).toBeCloseTo(150.1, 2);
});

test('a correction is given up for another outlet with one question', async ({
  page,
  server,
  signIn,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const { cashouts } = server.world.cashBook;
  // Not every checkout can be corrected, so the day is taken from one of this outlet that is still
  // editable.
  const { businessDate } = cashouts.find(
    ({ companyId, editable }) => companyId === HARBOUR.quayside && editable,
  )!;
  await signIn();
  await page.evaluate(() => (location.hash = '#/tab/financial'));
  await button('Team Member Checkout').tap();
  await page.getByLabel('Business Date').fill(businessDate);
  await button('View').tap();
  await button('Edit').tap();
  await page.getByLabel('Cash Paid To Safe').fill('5');
  await button('Menu').tap();
  await choose(page, 'Outlet', 'Lighthouse Café');
  await answer(page, 'will be lost', 'Discard');
  await expect(button('Checkout')).toBeVisible();
  // The new outlet's page is awaited first. A second question would be open by now, whereas an
  // earlier look could miss it.
  await expect(popup(page)).toBeHidden();
});
