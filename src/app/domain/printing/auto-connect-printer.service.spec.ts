import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ApiService } from '../../../common/api.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { passRecord, pastryRecord, phoneWithPrinters } from '../../../testing/label-printers';
import { AutoConnectPrinterService } from './auto-connect-printer.service';
import { PrinterService } from './printer.service';

const FIVE_MINUTES = 5 * 60_000;

let phone: ReturnType<typeof phoneWithPrinters>;
let server: FakeServer;
let storage: LocalStorageService;
let printers: PrinterService;
let service: AutoConnectPrinterService;

beforeEach(() => {
  vi.useFakeTimers({
    toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'],
  });
  phone = phoneWithPrinters();
  server = new FakeServer()
    .on('GET printing/printers/1/301', passRecord({ name: 'Pass & <b>Go</b>' }))
    .on('GET printing/printers/2/302', pastryRecord());
  TestBed.configureTestingModule({ providers: [...phone.providers, server.provider] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  storage = TestBed.inject(LocalStorageService);
  printers = TestBed.inject(PrinterService);
  service = TestBed.inject(AutoConnectPrinterService);
  storage.set('autoConnectPrinters', { 1: 301, 2: 302 });
});
afterEach(() => void vi.useRealTimers());

async function enter(outlet: string, seconds = 1): Promise<void> {
  storage.set('currentCompanyId', outlet);
  service.autoConnect('company');
  await vi.advanceTimersByTimeAsync(seconds * 1000);
}

/** The buttons of the latest popup. */
function tap(button: string): void {
  const { buttons } = phone.dialogs.open.mock.lastCall![0];
  buttons!.find(({ text }) => text === button)!.tapped?.();
}

it("holds the outlet's printer, and lets go of it in an outlet without one", async () => {
  await enter('1');
  expect(service.getConnectedPrinter()?.getConfig()).toMatchObject({ id: '301' });
  await enter('3');
  expect(service.getConnectedPrinter()).toBeNull();
  expect(phone.pass.linked).toBe(true);
  await enter('2');
  expect(service.getConnectedPrinter()?.getConfig()).toMatchObject({ id: '302' });
  expect(phone.pass.linked).toBe(false);
  expect(phone.dialogs.open).not.toHaveBeenCalled();
});

it.each([
  ['cannot be read', () => status(500), 1],
  ['is no longer there', () => null, 0],
  ['cannot be used', () => passRecord({ identifier: '' }), 0],
])('says nothing of a printer that %s but a failure', async (_, answer, popups) => {
  server.on('GET printing/printers/1/301', answer);
  await enter('1');
  expect(service.getConnectedPrinter()).toBeNull();
  expect(phone.dialogs.open).toHaveBeenCalledTimes(popups);
  if (popups) expect(phone.dialogs.open.mock.lastCall![0].markup).not.toContain('<b>');
});

it('tells the next person at a shared tablet of no printer that did not answer', async () => {
  phone.pass.present = false;
  await enter('1');
  Object.assign(phone.dialogs, { departures: 1 });
  await vi.advanceTimersByTimeAsync(FIVE_MINUTES);
  expect(phone.dialogs.open).not.toHaveBeenCalled();
});

describe('a printer that does not answer', () => {
  beforeEach(async () => {
    phone.pass.present = false;
    await enter('1', 20);
  });

  it('is named in a popup', () => {
    expect(phone.dialogs.open).toHaveBeenCalledOnce();
    expect(phone.dialogs.open.mock.lastCall![0]).toMatchObject({
      title: 'Printer connect error',
      markup:
        'Unable to auto-connect to printer <b>Pass &amp; &lt;b&gt;Go&lt;/b&gt;</b> , please ensure the ' +
        "printer is turned on, within range, ensure another printer isn't connected",
    });
  });

  it('is tried again five minutes later, in another outlet too', async () => {
    tap('Try Again');
    await enter('3', 10);
    phone.pass.comeBack();
    await vi.advanceTimersByTimeAsync(FIVE_MINUTES - 11_000);
    expect(phone.pass.linked).toBe(false);
    await vi.advanceTimersByTimeAsync(2000);
    expect(phone.pass.linked).toBe(true);
  });

  it('is left alone when another printer is connected by then', async () => {
    tap('Try Again');
    await enter('2');
    phone.pass.comeBack();
    await vi.advanceTimersByTimeAsync(FIVE_MINUTES);
    expect(phone.pass.linked).toBe(false);
    expect(phone.pastry.linked).toBe(true);
  });
});

describe('while the record is on its way', () => {
  it('a newer outlet wins, and the older one stays silent', async () => {
    const late = later<unknown>();
    server.on('GET printing/printers/1/301', late.promise);
    await enter('1');
    await enter('2');
    late.resolve(passRecord());
    await vi.advanceTimersByTimeAsync(1000);
    expect(service.getConnectedPrinter()?.getConfig()).toMatchObject({ id: '302' });
    expect(phone.pass.linked).toBe(false);
    expect(phone.dialogs.open).not.toHaveBeenCalled();
  });

  it("a screen's own choice of printer stays", async () => {
    const late = later<unknown>();
    server.on('GET printing/printers/1/301', late.promise);
    await enter('1');
    const chosen = printers.init(pastryRecord());
    late.resolve(passRecord());
    await vi.advanceTimersByTimeAsync(1000);
    expect(chosen?.getConfig()).toMatchObject({ id: '302' });
  });
});

it('is silent about a printer in whose place a screen has connected another', async () => {
  phone.pass.present = false;
  await enter('1');
  await printers.init(pastryRecord())!.connect();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(phone.pastry.linked).toBe(true);
  expect(phone.dialogs.open).not.toHaveBeenCalled();
});

it('remembers the only printer of an outlet', async () => {
  server
    .on('GET printing/printers/5', [passRecord()])
    .on('GET printing/printers/5/301', passRecord());
  await service.setOnlyPrinterAsAutoConnectPrinter('5');
  expect(server.requests[0].query).toEqual({ platform: 'android' });
  expect(printers.getAutoConnectPrinterId('5')).toBe('301');
  expect(phone.pass.linked).toBe(true);
});
