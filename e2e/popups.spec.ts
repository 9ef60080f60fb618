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

test('the second tap of a double one reaches neither a popup that opens nor what lies behind one that closes', async ({
  page,
  openApp,
  signIn,
}) => {
  const device = 'android';
  const newCount = page.getByRole('button', { name: 'New Count' });
  const cancel = page.getByRole('button', { name: 'Cancel' });
  const unfolded = page.locator('ion-label.wrapped');
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await expect(page.getByText('Counted by').last()).toBeVisible();
  // Long enough for a slow machine's second tap.
  await page.addStyleTag({
    content: '.double-tap-guard { animation-duration: 3s !important; }',
  });

  await newCount.tap();
  const { x, y, width, height } = (await cancel.boundingBox())!;
  const tapThere = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  await tapThere();
  await cancel.tap(); // is still there
  await tapThere();
  await newCount.tap({ trial: true });
  await expect(unfolded).toHaveCount(0);
  await tapThere();
  await expect(unfolded).toHaveCount(1);
});

test('the buttons of a form stay in sight while the keyboard is up', async ({
  page,
  openApp,
  signIn,
}) => {
  await signIn('manager@harbour.test');
  await openApp({ at: '/tab/inventoryCount' });
  await page.getByRole('button', { name: 'New Count' }).tap();
  await page.setViewportSize({ width: 390, height: 360 });
  await expect(page.getByRole('button', { name: 'Create' })).toBeInViewport({ ratio: 1 });
});
