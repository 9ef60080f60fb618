/*
 * Drives the edit screen against a simulated printer and server, checking what reaches the
 * printer, what the connection log shows and which records are saved. Every test starts with
 * openPass, which lays down the stored record of printer 301 and the server's answers before the
 * screen opens. The test then moves the fake clock with pass, since connecting waits on timers,
 * and reads the log, the dialogs and the PUT requests. Protected methods of the screen are reached
 * through casts, as the tests call them without a button.
 */
import { TestBed } from '@angular/core/testing';
import { status } from '../../../../../testing/fake-server';
import { openPrinterScreen } from '../../../../../testing/label-printer-screens';
import { passRecord } from '../../../../../testing/label-printers';
import { TrackService } from '../../../../core/log/track.service';
import { PrinterService } from '../../../../domain/printing/printer.service';
import { getWpaPskKeyFromPassphrase } from '../../../../domain/printing/wpa-key';
import { ZebraWifiService } from '../../../../domain/printing/zebra-wifi.service';
import { ConnectionLog } from './connection-log';
import { EditPrinterController } from './edit-printer.ctrl';
import { WirelessSettings } from './wireless-settings';

const PASS = 'printing/printers/7/301';
const SERIAL_NUMBER = '2a25';

// Date is not in the list and stays real; timeouts and intervals wait until a test moves the
// clock.
beforeEach(
  () =>
    void vi.useFakeTimers({
      toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'],
    }),
);
// Without this a faked clock would carry over into whatever runs next in the same environment.
afterEach(() => void vi.useRealTimers());

/**
 * Taken from the helper's own signature, so the type follows when the helper changes; NonNullable
 * drops the case of no options.
 */
type Prepare = NonNullable<Parameters<typeof openPrinterScreen>[1]>['prepare'];

/**
 * Opens the screen on printer 301 of outlet 7. A given address goes both into the stored record
 * and into the printer's own settings, so the two agree; without one the record has an empty
 * address and the printer's settings stay as they are.
 */
function openPass({ address = '', prepare }: { address?: string; prepare?: Prepare } = {}) {
  const stored = { labelStock: { id: '5' }, printerAddress: address, note: 'kept' };
  const screen = openPrinterScreen(EditPrinterController, {
    params: { printerId: '301', printer: null },
    // The test's own prepare runs last, so that it can replace the answers set here, as the test
    // of the label stock does with its GET.
    prepare: (phone, server) => {
      if (address) phone.pass.settings['ip.addr'] = address;
      server.on(`GET ${PASS}`, passRecord(stored)).on(`PUT ${PASS}`, { id: '301' });
      prepare?.(phone, server);
    },
  });
  // The screen provides its own ConnectionLog, so it has to come from the element's injector and
  // not from TestBed.
  const log = screen.fixture.debugElement.injector.get(ConnectionLog);
  // A function, because the requests are filtered afresh at each call and a test compares counts
  // before and after a step.
  const saves = () => screen.server.requests.filter(({ method }) => method === 'PUT');
  return { ...screen, log, saves };
}

it('prefers the network, and opens a lost socket again for the next label', async () => {
  const { phone, log, saves, pass, tap } = openPass({ address: '192.168.1.40' });
  await pass(3);
  expect(log.result()?.message).toMatch(/over WiFi/);
  // No state for bleEnabled means that the Bluetooth steps were not begun once the network had
  // answered.
  expect([log.address(), log.states().bleEnabled]).toEqual(['192.168.1.40', undefined]);
  expect([phone.pass.linked, saves()]).toEqual([false, []]);

  // Closes the socket without telling the screen; the one label below proves that printing opened
  // it again.
  TestBed.inject(ZebraWifiService).disconnect();
  await tap('Print Test Label');
  expect(phone.pass.labels).toHaveLength(1);
});

it('saves what the printer tells over Bluetooth, but not what it keeps to itself', async () => {
  const { log, saves, dialogs, fixture, pass, tap } = openPass({
    prepare: ({ pass: printer }) => {
      const read = printer.read.bind(printer);
      vi.spyOn(printer, 'read').mockImplementation((characteristic) => {
        // This read fails, so the SN-1 expected below cannot come from it: a failed read must not
        // wipe the stored serial number.
        if (characteristic.includes(SERIAL_NUMBER)) throw new Error('Busy');
        return read(characteristic);
      });
    },
  });
  await pass(5);
  expect(log.result()?.message).toMatch(/over Bluetooth/);
  expect(saves()).toHaveLength(1);
  expect(saves()[0].body).toMatchObject({
    name: 'Pass',
    serialNumber: 'SN-1',
    printerModel: 'ZD421',
    printerAddress: '0.0.0.0',
    labelStock: { id: '5' },
    note: 'kept',
  });

  // A link that is up already tells nothing new.
  await (fixture.componentInstance as unknown as { activate(): Promise<void> }).activate();
  await pass(2);
  expect([log.states().bleConnected, saves().length]).toEqual(['success', 1]);

  dialogs.answers['Network Configuration'] = ['Yes'];
  await tap('Reset Network Configuration');
  // The second save is the one with the address taken back. It is there while the countdown still
  // shows 60s, as the restart does not wait for it.
  expect([dialogs.loadingText(), saves().length]).toEqual(['Restarting printer, wait...\n60s', 2]);
});

it('leaves the printer in use alone when the record cannot be loaded', async () => {
  const { phone, server, log, fixture, pass } = openPass();
  await pass(5);
  // The first activation has linked the printer by now. The second empties the form, yet the link
  // must outlive it.
  server.on(`GET ${PASS}`, status(503));
  await (fixture.componentInstance as unknown as { activate(): Promise<void> }).activate();
  await pass(5);
  expect([log.states().config, phone.pass.linked]).toEqual(['error', true]);
});

