/*
 * Checks which handle a printer record leads to, and how printer ids are stored for each outlet.
 * Every test gets its services from a newly configured injector, and the handles are compared by
 * identity with the injected ones.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { passRecord, phoneWithPrinters } from '../../../testing/label-printers';
import { DummyPrinter } from './dummy-printer';
import { PrinterService } from './printer.service';
import { ZebraPrinter } from './zebra-printer';

let printers: PrinterService;
let storage: LocalStorageService;

beforeEach(() => {
  const { providers } = phoneWithPrinters();
  TestBed.configureTestingModule({ providers });
  printers = TestBed.inject(PrinterService);
  storage = TestBed.inject(LocalStorageService);
});

// A null identifier is accepted, while an empty or absent one is refused; null in the second
// column stands for a refusal.
it.each<[LabelPrinter, typeof ZebraPrinter | typeof DummyPrinter | null]>([
  [passRecord({ printerType: 'ZeBRA' }), ZebraPrinter],
  [passRecord({ identifier: null }), ZebraPrinter],
  [passRecord({ printerType: 'Other' }), DummyPrinter],
  [passRecord({ identifier: '' }), null],
  [{ printerType: 'Zebra' }, null],
  [passRecord({ printerType: null }), null],
])('drives %j with %o', (record, kind) => {
  // A usable record goes first, so that a refused one can be seen to leave the earlier handle in
  // place.
  const before = printers.init(passRecord());
  const handle = printers.init(record);
  expect(handle).toBe(kind && TestBed.inject<ZebraPrinter | DummyPrinter>(kind));
  expect(printers.printer()).toBe(handle ?? before);
});

it('fails every job for a printer that it cannot drive', async () => {
  const handle = printers.init(passRecord({ printerType: 'Other' }))!;
  await expect(handle.connect()).rejects.toBe(false);
  await expect(handle.print('^XA^XZ')).rejects.toBe(false);
  // Nobody waits for this answer, and it must not count as a fault of the app.
  void handle.disconnect();
});

it("remembers each outlet's printers apart", () => {
  printers.setDefaultPrinter('345', '12');
  printers.setDefaultPrinter('678', '17');
  printers.setAutoConnectPrinterId('9', '12');
  // Clearing stores null under outlet 12 and leaves the entry of outlet 17 alone.
  printers.setDefaultPrinter(null, '12');
  expect(storage.getObject('defaultPrinters')).toEqual({ 12: null, 17: '678' });
  expect(printers.getDefaultPrinterId('12')).toBeNull();
  expect(printers.getAutoConnectPrinterId('17')).toBeNull();
  // The empty outlet id now falls back to 12, whose auto-connect printer is 9.
  storage.set('currentCompanyId', '12');
  expect(printers.getAutoConnectPrinterId('')).toBe('9');
});
