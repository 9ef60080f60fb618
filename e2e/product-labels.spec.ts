import { choose } from './support/gestures';
import { expect, test } from './support/test';

test('the labels that a printer left out are printed afterwards, and each is on record', async ({
  page,
  server,
  signIn,
}) => {
  await page.clock.setFixedTime('2027-05-03T14:20:00');
  await signIn('manager@harbour.test', { device: 'android' });
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.getByText('Operations').tap();
  await page.getByText('Label Printing').tap();
  await page.getByText('Fish Section').tap();

  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  const printCuredSalmon = async (count: string) => {
    await page.getByRole('button', { name: 'Cured salmon' }).click({ delay: 700 });
    await page.getByRole('textbox', { name: 'Number of labels' }).fill(count);
    await tap('Print');
    await choose(page, 'Printer', 'Pass');
    await tap('Save');
    await expect(page.getByText('Batch Number Required')).toBeVisible();
    await page.getByRole('textbox', { name: 'Batch number' }).fill('4711');
    await tap('Print');
  };
  await page.evaluate(() => {
    const { pass } = simulatedPhone.labelPrinters;
    pass.labels.push = (label) => {
      pass.vanish();
      return Array.prototype.push.call(pass.labels, label);
    };
  });
  // Half a label is one too.
  await printCuredSalmon('2,5');
  await expect(page.getByText('Labels 1 to 2 were not printed.')).toBeVisible();
  await tap('OK');

  await page.evaluate(() => {
    const { pass } = simulatedPhone.labelPrinters;
    pass.labels.push = Array.prototype.push;
    pass.comeBack();
  });
  await printCuredSalmon('2');
  const printed = () =>
    page.evaluate(() =>
      simulatedPhone.labelPrinters.pass.labels.map((label) => /Batch.*(?=\^FS)/.exec(label)?.[0]),
    );
  await expect.poll(printed).toEqual([3, 2, 1].map((number) => `Batch 4711    No. ${number}`));
  const label = await page.evaluate(() => simulatedPhone.labelPrinters.pass.labels[0]);
  expect(label).toContain('^FDCured salmon^FS');
  expect(label).toMatch(/USE BY\^FS\s.*\^FD05\/08\/2027\^FS/);

  const records = () => server.world.labels.printed;
  await expect.poll(() => records().map(({ labelNr }) => labelNr)).toEqual([3, 2, 2, 1]);
  expect(records()[0]).toMatchObject({
    batchNr: 4711,
    printed: '2027-05-03',
    expired: '2027-05-08',
    userID: '3101',
  });
});
