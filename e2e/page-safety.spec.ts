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

test('the browser keeps nothing that the service has answered', async ({ page, signIn }) => {
  const answers: string[] = [];
  page.on('response', (response) => {
    if (response.request().method() === 'GET' && response.url().includes('/rest/')) {
      answers.push(response.url());
    }
  });
  await signIn();
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
  const kept = await page.evaluate(async (addresses) => {
    const found = await Promise.all(
      addresses.map((address) =>
        fetch(address, { cache: 'only-if-cached', mode: 'same-origin' }).then(
          ({ ok }) => ok && address,
          () => false,
        ),
      ),
    );
    return found.filter(Boolean);
  }, answers);
  expect(answers).not.toEqual([]);
  expect(kept).toEqual([]);
});
