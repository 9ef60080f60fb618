import { answer, popup } from './support/gestures';
import { expect, test } from './support/test';

test('what is typed into a form goes no way without a question, and an untouched form goes without one', async ({
  page,
  signIn,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const bank = page.getByLabel('Bank Name');
  const banking = page.locator('staff-detail ion-item').filter({ hasText: 'Banking' });
  const question = popup(page).filter({ hasText: 'not saved yet, and will be lost' });
  const fromMenu = async (...entries: string[]) => {
    await button('Menu').tap();
    for (const entry of entries) {
      await page.locator('ion-menu').getByText(entry, { exact: true }).tap();
    }
  };
  const openBanking = async () => {
    await fromMenu('Staff', 'Staff Records');
    await page.getByText('Aisha Bello').tap();
    await banking.tap();
  };
  await signIn('manager@harbour.test', { device: 'android' });
  await openBanking();
  await expect(page.getByText('Aisha Bello')).toBeVisible();
  const known = await bank.inputValue();
  await bank.fill('Harbour Savings');

  const ways = {
    arrow: () => button('Back').tap(),
    phone: () => page.evaluate(() => simulatedPhone.app.pressBack()),
    browser: () => page.goBack({ timeout: 2000 }).catch(() => undefined),
    home: () => button('Home').tap(),
    address: () => page.evaluate(() => void (location.hash = '#/tab/inbox')),
  };
  for (const [name, leave] of Object.entries(ways)) {
    await test.step(name, async () => {
      await leave();
      await question.getByRole('button', { name: 'Cancel' }).tap();
      await expect(question).toBeHidden();
      await expect(bank).toHaveValue('Harbour Savings');
    });
  }
  await bank.fill(known);
  await button('Back').tap();
  await banking.tap();
  await bank.fill('Harbour Savings');
  await button('Home').tap();
  await question.getByRole('button', { name: 'Discard' }).tap();
  await openBanking();
  await expect(bank).toHaveValue(known);
  await bank.fill('Quay Bank');
  await button('Save').tap();
  await banking.tap();
  await expect(bank).toHaveValue('Quay Bank');
  await button('Home').tap();
  await expect(bank).toBeHidden();
});

test('a browser asks before a reload drops what is typed, and not when a link opens the mail program', async ({
  page,
  signIn,
  openApp,
}) => {
  const asked: string[] = [];
  page.on('dialog', (question) => {
    asked.push(question.type());
    void question.dismiss();
  });
  const text = page.getByRole('textbox', { name: 'Diary content' });
  await signIn();
  await openApp({ at: '/tab/operations/request-tracker/manager-diary' });
  await page.getByRole('button', { name: 'New entry' }).tap();
  await text.fill('Menu');
  await text.press('ControlOrMeta+a');
  await page.getByRole('button', { name: 'Link' }).tap();
  await popup(page).getByRole('textbox').fill('mailto:chef@harbour.test');
  await answer(page, 'Menu', 'OK');
  await page.getByRole('button', { name: 'Preview' }).tap();
  await page.getByRole('link', { name: 'Menu' }).tap();
  expect(asked).toEqual([]);

  await page.evaluate(() => void setTimeout(() => location.reload()));
  await expect.poll(() => asked).toEqual(['beforeunload']);
  await expect(page.getByRole('link', { name: 'Menu' })).toBeVisible();
});

test('a login that has ended leads from a form to sign-in without a question', async ({
  page,
  server,
  signIn,
  openApp,
}) => {
  await signIn();
  await openApp({ at: '/tab/operations/request-tracker/manager-diary' });
  await page.getByRole('button', { name: 'New entry' }).tap();
  await page.getByRole('textbox', { name: 'Diary content' }).fill('Menu');
  server.answer('POST operations/diary', 'Token has expired');
  await page.getByRole('button', { name: 'Save' }).tap();
  await popup(page).getByRole('button', { name: 'OK' }).tap();
  await expect(page.getByLabel('Email')).toBeVisible();
});
