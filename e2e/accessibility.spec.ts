/*
 * Runs axe over the app's screens in two ways: the first tests go through every address that needs
 * no record, and the last one taps its way to states that no address reaches. Both wait with
 * `watchLoading` until the network is quiet and then collect faults with `faultsOnShow`. `prepare`
 * has to come after signing in and before the first check, since it puts axe into the document;
 * from then on `open` changes only the hash, so that document stays.
 */
import type { Page, Request } from '@playwright/test';
import axe from 'axe-core';
import type { ScreenState } from '../src/app/core/navigation/screen-state';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

/** The workers share the screens. */
const PARTS = 3;

for (let part = 0; part < PARTS; part++) {
  test(`every screen that opens without a record keeps to WCAG 2.2 AA (${part + 1} of ${PARTS})`, async ({
    page,
    signIn,
  }) => {
    // Has to listen before signing in, because it knows only of requests that start after it was
    // called.
    const settled = watchLoading(page);
    const popup = page.locator('popup-view');
    const checked = new Set<string>();
    const faults: string[] = [];
    const check = async (screen: string) => {
      // Several names can end at one address, for instance after a redirect; it is checked once.
      const isNew = !checked.has(page.url());
      checked.add(page.url());
      if (isNew) faults.push(...(await faultsOnShow(page)).map((fault) => `${screen}: ${fault}`));
    };

    await signIn();
    await prepare(page);
    // No address leads to the roster itself, and the screens around it need its outlet.
    await open(page, '/tab/selectSchedulingOutlet/');
    // Each part has a page of its own, so each has to choose the outlet again.
    await page.locator('scheduling-outlets').getByText('Quayside Restaurant').tap();
    await settled();
    if (part === 0) await check('tab.outletSchedule');

    const screens = await screensWithoutRecord(page);
    // Deals the screens out in turn: part 1 of 0 to 2 takes those at 1, 4, 7 and so on.
    for (const { name, address } of screens.filter((_, index) => index % PARTS === part)) {
      await open(page, address);
      await settled();
      await check(name);
      while (await popup.isVisible()) {
        await popup.locator('ion-button').first().tap();
        await settled();
        // A popup closes without a new address, so the address is forgotten here; otherwise
        // `check` would skip what the popup had covered.
        checked.delete(page.url());
        await check(name);
      }
    }
    // An empty or very short list of screens would otherwise pass without a fault.
    expect(checked.size).toBeGreaterThan(10);
    expect(faults.join('\n\n')).toBe('');
  });
}

test('what a tap or a record brings keeps to WCAG 2.2 AA', async ({ page, server, signIn }) => {
  const settled = watchLoading(page);
  const check = async (part: string) => {
    await settled();
    // A soft expectation lets the test go on, so one run reports the faults of every part.
    expect.soft((await faultsOnShow(page)).join('\n\n'), part).toBe('');
  };
  const opened = async (address: string) => {
    await open(page, address);
    await settled();
  };
  const button = (name: string) => page.getByRole('button', { name, exact: true });

  await signIn('group@harbour.test');
  await prepare(page);

  await button('Menu').tap();
  await expect(page.getByText('Logout')).toBeInViewport({ ratio: 1 });
  await check('side menu');
  await page.getByRole('listitem').getByText('Operations').tap();
  await check('side menu, group');
  // Left open, the menu would lie over the screens that follow.
  await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.close());

  await opened('/tab/production/planning');
  await button('Search').tap();
  await page.getByRole('searchbox').fill('a');
  await check('production plans, searched');
  // The check has opened the actions of the first one.
  await page.getByRole('img', { name: 'Edit' }).first().tap();
  await page.locator('.product[role=button]').first().tap();
  await check('production plan');

  await opened('/tab/haccp-body-check');
  await page.getByRole('textbox', { name: 'Employee*' }).tap();
  await expect(page.getByRole('button', { name: 'Dylan Price' })).toBeVisible();
  await check('choice of a name');
  await page.getByRole('searchbox').fill('nobody');
  await expect(page.getByText('No search results')).toBeVisible();
  await check('choice of a name, none found');
  await page.getByRole('button', { name: 'Close' }).tap();

  await opened('/tab/orders');
  const sent = page
    .locator('ion-item-sliding')
    .filter({ hasText: /^\s*SENT/ })
    .first();
  await sent.getByRole('button', { name: 'Actions' }).tap();
  // Set before the tap, so that the order opens with the permission already refused.
  server.answer('GET security/isAllowed', '{ "success": false }');
  await sent.getByRole('img', { name: 'Edit' }).tap();
  await expect(page.locator('order-line').first()).toBeVisible();
  await check('order that can only be read');

  await opened('/tab/financial/safeManagement');
  await choose(page, 'Safe', 'Office Safe');
  await choose(page, 'Employee', 'Marek Nowak');
  await page.getByLabel('PIN*').fill('1234');
  await button('Verify').tap();
  await button('Safe Payout').tap();
  await choose(page, 'Type', 'Petty Cash');
  await page.getByLabel('£20 Loose').fill('2');
  await button('Next').tap();
  await button('Next').tap();
  await expect(page.getByText('Please select witness.')).toBeVisible();
  await check('witness');

  await opened('/signup');
  await page.getByLabel('First Name').fill('Ada');
  await page.getByLabel('Last Name').fill('Lee');
  await page.getByLabel('Email').fill('ada@new.test');
  await button('Next').tap();
  await page
    .locator('ion-select')
    .filter({ has: page.getByLabel('Country') })
    .tap();
  await expect(page.getByPlaceholder('Search country')).toBeVisible();
  await check('long choice');

  // Only here its figures reach past the screen.
  await page.setViewportSize({ width: 740, height: 360 });
  await opened('/tab/metrics');
  await check('analytics');
});

