import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import { WifiInfo } from '../../../platform/ports';
import { SimulatedWifi } from '../../../platform/simulated/simulated-wifi';
import { later } from '../../../testing/fake-server';
import { passRecord, pastryRecord, phoneWithPrinters } from '../../../testing/label-printers';
import { NodeTcpSockets, TcpPrinter } from '../../../testing/tcp-printers';
import { validateIpAddress, ZebraPrinter } from './zebra-printer';

const LABEL = '^XA^FO0,0^FDSoup^FS^XZ';
const NO_CONNECTION = 'Error: No valid connection with printer!';

let tcpPrinter: TcpPrinter;
let sockets: NodeTcpSockets;
let phone: ReturnType<typeof phoneWithPrinters>;
let handle: ZebraPrinter;

beforeEach(async () => {
  tcpPrinter = await TcpPrinter.start();
  sockets = new NodeTcpSockets({ '10.0.0.1': tcpPrinter });
  phone = phoneWithPrinters({ sockets });
  const wifiInfo = { provide: WifiInfo, useValue: new SimulatedWifi('android') };
  TestBed.configureTestingModule({ providers: [...phone.providers, wifiInfo] });
  handle = TestBed.inject(ZebraPrinter);
});
afterEach(async () => {
  vi.useRealTimers();
  await tcpPrinter.stop();
});

const passOnNetwork = passRecord({ printerAddress: '10.0.0.1' });

function connect(printer: LabelPrinter): Promise<true> {
  handle.init(printer);
  return handle.connect();
}

describe('the way to the printer', () => {
  it('is TCP where the printer has an address that answers', async () => {
    expect(await connect(passOnNetwork)).toBe(true);
    expect(await handle.print(LABEL)).toBe('ok');
    await vi.waitFor(() => expect(tcpPrinter.received).toEqual([LABEL]));
    expect(phone.pass.linked).toBe(false);
  });

  it.each([
    ['has no network', '0.0.0.0', 0],
    ['does not answer there', '10.0.0.9', 1],
  ])('is Bluetooth for a printer that %s', async (_, printerAddress, tcpAttempts) => {
    const tcp = vi.spyOn(sockets, 'connect');
    await connect(passRecord({ printerAddress }));
    await handle.print(LABEL);
    expect(phone.pass.labels).toEqual([LABEL]);
    expect(tcp).toHaveBeenCalledTimes(tcpAttempts);
  });

  it('changes to Bluetooth when TCP opens too late, and back for a later test', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const network = later<void>();
    sockets.network = network.promise;
    const connected = connect(passOnNetwork);
    await vi.advanceTimersByTimeAsync(30_000);
    expect(await connected).toBe(true);
    await handle.print(LABEL);
    expect(phone.pass.labels).toEqual([LABEL]);

    vi.useRealTimers();
    network.resolve();
    await vi.waitFor(() => expect(tcpPrinter.connections).toHaveLength(1));
    await vi.waitFor(async () => expect(await handle.isConnected()).toBe(true));
    await handle.print(LABEL);
    await vi.waitFor(() => expect(tcpPrinter.received[0]).toContain(LABEL));
    expect(phone.pass.labels).toHaveLength(1);
  });

  it('is refused where there is none', async () => {
    phone.bluetooth.switchOff();
    await expect(connect(passRecord())).rejects.toThrow('Printer <b>Pass</b> has disconnected');
    await expect(handle.print(LABEL)).rejects.toBe(NO_CONNECTION);
    handle.init({ name: 'Pass', printerType: 'Zebra' });
    await expect(handle.isConnected()).rejects.toBe('Error: No connection available!');
    await expect(handle.connect()).rejects.toBe(
      'Error: Can not connect, wifi or bluetooth not supported!',
    );
  });
});

describe('a handle that is given another printer', () => {
  it.each([
    ['TCP', passOnNetwork],
    ['Bluetooth', passRecord()],
  ])('no longer prints on the one before, connected over %s', async (_, before) => {
    await connect(before);
    handle.init(pastryRecord({ printerAddress: '10.0.0.9' }));
    await expect(handle.print(LABEL)).rejects.toBe(NO_CONNECTION);
    expect(await handle.isConnected()).toBe(false);

    await handle.connect();
    await handle.print(LABEL);
    expect(phone.pastry.labels).toEqual([LABEL]);
    expect(phone.pass.labels).toEqual([]);
    expect(tcpPrinter.received.join()).not.toContain('Soup');
  });

  it('does not take the one before for connected when that answers late', async () => {
    const network = later<void>();
    sockets.network = network.promise;
    const connected = connect(passOnNetwork);
    handle.init(pastryRecord());
    network.resolve();
    await expect(connected).rejects.toBe(NO_CONNECTION);
    await expect(handle.print(LABEL)).rejects.toBe(NO_CONNECTION);
  });

  it('stays connected when it is the same printer in a newer record', async () => {
    await connect(passRecord());
    handle.init(passRecord({ name: 'Pass, left' }));
    expect(await handle.print(LABEL)).toBe('ok');
  });
});

it('reports a printer that vanishes between two labels, and finds it again', async () => {
  await connect(passRecord());
  handle.setOnDisconnect(-1);
  await handle.print(LABEL);
  phone.pass.vanish();
  await expect(handle.print(LABEL)).rejects.toThrow('Not connected');
  expect(await handle.isConnected()).toBe(false);
  phone.pass.comeBack();
  await handle.connect();
  await handle.print(LABEL);
  expect(phone.pass.labels).toEqual([LABEL, LABEL]);
});

it('answers false for a socket whose printer is gone, without asking Bluetooth', async () => {
  await connect(passOnNetwork);
  sockets.answersPing = false;
  const asked = vi.spyOn(phone.bluetooth, 'isConnected');
  expect(await handle.isConnected()).toBe(false);
  expect(asked).not.toHaveBeenCalled();
});

it.each([
  ['192.168.1.20', true],
  ['192.168.1.', true],
  ['0.0.0.0', false],
  ['10.0.0', false],
  ['', false],
  [null, false],
])('takes the address %j for usable: %s', (address, usable) => {
  expect(validateIpAddress(address)).toBe(usable);
});
