/*
 * Runs the screen through its messages, first with the printer plugin not loaded and then with a
 * search made to fail. Timers are faked, so the test passes the time itself.
 */
import { openPrinterScreen } from '../../../../testing/label-printer-screens';
import {
  type OldPrinter,
  ZebraPrintOldService,
} from '../../../domain/printing/zebra-print-old.service';
import { PlenkPrinterController } from './older-printer-chooser.ctrl';

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => void vi.useRealTimers());

it('adds what each search finds, and says what the printers answer', async () => {
  const { fixture, page, dialogs, pass } = openPrinterScreen(PlenkPrinterController);
  // The cast opens the protected members, which the view would otherwise use.
  const chooser = fixture.componentInstance as unknown as Record<string, (_?: OldPrinter) => void> &
    Record<'ssid' | 'psk', { set(text: string): void }>;
  // Emptying the list on each reading makes every check see only the messages since the one
  // before.
  const texts = () => dialogs.shown.splice(0).map(({ text }) => text);
  const printer = { name: 'Printer 2', serialNumber: '654321' };
  chooser.getListOfPrinters();
  await pass(0);
  // Two searches have run by now, the constructor's and the one above.
  expect(page.querySelectorAll('ion-item')).toHaveLength(4);

  // Nothing is typed yet, which gives the first message, "Invalid Parameters".
  chooser.setPrinterWifiParams(printer);
  chooser.ssid.set('Harbour Staff');
  chooser.psk.set('catch of the day');
  chooser.setPrinterWifiParams(printer);
  chooser.printNWConfig(printer);
  chooser.printTestLabel(printer);
  chooser.getIPAddress(printer);
  expect(texts()).toEqual([
    'Invalid Parameters',
    'Zebra Print Plugin is not loaded',
    'Zebra Print Plugin is not loaded',
    'Fail:Zebra Print Plugin is not loaded',
    'Error:Zebra Print Plugin is not loaded',
  ]);

  const find = vi.spyOn(ZebraPrintOldService.prototype, 'findPrinters');
  find.mockImplementation((_, failure) => failure('Bluetooth is off'));
  chooser.getListOfPrinters();
  find.mockRestore();
  expect(texts()).toEqual(['Error Searching for printers: Bluetooth is off']);
  // A failed search leaves the earlier finds in the list.
  expect(page.querySelectorAll('ion-item')).toHaveLength(4);
});
