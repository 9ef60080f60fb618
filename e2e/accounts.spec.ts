import { answer, popup } from './support/gestures';
import { expect, test } from './support/test';

test('the accounts lead to what is overdue and to the bank, and never show another outlet’s figures', async ({
  page,
  server,
  signIn,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const menu = page.locator('ion-menu');
  const dashboard = page.locator('account-dash');
  const row = (text: string) => dashboard.locator('ion-item').filter({ hasText: text });

  await signIn();
  await button('Menu').tap();
  await menu.getByText('Finance', { exact: true }).tap();
  await menu.getByText('Accounts', { exact: true }).tap();
  await page.locator('account-outlets').getByText('Quayside Restaurant').tap();

  const overdue = row('Overdue').last();
  const [number, total] = [overdue.locator('small'), overdue.locator('.figure')];
  await expect(total).toContainText('£');
  const invoices = Number(await number.textContent());
  await overdue.tap();
  const entries = page.locator('invoice-list ion-item');
  await expect(entries).toHaveCount(invoices);
  await entries.first().tap();
  await expect(page.locator('invoice-detail')).toContainText('Total');
  await button('Back').tap();
  await button('Back').tap();

  const account = row('Business Current Account');
  const balance = (await account.locator('.figure').textContent())!.trim();
  await account.tap();
  await expect(page.locator('bank-statement')).toContainText(balance);
  await button('Back').tap();
  await expect(account).toBeVisible();
  await button('Back').tap();

  server.fail('GET FinancialServiceManager/*');
  await page.locator('account-outlets').getByText('Lighthouse Café').tap();
  await answer(page, 'GET failed!', 'OK');
  await expect(popup(page)).toHaveCount(0);
  await expect(dashboard.getByText('could not be loaded')).toHaveCount(2);
  await expect(dashboard).not.toContainText('£');

  server.mend();
  for (const left of [1, 0]) {
    await button('Try Again').first().tap();
    await expect(button('Try Again')).toHaveCount(left);
  }
  await expect(row('Recurring')).toContainText('£');
  await expect(dashboard).toContainText('No bank accounts');
});
