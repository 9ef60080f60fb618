import type { Locator } from '@playwright/test';
import { expect, test } from './support/test';

test('a narrow phone breaks no word, and a title begins after the number of unread messages', async ({
  page,
  server,
  signIn,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  server.answer('GET MessagingWebService/messages/person', '{ "items": [], "unreadItems": 128 }');
  await signIn();
  const frame = page.locator('#frame-page');
  // These nearly fill their place.
  const expectWhole = (word: string) => {
    const text = frame.getByText(new RegExp(`\\b${word}\\b`)).first();
    return expect.poll(() => linesOf(word, text), { message: word }).toBe(1);
  };

  await page.goto('#/tab/financial');
  await expectWhole('Management');
  const unread = frame.getByText('128');
  const { x, width } = (await unread.boundingBox())!;
  expect(x + width).toBeLessThan((await frame.getByText('Financial').boundingBox())!.x);
  await unread.tap();
  await expect(page.getByText('Logout')).toBeVisible();

  await page.goto('#/tab/calendar');
  await expectWhole('Wed');
  await page.goto('#/tab/production/printing/products/');
  await expectWhole('Printing');

  await page.goto('#/tab/staffList/');
  await frame.getByText('Priya Nair').tap();
  await frame.getByText('Appraisal').tap();
  await expectWhole('Appraiser');
});

function linesOf(word: string, element: Locator): Promise<number> {
  return element.evaluate((its, sought) => {
    const text = [...its.childNodes].find((node) => node.textContent?.includes(sought))!;
    const range = document.createRange();
    range.setStart(text, text.textContent!.indexOf(sought));
    range.setEnd(text, range.startOffset + sought.length);
    return range.getClientRects().length;
  }, word);
}
