import type { Locator } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { today } from '../server/sample/hrm/weeks';
import { act, answer, choose, row } from './support/gestures';
import { expect, test } from './support/test';

/** To the end of what is there, over all rows at once, as a swipe or the End key takes people. */
async function leap(screen: Locator): Promise<void> {
  await screen
    .locator('ion-content')
    .first()
    .evaluate(async (content) => {
      const scroller = await (content as HTMLIonContentElement).getScrollElement();
      scroller.scrollTop = scroller.scrollHeight;
    });
}

async function leapTo(screen: Locator, wanted: Locator): Promise<void> {
  await expect(async () => {
    await leap(screen);
    await expect(wanted).toBeInViewport({ timeout: 100 });
  }).toPass({ intervals: [100] });
}

test('a long list goes on wherever people get to, also after a short one took its place', async ({
  page,
  server,
  signIn,
  openApp,
}) => {
  const { cases } = server.world.logbooks;
  const issue = cases.find(({ type }) => type === 'ISSUE')!;
  for (let number = 1; number <= 300; number++) {
    cases.push({
      ...issue,
      id: String(90_000 + number),
      subject: `Long case ${number}.`,
    });
  }
  const screen = page.locator('request-tracker');
  const rows = screen.locator('ion-item-sliding');
  const show = (tab: string) => page.locator('ion-segment-button').filter({ hasText: tab }).tap();
  await signIn();
  await openApp({ at: '/tab/operations/request-tracker/tracker' });
  await expect(rows.first()).toBeVisible();
  await leapTo(screen, page.getByText('Long case 150.'));
  const built = await rows.count();

  await screen
    .locator('ion-content')
    .evaluate((content: HTMLIonContentElement) => content.scrollToTop());
  await show('Complaint');
  await expect(rows).toHaveCount(1);
  await show('Issue');
  await expect(rows.first()).toBeInViewport();
  expect(await rows.count()).toBeLessThan(built);
  await leapTo(screen, page.getByText('Long case 300.'));
});

test('whoever checks a fridge far down comes back to it, and another outlet begins at its top', async ({
  page,
  server,
  signIn,
  openApp,
}) => {
  const { equipment } = server.world.haccp;
  for (const one of [...equipment]) {
    for (let number = 1; number <= 50; number++) {
      equipment.push({ ...one, id: `${one.id}${number}`, name: `${one.name} ${number}.` });
    }
  }
  const list = page.locator('equipment-check-list');
  const rows = list.locator('check-row');
  const fridge = rows.filter({ hasText: 'Walk-in fridge 30.' });
  const show = async (address: string) => {
    await page.evaluate((hash) => void (location.hash = hash), address);
  };
  const changeOutlet = async (name: string) => {
    await page.getByRole('button', { name: 'Menu' }).tap();
    await choose(page, 'Outlet', name);
  };
  const closeMenu = () =>
    page.locator('ion-menu ion-backdrop').tap({ position: { x: 380, y: 400 } });
  const sync = () => answer(page, 'Sync Data', 'Continue');
  await signIn();
  await openApp({ at: '/tab/haccp-equipcheck-list' });
  await sync();
  await choose(page, 'Area', 'Stores');
  await leapTo(list, fridge);
  await fridge.getByRole('button', { name: 'New Check' }).first().tap();
  const temperature = page.getByRole('textbox', { name: 'Temperature*' });
  await temperature.fill('3.5');
  await temperature.press('Enter');
  await expect(fridge).toContainText('(3.5°)');
  await expect(fridge).toBeInViewport();

  await changeOutlet('Mill Lane Bakery');
  await sync();
  await closeMenu();
  await expect(fridge).toBeHidden();
  await expect(rows.nth(19)).toBeAttached();
  await leap(list);
  await show('#/tab/live-sales');
  await changeOutlet('Quayside Restaurant');
  await closeMenu();
  await show('#/tab/haccp-equipcheck-list');
  await expect(rows.first()).toBeInViewport();
});

