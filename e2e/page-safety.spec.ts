import { expect, test } from './support/test';

test('the page runs no script but those of the app', async ({ page, openApp, errors }) => {
  await openApp();
  await expect(page.getByLabel('Email')).toBeVisible();
  await page.evaluate(() => {
    const takeOver = "document.title = 'Taken over'";
    const inline = document.createElement('script');
    inline.textContent = takeOver;
    const fromElsewhere = document.createElement('script');
    fromElsewhere.src = `data:text/javascript,${takeOver}`;
    const handler = document.createElement('img');
    handler.setAttribute('onload', takeOver);
    handler.src = 'images/logo-mark.svg';
    document.body.append(inline, fromElsewhere, handler);
  });
  await expect.poll(() => errors.splice(0).join()).toMatch(/(.*Content Security Policy.*){3}/s);
  await expect(page).toHaveTitle('Quorvane');
});
