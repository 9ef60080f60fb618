import { answer } from './support/gestures';
import { expect, test } from './support/test';

const INES = '3105';

test('each section of a record opens and changes the person on show alone', async ({
  page,
  server,
  signIn,
}) => {
  const section = (name: string) => page.locator('staff-detail ion-item').filter({ hasText: name });
  const field = (name: string) => page.getByLabel(name, { exact: true });
  const back = () => page.getByRole('button', { name: 'Back' }).tap();
  const record = () => ({ ...server.world.person(INES)!.employee });
  await signIn();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('Staff Records').tap();
  await page.getByText('Ines Duarte').tap();
  await section('Personal').tap();
  await field('First Name*').fill('Agnes');
  await back();
  await answer(page, 'not saved yet', 'Discard');
  await section('Banking').tap();
  await field('Bank Name').fill('City Bank');
  const before = record();

  server.fail('POST hrm/employees/*');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(page.getByText('The changes could not be saved')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();
  server.mend();
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(section('Banking')).toBeVisible();
  expect(record()).toEqual({ ...before, bankName: 'City Bank' });

  await back();
  server.fail('GET hrm/employees/person');
  await page.getByText('Owen Pugh').tap();
  await expect(page.getByText('The employee could not be loaded')).toBeVisible();
  for (const name of ['Personal', 'Requests', 'Security']) {
    await section(name).tap({ force: true });
    await expect(page.getByText('Employee Details')).toBeVisible();
  }
  server.mend();
  await page.getByRole('button', { name: 'Try Again' }).tap();
  await section('Emergency').tap();
  await expect(field("Contact's Name*")).toHaveValue('Robin Pugh');

  await page.reload();
  await expect(page.getByText('Aisha Bello')).toBeVisible();
});

test('staff whom a payroll system keeps are synced, and get their PIN and photo here', async ({
  page,
  server,
  signIn,
}) => {
  await signIn('lakeview@harbour.test', { device: 'android', at: '/tab/staffList/' });
  await page.evaluate(() => (location.hash = '/tab/staffList/'));
  const people = page.locator('staff-list ion-item');
  await expect(people).toHaveCount(3);
  await page.getByRole('button', { name: 'Sync Employees' }).tap();
  await page.getByRole('button', { name: 'Yes' }).tap();
  await expect(page.getByText('The employees are up to date.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();
  await expect(people).toHaveCount(4);

  // She has no e-mail address.
  await page.getByText('Marisol Vega').tap();
  await page.getByText('Personal').tap();
  await expect(page.getByLabel('Email*')).toBeDisabled();
  await page.getByRole('button', { name: 'Show PIN' }).tap();
  await page.getByLabel('PIN*').fill('0042');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(page.getByText('Employee Details')).toBeVisible();
  expect(server.world.person('4203')!.employee.pin).toBe('0042');

  const photo = page.locator('person-photo img');
  const initials = await photo.getAttribute('src');
  await page.getByRole('button', { name: 'Change Photo' }).tap();
  await page.getByText('Take photo').tap();
  await expect(page.getByText('Photo successfully uploaded!')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();
  await expect(photo).not.toHaveAttribute('src', initials!);
  await expect(photo).toHaveJSProperty('naturalWidth', 450);
});
