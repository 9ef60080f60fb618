import { choose } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

test('what is done with a safe is booked once, whatever fails and whoever steps back', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const next = () => button('Next').tap();
  const confirm = async (role: string, name: string) => {
    await choose(page, role, name);
    await page.getByLabel('PIN*').fill('1234');
    await button('Verify').tap();
  };
  const pressBack = () => page.evaluate(() => simulatedPhone.app.pressBack());
  const { safes } = server.world;
  await signIn('group@harbour.test', { device });
  await openApp({ device, at: '/tab/financial/safeManagement' });
  await choose(page, 'Safe', 'Office Safe');
  await confirm('Employee', 'Marek Nowak');

  // The connection goes while the count is checked.
  await button('Safe Count').tap();
  await page.getByLabel('£50 Loose').fill('24');
  await page.getByLabel('£2 Roll').fill('1');
  await page.getByLabel('20p Loose').fill('3');
  await page.getByLabel('Amount').fill('12,5');
  // Home takes nothing away.
  await button('Home').tap();
  await expect(popup).toContainText('will be lost');
  await button('Cancel').tap();
  server.drop('*checkVariance', 1);
  await next();
  await expect(popup).toContainText('Error submitting safe information');
  await button('OK').tap();
  await expect(page.getByText('Office Safe (£1,233.10)')).toBeVisible();
  await next();
  await expect(popup).toContainText('The expected count amount is £1250.');
  await popup.getByLabel('Note').fill('Lost a roll');
  await button('Submit').tap();
  await page.getByRole('listitem', { name: 'Bar Float' }).getByLabel('Balance').fill('140');
  await next();
  await page.getByRole('checkbox', { name: 'D86221' }).tap();
  await next();
  await confirm('Witness', 'Colin Marsh');
  await expect(page.getByText('Safe count successful!')).toBeVisible();
  await expect(page.getByText('- £16.90')).toBeVisible();
  await pressBack();

  // Nothing leads away from a payout that is under way.
  await button('Safe Payout').tap();
  await expect(page.getByText('Office Safe (£0)')).toBeVisible();
  await choose(page, 'Type', 'Petty Cash');
  await page.getByLabel('£20 Loose').fill('2');
  await next();
  await next();
  server.delay('POST safe/transaction/*', 2000, 1);
  await confirm('Witness', 'Colin Marsh');
  await expect(page.getByText('Submitting safe information')).toBeVisible();
  await pressBack();
  await page.goBack();
  await expect(page.getByText('Safe Payout successful!')).toBeVisible();
  await button('Back').tap();

  // The answer to a prepared deposit is lost.
  await button('Prepare Deposit').tap();
  await page.getByLabel('Amount*').fill('200.5');
  await page.getByLabel('Deposit #*').fill('D9');
  await page.getByLabel('Bag #*').fill('B9');
  await page.route(
    /safe\/transaction\/\d+\/\d+$/,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await next();
  await next();
  await confirm('Witness', 'Colin Marsh');
  await expect(popup).toContainText('Error submitting safe information');
  await button('OK').tap();
  await button('Prepare Deposit').tap();
  await expect(page.getByLabel('Amount*')).toHaveValue('200.5');
  await next();
  await next();
  await confirm('Witness', 'Colin Marsh');
  await expect(page.getByText('Prepare deposit successful!')).toBeVisible();
  await button('Back').tap();

  await button('Deposit to Bank').tap();
  await page.getByRole('checkbox', { name: 'D9' }).tap();
  await next();
  await next();
  await confirm('Witness', 'Colin Marsh');
  await expect(page.getByText('Bank deposit successful!')).toBeVisible();
  await button('Finish').tap();
  await expect(button('Deposit to Bank')).toBeVisible();
  await button('Back').tap();
  await expect(button('Verify')).toBeVisible();

  expect(safes.movements.map(({ type }) => type)).toEqual([
    'SAFE_COUNT',
    'SAFE_PAYOUT',
    'SAFE_LODGEMENT',
    'SAFE_LODGEMENT_REMOVAL',
  ]);
  expect(safes.safes[0].balance).toBe(992.6);
  expect(safes.floats[0].lastBalance).toBe(140);
  expect(safes.lodgements.map(({ id }) => id)).toEqual(['86221', '86222', '86223']);
});
