import dayjs from 'dayjs';
import type { Page } from '@playwright/test';
import { PRAIRIE } from '../server/sample/corporates';
import { answer, choose } from './support/gestures';
import { expect, test } from './support/test';

const AISHA = '3107';
const PRIYA = '3102';
const EMMA = '4103';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const save = (page: Page) => button(page, 'Save').tap();

async function openRecord(page: Page, person: string): Promise<void> {
  await button(page, 'Menu').tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('Staff Records').tap();
  await page.getByText(person).tap();
}

const section = (page: Page, name: string) =>
  page.locator('staff-detail ion-item').filter({ hasText: name });

test('somebody is terminated, though the removal fails once', async ({ page, server, signIn }) => {
  await signIn();
  await openRecord(page, 'Aisha Bello');
  await page.getByText('Terminate').tap();
  const lastDay = dayjs().add(9, 'day').format('YYYY-MM-DD');
  await page.getByLabel('End Date').fill(lastDay);
  await page.getByLabel('Reason for Leaving').fill('Moving house');
  server.fail('DELETE hrm/employees/*', 503, 'Down', 1);
  await save(page);
  await answer(page, 'The employment of Aisha Bello ends on', 'Terminate');
  await expect(page.getByText('The termination is saved, but')).toBeVisible();
  await button(page, 'OK').tap();
  await expect(page.getByLabel('Reason for Leaving')).toHaveValue('Moving house');

  // What was entered is saved, and the list tells by now that she leaves.
  await button(page, 'Home').tap();
  await openRecord(page, 'Aisha Bello');
  await page.getByText('Terminate').tap();
  await expect(page.getByLabel('Reason for Leaving')).toHaveValue('Moving house');
  await save(page);
  await answer(page, 'The employment of Aisha Bello ends on', 'Terminate');
  await expect(page.getByText('Ines Duarte')).toBeVisible();
  await expect(page.getByText('Aisha Bello')).toBeHidden();
  expect(server.requests(`POST hrm/employees/${AISHA}/termination`)).toHaveLength(1);
  const { gone, employee } = server.world.person(AISHA)!;
  expect(gone).toBe(true);
  expect(employee).toMatchObject({ endDate: lastDay, reasonForLeaving: 'Moving house' });
});

test('a waiter’s absence, asked for from the dashboard, waits among the roster’s requests', async ({
  page,
  signIn,
}) => {
  await signIn();
  await button(page, 'Staff').tap();
  await page.getByText('Absence Requests').tap();
  await expect(page.getByText('Moving house')).toBeVisible();
  await button(page, 'Add').tap();
  const day = dayjs().add(40, 'day').format('YYYY-MM-DD');
  await page.getByLabel('Start', { exact: true }).fill(day);
  await page.getByLabel('End', { exact: true }).fill(day);
  await page.getByLabel('Staff Member').tap();
  await page.locator('ion-modal ion-item').filter({ hasText: 'Priya Nair' }).tap();
  await choose(page, 'Absence Type', 'Holiday');
  await page.getByLabel('Message').fill('Her brother arrives');
  await save(page);
  await expect(page.getByText('Her brother arrives')).toBeVisible();

  await button(page, 'Back').tap();
  await button(page, 'Menu').tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('Roster', { exact: true }).tap();
  await page.locator('scheduling-outlets').getByText('Quayside Restaurant').tap();
  await button(page, 'Roster menu').tap();
  await page.locator('ion-popover').getByText('Absence Requests').tap();
  const request = page.locator('ion-item-sliding').filter({ hasText: 'Priya Nair' });
  await expect(request.filter({ hasText: dayjs(day).format('MM/DD/YYYY') })).toBeVisible();
});

test('an appraisal that failed to load is edited with an item that is new since, and reported', async ({
  page,
  server,
  signIn,
}) => {
  const { appraisals, appraisalItems } = server.world.staffRecords;
  const find = () =>
    server.world.staffRecords.appraisals.find(({ appraisal }) => appraisal.personId === EMMA)!;
  const [attendance, service] = find().assessments;
  appraisalItems.unshift({ id: '82019', companyId: PRAIRIE.downtown, title: 'Knife skills' });

  await signIn('downtown@harbour.test');
  await openRecord(page, 'Emma Novak');
  await section(page, 'Appraisal').tap();
  const row = page.locator('ion-item-sliding').filter({ hasText: 'Luis Romero' });
  const act = async (action: string) => {
    await button(page, 'Actions').tap();
    await row.getByLabel(action).tap();
  };
  server.fail('GET hrm/appraisals/82203');
  await act('Edit');
  await expect(page.getByText('The appraisal could not be loaded')).toBeVisible();
  await expect(button(page, 'Save')).toBeDisabled();
  server.mend();
  await button(page, 'Try Again').tap();

  const item = (name: string) => page.getByRole('region', { name });
  await expect(item('Guest Service').getByLabel('Details')).toHaveValue('Shy with guests');
  await item('Knife skills').getByLabel('Details').fill('Fast');
  await item('Knife skills').locator('ion-select').tap();
  await page.getByRole('radio', { name: 'Good' }).tap();
  await page.getByText('Objective', { exact: true }).tap();
  await button(page, 'Add objective').tap();
  await page.locator('objective-form').getByLabel('Details').fill('Sushi course');
  await button(page, 'Done').tap();
  await save(page);
  await expect(row).toBeVisible();
  expect(appraisals).toHaveLength(3);
  const { assessments, objectives } = find();
  expect(assessments).toEqual(
    expect.arrayContaining([
      attendance,
      service,
      expect.objectContaining({ appraisalItemId: '82019', appraisalLevel: '82103', note: 'Fast' }),
    ]),
  );
  expect(objectives.map(({ details }) => details)).toEqual(['Run the pass alone', 'Sushi course']);

  const report = page
    .context()
    .waitForEvent('response', (response) => response.url().includes('/hrm/employee-appraisal'));
  await act('Report');
  expect((await report).headers()['content-type']).toBe('application/pdf');
});

test('an account without roles gets one, and opens home at the next sign-in', async ({
  page,
  server,
  signIn,
}) => {
  await signIn();
  await openRecord(page, 'Priya Nair');
  await section(page, 'Security').tap();
  await expect(page.getByText('No roles')).toBeVisible();
  await button(page, 'Add Role').tap();
  await choose(page, 'Role:', 'Shift Supervisor');
  await save(page);
  await expect(page.locator('staff-security').getByText('Shift Supervisor')).toBeVisible();
  expect(server.world.person(PRIYA)!.roles).toHaveLength(1);

  await button(page, 'Home').tap();
  await button(page, 'Menu').tap();
  await page.getByText('Logout').tap();
  await expect(page.getByLabel('Email')).toBeVisible();
  await signIn('staff@harbour.test');
  await expect(page).toHaveURL(/tab\/home$/);
  await expect(button(page, 'Orders')).toBeVisible();
});
