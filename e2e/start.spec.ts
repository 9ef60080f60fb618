import { expect, test } from './support/test';

test('a first start leads through sign-in and a new PIN to home', async ({ page, signIn }) => {
  await signIn();
  await expect(page.getByText('Home').first()).toBeVisible();
});
