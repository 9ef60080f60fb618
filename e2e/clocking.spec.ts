/*
 * Follows one baker through a working day at a shared tablet: clocking in, taking a break,
 * returning, and clocking out with tips. The tablet goes back to the choice of names after each
 * step, so every visit starts with a name and a PIN. A manager has to step in at the start,
 * because the shift is hours away, and at the end to sign the tips. The test moves the shift and
 * the start of the break in the server's world instead of waiting, and reads the stored events and
 * tips there.
 */
import dayjs from 'dayjs';
import type { Page } from '@playwright/test';
import { choose, typePin } from './support/gestures';
import { expect, test } from './support/test';

test.use({ viewport: { width: 1024, height: 768 } });

const BAKER = '3305';
const MANAGER = '3301';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const popup = (page: Page) => page.getByRole('alertdialog');

async function come(page: Page): Promise<void> {
  await button(page, 'Rosa Lindgren').tap();
  await showPin(page);
  await expect(page.getByRole('heading', { name: 'Rosa Lindgren' })).toBeVisible();
}

/**
 * Serves the baker and the manager alike, as both have the same PIN here.
 */
async function showPin(page: Page): Promise<void> {
  await expect(page.getByPlaceholder('Enter PIN')).toBeVisible();
  await typePin(page, '1234');
  await button(page, 'Continue').tap();
}

test('a baker clocks through a day at the shared tablet, with a manager at both ends', async ({
  page,
  server,
  signIn,
}) => {
  const { clocking, hrm } = server.world;
  // Filters anew at each call, so it includes events that have come in since. It hands out the
  // stored objects themselves, and a change to one is a change on the server.
  const events = () => clocking.events.filter(({ personId }) => personId === BAKER);
  // Hours away at any time of the day.
  const today = dayjs().format('YYYY-MM-DD');
  const shift = hrm.shifts.find((one) => one.personId === BAKER && one.shiftDate === today)!;
  // At 11:59 the shift starts six hours later, and at 12:00 it ended three hours ago. Either way
  // the clock-in is outside the shift and needs the override.
  shift.shiftText = dayjs().hour() < 12 ? '18:00-23:00' : '4:00-9:00';
  await signIn('kiosk@harbour.test', { device: 'android' });

  await come(page);
  await expect(page.getByText('A manager can override your clock in')).toBeVisible();
  await expect(button(page, 'Clock In')).toBeDisabled();
  await button(page, 'Override').tap();
  await expect(page.getByText("Please Enter Manager's PIN")).toBeVisible();
  await showPin(page);
  await button(page, 'Clock In').tap();
  await choose(page, 'Work Section', 'Ovens');
  await button(page, 'Confirm').tap();
  await expect(popup(page)).toContainText('without a break');
  // Agreeing to work without a break is what the first event keeps as `breaksWaiverAgreed`.
  await button(page, 'Yes').tap();

  await come(page);
  await expect(page.getByText(/Clocked In @/)).toBeVisible();
  await button(page, 'Break').tap();
  await choose(page, 'Break Type', 'Meal Break');
  await button(page, 'Confirm').tap();

  await come(page);
  await button(page, 'Return').tap();
  await expect(popup(page)).toContainText('You can not clock in yet, please try again at');
  await button(page, 'OK').tap();
  // Moves the start of the break half an hour back, in milliseconds, so that the return is no
  // longer too early.
  events().at(-1)!.eventTime -= 30 * 60_000;
  await button(page, 'Return').tap();

  await come(page);
  await button(page, 'Clock Out').tap();
  await expect(page.getByText('Enter your Total Take Home Tips today below')).toBeVisible();
  await page.getByLabel('Total Take Home Tips').fill('10');
  await button(page, 'Declare Tips').tap();
  await expect(popup(page)).toContainText('You have 2 attempts remaining');
  await button(page, 'Manager Signoff').tap();
  await page.getByLabel('Manager').selectOption('Hannah Boyle');
  await showPin(page);
  await expect(popup(page)).toContainText('Please confirm the declared tips');
  await button(page, 'Save').tap();
  await expect(button(page, 'Rosa Lindgren')).toBeVisible();

  // The order matters, and so does the number: the return that was turned away must not leave an
  // event.
  expect(events()).toMatchObject([
    { eventType: 'CLOCK_IN', breaksWaiverAgreed: true },
    { eventType: 'CLOCK_OUT_BREAK', breakTypeId: '72001' },
    { eventType: 'CLOCK_IN_BREAK' },
    { eventType: 'CLOCK_OUT' },
  ]);
  expect(clocking.tipDeclarations).toMatchObject([
    { personId: BAKER, amount: 10, authorisedBy: MANAGER, previousAttempts: [10, 10] },
  ]);
});
