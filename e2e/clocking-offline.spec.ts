/*
 * Lets three people clock in at a tablet without a network and follows their events to the server
 * once it is back. The app is first opened online, since staff, sections and settings have to be
 * on the device before the connection goes. It is then started anew offline, and each clock-in is
 * stored there until it can be sent. The server refuses the first event it gets, which must
 * neither stop the others nor be forgotten.
 */
import type { Page } from '@playwright/test';
import { written } from './support/device-files';
import { choose, typePin } from './support/gestures';
import { expect, test } from './support/test';

/**
 * Named in the order in which they clock in, which is also the order of sending.
 */
const [yusuf, rosa, kwame] = ['3302', '3305', '3306'];
const tile = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function showPin(page: Page, pin: string): Promise<void> {
  await typePin(page, pin);
  await page.getByRole('button', { name: 'Continue' }).tap();
}

/**
 * `waiting` is the number of records on the device before this clock-in, so the three calls expect
 * 0, 1 and 2.
 */
async function clockIn(page: Page, waiting: number): Promise<void> {
  await expect(
    page.getByText(`You are offline. ${waiting} records stored on device.`),
  ).toBeVisible();
  await page.getByRole('button', { name: 'Clock In', exact: true }).tap();
  await choose(page, 'Work Section', 'Ovens');
  await page.getByRole('button', { name: 'Confirm', exact: true }).tap();
  await page.getByRole('button', { name: 'No', exact: true }).tap();
}

test('the staff clock in without a network, and each event arrives once', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  /** Whose new events the service has, in the order in which they came. */
  const arrived = () =>
    server.world.clocking.events
      .map(({ personId }) => personId)
      .filter((personId) => [yusuf, rosa, kwame].includes(personId));

  await signIn('kiosk@harbour.test', { device: 'android' });
  await expect(tile(page, 'Yusuf Demir')).toBeVisible();
  // A section, the settings and the staff: what the tablet needs when the network fails.
  for (const text of ['Ovens', 'without one today', 'Kwame Mensah']) {
    // The device writes in its own time. Going offline before all three texts are stored would
    // leave the next start without its data.
    await expect.poll(() => written(page)).toContain(text);
  }

  await page.evaluate(() => simulatedPhone.network.goOffline());
  await openApp({ device: 'android' });
  // The start shows sign-in; the next look at the tablet opens home.
  await expect(async () => {
    await page.evaluate(() => simulatedPhone.app.resume());
    await expect(tile(page, 'Yusuf Demir')).toBeVisible({ timeout: 1000 });
  }).toPass();

  await tile(page, 'Yusuf Demir').tap();
  // A wrong PIN has to be noticed offline as well, so the tablet must be able to check it by
  // itself.
  await showPin(page, '9999');
  await page.getByRole('button', { name: 'Ok', exact: true }).tap();
  await showPin(page, '1234');
  await clockIn(page, 0);
  await tile(page, 'Rosa Lindgren').tap();
  await showPin(page, '1234');
  await clockIn(page, 1);
  await tile(page, 'Kwame Mensah').tap();
  await showPin(page, '1234');
  await clockIn(page, 2);

  // Somebody is in the middle of entering a PIN when the network returns, so sending has to work
  // from that page too.
  await tile(page, 'Maya Fofana').tap();
  await expect(page.getByLabel('PIN', { exact: true })).toBeVisible();
  server.fail('POST hrm/clocking/clockEvent*', 400, 'Not now', 1);
  await page.evaluate(() => simulatedPhone.network.goOnline());
  // The refusal hits Yusuf, whose record is the oldest. The other two arrive regardless.
  await expect.poll(arrived).toEqual([rosa, kwame]);

  // Whoever was refused is sent the next time, once the first has ended.
  await expect(async () => {
    // Losing and regaining the network is what starts another round of sending.
    await page.evaluate(() => {
      simulatedPhone.network.goOffline();
      simulatedPhone.network.goOnline();
    });
    await expect.poll(arrived, { timeout: 2000 }).toEqual([rosa, kwame, yusuf]);
  }).toPass();
  await expect(page.getByText('Sending offline clock in records to server')).toBeHidden();
  // Checked again after the sending has ended, when a record sent twice would have come in.
  expect(arrived()).toHaveLength(3);
});
