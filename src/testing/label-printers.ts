/*
 * Puts a phone with two simulated label printers in Bluetooth reach, and offers the records that
 * describe these printers.
 */
import type { Provider } from '@angular/core';
import { vi } from 'vitest';
import { Dialogs } from '../app/core/dialogs/dialogs';
import type { LabelPrinter } from '../common/printing/label-printer';
import { BluetoothLe, TcpSockets } from '../platform/ports';
import { SimulatedBluetooth } from '../platform/simulated/simulated-bluetooth';
import { SimulatedLabelPrinter } from '../platform/simulated/simulated-label-printer';
import { fakePlatform } from './fake-platform';

/** Two label printers near a phone, the second one without a network. */
export function phoneWithPrinters(
  options: { platform?: 'android' | 'ios'; sockets?: TcpSockets } = {},
) {
  const bluetooth = new SimulatedBluetooth();
  const make = (id: string, serialNumber: string) =>
    new SimulatedLabelPrinter({
      id,
      serialNumber,
      model: 'ZD421',
      address: '0.0.0.0',
      network: '',
    });
  const pass = make('PASS-BT', 'SN-1');
  const pastry = make('PASTRY-BT', 'SN-2');
  bluetooth.add(pass, pastry);

  // `alert` resolves at once, as if confirmed; `open` returns undefined until the test gives it a
  // result.
  const dialogs = {
    open: vi.fn<Dialogs['open']>(),
    alert: vi.fn<Dialogs['alert']>(async () => undefined),
  };
  const facts = { hasDevice: true, platform: options.platform ?? 'android' } as const;
  // What follows `fakePlatform` replaces its ports: Bluetooth with the two printers and, only if
  // given, the sockets.
  const providers: Provider[] = [
    ...fakePlatform({ facts }),
    { provide: BluetoothLe, useValue: bluetooth },
    ...(options.sockets ? [{ provide: TcpSockets, useValue: options.sockets }] : []),
    { provide: Dialogs, useValue: dialogs },
  ];
  return { bluetooth, pass, pastry, dialogs, providers };
}

/**
 * Identifier and serial number are those of `pass` above, so that the record can be matched with
 * the printer; change them together. `more` can override either, for a record that fits no printer
 * nearby.
 */
export const passRecord = (more: LabelPrinter = {}): LabelPrinter => ({
  id: '301',
  name: 'Pass',
  printerType: 'Zebra',
  identifier: 'PASS-BT',
  serialNumber: 'SN-1',
  ...more,
});

/**
 * Belongs to `pastry` in the same way, with an id of its own so that both records can stand in one
 * list.
 */
export const pastryRecord = (more: LabelPrinter = {}): LabelPrinter => ({
  id: '302',
  name: 'Pastry',
  printerType: 'Zebra',
  identifier: 'PASTRY-BT',
  serialNumber: 'SN-2',
  ...more,
});
