/*
 * Takes two finance flows through the app: matching a bank payment to invoices, and saving an
 * expense before opening invoice forms. Trouble is made in two ways: `server.fail` answers with an
 * error, while a page route lets the request through and drops its answer. What the page tells the
 * user is then held against the requests and records of the server.
 */
import { choose } from './support/gestures';
import { expect, test } from './support/test';

test('a payment is matched once, though the first post fails and the answer to the second is lost', async ({
  page,
  server,
  signIn,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const remaining = (amount: string) => page.getByText(`Remaining to match: ${amount}`);
  const posts = 'POST FinancialServiceManager/banking/account/matchpayment';

  await signIn();
  await page.goto('/#/tab/account-details/89001');
  await page.getByText('Corner Stationers, split order').tap();
  await button('Find').tap();
  await expect(remaining('0.30')).toBeVisible();
  // The invoices bring 0.30 down to 0.20 and then to 0.00. In binary fractions 0.3 - 0.1 - 0.2 is
  // not exactly 0, yet Done has to become usable here.
  const invoices = page.getByRole('checkbox', { name: 'Corner Stationers' });
  await invoices.first().tap();
  await expect(remaining('0.20')).toBeVisible();
  await expect(button('Done')).toBeDisabled();
  await invoices.last().tap();
  await expect(remaining('0.00')).toBeVisible();

  server.fail(posts, 500, 'Down', 1);
  await button('Done').tap();
  await expect(page.getByText('POST(add) failed!')).toBeVisible();
  await button('OK').tap();
  // The chosen invoices must outlast the error, since Done is tapped again without choosing them
  // anew.
  await expect(remaining('0.00')).toBeVisible();

  // `fetch` carries the post to the server, and `abort` then makes it look like a network failure
  // to the page. The payment is matched while the app cannot know it.
  await page.route('**/matchpayment', (route) => route.fetch().then(() => route.abort()), {
    times: 1,
  });
  await button('Done').tap();
  await expect(page.getByText('The payment may have been matched.')).toBeVisible();
  await button('OK').tap();
  await button('Done').tap();
  await expect(page.getByText('The payment was matched already.')).toBeVisible();
  await button('OK').tap();
  await expect(page).toHaveURL(/account-details\/89001$/);
  const row = page.locator('ion-item').filter({ hasText: 'split order' });
  await expect(row.getByLabel('Matched')).toBeVisible();
  // Done was tapped three times but only two posts may arrive, so a tap after a lost answer must
  // not simply post again.
  expect(server.requests(posts)).toHaveLength(2);

  // One step back, the payment is matched as well.
  await button('Back').tap();
  await expect(page.getByText('2100 - Suppliers')).toBeVisible();
});

test('an expense is saved once, and a new invoice is for the partner chosen last', async ({
  page,
  server,
  signIn,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const { expenses } = server.world.banking;

  await signIn();
  await page.goto('/#/tab/createExpense');
  await expect(button('Save')).toBeDisabled();
  await page.getByLabel('Details').fill('Window cleaner');
  await choose(page, 'Account', 'Cleaning');
  await button('Save').tap();
  await expect(page.getByText('The expense is saved.')).toBeVisible();
  await button('OK').tap();
  // The emptied form and the disabled Save keep a further tap from storing the same expense twice.
  // The array match below also checks the length, so exactly one may exist.
  await expect(page.getByLabel('Details')).toHaveValue('');
  await expect(button('Save')).toBeDisabled();
  expect(expenses).toMatchObject([{ details: 'Window cleaner', accountId: '89501' }]);

  await page.goto('/#/tab/invoices/ACCOUNTS_RECEIVABLE/DUE/');
  const chooseCustomer = async (name: string) => {
    await page.locator('ion-modal').getByText(name).tap();
    await expect(page.locator('add-invoice')).toContainText(name);
  };
  await button('New invoice').tap();
  await chooseCustomer('Town Hall Catering');
  // The first form is left by address, without being closed. The second must show the customer
  // chosen now and ask for its own type: PURCHASE from the list, SALE from the transaction.
  await page.goto('/#/tab/transaction-detail/89103');
  await button('Add').tap();
  await chooseCustomer('Harbour Festival Committee');
  const asked = server.requests('GET TransactionServiceManager/transaction/invoice/new');
  expect(asked.map(({ query }) => query['type'])).toEqual(['PURCHASE', 'SALE']);
});
