import type { Page } from '@playwright/test';
import { mayDo } from '../server/routes/permissions';
import { HARBOUR } from '../server/sample/corporates';
import { act, answer, choose, row } from './support/gestures';
import { expect, test } from './support/test';

test('a role is denied three actions, each once though requests fail, and gets permissions of other kinds', async ({
  page,
  server,
  signIn,
}) => {
  const manager = server.world.people.find(({ account }) => account?.email.startsWith('manager'))!;
  const [role] = manager.roles;
  await signIn('group@harbour.test');
  await page.goto(`#/tab/corporate/edit/${HARBOUR.headOffice}`);
  await act(page, 'General Manager', 'Edit');

  await choose(page, 'Permissions', 'Actions');
  await page.getByRole('button', { name: 'Add Actions' }).tap();
  for (const action of ['Location Management', 'Product Management', 'INVOICE_GRN']) {
    await deny(page, action);
  }
  await page.getByRole('button', { name: 'Close' }).tap();
  await failSomePosts(page);
  await page.getByRole('button', { name: 'Save' }).tap();
  await answer(page, 'Product Management - Not allowed', 'OK');
  // The lost answer was found out at once: only what the service refused still waits.
  await expect(page.getByText('Not saved yet')).toHaveCount(1);
  await expect(row(page, 'Not Allowed - ')).toHaveCount(2);
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(row(page, 'Not Allowed - ')).toHaveCount(3);
  await expect(page.getByText('Not saved yet')).toHaveCount(0);
  expect(role.actions.map(({ allowed }) => allowed)).toEqual([false, false, false]);
  expect(mayDo(manager, 'Location Management')).toBe(false);

  await choose(page, 'Permissions', 'Views');
  await page.getByRole('button', { name: 'Add Views' }).tap();
  await page.getByText('StockLedgerView').tap();
  await page.getByRole('button', { name: 'Close' }).tap();
  await save(page, 'StockLedgerView');

  await choose(page, 'Permissions', 'UI Permissions');
  await page.getByRole('button', { name: 'Add UI Permissions' }).tap();
  await choose(page, 'Ui object type', 'Display Element');
  await choose(page, 'Object view', 'Employee');
  await choose(page, 'View page', 'Contract');
  await deny(page, 'payRate');
  await page.getByRole('button', { name: 'Close' }).tap();
  await save(page, 'Display Element - payRate - Not Allowed');

  await choose(page, 'Permissions', 'Alerts');
  await page.getByRole('button', { name: 'Add Alerts' }).tap();
  await choose(page, 'Alert type', 'Alerts');
  for (const name of ['Stock', 'Deliveries', 'Delivery refused']) {
    await page.locator('choose-alert').getByText(name, { exact: true }).tap();
  }
  await page.getByRole('checkbox', { name: 'Create task' }).tap();
  await answer(page, 'Select alert options', 'Save');
  await expect(page.getByRole('status')).toHaveText('Not saved yet: 1');
  await page.getByRole('button', { name: 'Close' }).tap();
  await save(page, 'Delivery refused');
  expect(role.alerts).toMatchObject([{ createTask: true, sendEmail: false }]);

  // Who changed the role has it too.
  const right = page.waitForResponse(/isAllowed\?action=Location/);
  await page.goto('#/tab/setup');
  await (await right).finished();
  await expect(page.getByText('Label Printers')).toBeVisible();
  await expect(page.getByText('Inventory Locations')).toBeHidden();
});

async function deny(page: Page, name: string): Promise<void> {
  await row(page, name).getByRole('button', { name: 'Actions' }).tap();
  await row(page, name).getByRole('button', { name: 'Not allowed' }).tap();
}

/** What was staged is the role's own afterwards. */
async function save(page: Page, title: string): Promise<void> {
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(row(page, title)).toHaveCount(1);
  await expect(page.getByText('Not saved yet')).toHaveCount(0);
}

/** The service stores the first and loses its answer, and refuses the second. */
async function failSomePosts(page: Page): Promise<void> {
  let posts = 0;
  await page.route('**/roles/*/actions', async (route) => {
    if (route.request().method() !== 'POST') return route.continue();
    posts += 1;
    if (posts === 1) {
      await route.fetch();
      await route.abort();
    } else if (posts === 2) await route.fulfill({ status: 500 });
    else await route.continue();
  });
}
