/*
 * Works through checklists in the browser and compares what the rows show with the results that
 * the test server has stored. The tests share one pattern: prepare or pick tasks in the server's
 * world, sign in, open a list and act on its rows. Answers are lost, refused or held back on
 * purpose, so that a row's mark and the stored result could drift apart if the page handled them
 * badly. One test changes a result on the server itself, and the last one fills a list with
 * hundreds of tasks to see how many rows get built.
 */
import type { Route } from '@playwright/test';
import dayjs from 'dayjs';
import { HARBOUR } from '../server/sample/corporates';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const CREATE = 'POST checklists/results';

test('a closing shift works through its list after midnight, over a broken connection', async ({
  page,
  server,
  signIn,
}) => {
  // The business day goes on for as long as the test runs, whenever that is.
  server.world.settings[HARBOUR.quayside]['DAY_CUT_OFF_TIME'] = '24:00';
  // With the cut-off at 24:00 the current calendar day still counts as the business day before, so
  // results are expected under yesterday's date.
  const yesterday = dayjs().subtract(1, 'day').format('YYYY-MM-DD');
  const { subTasks, results } = server.world.tasks;
  // The server starts with results of its own. Their number marks where those of this test begin.
  const doneBefore = results.length;
  const device = 'android';
  const popup = page.getByRole('alertdialog');
  const row = (name: string) => page.locator('ion-item-sliding').filter({ hasText: name });
  // The options of a sliding row come into view through its Actions button, so that has to be
  // tapped before the option itself.
  const doIt = async (name: string, action: string) => {
    await row(name).getByRole('button', { name: 'Actions' }).tap();
    await row(name).locator('ion-item-option').filter({ hasText: action }).tap();
  };
  const done = (name: string) => row(name).getByRole('button', { name: 'Done' });

  await signIn('manager@harbour.test', { device });
  await page.getByRole('button', { name: 'Checklists' }).tap();
  await expect(row('Closing')).toContainText('0/5');
  // An answer that never comes is not waited for.
  server.delay('companyDates/*', 60_000, 1);
  await page.reload();
  await row('Closing').tap();

  // The service has the tick, but its answer gets lost.
  const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());
  await page.route('**/checklists/results', loseAnswer, { times: 1 });
  await done('Empty and clean the fryers').tap();
  await expect(popup).toContainText('could not be saved');
  await popup.getByRole('button', { name: 'OK' }).tap();
  // Without an answer the mark goes back to not done, although the service has stored it. The next
  // tap therefore sends the same tick again, which must not become a second result.
  await expect(done('Empty and clean the fryers')).toHaveAttribute('aria-pressed', 'false');
  await done('Empty and clean the fryers').tap();
  await expect(done('Empty and clean the fryers')).toHaveAttribute('aria-pressed', 'true');

  await doIt('Take the bins out', 'N/A');
  await expect(row('Take the bins out')).toContainText('Take the bins out');
  await expect(
    row('Take the bins out').getByRole('button', { name: 'Not applicable' }),
  ).toBeVisible();

  // Refuses just the next request that creates a result, so the first Save fails and the second
  // one goes through.
  server.fail(CREATE, 503, 'Down', 1);
  await doIt('Cash up the bar till', 'Note');
  await popup.getByRole('textbox', { name: 'Note' }).fill('£5 short');
  await popup.getByRole('button', { name: 'Save' }).tap();
  // The failure opens above the note's own dialog, and both are alert dialogs. The filter by text
  // tells them apart.
  const failure = popup.filter({ hasText: 'The note could not be saved' });
  await failure.getByRole('button', { name: 'OK' }).tap();
  // The text is not typed again: the note's dialog has to stay open with its content after the
  // failure.
  await popup.getByRole('button', { name: 'Save' }).tap();
  await expect(popup).toBeHidden();
  await expect(row('Cash up the bar till').getByRole('button', { name: 'Note' })).toBeVisible();

  await doIt('Empty and clean the fryers', 'Photos');
  await page.getByText('Take photo').tap();
  await popup.getByRole('button', { name: 'OK' }).tap();
  await expect(row('Empty and clean').getByRole('button', { name: 'Photos: 1' })).toBeVisible();

  await page.getByRole('button', { name: 'Back' }).tap();
  // The tick and the N/A count as finished. A note alone does not, so the till is still open and
  // the list stands at 2 of 5.
  await expect(row('Closing')).toContainText('2/5');
  // Another outlet stays the one of this list, also for who comes back to it.
  await choose(page, 'Select Outlet', 'Lighthouse Café');
  await expect(row('Closing')).toContainText('0/5');
  await row('Closing').tap();
  await expect(done('Empty and clean the fryers')).toBeVisible();
  await page.goBack();
  await expect(row('Closing')).toContainText('0/5');

  // Each result becomes a row of date, task name and the first value that is set: the tick, else
  // the N/A, else the note.
  const closing = results.slice(doneBefore).map(({ subTaskId, taskDate, completed, na, note }) => {
    const { name } = subTasks.find(({ id }) => id === subTaskId)!;
    return [taskDate, name, completed ?? na ?? note];
  });
  // Three entries in the order of the work. The repeated tick and the photo must not add a fourth.
  expect(closing).toEqual([
    [yesterday, 'Empty and clean the fryers', true],
    [yesterday, 'Take the bins out', true],
    [yesterday, 'Cash up the bar till', '£5 short'],
  ]);
});

