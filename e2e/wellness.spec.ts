import { expect, test } from './support/test';

const device = 'android';
const SEND = 'POST wellness/check/validate-answers';

test('a baker answers with a thermometer, and again after a failure; the next person begins anew', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const temperature = page.getByRole('textbox', { name: 'Temperature' });
  const save = page.getByRole('button', { name: 'Save' });
  const late = page.getByRole('button', { name: 'Employees not clocked in yet' });
  const resultsOf = (id: string) =>
    server.world.wellness.results.filter(({ personId }) => personId === id);

  await signIn('kiosk@harbour.test', { device });
  await openApp({ device, at: '/tab/wellness-dashboard' });
  await expect(page.getByText('4 Checks Completed')).toBeVisible();
  await late.tap();
  await page.getByRole('button', { name: 'Rosa Lindgren' }).tap();

  await page.getByRole('button', { name: 'Thermometer, not connected' }).tap();
  await page.getByRole('button', { name: 'Blue2 0318' }).tap();
  await page.evaluate(() => (simulatedPhone.thermometers.blue2.temperature = 36.8));
  await expect(temperature).toHaveValue('98.24');
  await page.evaluate(() => simulatedPhone.thermometers.blue2.pressButton());
  await page.evaluate(() => (simulatedPhone.thermometers.blue2.temperature = 21));
  const fever = page.getByRole('radiogroup', { name: 'Have you had a fever' });
  await fever.getByRole('radio', { name: 'No', exact: true }).tap();
  await expect(save).toBeDisabled();
  await page.getByRole('radio', { name: 'None' }).tap();
  await expect(fever.getByRole('radio', { name: 'No', exact: true })).toBeChecked();

  server.fail(SEND, 503, '', 1);
  await save.tap();
  await expect(popup).toContainText('Error submitting results! Please try again later.');
  await popup.getByRole('button', { name: 'OK' }).tap();
  await expect(temperature).toHaveValue('98.24');
  await save.tap();
  await expect(page.getByText('Passed!')).toBeVisible();
  expect(resultsOf('3305')).toMatchObject([{ checkPassed: true, checkedByUser: '3390' }]);

  await page.getByRole('button', { name: 'OK' }).tap();
  await expect(page.getByText('5 Checks Completed')).toBeVisible();
  await page.evaluate(() => simulatedPhone.thermometers.blue2.loseLink());
  await page.getByRole('button', { name: 'Add Employee' }).tap();
  await page.getByRole('searchbox').fill('maya f');
  await page.getByRole('button', { name: 'Maya Fofana' }).tap();
  await expect(page.getByText('0 of 3 Questions Completed')).toBeVisible();
  await expect(temperature).toHaveValue('');
});
