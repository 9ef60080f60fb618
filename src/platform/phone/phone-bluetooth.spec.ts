import type { BleClientInterface } from '@capacitor-community/bluetooth-le';
import { expect, it, vi } from 'vitest';
import { PhoneBluetooth } from './phone-bluetooth';

const MODEL = '00002a24-0000-1000-8000-00805f9b34fb';

function phone(client: Partial<BleClientInterface>) {
  return new PhoneBluetooth({
    initialize: async () => undefined,
    startEnabledNotifications: async () => undefined,
    getDevices: async () => [],
    getServices: async () => [],
    disconnect: async () => undefined,
    ...client,
  } as BleClientInterface);
}

it('tells of a lost link, not of a failed attempt or of one that the app ended', async () => {
  let ended!: () => void;
  const connect = vi.fn<BleClientInterface['connect']>(async (id, onDisconnect) => {
    ended = () => onDisconnect!(id);
  });
  const bluetooth = phone({ connect });
  const lost = vi.fn();

  connect.mockImplementationOnce(async (id, onDisconnect) => {
    onDisconnect!(id);
    throw new Error('Connection failed');
  });
  await expect(bluetooth.connect('A', lost)).rejects.toThrow('Connection failed');

  await bluetooth.connect('A', lost);
  await bluetooth.disconnect('A');
  ended();
  expect(lost).not.toHaveBeenCalled();

  await bluetooth.connect('A', lost);
  ended();
  expect(lost).toHaveBeenCalledOnce();
  expect(await bluetooth.isConnected('A')).toBe(false);
});

it('tells of a lost link when Bluetooth is switched off and the phone says nothing else', async () => {
  let switched!: (isOn: boolean) => void;
  const bluetooth = phone({
    connect: async () => undefined,
    startEnabledNotifications: async (heard) => void (switched = heard),
  });
  const lost = vi.fn();
  await bluetooth.connect('A', lost);
  switched(true);
  expect([lost.mock.calls.length, await bluetooth.isConnected('A')]).toEqual([0, true]);
  switched(false);
  switched(false);
  expect([lost.mock.calls.length, await bluetooth.isConnected('A')]).toEqual([1, false]);
});

it('ends a scan before the next one begins', async () => {
  const calls: string[] = [];
  const bluetooth = phone({
    requestLEScan: async () => void calls.push('start'),
    stopLEScan: async () => void calls.push('stop'),
  });
  const first = bluetooth.scan(60, () => undefined);
  await vi.waitFor(() => expect(calls).toEqual(['start']));
  await Promise.all([first, bluetooth.scan(0, () => undefined)]);
  expect(calls).toEqual(['start', 'stop', 'start', 'stop']);
});

it('hands over bytes of a larger buffer, and ids in their full form', async () => {
  const read = vi.fn(async () => new DataView(Uint8Array.of(9, 90, 68, 9).buffer, 1, 2));
  const write = vi.fn<BleClientInterface['write']>(async () => undefined);
  const bluetooth = phone({ read, write });
  expect(await bluetooth.read('A', '180A', '2a24')).toEqual(Uint8Array.of(90, 68));
  await bluetooth.write('A', '180a', '2a24', Uint8Array.of(9, 1, 2).subarray(1));
  const [, , characteristic, value] = write.mock.lastCall!;
  expect(characteristic).toBe(MODEL);
  expect([value.getUint8(0), value.byteLength]).toEqual([1, 2]);
});
