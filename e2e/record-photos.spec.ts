import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

const device = 'android';

/** Their files on the device. */
function viewedPhotos(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    const answer = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const database = await answer(indexedDB.open('quorvane'));
    const files = await answer(database.transaction('files').objectStore('files').getAllKeys());
    database.close();
    return files.map(String).filter((name) => name.startsWith('downloads/'));
  });
}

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

  // What was viewed does not stay on a device that others use too.
  expect(await viewedPhotos(page)).toHaveLength(1);
  await page.goto('about:blank');
  await openApp({ device });
  await expect.poll(() => viewedPhotos(page)).toEqual([]);
});
