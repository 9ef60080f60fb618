/*
 * Drives the lab page of the app on a simulated Android phone: thermometers, a label printer, the
 * camera, a PIN sign-off and what the page keeps between visits. The hook sets a known PIN, signs
 * a manager in and opens the lab, so each test starts on that page. Devices are then changed
 * through switches on the page or through `simulatedPhone`, a global that exists in the page and
 * is therefore reached inside `page.evaluate`. What came of it is read back from the fields and
 * messages the user would see.
 */
import { typePin } from './support/gestures';
import { expect, test } from './support/test';

test.beforeEach(async ({ server, signIn, openApp }) => {
  // The sign-off test depends on this value: it types 4321 to be refused and 1234 to be accepted.
  server.world.person('3101')!.employee.pin = '1234';
  await signIn('manager@harbour.test', { device: 'android' });
  await openApp({ device: 'android', at: '/tab/device-lab' });
});

test('a thermometer is paired, read, lost and found again', async ({ page }) => {
  // A tap toggles this switch, so the order counts: the first tap breaks the connection, the
  // second brings the thermometer back within reach.
  const inReach = page.getByRole('switch', { name: 'WandBlue 77' });
  const pair = async () => {
    await page.getByRole('button', { name: 'Thermometer' }).tap();
    await page.getByRole('button', { name: 'WandBlue 77' }).tap();
  };
  // Names match as substrings by default, and the page also has a field labelled "Temperature to
  // measure", hence `exact`.
  const reading = page.getByRole('textbox', { name: 'Temperature', exact: true });
  const measure = (celsius: string) => page.getByLabel('Temperature to measure').fill(celsius);
  await pair();
  await expect(reading).toHaveValue('4.2');
  await measure('63');
  await expect(reading).toHaveValue('63');

  await inReach.tap();
  await expect(page.getByRole('button', { name: 'Thermometer, connection lost' })).toBeVisible();
  // The thermometer goes on measuring out of reach. The field stays at 63, and 64 shows only after
  // the thermometer has been paired again.
  await measure('64');
  await expect(reading).toHaveValue('63');
  await inReach.tap();
  await pair();
  await expect(reading).toHaveValue('64');
});

test('a temperature below zero is typed over a reading', async ({ page }) => {
  const reading = page.getByRole('textbox', { name: 'Temperature', exact: true });
  await page.getByRole('button', { name: 'Thermometer' }).tap();
  await page.getByRole('button', { name: 'Blue2 0318' }).tap();
  await expect(reading).toHaveValue('4.2');
  await reading.tap();
  // Focus alone does not hold readings off: until something is typed, the field still follows the
  // thermometer, here from 4.2 to 5.
  await page.evaluate(() => (simulatedPhone.thermometers.blue2.temperature = 5));
  await expect(reading).toHaveValue('5');
  // Typing replaces the reading of 5, the comma becomes a point and the sign button turns 18.5
  // into -18.5. From here on a new reading of 6 must leave the typed value alone, until the button
  // on the thermometer is pressed.
  await page.keyboard.type('18,5');
  await page.getByRole('button', { name: 'Change the sign' }).tap();
  await expect(reading).toBeFocused();
  await page.evaluate(() => (simulatedPhone.thermometers.blue2.temperature = 6));
  await expect(reading).toHaveValue('-18.5');
  await page.evaluate(() => simulatedPhone.thermometers.blue2.pressButton());
  await expect(reading).toHaveValue('6');
});

