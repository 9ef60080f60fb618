/*
 * Runs the custom label form against fake printers and checks which printer gets a label, what is
 * said when none can, and whether the form still counts as changed. openForm opens the screen with
 * the answers a test prepares and moves the faked timers on until it has settled. Time passes only
 * through pass, so a test can stop in the middle of a connection attempt and look at the state
 * there.
 */
import { TestBed } from '@angular/core/testing';
import { status } from '../../../../testing/fake-server';
import { openPrinterScreen } from '../../../../testing/label-printer-screens';
import { passRecord, pastryRecord } from '../../../../testing/label-printers';
import { AutoConnectPrinterService } from '../../../domain/printing/auto-connect-printer.service';
import { PrinterService } from '../../../domain/printing/printer.service';
import { CustomLabelPrintingCtrl } from './custom-label.ctrl';

const PRINTERS = 'GET printing/printers/7';

// Only the timers are faked. Dates and promises stay real.
beforeEach(
  () =>
    void vi.useFakeTimers({
      toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'],
    }),
);
afterEach(() => void vi.useRealTimers());

async function openForm(prepare: Parameters<typeof openPrinterScreen>[1] & object = {}) {
  const screen = openPrinterScreen(CustomLabelPrintingCtrl, prepare);
  // The title bar, which has the button, is not part of this page.
  const form = screen.fixture.componentInstance as unknown as {
    printCustomLabel(): Promise<void>;
    change(values: object): void;
    printer: { connection(): string };
    changes: { exist(): boolean };
  };
  // The printing is started without waiting for it, because it can depend on timers that move only
  // when pass is called. Awaiting it first could hang.
  const print = async () => {
    void form.printCustomLabel();
    await screen.pass(3);
  };
  await screen.pass(3);
  const titles = () => screen.dialogs.shown.map(({ title }) => title);
  return { ...screen, form, print, titles };
}

it('prints on the only printer, again after it was away, and says when it cannot', async () => {
  const { phone, dialogs, form, print, titles, pass } = await openForm({
    prepare: (_, answers) =>
      answers
        .on(PRINTERS, [passRecord({ leftOffset: 130 })])
        .on('GET hrm/employees/21', { id: '21', firstName: 'Nora', lastName: null }),
  });
  expect([dialogs.loading(), form.printer.connection()]).toEqual([false, 'connected']);
  expect(TestBed.inject(PrinterService).getDefaultPrinterId('7')).toBe('301');

  form.change({ includePersonName: true, content: 'Stock' });
  // Not awaited yet, so the date below changes while the label is under way. That later change is
  // on no label, which is why changes still exist once printing is done.
  const printing = print();
  // That is on no label yet.
  form.change({ date: '2026-12-24T15:00' });
  await printing;
  expect(form.changes.exist()).toBe(true);
  expect(phone.pass.labels).toHaveLength(1);
  // The left offset of 130 from the printer's record is in the label's ^LH command. The missing
  // last name leaves just a space after 'Nora', not the word null.
  expect(phone.pass.labels[0]).toMatch(/\^LH130,\n[^]*\^FDNora \n/);

  // Losing the printer is said at once, without a print being asked for.
  phone.pass.vanish();
  expect([titles(), form.printer.connection()]).toEqual([['Printer Error'], 'none']);
  // Not awaited, so that the state in the middle of the new attempt can be checked.
  void form.printCustomLabel();
  await pass(2);
  // Somebody can write on while the printer is being looked for.
  expect([dialogs.loading(), form.printer.connection()]).toEqual([false, 'none']);
  await pass(20);
  expect(dialogs.shown.at(-1)?.markup).toMatch(/^Printer <b>Pass<\/b> has disconnected/);
  phone.pass.comeBack();
  await print();
  expect(phone.pass.labels).toHaveLength(2);
  // Nothing was changed during this print, so the form has no open changes left.
  expect(form.changes.exist()).toBe(false);

  // The printer stays reachable and only the writing fails, which takes another path than a failed
  // connection. The changes must survive it.
  vi.spyOn(phone.pass, 'write').mockImplementation(() => {
    throw new Error('Out of paper');
  });
  form.change({ content: 'Soup' });
  await print();
  expect(dialogs.shown.at(-1)?.text).toMatch(/^An error happened while trying to print label/);
  expect(form.changes.exist()).toBe(true);
});

it('takes a printer that is connected already, whatever outlet it belongs to', async () => {
  const { phone, print } = await openForm({
    prepare: (_, answers) => {
      answers.on(PRINTERS, [passRecord()]);
      // The outlet's list has only the first printer, while this handle names the second. The
      // label goes to the second, because a connected printer is preferred to the list.
      const handle = { getConfig: () => pastryRecord() };
      const service = AutoConnectPrinterService.prototype;
      vi.spyOn(service, 'getConnectedPrinter').mockReturnValue(handle as never);
    },
  });
  await print();
  expect([phone.pass.labels.length, phone.pastry.labels.length]).toEqual([0, 1]);
  // The spy sits on the prototype, so it would otherwise reach into later tests.
  vi.restoreAllMocks();
});

it('asks which of several printers to use, and prints nowhere without an answer', async () => {
  const { phone, dialogs, titles, print } = await openForm({
    prepare: (_, answers) => answers.on(PRINTERS, [passRecord(), pastryRecord()]),
  });
  // Neither reply comes with a chosen printer. As none is remembered after the first, the second
  // print asks again.
  dialogs.answers['Select Printer'] = ['Save', 'Cancel'];
  await print();
  await print();
  expect(titles()).toEqual(['Select Printer', 'Select Printer']);
  expect([phone.pass.linked, phone.pastry.linked]).toEqual([false, false]);
  // A default is stored only once a printer has been picked.
  expect(TestBed.inject(PrinterService).getDefaultPrinterId('7')).toBeNull();
});

it('prints no empty label, and says that there are no printers', async () => {
  const { phone, form, print, titles } = await openForm({
    prepare: (_, answers) => answers.on(PRINTERS, [passRecord()]),
  });
  // Without the date the label has no content left, so it is refused before anything reaches the
  // printer.
  form.change({ date: '' });
  await print();
  expect([titles(), phone.pass.labels]).toEqual([['No Data'], []]);
  // The second screen needs a fresh module, with its own answers and no services left from the
  // first.
  TestBed.resetTestingModule();

  // A list of printers that fails to load is treated as an empty one, so the same message appears
  // when somebody prints.
  const other = await openForm({ prepare: (_, answers) => answers.on(PRINTERS, status(503)) });
  await other.print();
  expect(other.titles()).toEqual(['No Printers Available']);
});
