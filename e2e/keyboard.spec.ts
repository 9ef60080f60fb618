import type { Locator } from '@playwright/test';
import { popup, row } from './support/gestures';
import { expect, test } from './support/test';

test('a manager gives a shift to one colleague of many by keyboard alone', async ({
  page,
  server,
  signIn,
}) => {
  const { people, hrm } = server.world;
  const priya = people.find(({ employee }) => employee.displayName === 'Priya Nair')!;
  for (let number = 1; number <= 50; number++) {
    const id = String(60_000 + number);
    people.push({
      ...priya,
      id,
      employee: { ...priya.employee, id, displayName: `Waiter ${number}.` },
    });
  }
  const tabTo = async (wanted: Locator) => {
    const isThere = () => wanted.evaluateAll((all) => all.some((one) => one.matches(':focus')));
    await wanted.waitFor();
    await expect(async () => {
      if (!(await isThere())) await page.keyboard.press('Tab');
      expect(await isThere()).toBe(true);
    }).toPass({ intervals: [0], timeout: 20_000 });
  };
  // What has just opened or closed takes no Enter yet.
  const isReady = () => expect(page.locator('.over-popups')).toHaveCount(0);
  const press = async (wanted: Locator) => {
    await tabTo(wanted);
    await isReady();
    await page.keyboard.press('Enter');
  };
  const button = (name: string, area: Locator = page.locator('body')) =>
    area.getByRole('button', { name, exact: true });
  const menu = page.locator('ion-menu');
  const shift = row(page, 'Priya Nair');
  const group = (name: string) => page.locator('summary').filter({ hasText: name });

  await signIn();
  await press(page.getByRole('button', { name: 'Menu' }));
  await press(button('Stock', menu));
  await press(menu.locator('.group').getByRole('button', { name: 'Stock' }));
  await press(button('Staff', menu));
  await press(button('Roster', menu));
  await expect(menu).toBeHidden();
  await press(button('Quayside Restaurant', page.locator('scheduling-outlets')));
  await press(group('Front of House'));
  await press(group('Dining Room'));

  // Enter, held, does not answer the question that it opens.
  await press(button('Actions', shift));
  await tabTo(button('Delete', shift));
  await page.keyboard.down('Enter');
  await expect(button('Delete', popup(page))).toBeFocused();
  await isReady();
  await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await press(button('Cancel', popup(page)));
  await expect(button('Actions', shift)).toBeFocused();

  await press(button('Actions', shift));
  await press(button('Edit', shift));
  await press(page.getByLabel('Employee'));
  await tabTo(page.getByRole('searchbox'));
  await page.keyboard.type('waiter 7');
  await tabTo(page.getByRole('radio', { name: 'Waiter 7.' }));
  await page.keyboard.press('Space');
  await press(button('Save'));
  await press(page.getByRole('button', { name: 'Save (Unpublished)' }));
  await expect.poll(() => hrm.shifts.some(({ personId }) => personId === '60007')).toBe(true);
});
