/*
 * Drives the whole label screen against a fake server, fake printers and a fake clock, and judges
 * it by what the page shows, what the printers receive and what is posted to the service. Each
 * test calls open, which prepares the answers and settings, creates the component and lets its
 * first load finish. After that, taps go through the real buttons, and time passes only when a
 * test lets it.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import type { LabelPrinter } from '../../../../common/printing/label-printer';
import { SettingsStore } from '../../../../platform/ports';
import { FakeServer, status } from '../../../../testing/fake-server';
import { passRecord, pastryRecord, phoneWithPrinters } from '../../../../testing/label-printers';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { AutoConnectPrinterService } from '../../../domain/printing/auto-connect-printer.service';
import type { PrinterHandle } from '../../../domain/printing/printer-handle';
import { PrinterService } from '../../../domain/printing/printer.service';
import { LabelPopups } from '../label-popups';
import { ProductionPrintingProductsCtrl } from './product-labels.ctrl';

const labelStock = { id: '5' };
const pass = passRecord({ labelStock });
const pastry = pastryRecord({ labelStock });
const template = {
  id: '1',
  printerType: 'Zebra',
  labelStockId: labelStock,
  pageTemplateTypeId: { isBatchRequired: false },
  template: '^XA^FO0,0^FD{{productDescription}} {{employee}}^FS^XZ',
};

beforeEach(() => {
  // Only these are faked; other timers stay real. The clock starts at 14:20 on 3 May 2027, from
  // which the expected days below follow.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  vi.setSystemTime(new Date(2027, 4, 3, 14, 20));
});
afterEach(() => void vi.useRealTimers());

type Phone = ReturnType<typeof phoneWithPrinters>;

async function open(
  printers: LabelPrinter[],
  prepare?: (server: FakeServer, phone: Phone) => void,
) {
  const phone = phoneWithPrinters();
  const server = new FakeServer()
    .on('GET printing/printers/7', printers)
    .on('GET printing/templates', [template])
    .on('GET hrm/employees/3', { id: 3, firstName: 'Nora', pin: '4711', serverNumber: '4711' })
    .on('GET inventory/labels/products/7', [{ id: 9, description: 'Dill', stockCode: 'D' }])
    .on('GET inventory/v2/products/9', { id: 9, description: 'Dill, chopped' })
    .on('GET security/isAllowed', { success: true })
    .on('POST printing/printedLabels', {});
  // Comes after the usual answers, so that a test can replace one before the first load asks for
  // it.
  prepare?.(server, phone);
  const connected = { current: null as LabelPrinter | null };
  // Reads the current printer at the time of the call, so a test can still connect one after the
  // screen has opened.
  const autoConnect = {
    getConnectedPrinter: () =>
      connected.current && ({ getConfig: () => connected.current } as PrinterHandle),
  };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      server.provider,
      ...phone.providers,
      { provide: Dialogs, useClass: TestDialogs },
      { provide: StateService, useValue: {} },
      { provide: AutoConnectPrinterService, useValue: autoConnect },
      { provide: CURRENT_SCREEN, useValue: { params: { categoryId: '2' }, shown: () => true } },
    ],
  });
  // The component reads the outlet's id in a field and starts to load in its constructor, so the
  // address and the settings have to stand before it is created.
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const settings = { currentCompanyId: '7', currentCorporateId: '1', currentPersonId: '3' };
  for (const [key, value] of Object.entries(settings)) {
    void TestBed.inject(SettingsStore).set(key, value);
  }
  const dialogs = TestBed.inject(Dialogs) as TestDialogs;
  // A bare spy lets the real popup through; a test that expects the question gives it an answer.
  const choosePrinter = vi.spyOn(TestBed.inject(LabelPopups), 'choosePrinter');
  const fixture = TestBed.createComponent(ProductionPrintingProductsCtrl);
  const page = fixture.nativeElement as HTMLElement;
  // Runs the timers that fall due and lets promises settle in between, then renders, so that the
  // page shows the outcome.
  const pass = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    fixture.detectChanges();
  };
  /** By the text, or by the icon's name. */
  const tap = async (text: string) => {
    const all = [...page.querySelectorAll<HTMLElement>('button, ion-button')];
    const icon = (one: HTMLElement) => one.querySelector('ion-icon')?.name;
    const button = all.find((one) => one.textContent.trim() === text || icon(one) === text);
    // Names what the page shows instead, as a missing button mostly means that the screen is in
    // another state.
    if (!button) throw new Error(`There is no "${text}" in: ${page.textContent}`);
    button.click();
    await pass(2);
  };
  // The bodies of all label records so far, in the order in which they were sent.
  const records = () =>
    server.requests.filter(({ path }) => path === 'printing/printedLabels').map(({ body }) => body);
  await pass(2);
  return { phone, server, dialogs, choosePrinter, connected, page, pass, tap, records };
}

it('prints on the only printer, from the full record, and tells the service', async () => {
  const { phone, dialogs, tap, records } = await open([pass]);
  // The link exists before the first tap: opening the screen is enough.
  expect(phone.pass.linked).toBe(true);
  expect(TestBed.inject(PrinterService).getDefaultPrinterId('7')).toBe('301');
  await tap('Dill');
  expect(phone.pass.labels).toHaveLength(1);
  // The description comes from the full record, not from the list's "Dill". The employee is served
  // with a pin and a serverNumber too, and neither may reach the label.
  expect(phone.pass.labels[0]).toContain('Dill, chopped {"id":3,"firstName":"Nora"}');
  // The full record has no shelf life.
  const day = '2027-05-03';
  expect(records()).toMatchObject([{ printed: day, expired: day, labelNr: 0, batchNr: 0 }]);

  vi.spyOn(phone.bluetooth, 'write').mockRejectedValueOnce(new Error('Busy'));
  await tap('Dill');
  expect(dialogs.shown.at(-1)?.text).toMatch(/^An error happened/);
  // The label whose writing failed is recorded like the first one, so there is a record for each
  // tap.
  expect(records()).toHaveLength(2);
});

