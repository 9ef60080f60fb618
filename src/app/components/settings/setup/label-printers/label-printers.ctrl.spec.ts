/*
 * Checks the list of printers against a fake server: a failed load must not look like an empty
 * list, and the marks of an outlet must go only once a deletion has succeeded. Both tests set the
 * answers before the screen opens, as it loads at once, and replace them for the next step.
 */
import { TestBed } from '@angular/core/testing';
import { status } from '../../../../../testing/fake-server';
import { openPrinterScreen } from '../../../../../testing/label-printer-screens';
import { passRecord, pastryRecord } from '../../../../../testing/label-printers';
import { PrinterService } from '../../../../domain/printing/printer.service';
import { LabelPrintersController } from './label-printers.ctrl';

const PRINTERS = 'printing/printers/7';

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => void vi.useRealTimers());

it('says that the list could not be loaded, and does not call it empty', async () => {
  const { server, dialogs, page, pass, tap } = openPrinterScreen(LabelPrintersController, {
    prepare: (_, answers) => answers.on(`GET ${PRINTERS}`, status(503)),
  });
  await pass(1);
  expect(dialogs.shown.at(-1)?.text).toBe('Error loading printers');
  expect(page.textContent).not.toContain('No Printers');
  server.on(`GET ${PRINTERS}`, []);
  await tap('Try Again');
  expect(page.textContent).toContain('No Printers');
});

it('clears the marks of the outlet with a printer that is deleted, and only then', async () => {
  const { server, dialogs, page, pass } = openPrinterScreen(LabelPrintersController, {
    prepare: (_, answers) => answers.on(`GET ${PRINTERS}`, [passRecord(), pastryRecord()]),
  });
  const printers = TestBed.inject(PrinterService);
  printers.setDefaultPrinter('301', '7');
  printers.setAutoConnectPrinterId('301', '7');
  // A mark of another outlet, which the deletion in outlet 7 must leave alone.
  printers.setDefaultPrinter('302', '8');
  await pass(1);
  const badges = () => [...page.querySelectorAll('.badge')].map((badge) => badge.textContent);
  const deletePastry = async () => {
    dialogs.answers['Delete Printer'] = ['Delete'];
    const icons = page.querySelectorAll<HTMLElement>('[aria-label="Delete"]');
    // The second row is printer 302, which has neither mark.
    icons[1].click();
    await pass(1);
  };
  expect(badges()).toEqual(['Default', 'Auto Connect']);

  // A refused deletion says the server's reason and leaves both badges.
  server.on(`DELETE ${PRINTERS}/302`, status(409, { message: 'It is printing' }));
  await deletePastry();
  expect(dialogs.shown.at(-1)?.text).toBe('It is printing');
  expect(badges()).toHaveLength(2);

  // Now 302 goes, and both marks of outlet 7 with it, although they name 301.
  server.on(`DELETE ${PRINTERS}/302`, null).on(`GET ${PRINTERS}`, [passRecord()]);
  await deletePastry();
  expect([badges(), page.querySelectorAll('ion-item').length]).toEqual([[], 1]);
  expect(printers.getDefaultPrinterId('8')).toBe('302');
});