test('lists below each other are whole, and so is a choice among many', async ({
  page,
  server,
  signIn,
}) => {
  const { people, hrm } = server.world;
  const template = people.find(({ employee }) => employee.displayName === 'Priya Nair')!;
  const shiftOf = (name: string) => {
    const { id } = people.find(({ employee }) => employee.displayName === name)!;
    return hrm.shifts.find((shift) => shift.personId === id && shift.shiftDate === today())!;
  };
  const places = [shiftOf('Priya Nair'), hrm.openShifts.find(({ id }) => id === '76001')!];
  for (const [place, { shiftText, ...shift }] of places.entries()) {
    for (let number = 1; number <= 50; number++) {
      const id = String(60_000 + place * 100 + number);
      const displayName = `${place ? 'Barkeeper' : 'Waiter'} ${number}.`;
      people.push({
        ...template,
        id,
        employee: { ...template.employee, id, displayName },
      });
      const more = { hiddenShift: false, wasCancelled: false, confirmed: null };
      hrm.shifts.push({ ...more, ...shift, shiftText, id, personId: id });
    }
  }
  const screen = page.locator('outlet-schedule');
  const openGroup = (name: string) => page.locator('summary').filter({ hasText: name }).tap();
  await signIn();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('Roster', { exact: true }).tap();
  await page.locator('scheduling-outlets').getByText('Quayside Restaurant').tap();
  await openGroup('Front of House');
  // From below, for a group that opens builds its rows little by little and moves those under it.
  await openGroup('Dining Room');
  await openGroup('Bar');
  for (const name of ['Waiter 50.', 'Barkeeper 50.']) {
    await expect(async () => {
      await leap(screen);
      await expect(row(page, name)).toBeAttached({ timeout: 100 });
    }).toPass({ intervals: [100] });
  }

  await act(page, 'Waiter 50.', 'Edit');
  const form = page.locator('shift-form');
  const employee = form.locator('ion-select').filter({ has: page.getByLabel('Employee') });
  await employee.tap();
  const chooser = page.locator('name-chooser ion-modal, ion-modal:has(ion-searchbar)').last();
  await expect(chooser.locator('ion-title')).toHaveText('Select Employee');
  const choices = chooser.getByRole('radio');
  await leapTo(chooser, chooser.getByRole('radio', { name: 'Waiter 50.', checked: true }));
  await chooser.getByRole('searchbox').fill('keeper 4');
  await expect(choices).toHaveCount(11);
  await chooser.getByRole('radio', { name: 'Barkeeper 47.' }).tap();
  await expect(choices).toHaveCount(0);
  await expect(employee).toContainText('Barkeeper 47.');
});

test('a product moves down past the rows that were there at first', async ({
  page,
  server,
  signIn,
  openApp,
}) => {
  const { locations, placements } = server.world.stock;
  const { id } = locations.find(
    ({ name, companyId }) => name === 'Dry Store' && companyId === HARBOUR.quayside,
  )!;
  const shelf = () =>
    placements
      .filter(({ locationId }) => locationId === id)
      .sort((a, b) => a.itemOrder - b.itemOrder)
      .map((placement) => placement.id);
  const before = shelf();
  const rows = page.locator('.placed');
  await signIn();
  await openApp({ at: '/tab/setup/location' });
  await page.getByRole('button', { name: 'Dry Store' }).tap();
  await expect(rows.first()).toBeVisible();
  const name = await rows.first().locator('.name').innerText();
  const built = await rows.count();
  expect(built).toBeLessThan(before.length);

  const handle = rows.first().getByRole('img', { name: 'Move' });
  await expect(page.locator('.double-tap-guard')).toHaveCount(0);
  await handle.hover();
  const { x, y } = (await handle.boundingBox())!;
  await page.mouse.down();
  await page.mouse.move(x + 20, y + 100, { steps: 5 });
  // Near its edge the list scrolls on.
  const { y: top, height } = (await page.locator('inventory-setup ion-content').boundingBox())!;
  let way = 0;
  await expect(async () => {
    // No finger stands quite still.
    await page.mouse.move(x + 20, top + height - 10 - (way++ % 2));
    await expect(rows.nth(built + 5)).toBeInViewport({ timeout: 200 });
  }).toPass({ timeout: 30_000 });
  await page.mouse.move(x + 20, 500, { steps: 5 });
  await page.mouse.up();
  await expect.poll(() => shelf().indexOf(before[0])).toBeGreaterThan(20);
  const place = shelf().indexOf(before[0]);
  await expect(rows.nth(place).locator('.name')).toHaveText(name);
  await expect(rows.nth(place)).toBeInViewport();

  // The screen comes back as it was left, and its list goes on.
  await page.getByRole('button', { name: 'Add Products' }).tap();
  await page.getByRole('button', { name: 'Back', exact: true }).tap();
  await expect(rows.first()).toBeAttached();
  await leapTo(page.locator('inventory-setup'), rows.nth(before.length - 1));
});