test('a printer that vanishes between two labels prints the second once it is back', async ({
  page,
}) => {
  const label = page.getByRole('textbox', { name: 'Label' });
  const print = page.getByRole('button', { name: 'Print label' });
  const pass = page.getByRole('listitem').filter({ hasText: 'Pass' });
  const inReach = page.getByRole('switch', { name: 'D4J205100871' });
  await pass.tap();
  await expect(pass).toContainText('Connected');
  await print.tap();
  await expect(page.getByText('Label 1 as it arrived')).toBeVisible();
  await expect(page.getByAltText('The printed label')).toBeVisible();

  // The label is changed and sent while the printer is away. Its text has to survive the failure,
  // because the later print goes ahead without filling the field again.
  await inReach.tap();
  await expect(pass).toContainText('No connection');
  await label.fill('^XA^FO30,40^FDFish pie^FS^XZ');
  await print.tap();
  await expect(page.getByText('The label was not printed.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();

  await inReach.tap();
  await pass.tap();
  await expect(pass).toContainText('Connected');
  await print.tap();
  // Print was tapped three times, but the failed attempt takes no number, so this is label 2.
  await expect(page.getByText('Label 2 as it arrived')).toBeVisible();
  await expect(page.locator('pre')).toHaveText('^XA^FO30,40^FDFish pie^FS^XZ');
});

test('the lab draws the letters that a printer reads in the bytes of a label', async ({ page }) => {
  const [named, asUnicode, unnamed] = await page.evaluate(async () => {
    // Gives one character for each UTF-8 byte: "è" becomes the two characters with codes 195 and
    // 168. This way a string can carry the raw bytes that the `^CI28` label needs.
    const unicode = String.fromCharCode(...new TextEncoder().encode('Crème_£'));
    const pictures: string[] = [];
    for (const text of ['^CI27^FO9,9^FDCrème_£', `^CI28^FO9,9^FD${unicode}`, '^FO9,9^FDCrème_£']) {
      const image = new Image();
      image.src = await simulatedPhone.labelPrinters.pass.draw(`^XA${text}^FS^XZ`);
      // Without this wait the image could still have a width of 0, and the canvas would stay
      // empty.
      await image.decode();
      const canvas = document.createElement('canvas');
      canvas.width = image.width;
      canvas.height = image.height;
      canvas.getContext('2d')!.drawImage(image, 0, 0);
      // The drawn pixels are compared through the canvas, so it does not matter how each source
      // image was encoded.
      pictures.push(canvas.toDataURL());
    }
    return pictures;
  });
  // Comparing to a boolean keeps a failure short; otherwise whole data URLs would be printed.
  expect(named === asUnicode).toBe(true);
  expect(named === unnamed).toBe(false);
});

test('a manager signs off with the right PIN alone', async ({ page }) => {
  await page.getByRole('button', { name: 'Sign off' }).tap();
  await typePin(page, '4321');
  await page.getByRole('button', { name: 'Continue' }).tap();
  await expect(page.getByText('Incorrect PIN.')).toBeVisible();
  // One tap for each of the four characters: the refused digits are still there and would come
  // before the right PIN.
  for (const _ of '4321') await page.getByRole('button', { name: 'Delete digit' }).tap();
  await typePin(page, '1234');
  await page.getByRole('button', { name: 'Continue' }).tap();
  await expect(page.getByText('Signed by Nora Keane')).toBeVisible();
});

test('a photo is stored once the app may use the camera', async ({ page }) => {
  const allowed = page.getByRole('switch', { name: 'The app may use the camera' });
  const take = page.getByRole('button', { name: 'Take photo' });
  const photo = page.getByAltText('The stored photo');
  // The camera is allowed at first, so this tap takes the permission away and the later one gives
  // it back.
  await allowed.tap();
  await take.tap();
  await expect(page.getByText('No Access to the Camera')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();
  await expect(photo).toBeHidden();
  await allowed.tap();
  await take.tap();
  // A natural width is known only once the image has loaded, so this proves a stored picture and
  // not merely an element.
  await expect(photo).toHaveJSProperty('naturalWidth', 1600);
});

test('the lab comes back as it was left until home, built anew, empties what is kept', async ({
  page,
  openApp,
}) => {
  const lab = { device: 'android', at: '/tab/device-lab' } as const;
  const label = page.getByRole('textbox', { name: 'Label' });
  const banner = page.getByRole('button', { name: 'New allergen chart', exact: true });
  const home = page.getByRole('button', { name: 'Home' });
  // The opened banner serves as a marker. If home is later shown with the banner closed, the page
  // was built anew and not taken from what was kept.
  await home.tap();
  await banner.tap();
  await expect(banner).toHaveAttribute('aria-expanded', 'true');

  await openApp(lab);
  await label.fill('Fish pie');
  await openApp({ device: 'android', at: '/tab/support' });
  await expect(label).toBeHidden();
  await openApp(lab);
  await expect(label).toHaveValue('Fish pie');

  await home.tap();
  await expect(banner).toHaveAttribute('aria-expanded', 'false');
  await openApp(lab);
  // Building home anew has dropped the kept lab, so "Fish pie" is gone and the label starts with
  // its first text again.
  await expect(label).toHaveValue(/Soup of the day/);
});
