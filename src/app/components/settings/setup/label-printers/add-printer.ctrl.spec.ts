/*
 * Drives the wizard for a new label printer from the Bluetooth search to the saved record, against
 * a simulated printer, network and server. `openWizard` lets the first search run out and
 * `comeToWifi` goes on to the Wi-Fi step, where several tests begin. Timers are faked and `pass`
 * moves them on by seconds, so the numbers given to it have to cover the search, the connection
 * and the restart.
 */
import { TestBed } from '@angular/core/testing';
import { status } from '../../../../../testing/fake-server';
import { openPrinterScreen } from '../../../../../testing/label-printer-screens';
import { passRecord } from '../../../../../testing/label-printers';
import { NetworkState, TcpSockets } from '../../../../../platform/ports';
import type { SimulatedNetwork } from '../../../../../platform/simulated/simulated-network';
import { ZebraBLEService } from '../../../../domain/printing/zebra-ble.service';
import { AddPrinterCtrl } from './add-printer.ctrl';

const PRINTERS = 'printing/printers/7';

// The list names timers alone, so `Date` stays real.
beforeEach(
  () =>
    void vi.useFakeTimers({
      toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'],
    }),
);
afterEach(() => void vi.useRealTimers());

async function openWizard(platform: 'android' | 'ios' = 'android') {
  const screen = openPrinterScreen(AddPrinterCtrl, { platform });
  const buttons = () =>
    [...screen.page.querySelectorAll('.buttons ion-button')].map((button) =>
      button.textContent.trim(),
    );
  // Eleven seconds let the search that starts with the screen come to its end, so that its
  // printers can be tapped.
  await screen.pass(11);
  return { ...screen, buttons };
}

type Wizard = Awaited<ReturnType<typeof openWizard>>;

async function comeToWifi({ tap, enter, pass }: Wizard): Promise<void> {
  await tap('SN-2');
  await pass(4);
  await tap('Next');
  // Needed to get on: a blank name keeps the wizard at this step.
  await enter('Name*', 'Larder');
  await tap('Next');
  // `nextView` does not await the network check and the preparation of the form, so they get a
  // second here.
  await pass(1);
}

it.each([
  ['an iPhone', 'ios'],
  ['a phone with mobile data', 'android'],
] as const)('knows on %s that the printer has joined the Wi-Fi', async (_, platform) => {
  const wizard = await openWizard(platform);
  const network = TestBed.inject(NetworkState) as SimulatedNetwork;
  // The phone is online, but not by Wi-Fi; the wizard must still learn that the printer has
  // joined.
  if (platform === 'android') network.goOnline('cellular');
  await comeToWifi(wizard);
  await wizard.enter('Password', 'catch of the day');
  await wizard.tap('Save Wifi');
  // Outlasts the countdown of 60 seconds and leaves ten for the new connection.
  await wizard.pass(70);
  // 'Next' in place of 'Save Wifi' means that the printer is on the network and the form counts as
  // unchanged again.
  expect([wizard.dialogs.shown, wizard.buttons()]).toEqual([[], ['Skip', 'Next']]);
  await wizard.tap('Next');
  await wizard.tap('Print Test Label');
  expect(wizard.phone.pastry.labels).toHaveLength(1);
});

it('keeps what is typed while the printer is looked for on the network', async () => {
  const wizard = await openWizard();
  // It has an address, but does not answer there.
  wizard.phone.pastry.settings['ip.addr'] = '10.0.0.9';
  // The socket neither opens nor fails, so the check is still waiting while somebody types.
  vi.spyOn(TestBed.inject(TcpSockets), 'connect').mockImplementation(() => ({
    opened: new Promise(() => undefined),
    isOpen: false,
    write: () => Promise.reject(new Error('Closed')),
    close: () => undefined,
  }));
  await comeToWifi(wizard);
  await wizard.enter('Password', 'catch of the day');
  await wizard.pass(40);
  const password = wizard.page.querySelector<HTMLElement & { value: string }>('[type=password]');
  expect([password!.value, wizard.buttons()]).toEqual(['catch of the day', ['Skip', 'Save Wifi']]);
});

it('says that a printer never answers, and does not go on', async () => {
  const { phone, dialogs, tap, pass, buttons } = await openWizard();
  // It vanishes after the search, so its row is still there to be tapped.
  phone.pastry.vanish();
  await tap('SN-2');
  expect(dialogs.loadingText()).toBe('Connecting...');
  await pass(21);
  expect(dialogs.shown.at(-1)).toMatchObject({
    title: 'Warning',
    markup: 'Printer has disconnected or is connected to another device!',
  });
  // Without a connection there is no record, so `canGoOn` stays false and no button shows.
  expect([dialogs.loading(), buttons()]).toEqual([false, []]);
});

it('shows no printer as connected after another search, which ends the connection', async () => {
  const { phone, page, tap, pass, buttons } = await openWizard();
  const marks = () => page.querySelectorAll('.connected').length;
  await tap('SN-2');
  await pass(4);
  expect([marks(), phone.pastry.linked]).toEqual([1, true]);
  page.querySelector<HTMLElement>('.head ion-button')!.click();
  await pass(11);
  // 'Next' remains although the link has ended, because the record from the first connection is
  // kept.
  expect([marks(), phone.pastry.linked, buttons()]).toEqual([0, false, ['Next']]);
});