it('gives a listed product a day when its full record cannot be read', async () => {
  const { tap, records } = await open([pass], (server) =>
    server.on('GET inventory/v2/products/9', status(503)),
  );
  await tap('Dill');
  // The listed product was given the default life of 24 hours, which leads from 3 to 4 May.
  expect(records()).toMatchObject([{ expired: '2027-05-04' }]);
});

it('remembers a printer that somebody picks only when it can be reached', async () => {
  const { phone, dialogs, choosePrinter, tap } = await open([pass, pastry]);
  const registry = TestBed.inject(PrinterService);
  // With two printers and no default somebody has to choose, and the chosen one is now out of
  // reach.
  phone.bluetooth.switchOff();
  choosePrinter.mockResolvedValue(pastry);
  await tap('Dill');
  expect(dialogs.shown.at(-1)).toMatchObject({ title: 'Error' });
  expect(registry.getDefaultPrinterId('7')).toBeNull();

  // The next label tries the same one.
  phone.bluetooth.switchOn();
  await tap('Dill');
  // Calls are counted from the start of the test, so the single one belongs to the failed attempt:
  // the second tap did not ask again.
  expect([phone.pastry.labels.length, choosePrinter.mock.calls.length]).toEqual([1, 1]);

  dialogs.answers['Successfully Connected'] = ['Disconnect'];
  await tap('print-outline');
  expect(phone.pastry.linked).toBe(false);
  await tap('Dill');
  // Disconnecting by hand gives up the choice, so the next label asks once more; this time the
  // printer is reached and becomes the default.
  expect(choosePrinter).toHaveBeenCalledTimes(2);
  expect(registry.getDefaultPrinterId('7')).toBe('302');
});

it('shows the products while it still looks for the printer, which then takes the label', async () => {
  // Has to happen before the component exists, since its first load already looks for the printer.
  const away = (_: FakeServer, phone: Phone) => void (phone.pass.present = false);
  const { phone, dialogs, tap, pass: wait } = await open([pass], away);
  expect(dialogs.loadingText()).toBe('Connecting to printer\nPass');
  // Six seconds after opening, the printer is still away, yet nothing covers the list any longer.
  await wait(4);
  expect(dialogs.loading()).toBe(false);
  await tap('Dill');
  // The label has been waiting since the tap; it is printed once, and the wait raises no error.
  phone.pass.comeBack();
  await wait(2);
  expect(phone.pass.labels).toHaveLength(1);
  expect(dialogs.shown).toEqual([]);
});

it('takes the printer that the app has connected only when it is one of the outlet', async () => {
  const { server, connected, phone, pass: wait } = await open([pass]);
  // The app still holds the former outlet's printer, which is not on the list of outlet 8. The
  // answers for that outlet must be set before the event, as the event starts the load.
  connected.current = pass;
  server.on('GET printing/printers/8', [pastry]).on('GET inventory/labels/products/8', []);
  TestBed.inject(EventBus).emit('companyChanged', '8');
  await wait(2);
  expect([phone.pass.linked, phone.pastry.linked]).toEqual([false, true]);
});

it('says what could not be done, and calls no list empty that was not loaded', async () => {
  const { server, dialogs, page, tap } = await open([], (answers) =>
    answers.on('GET inventory/labels/products/7', status(503)),
  );
  // A failed load and an empty list are different things to the reader, and only the former offers
  // another try.
  expect(page.textContent).toContain('could not be loaded');
  expect(page.textContent).not.toContain('No Products');
  server.on('GET inventory/labels/products/7', [{ id: 9, description: 'Dill' }]);
  await tap('Try Again');
  await tap('Dill');
  // The outlet has no printers at all, so there is nothing to choose from.
  expect(dialogs.shown.at(-1)?.title).toBe('No Printers Available');

  await tap('pencil-outline');
  dialogs.answers['Retire Label'] = ['OK'];
  await tap('remove-circle');
  // No answer was set for retiring a label, so the request fails and the product's name appears in
  // the message.
  expect(dialogs.shown.at(-1)?.text).toBe('"Dill" could not be retired.');
  await tap('checkmark-outline');

  await tap('search-outline');
  await tap('Search');
  // The setting with the search tree has no answer yet, which counts as a failed request. The null
  // set next is an answer, and leads to the other message.
  expect(dialogs.shown.at(-1)?.text).toMatch(/^The search could not be answered/);
  server.on('GET settings/7/STOCK_LABEL_TREE_ID', { value: null });
  await tap('Search');
  expect(dialogs.shown.at(-1)?.text).toBe('The product search of this outlet is not set up.');

  server.on('GET settings/7/STOCK_LABEL_TREE_ID', { value: '70' });
  // The tree is known from here on, but its search has no answer, so the results fail instead of
  // the setting.
  await tap('Search');
  expect(page.textContent).toContain('The search results could not be loaded');
  const products = [{ id: 4, description: 'Aioli', productType: 'BATCH' }];
  server.on('GET inventory/labels/search/70', { products });
  await tap('Try Again');
  expect(page.querySelector('.products')?.textContent.trim()).toBe('Aioli');
  // A search that finds something closes the search field.
  expect(page.querySelector('ion-searchbar')).toBeNull();
});
