import { expect, test } from './support/test';

const device = 'android';
const SEND = 'POST haccp/v2/check/body';

test('a lent waiter and a customer are checked offline, and reach the service once', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const upload = page.getByRole('button', { name: 'Upload' });
  const rows = page.locator('check-row');
  const newCheck = page.getByRole('button', { name: 'New Check' }).first();
  const temperature = page.getByRole('textbox', { name: 'Temperature*' });
  const notes = page.getByRole('textbox', { name: 'Symptoms/Notes' });
  const done = page.getByRole('button', { name: 'Done' });
  const at = '/tab/haccp-body-check-list';

  await signIn('manager@harbour.test', { device });
  const actions = page.waitForResponse(/haccp\/v1\/actions/);
  await openApp({ device, at });
  await expect(page.getByText('No Body Temp Checks on this device')).toBeVisible();
  await (await actions).finished();
  await page.evaluate(() => simulatedPhone.network.goOffline());

  await newCheck.tap();
  await notes.fill('Headache');
  await page.getByRole('textbox', { name: 'Employee*' }).tap();
  await expect(page.getByRole('searchbox')).toBeVisible();
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(page.getByRole('searchbox')).toBeHidden();
  await expect(notes).toHaveValue('Headache');
  await page.getByRole('textbox', { name: 'Employee*' }).tap();
  await page.getByRole('searchbox').fill('dylan p');
  await page.getByRole('button', { name: 'Dylan Price' }).tap();
  await temperature.tap(); // once the list of employees has gone
  await temperature.fill('38,2');
  await done.tap();
  await expect(popup).toContainText(
    'Submitted temperature (38.2 °C) must be below required (38 °C).',
  );
  await popup.getByRole('button', { name: 'OK' }).tap();
  await expect(rows).toContainText(['Dylan Price']);

  await newCheck.tap();
  await page.getByText('Customer', { exact: true }).tap();
  await temperature.fill('36.6');
  await done.tap();
  await expect(rows).toContainText(['Customer', 'Dylan Price']);

  await page.goto('about:blank');
  await openApp({ device, at });
  await expect(rows).toHaveCount(2);
  await page.evaluate(() => simulatedPhone.network.goOnline());
  server.fail(SEND, 503, 'Down', 1);
  await upload.tap();
  await expect.poll(() => server.world.haccp.bodyChecks.length).toBe(1);
  await expect(page.locator('ion-loading')).toBeHidden();
  await upload.tap();
  await expect(upload).toBeHidden();
  expect(server.requests(SEND)).toHaveLength(3);
  const checks = server.world.haccp.bodyChecks.map((check) => [
    check.employeeId,
    check.temperature,
  ]);
  expect(checks.sort()).toEqual([
    [null, 36.6],
    ['3205', 38.2],
  ]);

  const row = page.locator('ion-item-sliding', { hasText: 'Dylan Price' });
  await row.evaluate((sliding: HTMLIonItemSlidingElement) => sliding.open('end'));
  await row.getByRole('button', { name: 'Check History' }).tap();
  await expect(page.locator('check-history check-row')).toContainText(['Note: Headache']);
});

test('a waiter whose menu has no body checks takes one for a task, and it goes out without the list', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const wizard = { id: '4', appLink: ' tab.haccpBodyCheckList ' };
  const { tasks, subTasks } = server.world.tasks;
  Object.assign(
    subTasks.find(({ taskId }) => taskId === tasks[0].id)!,
    { wizard },
  );
  const launch = page.getByRole('button', { name: 'Launch' }).first();
  const temperature = page.getByRole('textbox', { name: 'Temperature*' });
  const take = async (degrees: string) => {
    await launch.tap();
    await page.getByText('Customer', { exact: true }).tap();
    await temperature.fill(degrees);
    await page.getByRole('button', { name: 'Done' }).tap();
    await expect(page).toHaveURL(/checklist-tasks/);
  };

  await signIn('waiter@harbour.test', { device });
  await openApp({ device, at: '/tab/checklist/' });
  await page.getByText(tasks[0].name!).tap();
  await take('36.6');
  expect(server.world.haccp.bodyChecks).toHaveLength(1);
  await page.evaluate(() => simulatedPhone.network.goOffline());
  await take('36.9');
  expect(server.world.haccp.bodyChecks).toHaveLength(1);
  await page.evaluate(() => simulatedPhone.network.goOnline());
  await page.getByRole('button', { name: 'Home' }).tap();
  await expect
    .poll(() => server.world.haccp.bodyChecks.map((it) => it.temperature))
    .toEqual([36.6, 36.9]);
});