it('puts a printer on the Wi-Fi once the pass phrase is right, and saves it', async () => {
  const wizard = await openWizard();
  const { phone, server, go, dialogs, tap, enter, pass, buttons } = wizard;
  await comeToWifi(wizard);
  expect(buttons()).toEqual(['Skip', 'Save Wifi']);

  // This pass phrase yields no command, so saving stops before any loading text shows.
  await enter('Password', 'short');
  await tap('Save Wifi');
  expect(dialogs.loading()).toBe(false);
  // Long enough to be sent, but wrong: the mistake shows only after the printer has restarted.
  await enter('Password', 'catch of the night');
  await tap('Save Wifi');
  expect(dialogs.loadingText()).toBe('Restarting printer, wait...\n60s');
  await pass(30);
  expect(dialogs.loadingText()).toMatch(/30s$/);
  // With the 30 seconds above this makes 70, ten more than the countdown.
  await pass(40);
  expect(dialogs.shown.map(({ text }) => text)).toEqual([
    'The printer is not on the network "Harbour Staff". Please check the password.',
  ]);
  expect(buttons()).toEqual(['Skip', 'Save Wifi']);

  await enter('Password', 'catch of the day');
  await tap('Save Wifi');
  await pass(70);
  expect(buttons()).toEqual(['Skip', 'Next']);
  await tap('Next');
  await tap('Print Test Label');
  // The label starts 120 from the left and 40 from the top, the same offsets that the saved record
  // holds below.
  expect(phone.pastry.labels.at(-1)).toContain('^LH120,40');

  await tap('Save Printer');
  expect(dialogs.shown.at(-1)?.title).toBe('Invalid Fields');
  await enter('Label Stock*', '5');
  server.on(`POST ${PRINTERS}`, { id: '9' });
  await tap('Save Printer');
  // The exact comparison also proves that `ssid` is not sent.
  expect(server.requests.at(-1)?.body).toEqual({
    name: 'Larder',
    identifier: 'PASTRY-BT',
    printerType: 'Zebra',
    printerAddress: '192.168.1.2',
    printerModel: 'ZD421',
    printerFirmware: 'V84.20.21Z',
    serialNumber: 'SN-2',
    osConfiguration: 'android',
    labelStock: { id: '5' },
    topOffSet: 40,
    leftOffset: 120,
  });
  expect(go).toHaveBeenCalledWith('tab.labelPrintersSetup', { companyId: '7' }, expect.anything());
});

it('starts nothing more once the screen is left while the printer restarts', async () => {
  const wizard = await openWizard();
  const { phone, dialogs, fixture, tap, enter, pass } = wizard;
  await comeToWifi(wizard);
  await enter('Password', 'catch of the day');
  await tap('Save Wifi');
  await pass(5);
  expect([dialogs.loading(), dialogs.shown]).toEqual([true, []]);

  fixture.destroy();
  expect(dialogs.loading()).toBe(false);
  // Ninety seconds are longer than the whole restart, so a wait that outlived the screen would
  // show up here.
  await vi.advanceTimersByTimeAsync(90_000);
  expect([phone.pastry.linked, dialogs.loading(), dialogs.shown]).toEqual([false, false, []]);

  // A connection made after the wizard is gone must still report when it drops.
  await TestBed.inject(ZebraBLEService).connect(passRecord());
  phone.pass.vanish();
  expect(dialogs.shown.at(-1)?.title).toBe('Printer Error');
});

it("does not put the phone's network in place of a typed one", async () => {
  const wizard = await openWizard('ios');
  let tell = (_: string): void => undefined;
  // Holds the phone's answer back until `tell` is called, so that it comes after the typing.
  wizard.wifi.connectedNetwork = () => new Promise((resolve) => (tell = resolve));
  await comeToWifi(wizard);
  const network = () =>
    wizard.page.querySelector<HTMLElement & { value: string }>('wireless-form ion-input')!.value;
  await wizard.enter('Network', 'Kitchen');
  tell('Harbour Staff');
  await wizard.pass(0);
  expect(network()).toBe('Kitchen');
});

it('stores a printer once, also when the answer to the first save was lost', async () => {
  const wizard = await openWizard();
  const { server, dialogs, tap, enter } = wizard;
  await comeToWifi(wizard);
  await tap('Skip');
  await enter('Label Stock*', '5');
  server.on(`POST ${PRINTERS}`, () => Promise.reject(new TypeError('Failed to fetch')));
  await tap('Save Printer');
  expect(dialogs.shown.at(-1)?.text).toBe('Error saving printer');

  // The first save did reach the server, so the next one finds the record by its identifier and
  // has to update it.
  server
    .on(`GET ${PRINTERS}`, [{ id: '9', identifier: 'PASTRY-BT', note: 'kept' }])
    .on(`PUT ${PRINTERS}/9`, status(200));
  await tap('Save Printer');
  expect(server.calls.filter((call) => call.startsWith('POST'))).toHaveLength(1);
  // `note` is unknown to the wizard; it must survive the update.
  expect(server.requests.at(-1)).toMatchObject({
    method: 'PUT',
    body: { id: '9', name: 'Larder', note: 'kept' },
  });
});
