import { expect, test } from './support/test';

const device = 'android';

test('a photo that could not be sent waits over a restart, and is then with its record', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const openMenu = () => page.getByRole('button', { name: 'Photos of order 77' }).tap();
  const entry = (name: string | RegExp) => page.locator('bottom-menu, ion-modal').getByText(name);
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/device-lab' });
  server.fail('POST documents/upload/*', 503);
  await openMenu();
  await entry('Take photo').tap();
  await expect(page.getByText('Error while uploading photo!')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();

  server.mend();
  await page.goto('about:blank');
  await openApp({ device, at: '/tab/device-lab' });
  await openMenu();
  await entry('Send unsent photo').tap();
  await expect(page.getByText('Photo successfully uploaded!')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();

  await openMenu();
  await expect(entry('Send unsent photo')).toBeHidden();
  await entry(/^Purchase order photo - /).tap();
  await expect(page.getByAltText('Photo', { exact: true })).toHaveJSProperty('naturalWidth', 1440);
  await page.getByRole('button', { name: 'Close' }).tap();
  await expect(page.getByText('Photo view')).toBeHidden();
});