async function prepare(page: Page): Promise<void> {
  await page.evaluate(axe.source);
  // Lying over the screen, it would hide the colours.
  await page.addStyleTag({ content: '.double-tap-guard { display: none; }' });
}

function open(page: Page, address: string): Promise<void> {
  // `void` keeps the function from handing the assigned value back to the test.
  return page.evaluate((to) => void (location.hash = to), address);
}

/** From the app's own list, so that nobody has to add a screen here. */
async function screensWithoutRecord(page: Page): Promise<{ name: string; address: string }[]> {
  const states = await page.evaluate(async () => {
    // An address whose page is gone gives no reason.
    const hasPage = ({ screen }: ScreenState) =>
      screen?.().then(
        () => true,
        (failure: Error) => {
          // An error with a message is a real failure and must not pass for a screen without a
          // page.
          if (failure.message) throw failure;
          return false;
        },
      ) ?? false;
    // Importing a module that the page has already loaded gives the same instance, so this finds
    // the running app's list without knowing the name of its file.
    for (const { name: file } of performance.getEntriesByType('resource')) {
      const { screens } = file.endsWith('.js')
        ? ((await import(file)) as { screens?: ScreenState[] })
        : {};
      if (!screens) continue;
      return Promise.all(
        screens.map(async (state) => {
          const { name, url = '' } = state;
          return { name, url, hasPage: await hasPage(state) };
        }),
      );
    }
    throw new Error('The app has not loaded its list of screens.');
  });
  // A screen's address is its parents' addresses followed by its own: for `tab.outletSchedule`,
  // that of `tab` comes first. A parent that isn't in the list adds nothing.
  const urlOf = (name: string): string => {
    const parent = name.split('.').slice(0, -1).join('.');
    return (parent && urlOf(parent)) + (states.find((state) => state.name === name)?.url ?? '');
  };
  // An address such as `/tab/x/:companyId?day` becomes `/tab/x/`. One that still has a colon needs
  // a record and is dropped.
  return (
    states
      .filter((state) => state.hasPage)
      // The outlet is the current one where the address leaves it out.
      .map(({ name }) => ({ name, address: urlOf(name).replace(/\?.*|:companyId/g, '') }))
      .filter(({ address }) => !address.includes(':'))
  );
}

/** Gives what waits until the screen has all that it shows. */
function watchLoading(page: Page): () => Promise<void> {
  const underWay = new Set<Request>();
  let quietSince = 0;
  const ended = (request: Request) => {
    underWay.delete(request);
    quietSince = Date.now();
  };
  page.on('request', (request) => underWay.add(request));
  page.on('requestfinished', ended);
  page.on('requestfailed', ended);
  return async () => {
    // Starts the quiet time anew, so a request that the last tap is about to send still has 100 ms
    // to appear.
    quietSince = Date.now();
    // If the last request ends 40 ms after the call, the screen counts as settled once 140 ms have
    // passed.
    const isQuiet = () => !underWay.size && Date.now() - quietSince > 100;
    await expect.poll(isQuiet, { intervals: [20] }).toBe(true);
    await expect(page.locator('ion-loading')).toBeHidden();
  };
}

async function faultsOnShow(page: Page): Promise<string[]> {
  const look = () =>
    page.evaluate(async () => {
      // Folded content isn't shown, so axe would pass over it.
      for (const folded of document.querySelectorAll('details')) folded.open = true;
      const rows = [...document.querySelectorAll('ion-item-sliding')];
      const row = rows.find((one) => one.checkVisibility());
      // Slides the first visible row open, so that its hidden actions are checked along with the
      // screen.
      await row?.open('end');
      // Its actions show some frames later.
      for (let frame = 0; row && frame < 20; frame++) await new Promise(requestAnimationFrame);
      // What Ionic says of the days and months in its calendar, nobody else can change.
      const screen = { exclude: ['ion-datetime'] };
      const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(screen, {
        resultTypes: ['violations'],
        runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
        rules: { 'label-content-name-mismatch': { enabled: true } },
      });
      // Lists each element on its own and strips Angular's generated attributes, which only make
      // the report harder to read.
      return violations.flatMap(({ nodes }) =>
        nodes.map(
          ({ html, failureSummary }) => `${html.replace(/ _ng[\w-]+=""/g, '')}\n${failureSummary}`,
        ),
      );
    });
  // Only a screen with faults pays for the wait, and only what the second look still finds is
  // reported.
  if (!(await look()).length) return [];
  // Colours that are still changing can look wrong for a moment.
  await page.waitForTimeout(500);
  return look();
}