test('hurried taps end as they were meant, however late the answers come', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const marks = page.getByRole('button', { name: 'Done', exact: true });
  // Reads all marks in one go, so a comparison never mixes states from different moments.
  const shown = () =>
    marks.evaluateAll((all) => all.map((mark) => mark.getAttribute('aria-pressed') === 'true'));
  await signIn();
  await openApp({ at: '/tab/checklist/' });
  await page.getByText('Closing').tap();
  await expect(marks).toHaveCount(5);
  let answer!: () => void;
  // The promise runs its function at once, so `answer` is set before anything can call it.
  const answered = new Promise<void>((resolve) => (answer = resolve));
  // Holds every request for results until `answer` is called. The page must show its marks without
  // any reply until then, and later requests pass straight on.
  await page.route('**/checklists/results*', (route) => answered.then(() => route.continue()));

  // A double tap, a tap that is taken back at once, and one on the way out.
  await marks.nth(0).tap({ trial: true });
  // The trial tap has waited until the mark can be tapped. Taps by position do not wait, so the
  // two follow each other as fast as a real double tap.
  const { x, y } = (await marks.nth(0).boundingBox())!;
  await page.touchscreen.tap(x + 20, y + 20);
  await page.touchscreen.tap(x + 20, y + 20);
  await marks.nth(1).tap();
  // The first mark stays on: the second half of a double tap must not take the tick back.
  await expect.poll(shown).toEqual([true, true, false, false, false]);
  await marks.nth(1).tap();
  await marks.nth(2).tap();
  await expect.poll(shown).toEqual([true, false, true, false, false]);
  // Leaves the list while all requests are still held. The third tick must be saved although its
  // page is gone.
  await page.getByRole('button', { name: 'Back' }).tap();
  answer();
  await expect(page.locator('ion-item').filter({ hasText: 'Closing' })).toContainText('2/5');
  const saved = server.world.tasks.results.slice(-3).map(({ completed }) => completed);
  // Sorting compares the values as text, which puts false before true. The false belongs to the
  // second task, whose tick was taken back, so its last state has to reach the server too.
  expect(saved.sort()).toEqual([false, true, true]);
});

test('a note that a colleague writes meanwhile outlives a tick, and is there to be changed', async ({
  page,
  server,
  signIn,
  openApp,
}) => {
  const { tasks, subTasks, results } = server.world.tasks;
  const closing = tasks.find(({ name }) => name === 'Closing')!;
  const [bins] = subTasks.filter(({ taskId }) => taskId === closing.id);
  const row = page.locator('ion-item-sliding').filter({ hasText: bins.name! });
  const text = page.getByRole('alertdialog').getByRole('textbox', { name: 'Note' });
  // Looked up anew at each call, because there may be no result until the tick has arrived.
  const result = () => results.find(({ subTaskId }) => subTaskId === bins.id);
  await signIn();
  await openApp({ at: '/tab/checklist/' });
  await page.getByText('Closing').tap();
  await expect(row).toBeVisible();

  await row.getByRole('button', { name: 'Done' }).tap();
  await expect.poll(result).toMatchObject({ completed: true });
  // Writes into the server's own record, as if a colleague had done so. The page is not told, so
  // the dialog can show this text only if it asks the server again.
  result()!.note = 'Gas is off';
  await row.getByRole('button', { name: 'Actions' }).tap();
  await row.locator('ion-item-option').filter({ hasText: 'Note' }).tap();
  await expect(text).toHaveValue('Gas is off');
  await page.getByRole('button', { name: 'Cancel' }).tap();

  await row.getByRole('button', { name: 'Done' }).tap();
  // Taking the tick back changes `completed` and nothing else. A request that sent an empty note
  // along would wipe out the colleague's text.
  await expect.poll(result).toMatchObject({ completed: false, note: 'Gas is off' });
  await expect(row.getByRole('button', { name: 'Note' })).toBeVisible();
});

test('a checklist of 300 tasks builds only the rows around those in view', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const { tasks, subTasks } = server.world.tasks;
  const [opening] = subTasks.filter(({ taskId }) => taskId === tasks[0].id);
  // Adds ranks 1 to 299 as copies of the first task, each with its own id and name. This happens
  // before sign-in, so the app loads the long list from the start.
  for (let rank = 1; rank < 300; rank++) {
    subTasks.push({ ...opening, id: `opening ${rank}`, name: `Check table ${rank}`, rank });
  }
  const rows = page.locator('ion-item-sliding');
  await signIn();
  await openApp({ at: '/tab/checklist/' });
  await page.getByText('Opening').tap();
  await expect(rows.first()).toBeInViewport();
  // The exact match keeps "Check table 9" apart from "Check table 90" and the like. After the
  // scroll, row 12 has to be built as well, a little further down.
  await page.getByText('Check table 9', { exact: true }).scrollIntoViewIfNeeded();
  await expect(page.getByText('Check table 12', { exact: true })).toBeVisible();
  // Counts the rows that exist in the page, in view or not. A list built in full would have about
  // 300.
  expect(await rows.count()).toBeLessThan(40);
});
