/*
 * Drives the TCP printer service against two test printers and checks both its answers and what
 * the printers saw. Every test begins with fresh printers, fresh sockets and an initialised
 * service without a connection. The first group covers what is sent or refused, the second the
 * rule that one socket is held at a time and that events of a former socket count for nothing.
 * What a printer received is awaited with `vi.waitFor`, since a finished write does not mean that
 * the bytes have arrived.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { phoneWithPrinters, passRecord, pastryRecord } from '../../../testing/label-printers';
import { NetworkState, WifiInfo } from '../../../platform/ports';
import type { SimulatedNetwork } from '../../../platform/simulated/simulated-network';
import { SimulatedWifi } from '../../../platform/simulated/simulated-wifi';
import { later, settled } from '../../../testing/fake-server';
import { NodeTcpSockets, TcpPrinter } from '../../../testing/tcp-printers';
import { ZebraWifiService } from './zebra-wifi.service';

let pass: TcpPrinter;
let pastry: TcpPrinter;
let sockets: NodeTcpSockets;
let wifi: ZebraWifiService;

const passAt10 = passRecord({ printerAddress: '10.0.0.1' });
const pastryAt10 = pastryRecord({ printerAddress: '10.0.0.2' });

beforeEach(async () => {
  pass = await TcpPrinter.start();
  pastry = await TcpPrinter.start();
  sockets = new NodeTcpSockets({ '10.0.0.1': pass, '10.0.0.2': pastry });
  const { providers } = phoneWithPrinters({ sockets });
  const wifiInfo = { provide: WifiInfo, useValue: new SimulatedWifi('android') };
  TestBed.configureTestingModule({ providers: [...providers, wifiInfo] });
  wifi = TestBed.inject(ZebraWifiService);
  // Without this the service is not ready, and `connect` would answer false in every test.
  wifi.init();
});
afterEach(async () => {
  // Also brings back the real timers when a test failed before doing so itself.
  vi.useRealTimers();
  await Promise.all([pass.stop(), pastry.stop()]);
});

describe('printing over TCP', () => {
  it('sends one byte for each character', async () => {
    expect(await wifi.connect(passAt10)).toBe(true);
    expect(await wifi.print('^FDÄ€🍓^FS')).toBe('ok');
    // The low eight bits of each code, two codes for the strawberry.
    await vi.waitFor(() => expect(pass.received).toEqual(['^FD\xc4\xac\x3c\x53^FS']));
  });

  it('says what keeps a command from being sent', async () => {
    await expect(wifi.print('^XA^XZ')).rejects.toBe('noprinter');
    await wifi.connect(passAt10);
    await expect(wifi.print('')).rejects.toBe('Command is not defined!');
    await expect(wifi.connect({ name: 'Pass' })).rejects.toThrow('Not a valid printer!');
  });

  it('looks for no printer while the phone is without Wi-Fi', async () => {
    const network = TestBed.inject(NetworkState) as SimulatedNetwork;
    network.goOffline();
    expect(await wifi.connect(passAt10)).toBe(false);
    network.goOnline();
    expect(await wifi.connect(passAt10)).toBe(true);
  });

  it('keeps an open connection that answers', async () => {
    await wifi.connect(passAt10);
    // A copy of the record, so the match cannot rest on object identity.
    expect(await wifi.connect({ ...passAt10 })).toEqual({ message: 'Already connected!' });
    // One query only: the first connect had no socket to test, the second tested the open one.
    await vi.waitFor(() => expect(pass.received).toEqual(['! U1 getvar "ip.addr" \r\n']));
  });

  it('takes printers without an identifier for the same only at the same address', async () => {
    await wifi.connect({ ...passAt10, identifier: null });
    expect(await wifi.connect({ ...pastryAt10, identifier: null })).toBe(true);
    await wifi.print('^XA^XZ');
    await vi.waitFor(() => expect(pastry.received).toEqual(['^XA^XZ']));
  });
});

describe('the one connection', () => {
  it('is closed for another printer, and its end harms the new one no more', async () => {
    const lost = vi.fn();
    wifi.setOnDisconnect(lost);
    await wifi.connect(passAt10);
    await wifi.connect(pastryAt10);
    await vi.waitFor(() => expect(pass.openConnections).toBe(0));
    await settled();
    expect(wifi.isStaticConnected()).toBe(true);
    // Closing the first socket raises its event after the second has taken its place, so the
    // handler stays silent.
    expect(lost).not.toHaveBeenCalled();
  });

  it('is replaced when its printer no longer answers', async () => {
    await wifi.connect(passAt10);
    sockets.answersPing = false;
    expect(await wifi.isConnected()).toBe(false);
    // A failed ping reports false but does not let go of the socket; the next `connect` replaces
    // it.
    expect(wifi.isStaticConnected()).toBe(true);
    expect(await wifi.connect(passAt10)).toBe(true);
    await vi.waitFor(() => expect(pass.openConnections).toBe(1));
    expect(pass.connections).toHaveLength(2);
    expect(wifi.isStaticConnected()).toBe(true);
  });

  it('tells its handler once when the printer ends it', async () => {
    const lost = vi.fn();
    wifi.setOnDisconnect(lost);
    await wifi.connect(passAt10);
    await pass.stop();
    // The socket is let go before the handler is called, so a further event of the same socket
    // finds itself outdated.
    await vi.waitFor(() => expect(lost).toHaveBeenCalledExactlyOnceWith(true));
    await expect(wifi.print('^XA^XZ')).rejects.toBe('noprinter');
    expect(await wifi.connect(passAt10)).toBe(false);
  });

  it('is kept when it opens after the caller has been told that it did not', async () => {
    // Only these two are faked; the sockets need the other timing functions to go on working.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const network = later<void>();
    sockets.network = network.promise;
    const connected = wifi.connect(passAt10);
    // Reaches the 30 second limit for the caller, while the attempt itself may last 120 seconds.
    await vi.advanceTimersByTimeAsync(30_000);
    expect(await connected).toBe(false);
    vi.useRealTimers();
    network.resolve();
    await vi.waitFor(() => expect(pass.connections).toHaveLength(1));
    await settled();
    expect(wifi.isStaticConnected()).toBe(true);
  });

  it('is not taken back when it opens after another printer was chosen', async () => {
    const network = later<void>();
    sockets.network = network.promise;
    const first = wifi.connect(passAt10);
    // Lets the first attempt get as far as its pending socket before the second printer is chosen.
    await settled();
    sockets.network = Promise.resolve();
    expect(await wifi.connect(pastryAt10)).toBe(true);
    network.resolve();
    // The second connect gave up the pending socket, so its late opening no longer counts as a
    // connection.
    expect(await first).toBe(false);
    await wifi.print('^XA^XZ');
    await vi.waitFor(() => expect(pastry.received).toEqual(['^XA^XZ']));
    expect(pass.openConnections).toBe(0);
  });
});