it('gives the label stock back with the kind of id with which it came', async () => {
  const { saves, pass, enter, fixture } = openPass({
    address: '192.168.1.40',
    prepare: (_, server) =>
      server
        .on(`GET ${PASS}`, {
          ...passRecord({ printerAddress: '192.168.1.40' }),
          labelStock: { id: 5, size: 'S' },
        })
        .on('GET printing/labelStocks/1', [
          { id: 5, description: 'Small' },
          { id: 6, description: 'Large' },
        ]),
  });
  await pass(3);
  const screen = fixture.componentInstance as unknown as { savePrinter(): Promise<void> };
  await screen.savePrinter();
  // The field hands over the text '6', but the record and the list use numbers, so the body must
  // hold 6. The size of the stock is dropped on the way.
  await enter('Label Stock*', '6');
  await screen.savePrinter();
  expect(saves().map(({ body }) => body.labelStock)).toEqual([{ id: 5 }, { id: 6 }]);
});

it('offers another attempt at a printer that never answers', async () => {
  const { phone, log, saves, dialogs, pass } = openPass({
    prepare: ({ pass: printer }) => printer.vanish(),
  });
  // After 15 the attempt is still open; after 10 more, 25 in all, it has failed.
  await pass(15);
  expect(log.result()).toBeNull();
  await pass(10);
  expect(log.result()).toMatchObject({ isConnected: false });
  expect([saves(), dialogs.loading()]).toEqual([[], false]);
  expect(dialogs.shown.map(({ title }) => title)).toEqual(['Connection Log']);
  expect(phone.pass.linked).toBe(false);
});

it('saves nothing once the screen is left while it connects', async () => {
  const { phone, saves, dialogs, fixture, pass } = openPass({
    prepare: ({ pass: printer }) => printer.vanish(),
  });
  await pass(3);
  fixture.destroy();
  // The printer answers again after the screen has gone, so an attempt that went on regardless
  // would show up as a PUT or a loading popup.
  phone.pass.comeBack();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([saves(), dialogs.loading()]).toEqual([[], false]);
});

it('sets and clears the marks of the outlet only when the printer is saved', async () => {
  const { server, dialogs, page, go, pass, fixture } = openPass({ address: '192.168.1.40' });
  await pass(3);
  const printers = TestBed.inject(PrinterService);
  // Flips the first switch, saves, and gives the default printer then stored for outlet 7.
  const mark = async (checked: boolean) => {
    page
      .querySelector('ion-toggle')!
      .dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
    // The title bar, which has the button, is not part of this page.
    await (fixture.componentInstance as unknown as { savePrinter(): Promise<void> }).savePrinter();
    return printers.getDefaultPrinterId('7');
  };
  // A refused save must leave the mark unset and the screen open.
  server.on(`PUT ${PASS}`, status(503, { message: 'Down for an hour' }));
  expect(await mark(true)).toBeNull();
  expect(dialogs.shown.at(-1)?.text).toBe('Down for an hour');
  expect(go).not.toHaveBeenCalled();

  server.on(`PUT ${PASS}`, {});
  expect(await mark(true)).toBe('301');
  expect(await mark(false)).toBeNull();
  // Another printer has become the default meanwhile. Switching off 301 may clear its own mark,
  // but not that of 302.
  printers.setDefaultPrinter('302', '7');
  expect(await mark(false)).toBe('302');
});

it('moves a printer to another network, and keeps the key out of the log', async () => {
  const { phone, dialogs, wifi, saves, pass, fixture } = openPass({ address: '192.168.1.40' });
  const logged = (['debug', 'error', 'critical'] as const).map((level) =>
    vi.spyOn(TestBed.inject(TrackService), level),
  );
  await pass(3);
  const settings = fixture.debugElement.injector.get(WirelessSettings);
  const screen = fixture.componentInstance as unknown as { onShowWifiSettings(): Promise<void> };
  // Gives what the popup's last button returns: false keeps the popup open, true lets it close.
  const save = async (phrase: string) => {
    await screen.onShowWifiSettings();
    settings.setPassword(phrase);
    return dialogs.shown.at(-1)?.buttons?.at(-1)?.tapped?.();
  };
  // Seven characters, one fewer than the shortest passphrase that WPA allows.
  expect(await save('too few')).toBe(false);
  wifi.networks = ['Harbour Guests'];
  expect(await save('table for two')).toBe(false);
  expect(dialogs.shown.at(-1)?.text).toBe('Please choose a network.');

  wifi.connectedTo = 'Harbour Guests';
  // Printers close a socket that nobody uses.
  TestBed.inject(ZebraWifiService).disconnect();
  expect(await save('table for two')).toBe(true);
  await pass(1);
  expect(dialogs.loadingText()).toMatch(/^Restarting printer/);
  await pass(100);
  expect(phone.pass.settings['wlan.essid']).toBe('Harbour Guests');
  expect(saves().at(-1)?.body.printerAddress).toBe('192.168.1.1');
  expect([dialogs.loading(), dialogs.shown.at(-1)?.title]).toEqual([
    false,
    'Wireless Configuration',
  ]);

  const entries = JSON.stringify(logged.flatMap(({ mock }) => mock.calls));
  expect(entries).toContain('Send printer Wifi connection command for: Harbour Guests');
  const key = getWpaPskKeyFromPassphrase('table for two', 'Harbour Guests');
  // The flag i finds the key in capital or small hexadecimal digits alike.
  expect(entries).not.toMatch(new RegExp(`table for two|${key}`, 'i'));
});
