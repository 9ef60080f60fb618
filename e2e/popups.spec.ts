import { expect, test } from './support/test';

test('a popup that is too long for the screen scrolls, and its buttons stay within reach', async ({
  page,
  signIn,
}) => {
  const lines = Array.from({ length: 40 }, (_, line) => `Fridge ${line + 1} is too warm`);
  await signIn('manager@harbour.test', { device: 'android' });
  await page.evaluate(
    (text) => simulatedPhone.push.send({ velmicMessageId: '32011', title: 'Fridges', text }),
    lines.join('\n'),
  );
  // What a phone's keyboard leaves of its screen.
  await page.setViewportSize({ width: 360, height: 330 });
  const question = page.getByText('Do you want to open message?');
  await expect(page.getByRole('button', { name: 'Cancel' })).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole('button', { name: 'Open' })).toBeInViewport({ ratio: 1 });
  await question.scrollIntoViewIfNeeded();
  await expect(question).toBeInViewport();
  await expect(page.getByRole('button', { name: 'Open' })).toBeInViewport({ ratio: 1 });
});
