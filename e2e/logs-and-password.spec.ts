import { written } from './support/device-files';
import { answer, choose, row, tapTwice } from './support/gestures';
import { expect, findAccount, test } from './support/test';

const device = 'android';

test("the day's log is read, sent to support and deleted", async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  await signIn('group@harbour.test', { device });
  // The first entries come after home has opened.
  await expect.poll(() => written(page)).toContain('PrinterService');
  await openApp({ device, at: '/tab/logs' });
  const today = (await page.locator('log-days ion-label').first().textContent())!;
  const take = async (action: string) => {
    await row(page, today).getByRole('button', { name: 'Actions' }).tap();
    await row(page, today).getByText(action, { exact: true }).tap();
  };
  await take('Open');
  const log = page.getByRole('textbox', { name: 'Log' });
  await expect(log).toHaveValue(/\[Debug\] \[PrinterService\] - /);
  await choose(page, 'Log Level:', 'Error');
  await expect(log).toHaveValue('');

  const sent = () => server.world.documents.filter(({ typeId }) => typeId === '923');
  const upload = page.getByRole('button', { name: 'Upload' });
  server.fail('POST documents/*', 503, 'Down', 1);
  await upload.tap();
  await answer(page, 'Local log file is not uploaded!', 'Ok');
  await upload.tap();
  await answer(page, 'Successfully uploaded log file!', 'Ok');
  const [file, ...others] = sent();
  expect(others).toEqual([]);
  expect(file.documentName).toMatch(/^temp-\d+\.txt$/);
  // The whole day, whatever the screen shows of it.
  expect(JSON.parse(await file.content.text())).toContainEqual(
    expect.objectContaining({ page: 'PrinterService', levelId: 2 }),
  );

  await page.getByRole('button', { name: 'Back' }).tap();
  await take('Delete');
  await answer(
    page,
    `Are you sure you want to delete log: ${today.replace('Log ', '')}?`,
    'Delete',
  );
  await expect(row(page, today)).toBeHidden();
});

test('a new password is taken once, and sign-in fills in the old one no more', async ({
  page,
  server,
  openApp,
}) => {
  await page.clock.install();
  await openApp({ device });
  await findAccount(page, 'outlet@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('checkbox', { name: 'Remember Me' }).tap();
  await page.getByRole('button', { name: 'Log In' }).tap();
  await page.waitForURL(/home$/);
  await openApp({ device, at: '/tab/changePassword' });
  const field = (label: string) => page.getByRole('textbox', { name: label, exact: true });
  const submit = page.getByRole('button', { name: 'Submit' });
  const fill = async (old: string, fresh: string, again = fresh) => {
    await field('Old Password *').fill(old);
    await field('New Password *').fill(fresh);
    await field('Confirm New Password *').fill(again);
  };
  await fill('harbour', 'low tide', 'low Tide');
  await submit.tap();
  await answer(page, 'The new password does not match the new password confirmation!', 'OK');
  await fill('harbor', 'low tide');
  await submit.tap();
  await answer(page, 'Your old password is incorrect, please try again', 'OK');
  await expect(field('Old Password *')).toHaveValue('');

  await fill('harbour', 'low tide');
  await tapTwice(page, submit);
  await answer(page, 'Your password has been changed.', 'OK');
  await expect(page).toHaveURL(/menu$/);
  expect(server.requests('PUT security/updatePassword')).toHaveLength(2);

  await page.goto('about:blank');
  await openApp({ device });
  await expect(page.getByLabel('Email')).toHaveValue('outlet@harbour.test');
  await expect(page.getByLabel('Password')).toBeEnabled();
  await expect(page.getByLabel('Password')).toHaveValue('');
  await page.getByLabel('Password').fill('low tide');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await page.waitForURL(/home$/);
});
