import { choose } from './support/gestures';
import { expect, test } from './support/test';

for (const device of ['android', 'ios'] as const) {
  test(`a new printer is found, named, put on the Wi-Fi and saved, on ${device}`, async ({
    page,
    server,
    signIn,
    openApp,
  }) => {
    // A scan takes ten seconds, and a restart of the printer a minute.
    await page.clock.install();
    await signIn('manager@harbour.test', { device });
    await openApp({ device, at: '/tab/setup' });
    await page.getByRole('button', { name: 'Label Printers' }).tap();
    const printers = page.locator('label-printers ion-item');
    await expect(printers).toHaveText(['Pass', 'Pastry']);

    await page.evaluate(() => {
      simulatedPhone.bluetooth.switchOff();
      simulatedPhone.bluetooth.userAllows = false;
    });
    const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();
    const says = (text: string) => expect(page.getByText(text)).toBeVisible();
    await tap('Add Printer');
    await says('Bluetooth is not enabled!');
    // On iOS the app cannot ask for it.
    if (device === 'ios') await page.evaluate(() => simulatedPhone.bluetooth.switchOn());
    else await page.evaluate(() => (simulatedPhone.bluetooth.userAllows = true));
    await tap('Scan');
    await says('Scanning Bluetooth Devices...');
    await page.clock.runFor(11_000);
    await tap('D4J223801376');
    await says('Successfully connected with device: D4J223801376');
    await tap('Next');
    await page.getByLabel('Name*').fill('');
    await says('Required');
    await page.getByLabel('Name*').fill('Larder');
    await tap('Next');

    await says('Your printer is not configured to any Wireless network');
    const password = page.getByRole('textbox', { name: 'Password' });
    await password.fill('catch');
    await says('Password must be at least 8 characters');
    for (const [phrase, answer] of [
      ['catch of the night', 'The printer is not on the network "Harbour Staff".'],
      ['catch of the day', 'Your printer is already configured on a Wireless network'],
    ]) {
      await password.fill(phrase);
      await tap('Save Wifi');
      await says('Restarting printer, wait...');
      await page.clock.runFor(61_000);
      await says(answer);
      if (phrase.endsWith('night')) await tap('OK');
    }

    await tap('Next');
    await choose(page, 'Label Stock*', '72 × 56 mm, removable');
    await tap('Print Test Label');
    await expect
      .poll(() => page.evaluate(() => simulatedPhone.labelPrinters.unpacked.labels.length))
      .toBe(1);
    server.fail('POST printing/*', 503, 'Down for an hour', 1);
    await tap('Save Printer');
    await says('Down for an hour');
    await tap('OK');
    await tap('Save Printer');
    await expect(printers).toHaveText(['Pass', 'Pastry', 'Larder']);

    const larder = page.locator('label-printers ion-item-sliding').filter({ hasText: 'Larder' });
    await larder.getByRole('button', { name: 'Actions' }).tap();
    await larder.getByRole('img', { name: 'Edit' }).tap();
    // Apps on an iPhone have no way into the printer's network.
    const way =
      device === 'ios' ? 'successfully connected over Bluetooth' : 'has connected over WiFi';
    await says(`Printer ${way}`);
    await tap('Okay');
    await page.getByRole('switch', { name: 'Default Printer' }).tap();
    await tap('Save');
    await expect(larder).toContainText('Default');

    // Back is where the list was opened, and from there on not the list again.
    await tap('Back');
    await says('Probes');
    await tap('Back');
    await page.waitForURL(/home$/);
  });
}
